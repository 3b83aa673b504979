-- Callbacks.Add(function(...) ... end) gives the number by which the framework calls it.

Callbacks = {}

local handlers = {}

-- Whoever keeps a function for later asks for it here: a misspelt one is told with the line that gave it, which is the
-- first one outside of Core.
function Callbacks.Check(handler)
    if type(handler) == "function" then return end
    local level = 2
    while (debug.getinfo(level + 1, "S") or { source = "" }).source:find("Core[/.]") do
        level = level + 1
    end
    error("a function is needed here, not " .. tostring(handler), level + 1)
end

local function tell(problem)
    luaBridge.log.BridgeDebuger.LogError(tostring(problem))
end

-- Calls a function of the game. What goes wrong there is told, and those after it have their turn all the same.
function Callbacks.Call(handler, ...)
    xpcall(handler, tell, ...)
end

function Callbacks.Add(handler)
    Callbacks.Check(handler)
    handlers[#handlers + 1] = handler
    return #handlers
end

-- The framework queues its events and gives all of a kind at once: the callbacks' numbers in the first table of
-- integers, and their values in other tables. A kind's text names those: a letter for the type, the table's number,
-- and how many values each event has there.
local kinds = {
    CallOnTouchDic = "u0 u1 s0 i1 i2 i3 i4 f0*3 f1*3 f2 f3",
    CallVoidDelegateList = "i1 i2",
    CallParam2Dic = "i1 i2",
    CallOnMouseDic = "u0 u1 s0 b0 b1 b2 i1 i2 f0*3 f1*3 f2 f3 f4",
    CallOnAEventEndDic = "",
    CallOnElementBeAttackedDic = "u0 i1 u1 i2 i3",
    CallOnElementConfigTimeDic = "u0 i1 u1 i2 i3",
    CallOnPlayCombineComDic = "i1 u0",
    CallLogicCheckDic = "f1 f2",
    CallBoolDelegateDic = "i1 b0",
    CallFloatDelegateDic = "i1 f0",
    CallFloat2DelegateDic = "f0 f1",
    CallObjectDelegateDic = "i1 i2",
    CallKeyCodeDelegateDic = "i1 i2",
    CallOnFinishedDic = "",
    CallOnScreenResizeDic = "",
    CallOnUIResourceLoadedDic = "",
    CallItemClickDic = "f0 s0 s1 s2",
    CallTitleItemClickDic = "f0 s0 s1 s2",
    CallEventCallbackDic = "",
    CallOnRepositionDic = "",
    CallTabSelectHandlerDic = "i1",
    CallPagehandlerDic = "",
    CallOnEngineSoundPlayEndDic = "i1",
    CallLoadCompleteDic = "list",
    CallIntArrDic = "list",
    CallNotifyStandardDelegateDic = "",
    CallOnDragStartNotificationDic = "",
    CallOnDragFinishedNotificationDic = "",
    CallOnDragingNotification = "f0*2 f1*2",
    CallOnInitedDisplayObjectDic = "u0",
    CallOnAEventInterruptDic = "",
    CallStringDelegateList = "s0",
    CallTranslateDelegateList = "u0 u1 i1 s0 u2 u3",
    CallOnVoiceDelegateList = "",
    CallOnMutilTouchEndList = "i1",
    CallOnMutilTouchOneEndList = "i1",
    CallOnMutilTouchList = "i1 f0 f1",
    CallOnMutilTouchMoveList = "i1 f0 f1 f2 f3",
    CallOnMutilTouchStationaryList = "i1 f0 f1",
}

LuaCallBackMgr = {}

local buffers = {}
for letter, type in pairs { i = "int", u = "uint", s = "string", f = "float", b = "bool" } do
    for number = 0, 5 do
        local buffer = {}
        buffers[letter .. number] = buffer
        LuaCallBackMgr["CallOnTouchDic_" .. type .. "Buffer" .. number] = buffer
    end
end

local function call(id, ...)
    if handlers[id] then
        Callbacks.Call(handlers[id], ...)
    end
end

-- One list for each event: the lengths in i1, and all values one after the other in i2.
local function deliverLists(count)
    local start = 1
    for i = 1, count do
        local list = {}
        for place = start, start + buffers.i1[i] - 1 do
            list[#list + 1] = buffers.i2[place]
        end
        start = start + #list
        call(buffers.i0[i], list)
    end
end

for name, columns in pairs(kinds) do
    local parts = {}
    for key, size in columns:gmatch("(%a%d)%*?(%d*)") do
        parts[#parts + 1] = { buffer = buffers[key], size = tonumber(size) or 1 }
    end
    LuaCallBackMgr[name] = columns == "list" and deliverLists or function(count)
        for i = 1, count do
            local values, length = {}, 0
            for _, part in ipairs(parts) do
                for place = (i - 1) * part.size + 1, i * part.size do
                    length = length + 1
                    values[length] = part.buffer[place]
                end
            end
            call(buffers.i0[i], unpack(values, 1, length))
        end
    end
end

-- These are called at once, with their values.
for _, name in ipairs { "ForceCallOnTouch", "ForceCallOnHotKey", "CallOnMoveEndDicWithOutDelay", "CallPagehandler",
                        "CallBoolDelegate", "CallOnDragStartNotification", "CallOnDragFinishedNotification" } do
    LuaCallBackMgr[name] = call
end

-- These two also come at once, with lists of the framework's own.
function LuaCallBackMgr.CallListLoadComplete(id, rows, last)
    local list = {}
    for place = 0, rows.Length - 1 do
        list[place + 1] = rows[place]
    end
    call(id, list, last)
end

local deliverResizes = LuaCallBackMgr.CallOnScreenResizeDic
function LuaCallBackMgr.CallOnScreenResizeDic(ids)
    if type(ids) == "number" then
        return deliverResizes(ids)
    end
    for place = 0, ids.Length - 1 do
        call(ids[place])
    end
end

function LuaCallBackMgr.RemoveCallBackLoadComplete(id)
    handlers[id] = false
end
