-- A fine picture, or one that costs little. The client also changes over by itself where it can't keep up.

Quality = {}

local Engine = luaBridge.EngineBridge.EngineBridgeManager

local kLow, kHigh = 0, 2

function Quality.IsFine()
    return Engine.GetGameQuality() > kLow
end

function Quality.SetFine(isFine)
    if isFine ~= Quality.IsFine() then
        Engine.SetGameQuality(isFine and kHigh or kLow)
    end
end

function LuaGlobal.OnQualityLevelChange(level)
    Fog.Show(level > kLow)
    Harbour.SetFine(level > kLow)
    Sounds.TickFine(level > kLow)
end
