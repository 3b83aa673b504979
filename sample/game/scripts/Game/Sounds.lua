-- What can be heard, and the window in which one chooses it.

Sounds = {}

local texts = require "Game.Texts"
local Sound = luaBridge.manager.SoundBridgeManager
local Preferences = CCore.Login.LoginBridge

local Parts = { title = 1, music = 2, musicText = 3, surf = 4, surfText = 5, loud = 6, volume = 7, tune = 8, tunes = 9,
                chosen = 10, fine = 11, fineText = 12, close = 13 }
local Groups = { music = 1, effects = 2, films = 8 }  -- a film leaves its own on
local kTunes = { "bell", "watch", "home" }  -- as art/harbour.sounds names them, in the order of their texts

-- What the player has chosen, also when he comes back. Boxes are 1 or 0.
local kSaved = "sounds"
local chosen = { music = 0, surf = 1, fine = 1, volume = 0.8, tune = 1 }
for name, value in Preferences.GetStringPlayerPrefs(kSaved):gmatch "(%a+)=([%d.]+)" do
    chosen[name] = tonumber(value)
end

local function save()
    local values = {}
    for name, value in pairs(chosen) do
        table.insert(values, ("%s=%.2f"):format(name, value))
    end
    Preferences.SetStringPlayerPrefs(kSaved, table.concat(values, " "))
end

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

local function setVolume(volume)
    for _, group in pairs(Groups) do
        Sound.SoundSetGroupVolume(group, volume)
    end
end

function Sounds.Start()
    Sound.SetSoundGroupVCAPath(Groups.music, "Music")
    Sound.SetSoundGroupVCAPath(Groups.effects, "Effects")
    Sound.SetSoundGroupVCAPath(Groups.films, "Films")
    setVolume(chosen.volume)
    Sound.PreloadSounds { "click" }  -- or the first touches would be heard late
    switch("song", Groups.music, chosen.music == 1)
    switch("surf", Groups.effects, chosen.surf == 1)
    if chosen.fine == 0 then
        Quality.SetFine(false)
    end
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
    Sounds.Play(kTunes[chosen.tune])
end

-- ---- The window ----

local isPrepared = false

local function close()
    Windows.sounds:Close()
    save()
end

local function prepare()
    local window = Windows.sounds
    isPrepared = true
    Language.Follow(function()
        window:Text(Parts.title, texts.sounds)
        window:Text(Parts.musicText, texts.music)
        window:Text(Parts.surfText, texts.surf)
        window:Text(Parts.fineText, texts.fine)
        window:Text(Parts.loud, texts.loud)
        window:Text(Parts.tune, texts.tune)
        window:Text(Parts.chosen, texts.tunes[chosen.tune])
        window:Choices(Parts.tunes, texts.tunes, texts.tunes[chosen.tune])
    end)
    window:OnClick(Parts.close, close)
    local function box(part, name, isOn, set)
        window:Tick(part, isOn)
        window:OnSwitch(part, function(isTicked)
            chosen[name] = isTicked and 1 or 0
            set(isTicked)
        end)
    end
    box(Parts.music, "music", chosen.music == 1, function(isOn) switch("song", Groups.music, isOn) end)
    box(Parts.surf, "surf", chosen.surf == 1, function(isOn) switch("surf", Groups.effects, isOn) end)
    box(Parts.fine, "fine", Quality.IsFine(), Quality.SetFine)
    window:Fill(Parts.volume, chosen.volume)
    window:OnSlide(Parts.volume, function(value)
        chosen.volume = value
        setVolume(value)
    end)
    window:OnChoice(Parts.tunes, function(text)
        for i, name in ipairs(texts.tunes) do
            if name == text and i ~= chosen.tune then  -- else only the language has changed
                chosen.tune = i
                window:Text(Parts.chosen, text)
                Sounds.RingBell()
            end
        end
    end)
end

-- The client also changes the picture by itself.
function Sounds.TickFine(isFine)
    if isPrepared then
        Windows.sounds:Tick(Parts.fine, isFine)
    end
end

function Sounds.Open()
    Windows.sounds:Open { dims = true, layer = Windows.Layers.Alert, beside = close, first = prepare }
end
