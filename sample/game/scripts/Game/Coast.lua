-- The harbours on both sides of the strait, and which ships are due there.

Coast = {}

local texts = require "Game.Texts"

local Parts = { title = 1, close = 2, rows = 3, view = 4 }

local harbours = {  -- of each coast
    { "Port Ember", "Saltmarsh Quay" },
    { "Grey Haven", "Gull Rock", "Seal Sound" },
    { "Lantern Bay", "Orange Steps" },
}

local ships = {}
local tree

local function shipsFor(port)
    local due = {}
    for _, ship in ipairs(ships) do
        if ship.port == port then
            table.insert(due, { name = texts.due:format(Language.Word(ship.name), Language.Word(ship.cargo)) })
        end
    end
    return due
end

local function harbour(port)
    local due = shipsFor(port)
    if #due == 0 then
        return { name = Language.Word(port) }
    end
    return { name = texts.harbour:format(Language.Word(port), #due), below = due }
end

local function showTree()
    local entries = {}
    for i, ports in ipairs(harbours) do
        entries[i] = { name = texts.coasts[i], isOpen = i == 1, below = {} }
        for _, port in ipairs(ports) do
            table.insert(entries[i].below, harbour(port))
        end
    end
    tree:SetEntries(entries)
end

-- The ships that are due.
function Coast.Expect(list)
    ships = list
    if tree then
        showTree()
    end
end

local function prepare()
    local window = Windows.coast
    window:OnClick(Parts.close, function() window:Close() end)
    tree = window:Tree(Parts.rows, Parts.view, "coast_title", "coast_item")
    Language.Follow(function()
        window:Text(Parts.title, texts.coast)
        showTree()
    end)
end

function Coast.Open()
    Windows.coast:Open { covers = true, dims = true, first = prepare }
end
