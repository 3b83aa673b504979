-- The main screen: the tower with its lamp, the news of the strait, and what the keeper can do.

Lighthouse = {}

local texts = require "Game.Texts"

local kLines = 7

-- The windows' parts, as art/windows numbers them.
local Title = { name = 1, state = 2, version = 3 }
local Log = { title = 1, news = 2 }
local Actions = { bell = 1, bellText = 2, lamp = 3, lampText = 4, book = 5, bookText = 6, oil = 7 }
local Corner = { sounds = 1, coast = 2, language = 3, languageText = 4, photo = 5 }

local isLit = false
local isHere = false  -- the keeper, with all windows of the main screen
local state, news = { "looking" }, {}  -- what is told: each line is a text's name with its values

local function say(line)
    return texts[line[1]]:format(unpack(line, 2))
end

local function showNews()
    local lines = {}
    for i, line in ipairs(news) do
        lines[i] = say(line)
    end
    Windows.log:Text(Log.news, table.concat(lines, "\n"))
end

local function tellNews(...)
    table.insert(news, { ... })
    if #news > kLines then
        table.remove(news, 1)
    end
    showNews()
end

local function showLampText()
    Windows.actions:Text(Actions.lampText, isLit and texts.darken or texts.light)
end

local function setLamp(lit)
    isLit = lit
    Harbour.SetLamp(lit)
    showLampText()
end

local function showTexts()
    Windows.title:Text(Title.name, texts.title)
    Windows.title:Text(Title.state, say(state))
    Windows.corner:Text(Corner.languageText, texts.otherLanguage)
    if not isHere then return end
    Windows.log:Text(Log.title, texts.strait)
    showNews()
    Windows.actions:Text(Actions.bellText, texts.ring)
    Windows.actions:Text(Actions.bookText, texts.openBook)
    showLampText()
end

local function openActions()
    local actions = Windows.actions
    actions:Open { edge = "BottomRight", slides = "Down" }
    Stores.Open(actions, Actions.lamp, Actions.oil)
    actions:OnClick(Actions.book, Book.Open)
    actions:OnClick(Actions.bell, function()
        Messages.Send("Ring", { times = 1 })
    end)
    actions:OnClick(Actions.lamp, function()
        Messages.Send("Turn", { lit = not isLit })
    end)
end

-- Calls back when there is something to see.
function Lighthouse.Open(opened)
    Windows.Load({ "title", "log", "actions", "book", "question", "corner", "speech", "portrait", "sounds", "stores",
                   "ui_chat_face", "coast", "coast_title", "coast_item", "photo" }, function()
        luaBridge.EngineBridge.CommonBridge.UnloadFirstLoading()
        Harbour.Open()
        Weather.Begin()
        Gulls.Come()
        local title = Windows.title
        title:Open { edge = "TopLeft", slides = "Up" }
        title:Text(Title.version, "RELEASE " .. CCore.Config.BuildConfig.versionStr)
        Windows.corner:Open { edge = "TopRight", slides = "Up" }
        Windows.corner:OnClick(Corner.sounds, Sounds.Open)
        Windows.corner:OnClick(Corner.coast, Coast.Open)
        Windows.corner:OnClick(Corner.language, Language.Switch)
        Windows.corner:OnClick(Corner.photo, Photo.Take)
        Language.Follow(showTexts)
        Sounds.Start()
        opened()
    end)
end

-- The line under the title: a text's name and its values.
function Lighthouse.Tell(...)
    state = { ... }
    Windows.title:Text(Title.state, say(state))
end

Messages.On("Keeper", function(keeper)
    LoginManager.Succeed()
    Lighthouse.Tell("greeting", keeper.name)
    Windows.log:Open { edge = "Right", slides = "Right" }
    openActions()
    isHere = true
    showTexts()
    Keeper.Come(keeper.name)
    Portrait.Open()
    setLamp(keeper.lit)
end)

Messages.On("Harbour", function(harbour)
    news = {}
    for _, line in ipairs(harbour.book) do
        tellNews("line", line)
    end
    Coast.Expect(harbour.ships)
    tellNews("expected", #harbour.ships, harbour.stores.oil)
end)

Messages.On("Passage", function(passage)
    local ship = passage.ship
    tellNews("passage", ship.name, ship.cargo, ship.port, ship.knots)
    Ships.Pass(ship.knots)
end)

Messages.On("Rung", function(rung)
    tellNews("rung", rung.times)
    Keeper.Ring(Sounds.RingBell)
end)

Messages.On("Turned", function(turned)
    setLamp(turned.lit)
end)
