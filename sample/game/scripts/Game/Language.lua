-- The game's languages. All read their texts from Game.Texts, which holds those of the language that is used.
--
--     Language.Follow(function() title:Text(1, texts.title) end)  -- now, and again in each other language

Language = {}

local texts = require "Game.Texts"
local Preferences = CCore.Login.LoginBridge

local kSaved = "language"

local languages = { english = {}, chinese = require "Game.Chinese" }
for name, text in pairs(texts) do
    languages.english[name] = text
end

local current = "english"
local followers = {}

local function use(language)
    current = language
    for name in pairs(texts) do
        texts[name] = nil
    end
    for _, source in ipairs { languages.english, languages[language] } do
        for name, text in pairs(source) do
            texts[name] = text
        end
    end
    for _, write in ipairs(followers) do
        write()
    end
end

-- What a name is called in the language that is used now, such as that of a harbour.
function Language.Word(name)
    return texts[name] or name
end

-- A note is a text's name with the values that belong into it, { text = "wrote", values = { "Red Finn", "Fog" } }.
-- A value can be a note too. This is its sentence, in the language that is used now.
function Language.Say(note)
    local values = {}
    for i, value in ipairs(note.values or {}) do
        values[i] = type(value) == "table" and Language.Say(value) or value
    end
    return Language.Word(note.text):format(unpack(values))
end

function Language.Follow(write)
    table.insert(followers, write)
    write()
end

-- The other one, from now on and when the player comes back.
function Language.Switch()
    use(current == "english" and "chinese" or "english")
    Preferences.SetStringPlayerPrefs(kSaved, current)
end

if Preferences.GetStringPlayerPrefs(kSaved) == "chinese" then
    use "chinese"
end
