-- The ships that sail through the strait, behind the pier.

Ships = {}

local kFigure = 7
local kMost = 5  -- at a time
local kFrom, kTo = -11, 15  -- out of sight, however wide the screen is
local Lanes = { 5.5, 8, 6.7 }  -- how far out
local kKnots = 6  -- that are one length in a second
local kInSight = 3.5
-- The ship that comes home. She comes from the right, to where one sees all of her: over the crates, or on a tall screen
-- before the pier.
local Kittiwake = {
    figure = 19, way = 6, speed = 1.2,
    wide = { x = 7.5, y = 0, z = 4.3 }, tall = { x = 2.4, y = -2.5, z = -3 },
}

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
    local ship = World.Add(Kittiwake.figure, kTo, 0, 270)  -- out of sight
    ship:Ignore()
    ship:Play "walk"
    local began, isThere
    Timers.EachFrame(function(time)
        began = began or time
        local left = math.max(0, Kittiwake.way - (time - began) * Kittiwake.speed)
        local home = Windows.AreTall() and Kittiwake.tall or Kittiwake.wide
        ship:Put(home.x + left, home.y, home.z)
        if left == 0 and not isThere then
            isThere = true
            ship:Play "stand"
            isHome(home.x, home.z)
        end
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
