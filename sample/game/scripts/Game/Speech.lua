-- What somebody in the harbour says, over his head for a while.

Speech = {}

local Screen = luaBridge.utils.UIUtilBridge
local Engine = luaBridge.EngineBridge.EngineBridgeManager
local Transform = luaBridge.UIBridge.TransformBridge

local kWords = 1
local kSeconds = 3

local current  -- changes with each sentence

function Speech.Say(figure, height, words)
    local x, z = figure:Place()
    local across, up = World.OnScreen(x, height, z)
    local unit = (Screen.UIScreenTop - Screen.UIScreenBottom) / Engine.GetScreenHeight()
    Windows.speech:Open {}
    Windows.speech:Text(kWords, words)
    Transform.SetLocalPosition(Windows.speech.id, 0, (across - Engine.GetScreenWidth() / 2) * unit,
        (up - Engine.GetScreenHeight() / 2) * unit, 0)
    local sentence = {}
    current = sentence
    Timers.After(kSeconds, function()
        if current == sentence then
            Speech.End()
        end
    end)
end

function Speech.End()
    if current then
        current = nil
        Windows.speech:Close()
    end
end
