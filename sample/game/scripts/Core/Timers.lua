-- Timers.After(2, function() ... end) calls a function after some seconds.

Timers = {}

local waiting, steps = {}, {}

function Timers.After(seconds, call)
    Callbacks.Check(call)
    waiting[#waiting + 1] = { left = seconds, call = call }
end

-- call(time) in each frame, with the seconds since the start.
function Timers.EachFrame(call)
    Callbacks.Check(call)
    table.insert(steps, call)
end

-- For LuaEngineBridge, which the framework calls in each frame.
function Timers.Step(time)
    for _, call in ipairs(steps) do
        Callbacks.Call(call, time)
    end
end

-- The framework's clock for the scripts' timers. It skips frames.
CallTimer = {}

function CallTimer.SingletonUpdate(time, deltaTime)
    local due = {}
    for i = #waiting, 1, -1 do
        local timer = waiting[i]
        timer.left = timer.left - deltaTime
        if timer.left <= 0 then
            table.insert(due, 1, timer)
            table.remove(waiting, i)
        end
    end
    for _, timer in ipairs(due) do
        Callbacks.Call(timer.call)
    end
end
