-- Now and then lightning strikes the sea, and the thunder follows.

Weather = {}

local kBolt = 10
local kFlash = 0.4  -- seconds that a bolt can be seen

local function strike()
    local bolt = World.Add(kBolt, 0, 0)
    bolt:Ignore()
    Timers.After(kFlash, function() bolt:Remove() end)
    Timers.After(1, function() Sounds.Play "thunder" end)
    Timers.After(math.random(15, 40), strike)
end

function Weather.Begin()
    Timers.After(8, strike)
end
