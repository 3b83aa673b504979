-- From the first screen to the game server: the publisher's login, the list of servers, the line, the game's login.

local BuildConfig = CCore.Config.BuildConfig
local Common = luaBridge.EngineBridge.CommonBridge
local Http = luaBridge.EngineBridge.HttpBridge
local Socket = luaBridge.EngineBridge.SocketBridge
local Phone = luaBridge.phonebridge.PhoneHelperBridge
local Publisher = luaBridge.phonebridge.PeltoSDKBridge
local Preferences = CCore.Login.LoginBridge

local texts = require "Game.Texts"
local json = require "cjson"

local isRefused = false  -- by the publisher, who may also have said nothing
local account, token
local isIn = false  -- the server hears what the keeper asks

UIShowMgr = { CallControlDestroyById = function() end, GetShieldUIDs = function() return {} end,
              IsStoryOut_Get = function() return false end }

-- A window whose file is damaged or gone never comes, or without its pictures. The next start mends such files. Where
-- that didn't help and there is no window, everything is fetched anew, but not twice in a row, and not where it
-- couldn't try: without a server the player would only lose what is left.
local kSlowest = 10  -- seconds for loading all windows
local kRepairs = "repairs"
local isUntried = false

local function countRepairs()
    return tonumber(Preferences.GetStringPlayerPrefs(kRepairs)) or 0
end

local function repair()
    local before = countRepairs()
    if before > 1 or before == 1 and isUntried then
        Common.ShowFirstLoading(texts.damaged, true)
        error("the windows can't be loaded, and no repair helps")
    end
    if before == 1 then
        Common.ClearGameRes()
    end
    Preferences.SetStringPlayerPrefs(kRepairs, tostring(before + 1))
    if before == 0 then
        Phone.RestartApplication()
    end
end

function UIShowMgr.InstOpenLogin()
    Common.ShowFirstLoading(texts.loading)
    -- The wish for a repair is there until one has come to its end, and again with the next error.
    local wish = not Common.GetLocalFileError() and io.open(BuildConfig.GetWritePath() .. "/repair.kq")
    if wish then
        isUntried = true
        wish:close()
    end
    if Chart.IsWanted() then
        return Chart.Open()
    end
    local isLoaded = false
    Timers.After(kSlowest, function()
        if not isLoaded and Common.GetLocalFileError() then
            repair()
        end
    end)
    local function choose()
        Keepers.Choose(function()
            Lighthouse.Open()
            LoginManager.Begin()
            World.OnTap(LoginManager.AskAgain)
        end)
    end
    Lighthouse.Load(function()
        isLoaded = true
        if not Common.GetLocalFileError() then
            Preferences.SetStringPlayerPrefs(kRepairs, "0")
        elseif countRepairs() == 0 then
            return repair()
        end
        Harbour.Open()  -- comes while one chooses
        if Keepers.Last() then
            choose()
        else
            Film.Show(choose)
        end
    end)
end

LoginManager = { AllFirstMeetComplete = function() end, CheckFinishOnLogin = function() end }

-- ---- The publisher ----

LuaPeltoReceive = {}

local kSilence = 10  -- seconds for the publisher's answer, which may still come later
local request        -- the latest one to him
local asked = 0      -- how often he was asked

local function refuse(text, reason)
    if account then return end  -- he keeps the one that he has
    isRefused = true
    Lighthouse.Tell(text, reason)
    LoginManager.AskAgain()
end

-- The latest request again, if none is given.
local function ask(new)
    request, asked, isRefused = new or request, asked + 1, false
    local this = asked
    Question.Withdraw(ask)
    Lighthouse.Tell "looking"
    Timers.After(kSilence, function()
        if this == asked and not isRefused then
            refuse("noPublisher", "")
        end
    end)
    request()
end

-- Who says no is asked again when the player touches the harbour.
function LoginManager.AskAgain()
    if isRefused then
        Question.Ask(texts.logIn, ask)
    end
end

local function initialize()
    Publisher.Initialize("{}")
end

local function enter()
    Publisher.Login("guest")
end

function LoginManager.Begin()
    ask(initialize)
end

function LuaPeltoReceive.CallBackPeltoInitialize(_, success, reason)
    if request ~= initialize then return end  -- who was asked twice may answer twice
    if success then
        ask(enter)
    else
        refuse("noPublisher", reason)
    end
end

-- ---- The server ----

local findServer
local pause, isWaiting = 1, false  -- seconds until the next try, longer each time
local kPatience = 20  -- seconds for a server's answer
local call = 0        -- the number of the one that waits for it

local function tryLater()
    if isWaiting then return end
    isWaiting = true
    Timers.After(pause, function()
        isWaiting = false
        findServer()
    end)
    pause = math.min(pause * 2, 30)
end

-- Some servers take the line and never say a word.
local function waitForAnswer()
    call = call + 1
    local this = call
    Timers.After(kPatience, function()
        if this == call then
            Socket.F_Close(true)
        end
    end)
end

function findServer()
    local path = BuildConfig.GetWritePath() .. "/servers.txt"
    local callback = Callbacks.Add(function(text)
        local name, host, port = text:match("^([^|]+)|([^|]+)|(%d+)")
        if not name then
            Lighthouse.Tell("noServer")
            return tryLater()
        end
        Lighthouse.Tell("rowing", { text = name })
        Socket.F_Connect(host, tonumber(port))
        waitForAnswer()
    end)
    Http.DownloadStringFile(BuildConfig.serversUrl, path, callback, true, false)
end

function LuaPeltoReceive.CallBackPeltoLogin(text, success, number, loginToken)
    if not success then
        local reason = json.decode(text).ErrorDescription
        return refuse("notWelcome", type(reason) == "string" and reason or "")
    end
    local former = account
    account, token, isRefused = number, loginToken, false
    Question.Withdraw(ask)
    if not former then
        findServer()
    elseif former ~= number then
        Socket.F_Close(true)  -- the former account's; the next line follows its loss
    end
end

Events.On("SocketError", function()
    call = call + 1
    isIn = false
    Lighthouse.Tell("lost")
    tryLater()
end)

-- The server has told its messages.
function LoginManager.SendLogin()
    Messages.ReadDefinitions()
    Messages.Send("Login", { account = account, token = token, keeper = Keepers.Chosen() })
end

-- The server has let the keeper in.
function LoginManager.Succeed()
    call = call + 1
    pause = 1
    isIn = true
end

function LoginManager.IsIn()
    return isIn
end
