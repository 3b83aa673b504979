-- For those who build the game: why is it slow, and what is there? A tap on the release below the title opens it.

Workbench = {}

local texts = require "Game.Texts"
local Engine = luaBridge.EngineBridge.EngineBridgeManager
local Common = luaBridge.EngineBridge.CommonBridge

local Parts = { title = 1, tool = 1, close = 8, toolText = 11 }  -- those of each tool stand behind these
local kLog = 4  -- the panel's view of the console

local function showLog()
    if Common.ReflectCall("GameDebugInfo", "Init") then
        Common.ReflectCallInst("GameDebugInfo", "Inst", {}, "ShowType", kLog)
    end
end

-- In the order of texts.tools. The last two tell the log what they do.
local tools = {
    Engine.ToggleShowPerformance,
    Engine.DebugPrintDisplayInfo,
    showLog,
    Engine.ToggleShowOverDrawView,
    function() showLog() Common.InstanceRecordLog() end,
    function() showLog() Common.InitTestUtil() end,
}

local function prepare()
    local window = Windows.workbench
    Language.Follow(function()
        window:Text(Parts.title, texts.workbench)
        for i, text in ipairs(texts.tools) do
            window:Text(Parts.toolText + i, text)
        end
    end)
    window:OnClick(Parts.close, function() window:Close() end)
    for i, tool in ipairs(tools) do
        window:OnClick(Parts.tool + i, function()
            window:Close()
            tool()
        end)
    end
end

function Workbench.Open()
    local window = Windows.workbench
    window:Open { dims = true, layer = Windows.Layers.Alert, beside = function() window:Close() end, first = prepare }
end

-- The panel asks how much the scripts hold, in kilobytes.
function LuaGlobal.collectgarbage_count()
    return collectgarbage("count")
end
