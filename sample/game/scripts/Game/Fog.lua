-- Banks of fog that drift over the sea. They hide what is far.

Fog = {}

local kFigure = 14
local kFrom, kTo = -11, 16
-- How far out each one is, how much it covers in a second, and the part of the way that it is ahead.
local Drifts = {
    { z = 4.8, speed = 0.2, ahead = 0.3 }, { z = 4.9, speed = 0.2, ahead = 0.78 },
    { z = 6.1, speed = 0.16, ahead = 0.12 }, { z = 6.2, speed = 0.16, ahead = 0.55 },
    { z = 7.3, speed = 0.12, ahead = 0.4 }, { z = 7.4, speed = 0.12, ahead = 0.85 },
    { z = 11, speed = 0.08, ahead = 0.2 }, { z = 11.5, speed = 0.08, ahead = 0.65 },
}

local banks = {}

function Fog.Come()
    for i, drift in ipairs(Drifts) do
        banks[i] = World.Add(kFigure, 0, drift.z)
        banks[i]:Ignore()
    end
    Fog.Show(Quality.IsFine())
    Timers.EachFrame(function(time)
        for i, drift in ipairs(Drifts) do
            local way = (time * drift.speed / (kTo - kFrom) + drift.ahead) % 1
            banks[i]:Put(kFrom + way * (kTo - kFrom), 0, drift.z)
        end
    end)
end

function Fog.Show(isShown)
    for _, bank in ipairs(banks) do
        bank:Show(isShown)
    end
end
