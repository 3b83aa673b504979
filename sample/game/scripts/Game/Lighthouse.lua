-- The game's one screen: the tower with its lamp, the keeper's book, and two things to do.

Lighthouse = {}

local texts = require "Game.Texts"

local Tower = { dark = 20000001, lit = 20000002 }
local Night, Bell, Signboard = 40000003, 300, 61
local kLines = 7

local isLit = false
local book = {}

local turn = Callbacks.Add(function()
    Messages.Send("Turn", { lit = not isLit })
end)
local ring = Callbacks.Add(function()
    Messages.Send("Ring", { times = 1 })
end)

local function write(line)
    table.insert(book, line)
    if #book > kLines then
        table.remove(book, 1)
    end
    Stage.Text("book", 640, 300, table.concat(book, "\n"), 22)
end

local function setLamp(lit)
    isLit = lit
    Stage.Model(lit and Tower.lit or Tower.dark)
    Stage.Button("lamp", 1010, 610, lit and texts.darken or texts.light, turn)
end

function Lighthouse.Open()
    Stage.Open()
    Stage.Picture(Night)
    Stage.Text("title", 640, 80, texts.title, 44)
    Stage.Text("version", 640, 140, "RELEASE " .. CCore.Config.BuildConfig.versionStr, 18)
    Stage.Font("version", Signboard)
    setLamp(false)
end

-- The first line under the title.
function Lighthouse.Tell(text)
    Stage.Text("state", 640, 200, text, 26)
end

Messages.On("Keeper", function(keeper)
    Lighthouse.Tell(texts.greeting:format(keeper.name))
    setLamp(keeper.lit)
    Stage.Button("bell", 760, 610, texts.ring, ring)
end)

Messages.On("Harbour", function(harbour)
    for _, line in ipairs(harbour.book) do
        write(line)
    end
    write(("%d ships are due; %d casks of oil are left."):format(#harbour.ships, harbour.stores.oil))
end)

Messages.On("Passage", function(passage)
    local ship = passage.ship
    write(texts.passage:format(ship.name, ship.cargo, ship.port, ship.knots))
end)

Messages.On("Rung", function(rung)
    Stage.Sound(Bell)
    write(texts.rung:format(rung.times))
end)

Messages.On("Turned", function(turned)
    setLamp(turned.lit)
end)
