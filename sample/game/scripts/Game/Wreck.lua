-- The wreck: a film that the game itself plays, art/wreck.cut, and what the keeper does then, art/alarm.cut.

Wreck = {}

local texts = require "Game.Texts"

local Films = luaBridge.manager.CutSceneBridgeManager

local Story = { words = 1, skip = 2, skipText = 3 }
local kParts = { "wreck", "alarm" }
local kTimes = { { 0.5, 5.5, 8.5, 12 }, { 0.5 } }  -- of what is told in each part, in seconds

local told  -- the window in which it is told, while there is one
local gone = {}  -- windows that were taken away before one hears that they have come

-- False where it isn't told.
function Wreck.Skip()
    local isTold = told ~= nil
    if isTold then
        Films.StopCutScene(true)
    end
    return isTold
end

local onWindow = Callbacks.Add(function(values)
    local id, part = values[2], values[3]
    if gone[id] then
        gone[id] = nil
        return
    end
    local window = Windows.Of(id, "Bottom")
    told = window
    window:Text(Story.words, "")
    window:Text(Story.skipText, texts.skip)
    window:OnClick(Story.skip, Wreck.Skip)
    for i, seconds in ipairs(kTimes[part]) do
        Timers.After(seconds, function()
            if told == window then
                window:Text(Story.words, texts.wreck[part][i])
            end
        end)
    end
end)

StoryViewMgr = {
    DestoryUI = function(id)
        if told and told.id == id then
            told:Forget()
            told = nil
        else
            gone[id] = true
        end
    end,
}

local onStart = Callbacks.Add(function()
    Speech.End()
    Evening.Point(false)
end)
local onEnd = Callbacks.Add(function() Evening.Point(true) end)

-- Only at the harbour, where it happened, and up to the alarm while there is no keeper to give it.
function Wreck.Play()
    if not Island.IsOpen() and not Films.IsInCutSceneMode() then
        local parts = Keeper.IsHere() and kParts or { kParts[1] }
        Films.ActiveCutScenes(parts, onStart, onEnd, onWindow, false, 0, 0, 0, 0, 0, 0, 0)
    end
end
