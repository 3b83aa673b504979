-- Events.On("SocketConnect", function(value) ... end) hears events of the whole client.

Events = {}

local handlers = {}

function Events.On(name, handler)
    Callbacks.Check(handler)
    handlers[name] = handlers[name] or {}
    table.insert(handlers[name], handler)
end

local function raise(name, value)
    for _, handler in ipairs(handlers[name] or {}) do
        Callbacks.Call(handler, value)
    end
end

LuaEventMgr = { InstRaiseEvent = raise, InstRaiseEventBool = raise, InstRaiseEventInt = raise }
