-- The signals that the keeper gives from the pier. art/harbour.elements has what one sees of each.

Signals = {}

local Elements = {
    flare = 1, burst = 2, rockets = 3, bells = 4, strike = 5, gale = 6, back = 7, ghost = 8, wreck = 9,
    rescue = 10, haul = 11, greeting = 12,
}

local function burst(ship)
    return function() Harbour.Cast(Elements.burst, ship) end
end

-- A wave throws him along the pier, and he runs back.
local function storm(keeper)
    local x, z = keeper:Place()
    local home, away = { x = x, y = 0, z = z }, { x = x + (x < 2.6 and 1.1 or -1.1), y = 0, z = z }
    Harbour.Cast(Elements.gale, keeper, function()
        keeper:Play "walk"
        Harbour.Cast(Elements.back, keeper, Keeper.Rest, nil, home)
    end, nil, away)
end

local kCask, kCaskSeconds = 16, 4.3
local kWreck, kGhostSeconds, kSinkSeconds = 7, 4.6, 3.8

-- A ship comes out of the fog, is here and there, and sinks.
local function sendGhost()
    local ghost = World.Add(kWreck, 3, 5, 90)
    ghost:Ignore()
    ghost:Cast(Elements.ghost, ghost, nil, nil, { x = 5.5, y = 0, z = 5 })
    Timers.After(kGhostSeconds, function() ghost:Cast(Elements.wreck, ghost) end)
    Timers.After(kGhostSeconds + kSinkSeconds, function() ghost:Remove() end)
end

-- A ship throws a cask onto the quay, and it rolls to the chest.
local function fetchCask(keeper, ship)
    local cask = World.Add(kCask, 0, -20)
    cask:Ignore()
    keeper:Cast(Elements.rescue, ship, function()
        local chest = Keeper.Chest()
        chest:Cast(Elements.haul, chest, nil, nil, nil, cask)
    end, nil, { x = 3.9, y = 0, z = -0.9 }, cask)
    Timers.After(kCaskSeconds, function() cask:Remove() end)
end

-- By the parts of the window, art/windows/signals.tree. Each is given to the ship that is nearest.
local kSignals = {
    function(keeper, ship)
        Sounds.Play "hiss"
        keeper:Cast(Elements.flare, ship, burst(ship))
    end,
    function(keeper, ship)
        Sounds.Play "hiss"
        keeper:Cast(Elements.rockets, ship, burst(ship))
    end,
    function(keeper)
        Sounds.RingBell()
        keeper:Cast(Elements.bells, Harbour.Tower())
    end,
    function(keeper)
        local x = math.random(-2, 2)
        keeper:Cast(Elements.strike, Harbour.Tower(), nil, { x = x, y = 8, z = 2 }, { x = 0, y = 2.7, z = 0 })
        Timers.After(0.3, function() Sounds.Play "thunder" end)
        storm(keeper)
    end,
    sendGhost,
    fetchCask,
}

local kRescue = 6  -- brings a cask, if the server says so
local kNear = 3
local kSky = 5  -- seconds in which one sees the sky
-- The rockets for a ship that comes home, beside her and above.
local kGreeting = {
    { after = 0.2, x = -0.9, y = 3 }, { after = 0.8, x = 0.7, y = 3.5 }, { after = 1.3, x = -0.1, y = 3.9 },
}
local isOpen = false

-- Before the first one is given.
function Signals.Load()
    local elements = {}
    for _, element in pairs(Elements) do
        table.insert(elements, element)
    end
    World.Prepare(elements)
end

function Signals.Give(number)
    Keeper.Raise(function(keeper)
        kSignals[number](keeper, Ships.Nearest(kNear))
    end)
end

-- Rockets that burst high above a ship at x and z. The news make way for them.
function Signals.Greet(x, z)
    Keeper.Raise(function(keeper)
        Lighthouse.ShowNews(false)
        Timers.After(kSky, function()
            if not isOpen and not Island.IsOpen() then
                Lighthouse.ShowNews(true)
            end
        end)
        for _, rocket in ipairs(kGreeting) do
            Timers.After(rocket.after, function()
                Sounds.Play "hiss"
                local goal = { x = x + rocket.x, y = rocket.y, z = z }
                keeper:Cast(Elements.greeting, keeper, nil, nil, goal)
            end)
        end
    end)
end

function Signals.Close()
    if isOpen then
        Signals.Switch()
    end
end

function Signals.Count()
    return #kSignals
end

local function hail()
    if Lighthouse.CanAsk() then
        Keeper.Raise(function() Lighthouse.Request("Hail", {}) end)
    end
end

Messages.On("Hailed", function(hailed)
    if not hailed.throws then
        return Lighthouse.Hint "noCask"
    end
    Stores.Expect(kCaskSeconds)
    Signals.Give(kRescue)
end)

local function prepare()
    for part in ipairs(kSignals) do
        Windows.signals:OnClick(part, part == kRescue and hail or function() Signals.Give(part) end)
    end
end

-- Opens the window, or closes it. The news make way, so that one sees the sky.
function Signals.Switch()
    isOpen = not isOpen
    if not isOpen then
        Windows.signals:Close()
        return Lighthouse.ShowNews(true)
    end
    Lighthouse.ShowNews(false)
    Windows.signals:Open { edge = "TopRight", slides = "Up", first = prepare }
end
