-- The main screen: the tower with its lamp, the news of the strait, and what the keeper can do.

Lighthouse = {}

local texts = require "Game.Texts"

local kLines = 7

-- The windows' parts, as art/windows numbers them.
local Title = { name = 1, state = 2, version = 3 }
local Log = { title = 1, news = 2 }
local Actions = { bell = 1, bellText = 2, lamp = 3, lampText = 4, book = 5, bookText = 6, oil = 7 }
local kSounds = 1

local isLit = false
local news = {}

local function tellNews(line)
    table.insert(news, line)
    if #news > kLines then
        table.remove(news, 1)
    end
    Windows.log:Text(Log.news, table.concat(news, "\n"))
end

local function setLamp(lit)
    isLit = lit
    Harbour.SetLamp(lit)
    Windows.actions:Text(Actions.lampText, lit and texts.darken or texts.light)
end

local function openActions()
    local actions = Windows.actions
    actions:Open { edge = "BottomRight", slides = "Down" }
    actions:Text(Actions.bellText, texts.ring)
    actions:Text(Actions.bookText, texts.openBook)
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
    Windows.Load({ "title", "log", "actions", "book", "question", "corner", "speech", "sounds", "stores" }, function()
        luaBridge.EngineBridge.CommonBridge.UnloadFirstLoading()
        Harbour.Open()
        Weather.Begin()
        local title = Windows.title
        title:Open { edge = "TopLeft", slides = "Up" }
        title:Text(Title.name, texts.title)
        title:Text(Title.version, "RELEASE " .. CCore.Config.BuildConfig.versionStr)
        Windows.corner:Open { edge = "TopRight", slides = "Up" }
        Windows.corner:OnClick(kSounds, Sounds.Open)
        Sounds.Start()
        opened()
    end)
end

-- The line under the title.
function Lighthouse.Tell(text)
    Windows.title:Text(Title.state, text)
end

Messages.On("Keeper", function(keeper)
    LoginManager.Succeed()
    Lighthouse.Tell(texts.greeting:format(keeper.name))
    Windows.log:Open { edge = "Right", slides = "Right" }
    Windows.log:Text(Log.title, texts.strait)
    openActions()
    Keeper.Come(keeper.name)
    setLamp(keeper.lit)
end)

Messages.On("Harbour", function(harbour)
    news = {}
    for _, line in ipairs(harbour.book) do
        tellNews(line)
    end
    tellNews(("%d ships are due; %d casks of oil are left."):format(#harbour.ships, harbour.stores.oil))
end)

Messages.On("Passage", function(passage)
    local ship = passage.ship
    tellNews(texts.passage:format(ship.name, ship.cargo, ship.port, ship.knots))
    Ships.Pass(ship.knots)
end)

Messages.On("Rung", function(rung)
    tellNews(texts.rung:format(rung.times))
    Keeper.Ring(Sounds.RingBell)
end)

Messages.On("Turned", function(turned)
    setLamp(turned.lit)
end)
