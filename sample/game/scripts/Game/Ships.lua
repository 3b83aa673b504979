-- The ships that sail through the strait, behind the pier.

Ships = {}

local kFigure = 7
local kMost = 3  -- at a time
local kFrom, kTo = -8, 13
local Lanes = { 5.5, 8, 6.7 }  -- how far out
local kKnots = 6  -- that are one length in a second

local sailing, passed = 0, 0

-- It comes from the left, unless it is at x already.
function Ships.Pass(knots, x)
    if sailing == kMost then return end
    sailing = sailing + 1
    passed = passed + 1
    local z = Lanes[passed % #Lanes + 1]
    local ship = World.Add(kFigure, x or kFrom, z, 90)
    ship:Ignore()
    ship:Play "walk"
    ship:Go(kTo, z, knots / kKnots, function()
        sailing = sailing - 1
        ship:Remove()
    end)
end
