-- The framework's door to the scripts: it starts them here, and calls Update in each frame.

LuaEngineBridge = {}

function LuaEngineBridge.BeginAddSingleton()
end

function LuaEngineBridge.EndAddSingleton()
end

function LuaEngineBridge.UpdatePre(timer, time, deltaTime)
end

function LuaEngineBridge.Update(timer, time, deltaTime)
    Timers.Step(time)
end

function LuaEngineBridge.PrepareRender()
end

function LuaEngineBridge.End()
end
