-- The main screen: the tower with its lamp, the news of the strait, and what the keeper can do.

Lighthouse = {}

local texts = require "Game.Texts"

local kLines = 5
local kHint, kBlink = 5, 0.2  -- seconds
local kPatience = 4  -- seconds for the server's answer

-- The windows' parts, as art/windows numbers them.
local Title = { name = 1, state = 2, version = 3 }
local Log = { title = 1, news = 2 }
local Actions = { bell = 1, bellText = 2, lamp = 3, lampText = 4, book = 5, bookText = 6, oil = 7 }
local Corner = { sounds = 1, coast = 2, language = 3, languageText = 4, photo = 5, film = 6, signals = 7, wreck = 8 }

local isLit = false
local isHere = false  -- the keeper, with all windows of the main screen
local state, news = { text = "whoKeeps" }, {}  -- notes, as the server tells them
local task  -- the one that stands in the place of the state while the server hears the keeper
local hint  -- and one that stands there for a while

local function note(text, ...)
    return { text = text, values = { ... } }
end

local function showState()
    Windows.title:Text(Title.state, Language.Say(hint or LoginManager.IsIn() and task or state))
end

local function showNews()
    local lines = {}
    for i, each in ipairs(news) do
        lines[i] = Language.Say(each)
    end
    Windows.log:Text(Log.news, table.concat(lines, "\n"))
end

local function tellNews(each)
    table.insert(news, each)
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
    Evening.Turn(lit)
    showLampText()
end

local function showTexts()
    Windows.title:Text(Title.name, texts.title)
    showState()
    if not isHere then return end
    Windows.log:Text(Log.title, texts.strait)
    showNews()
    Windows.actions:Text(Actions.bellText, texts.ring)
    Windows.actions:Text(Actions.bookText, texts.openBook)
    showLampText()
end

-- Side by side, or one above the other on a tall screen.
local function placeActions()
    for place, button in ipairs { Actions.lamp, Actions.bell, Actions.book } do
        if Windows.AreTall() then
            Windows.actions:Move(button, -155, place == 1 and 54 or place * 76 - 8)
        else
            Windows.actions:Move(button, 115 - place * 270, 54)
        end
    end
end

local function openActions()
    local actions = Windows.actions
    actions:Open { edge = "BottomRight", slides = "Down" }
    Windows.FollowScreen(placeActions)
    Stores.Open(actions, Actions.lamp, Actions.oil)
    actions:OnClick(Actions.book, Book.Open)
    actions:OnClick(Actions.bell, Lighthouse.Ring)
    actions:OnClick(Actions.lamp, function()
        Lighthouse.Request("Turn", { lit = not isLit })
    end)
end

-- Loads all windows, and then calls back. The title is there from then on.
function Lighthouse.Load(loaded)
    Windows.Load({ "choice", "title", "log", "actions", "book", "question", "corner", "speech", "portrait", "sounds",
                   "stores", "ui_chat_face", "coast", "coast_title", "coast_item", "photo", "voice",
                   "workbench", "signals" }, function()
        local title = Windows.title
        title:Open { edge = "TopLeft", slides = "Up" }
        title:Text(Title.version, "RELEASE " .. CCore.Config.BuildConfig.versionStr)
        title:OnClick(Title.version, Workbench.Open)
        Language.Follow(showTexts)
        Question.FollowBackKey()
        Sounds.Start()
        loaded()
    end)
end

function Lighthouse.Open()
    World.CastShadows(0.5, -1, 0.3)
    Weather.Begin()
    Gulls.Come()
    Fog.Come()
    Ships.Pass(4, 3)
    Signals.Load()
    Windows.corner:Open { edge = "TopRight", slides = "Up" }
    Windows.corner:OnClick(Corner.sounds, Sounds.Open)
    Windows.corner:OnClick(Corner.coast, Coast.Open)
    Windows.corner:OnClick(Corner.language, Language.Switch)
    Windows.corner:OnClick(Corner.photo, Photo.Take)
    Windows.corner:OnClick(Corner.film, function() Film.Show() end)
    Windows.corner:OnClick(Corner.wreck, Wreck.Play)
    Windows.corner:OnClick(Corner.signals, function()
        if isHere then
            Signals.Switch()
        end
    end)
    Language.Follow(function()
        Windows.corner:Text(Corner.languageText, texts.otherLanguage)
    end)
end

-- The news of the strait can make way for something else.
function Lighthouse.ShowNews(isShown)
    if isShown then
        Windows.log:Open { edge = "Right", slides = "Right" }
    else
        Windows.log:Close()
    end
end

-- What one does at the harbour makes room while the keeper is somewhere else.
function Lighthouse.ShowHarbour(isShown)
    Signals.Close()
    Windows.title:Show(Title.version, isShown)  -- on the island the beacon stands behind it
    Windows.corner:Show(Corner.signals, isShown)
    Windows.corner:Show(Corner.wreck, isShown)
    Stores.Show(isShown)
    Portrait.Rise(isShown)
    if isShown then
        Windows.log:Open { edge = "Right", slides = "Right" }
        Windows.actions:Open { edge = "BottomRight", slides = "Down" }
    else
        Windows.log:Close()
        Windows.actions:Close()
    end
end

-- The line under the title, until the server hears the keeper: a text's name and its values.
function Lighthouse.Tell(...)
    state, hint = note(...), nil
    showState()
end

-- The same from then on: what the evening asks of him.
function Lighthouse.Ask(...)
    task, hint = note(...), nil
    showState()
end

-- The same, but only for some seconds. Without a text the last one goes. One that is there already blinks, so that each
-- touch has its answer.
function Lighthouse.Hint(text, ...)
    local this = text and note(text, ...)
    local isThere = this and hint and hint.text == text
    hint = this
    showState()
    if isThere then
        Windows.title:Text(Title.state, "")
        Timers.After(kBlink, showState)
    end
    Timers.After(kHint, function()
        if hint == this then
            hint = nil
            showState()
        end
    end)
end

-- Whether the server hears the keeper. If not, the game says so.
function Lighthouse.CanAsk()
    if not LoginManager.IsIn() then
        Lighthouse.Hint "waits"
    end
    return LoginManager.IsIn()
end

-- Sends what the server answers. A dead line can seem well for a minute, so the game says when nothing comes.
function Lighthouse.Request(name, values)
    if not Lighthouse.CanAsk() then return end
    Messages.Send(name, values)
    local heard = Messages.Heard()
    Timers.After(kPatience, function()
        if heard == Messages.Heard() then
            Lighthouse.Hint "waits"
        end
    end)
end

function Lighthouse.Ring()
    Lighthouse.Request("Ring", { times = 1 })
end

Messages.On("Keeper", function(keeper)
    LoginManager.Succeed()
    if not isHere then  -- he can also be back after a lost line
        Windows.log:Open { edge = "Right", slides = "Right" }
        openActions()
        isHere = true
    end
    showTexts()
    Keeper.Come(keeper.name, keeper.number)
    Evening.Greet(note(keeper.name))  -- its arrow comes after the boat
    Portrait.Open()
    Voice.Open(keeper.name)
    setLamp(keeper.lit)
end)

Messages.On("Harbour", function(harbour)
    news = {}
    for _, each in ipairs(harbour.news) do
        tellNews(each)
    end
    Coast.Expect(harbour.ships)
    tellNews(note("expected", #harbour.ships, harbour.stores.oil))
end)

Messages.On("Passage", function(passage)
    local ship = passage.ship
    tellNews(note("passage", note(ship.name), note(ship.cargo), note(ship.port), ship.knots))
    Ships.Pass(ship.knots)
    if not isLit then
        Sounds.Play "horn"  -- where is the coast?
    end
end)

Messages.On("Rung", function(rung)
    Keeper.Ring(function()
        Sounds.RingBell()
        tellNews(note("rung", rung.times))
    end)
end)

Messages.On("Turned", function(turned)
    setLamp(turned.lit)
end)
