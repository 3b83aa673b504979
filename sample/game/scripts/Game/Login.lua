-- From the first screen to the game server: the publisher's login, the list of servers, the line, the game's login.

local BuildConfig = CCore.Config.BuildConfig
local Common = luaBridge.EngineBridge.CommonBridge
local Http = luaBridge.EngineBridge.HttpBridge
local Socket = luaBridge.EngineBridge.SocketBridge
local Publisher = luaBridge.phonebridge.PeltoSDKBridge

local account, token

UIShowMgr = { CallControlDestroyById = function() end, GetShieldUIDs = function() return {} end,
              IsStoryOut_Get = function() return false end }

-- A window whose file is damaged or gone never comes. All of them are fetched anew then, with the next start.
local kSlowest = 10  -- seconds for loading all windows

function UIShowMgr.InstOpenLogin()
    local isLoaded = false
    Timers.After(kSlowest, function()
        if not isLoaded and Common.GetLocalFileError() then
            Common.ClearGameRes()
        end
    end)
    local function choose()
        Keepers.Choose(function()
            Lighthouse.Open()
            Lighthouse.Tell "looking"
            Publisher.Initialize("{}")
        end)
    end
    Lighthouse.Load(function()
        isLoaded = true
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

function LuaPeltoReceive.CallBackPeltoInitialize(text, success)
    if success then
        Publisher.Login("guest")
    else
        Lighthouse.Tell("noPublisher", text)
    end
end

-- ---- The server ----

local findServer
local pause, isWaiting = 1, false  -- seconds until the next try, longer each time

local function tryLater()
    if isWaiting then return end
    isWaiting = true
    Timers.After(pause, function()
        isWaiting = false
        findServer()
    end)
    pause = math.min(pause * 2, 30)
end

function findServer()
    local path = BuildConfig.GetWritePath() .. "/servers.txt"
    local callback = Callbacks.Add(function(text)
        local name, host, port = text:match("([^|]+)|([^|]+)|(%d+)")
        if not name then
            Lighthouse.Tell("noServer")
            return tryLater()
        end
        Lighthouse.Tell("rowing", name)
        Socket.F_Connect(host, tonumber(port))
    end)
    Http.DownloadStringFile(BuildConfig.serversUrl, path, callback, true, false)
end

function LuaPeltoReceive.CallBackPeltoLogin(text, success, number, loginToken)
    if not success then
        return Lighthouse.Tell("notWelcome", text)
    end
    account, token = number, loginToken
    findServer()
end

Events.On("SocketError", function()
    Lighthouse.Tell("lost")
    Keeper.Leave()
    tryLater()
end)

-- The server has told its messages.
function LoginManager.SendLogin()
    Messages.ReadDefinitions()
    Messages.Send("Login", { account = account, token = token, keeper = Keepers.Chosen() })
end

-- The server has let the keeper in.
function LoginManager.Succeed()
    pause = 1
end
