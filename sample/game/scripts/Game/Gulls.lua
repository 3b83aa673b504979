-- The gulls that circle the tower.

Gulls = {}

local kFigure = 12
-- How far out and how high each one flies, the seconds for a round, and the part of it that it is ahead.
local Flights = {
    { radius = 1.1, height = 2.75, round = 9, ahead = 0 },
    { radius = 1.5, height = 2.3, round = 12, ahead = 0.4 },
    { radius = 1.9, height = 2.55, round = 15, ahead = 0.75 },
}

function Gulls.Come()
    for _, flight in ipairs(Flights) do
        local gull = World.Add(kFigure, 0, 0)
        gull:Ignore()
        Timers.EachFrame(function(time)
            local angle = (time / flight.round + flight.ahead) * 360 % 360
            local turn = math.rad(angle)
            gull:Put(math.sin(turn) * flight.radius, flight.height, math.cos(turn) * flight.radius)
            gull:Face((angle + 90) % 360)
        end)
    end
end
