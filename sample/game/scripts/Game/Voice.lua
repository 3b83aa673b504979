-- Spoken messages. One holds the trumpet and speaks; the others read who calls, and hear it with a tap.

Voice = {}

local texts = require "Game.Texts"
local Voices = luaBridge.manager.VoiceBridgeManager

local Parts = { trumpet = 1, heard = 2, text = 3, level = 4 }
local kLongest = 10000  -- milliseconds
local kLoudest = 99

local isSpeaking = false
local message  -- the latest one that nobody has listened to

local function show(text)
    Windows.voice:Show(Parts.heard, text ~= nil)
    Windows.voice:Text(Parts.text, text or "")
    Windows.voice:Fill(Parts.level, 0)
end

local function showMessage()
    if not isSpeaking then
        show(message and texts.spoken:format(Language.Word(message.name), message.seconds))
    end
end

local function speak()
    if Voices.StartRecord(0, 0, 0, 0, 0) ~= 0 then
        show(texts.noMicrophone)
        return Timers.After(3, showMessage)
    end
    isSpeaking = true
    show(texts.speak)
end

local function letGo()
    if isSpeaking then
        isSpeaking = false
        Voices.StopRecord(true)
        showMessage()
    end
end

local function listen()
    if message and not isSpeaking then
        Voices.PlayVoice(message.voice)
        message = nil
        showMessage()
    end
end

local function prepare(name)
    local window = Windows.voice
    Voices.InitVeskSdk(name, 0, kLongest, "", "")
    window:OnPress(Parts.trumpet, function(isDown)
        if isDown then
            speak()
        else
            letGo()
        end
    end)
    window:OnClick(Parts.heard, listen)
    Timers.EachFrame(function()
        if isSpeaking then
            window:Fill(Parts.level, Voices.GetVolume() / kLoudest)
        end
    end)
end

function Voice.Open(name)
    Windows.voice:Open { edge = "BottomLeft", slides = "Left", first = function() prepare(name) end }
end

-- The client has told the server of a message, and the server tells everyone.
Messages.On("Spoken", function(spoken)
    message = spoken
    showMessage()
end)
