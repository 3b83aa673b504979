-- The ships that sail through the strait, behind the pier.

Ships = {}

local kFigure = 7
local kMost = 3  -- at a time
local kFrom, kTo = -8, 13
local Lanes = { 5.5, 8, 6.7 }  -- how far out
local kKnots = 6  -- that are one length in a second
local kInSight = 3.5
-- The ship that comes home, where she comes from, and where she lies then.
local Kittiwake = { figure = 19, from = { x = 11, z = 4.4 }, home = { x = 5.7, z = 3 }, knots = 7 }

local sailing, passed = {}, 0

-- It comes from the left, unless it is at x already.
function Ships.Pass(knots, x)
    if #sailing == kMost then return end
    passed = passed + 1
    local z = Lanes[passed % #Lanes + 1]
    local ship = World.Add(kFigure, x or kFrom, z, 90)
    table.insert(sailing, ship)
    ship:Ignore()
    ship:Play "walk"
    ship:Go(kTo, z, knots / kKnots, function()
        for place, each in ipairs(sailing) do
            if each == ship then table.remove(sailing, place) end
        end
        ship:Remove()
    end)
    return ship
end

-- The Kittiwake comes, however many others there are, and stays. isHome(x, z) comes when she lies there.
function Ships.ComeHome(isHome)
    local from, home = Kittiwake.from, Kittiwake.home
    local ship = World.Add(Kittiwake.figure, from.x, from.z, 270)
    ship:Ignore()
    ship:Play "walk"
    ship:Go(home.x, home.z, Kittiwake.knots / kKnots, function()
        ship:Play "stand"
        isHome(home.x, home.z)
    end)
end

-- The one that is nearest to x. Where none is in sight, one comes out of the fog there.
function Ships.Nearest(x)
    local nearest, least = nil, kInSight
    for _, ship in ipairs(sailing) do
        local distance = math.abs(ship:Place() - x)
        if distance < least then
            nearest, least = ship, distance
        end
    end
    return nearest or Ships.Pass(4, x) or sailing[1]
end
