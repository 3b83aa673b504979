-- The ships that sail through the strait, behind the pier.

Ships = {}

local kFigure = 7
local kMost = 3  -- at a time
local From, To = { x = -8 }, { x = 13 }
local Lanes = { 5.5, 8, 6.7 }  -- how far out
local kKnots = 6  -- that are one length in a second

local sailing, passed = 0, 0

function Ships.Pass(knots)
    if sailing == kMost then return end
    sailing = sailing + 1
    passed = passed + 1
    local z = Lanes[passed % #Lanes + 1]
    local ship = World.Add(kFigure, From.x, z, 90)
    ship:Ignore()
    ship:Play "walk"
    ship:Go(To.x, z, knots / kKnots, function()
        sailing = sailing - 1
        ship:Remove()
    end)
end
