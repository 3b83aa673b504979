-- What can be heard, and the window in which one chooses it.

Sounds = {}

local texts = require "Game.Texts"
local Sound = luaBridge.manager.SoundBridgeManager

local Parts = { title = 1, music = 2, musicText = 3, surf = 4, surfText = 5, loud = 6, volume = 7, tune = 8, tunes = 9,
                chosen = 10, fine = 11, fineText = 12, close = 13 }
local Groups = { music = 1, effects = 2, films = 8 }  -- a film leaves its own on
local kTunes = { "bell", "watch", "home" }  -- as art/harbour.sounds names them, in the order of their texts

local tune = 1
local playing = {}

-- Something that goes on until it is switched off.
local function switch(name, group, isOn)
    if isOn and not playing[name] then
        playing[name] = Sound.SoundPlay2D(name, group, 1, 1, true)
    elseif not isOn and playing[name] then
        Sound.SoundStop(playing[name], 1)
        playing[name] = nil
    end
end

function Sounds.Start()
    Sound.SetSoundGroupVCAPath(Groups.music, "Music")
    Sound.SetSoundGroupVCAPath(Groups.effects, "Effects")
    Sound.SetSoundGroupVCAPath(Groups.films, "Films")
    switch("surf", Groups.effects, true)
end

-- One of art/harbour.sounds, once.
function Sounds.Play(name)
    Sound.SoundPlay2D(name, Groups.effects)
end

-- One that goes on for as long as it is wanted.
function Sounds.Keep(name, isWanted)
    switch(name, Groups.effects, isWanted)
end

-- The client calls it for each button, once it has been asked to.
function LuaSoundBridgeMgr.OnButtonClickSound()
    Sounds.Play "click"
end
Sound.OnButtonPress()

function Sounds.RingBell()
    Sounds.Play(kTunes[tune])
end

-- ---- The window ----

local function prepare()
    local window = Windows.sounds
    Language.Follow(function()
        window:Text(Parts.title, texts.sounds)
        window:Text(Parts.musicText, texts.music)
        window:Text(Parts.surfText, texts.surf)
        window:Text(Parts.fineText, texts.fine)
        window:Text(Parts.loud, texts.loud)
        window:Text(Parts.tune, texts.tune)
        window:Text(Parts.chosen, texts.tunes[tune])
        window:Choices(Parts.tunes, texts.tunes, texts.tunes[tune])
    end)
    window:OnClick(Parts.close, function() window:Close() end)
    window:OnSwitch(Parts.music, function(isOn) switch("song", Groups.music, isOn) end)
    window:OnSwitch(Parts.surf, function(isOn) switch("surf", Groups.effects, isOn) end)
    window:OnSwitch(Parts.fine, Quality.SetFine)
    window:OnSlide(Parts.volume, function(value)
        Sound.SoundSetGroupVolume(Groups.music, value)
        Sound.SoundSetGroupVolume(Groups.effects, value)
        Sound.SoundSetGroupVolume(Groups.films, value)
    end)
    window:OnChoice(Parts.tunes, function(text)
        for i, name in ipairs(texts.tunes) do
            if name == text and i ~= tune then  -- else only the language has changed
                tune = i
                window:Text(Parts.chosen, text)
                Sounds.RingBell()
            end
        end
    end)
end

function Sounds.Open()
    local window = Windows.sounds
    window:Open { dims = true, layer = Windows.Layers.Alert, beside = function() window:Close() end, first = prepare }
end
