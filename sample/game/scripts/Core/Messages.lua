-- Messages to and from the game server, as tables with a value for each field.
--
--     Messages.On("Passage", function(message) print(message.ship.name) end)
--     Messages.Send("Ring", { times = 3 })
--
-- The server sends the list of all messages with their fields before the login, and the framework keeps it in a file.

Messages = {}

local BuildConfig = CCore.Config.BuildConfig
local Socket = luaBridge.EngineBridge.SocketBridge
local Proto = luaBridge.utils.ProtoBridge
local json = require "cjson"

local types = { bool = -2, byte = -3, short = -5, int = -6, long = -7, float = -8, longObject = -9, list = -10,
                array = -11, map = -12, string = -18 }
local nothing = { [-1] = true, [-1611] = true }

local byId, byName, handlers = {}, {}, {}

function Messages.ReadDefinitions()
    local file = assert(io.open(BuildConfig.GetWritePath() .. "/messageLua.json"))
    byId, byName = {}, {}
    for _, message in ipairs(json.decode(file:read("*a"))) do
        byId[message.mid] = message
        byName[message.name] = message
    end
    file:close()
    for name in pairs(handlers) do
        if not byName[name] then
            print("the server knows no message " .. name .. ", for which Messages.On waits")
        end
    end
end

function Messages.On(name, handler)
    Callbacks.Check(handler)
    handlers[name] = handler
end

-- ---- Sending ----

local function writeLong(value)
    Proto.WriteQelmarLong(value % 2 ^ 32, math.floor(value / 2 ^ 32))
end

local writers = {
    [types.bool] = Proto.WriteBool,
    [types.byte] = Proto.WriteOneByte,
    [types.short] = Proto.WriteShort,
    [types.int] = Proto.WriteInt,
    [types.long] = writeLong,
    [types.longObject] = writeLong,
    [types.float] = Proto.WriteFloat,
    [types.string] = Proto.WriteBigString,
}

function Messages.Send(name, values)
    local message = byName[name] or error("the server knows no message " .. name .. ", or we aren't logged in", 2)
    Socket.ResetWriteProtoStreamBuffer()
    for _, field in ipairs(message.attr) do
        local value = values[field.name]
        if value == nil then
            error(name .. " needs a " .. field.name, 2)
        end
        local kind = field.type == types.bool and "boolean" or field.type == types.string and "string" or "number"
        if not writers[field.type] or type(value) ~= kind then
            error(("%s can't be sent with %s = %s"):format(name, field.name, tostring(value)), 2)
        end
        writers[field.type](value)
    end
    return Socket.F_Send(message.mid)
end

-- ---- Receiving ----

-- The framework has sorted the values by their types. They are taken back in the order in which they were read.
SocketPoolData = { poolIntList = {}, poolStringList = {}, poolFloatList = {}, poolUIntList = {},
                   poolTypeDataLengthList = {} }

local places = {}

local function take(pool)
    places[pool] = places[pool] + 1
    return SocketPoolData[pool][places[pool]]
end

local readMessage

local function readValue(type)
    if type == types.string then
        return take "poolStringList"
    elseif type == types.float then
        return take "poolFloatList"
    elseif type == types.long or type == types.longObject then
        local high = take "poolUIntList"
        return (high < 2 ^ 31 and high or high - 2 ^ 32) * 2 ^ 32 + take "poolUIntList"
    elseif type == types.bool then
        return take "poolIntList" == 1
    elseif type == types.byte or type == types.short or type == types.int then
        return take "poolIntList"
    end
end

local function isPlain(type)
    return type <= types.bool and type >= types.map or type == types.string
end

local function readElement(type)
    if isPlain(type) then
        return readValue(type)
    end
    local id = take "poolIntList"
    return not nothing[id] and readMessage(id) or nil
end

local function readArray(type)
    local array = {}
    if nothing[take "poolIntList"] then
        return array
    end
    local count = take "poolIntList"
    if count == 0 then
        return array
    end
    local isShared = take "poolIntList" == 1
    local shared = (isShared or isPlain(type)) and take "poolIntList"
    for i = 1, count do
        if isPlain(type) then
            array[i] = readValue(type)
        else
            array[i] = readMessage(shared or take "poolIntList")
        end
    end
    return array
end

local function readMap(keyType, valueType)
    local map = {}
    if nothing[take "poolIntList"] then
        return map
    end
    local count = take "poolIntList"
    if count == 0 then
        return map
    end
    local flags = take "poolIntList"
    local sharesKey, sharesValue = flags % 2 == 1, flags >= 2
    if sharesKey then
        take "poolIntList"
    end
    local shared = sharesValue and take "poolIntList"
    for _ = 1, count do
        if not sharesKey then
            take "poolIntList"
        end
        local key = readValue(keyType)
        local id = shared or take "poolIntList"
        if isPlain(valueType) then
            map[key] = readValue(valueType)
        elseif not nothing[id] then
            map[key] = readMessage(id)
        end
    end
    return map
end

function readMessage(id)
    if nothing[id] then return nil end
    local message = {}
    for _, field in ipairs(byId[id].attr) do
        local value
        if field.type == types.list then
            value = {}
            for i = 1, take "poolIntList" do
                value[i] = readElement(field.vt)
            end
        elseif field.type == types.array then
            value = readArray(field.vt)
        elseif field.type == types.map then
            value = readMap(field.kt, field.vt)
        else
            value = readElement(field.type)
        end
        message[field.name] = value
    end
    return message
end

-- How often the server has said something.
local heard = 0

function Messages.Heard()
    return heard
end

SocketManager = {}

function SocketManager.ReceiveSocketMessage(ints)
    heard = heard + 1
    places = { poolIntList = 0, poolStringList = 0, poolFloatList = 0, poolUIntList = 0 }
    local received = {}
    while places.poolIntList < ints do
        local id = take "poolIntList"
        received[#received + 1] = { name = byId[id].name, message = readMessage(id) }
    end
    for _, each in ipairs(received) do
        if handlers[each.name] then
            Callbacks.Call(handlers[each.name], each.message)
        end
    end
end

function SocketManager.InstF_CloseSocketCon(setError)
    Socket.F_Close(setError)
end

function SocketManager.Setv_ReveiveMsgByte()
end

function SocketManager.HandleMxpMsg()
end
