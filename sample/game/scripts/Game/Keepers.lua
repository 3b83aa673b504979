-- The choice before the login: two keepers stand at the foot of the stairs, and one of them goes up.
--
--     Keepers.Choose(function() print(Keepers.Chosen()) end)
--
-- The scene, the server and all scripts know them by the same numbers.

Keepers = {}

local texts = require "Game.Texts"
local Scene = luaBridge.manager.OriginSceneBridgeManager
local Preferences = CCore.Login.LoginBridge

local Parts = { keepers = { 1, 2 }, names = { 3, 4 }, go = 5, goText = 6, patience = 7 }
local kScene = "keepers"
local kSaved = "keeper"
local kPatience, kTick = 2, 0.05  -- seconds

-- Where the names stand, below the keepers' feet, and how the camera leans to each of them: art/leaning.clips.
local Views = {
    wide = { side = 116, height = 122, clips = { "left", "right" } },
    tall = { side = 88, height = 176, clips = { "leftFar", "rightFar" } },
}

-- What stands in the harbour for each: a row of tables/client/displayconfig.csv, and one of featureinfo.csv.
local looks = { { figure = 5, clothes = "oilskin" }, { figure = 13, clothes = "slicker" } }

local chosen

function Keepers.Chosen()
    return chosen
end

function Keepers.Look(number)
    return looks[number] or looks[1]
end

-- The one of last time; nil on the first start.
function Keepers.Last()
    return tonumber(Preferences.GetStringPlayerPrefs(kSaved))
end

local function look()
    if not chosen then return end
    local view = Windows.AreTall() and Views.tall or Views.wide
    Scene.PlayCameraAnima(view.clips[chosen])
    local bottom = luaBridge.utils.UIUtilBridge.UIScreenBottom
    Windows.choice:Move(Parts.names[1], -view.side, bottom + view.height)
    Windows.choice:Move(Parts.names[2], view.side, bottom + view.height)
end

local function choose(number)
    chosen = number
    Scene.Select(number)
    look()
end

local function goUp(ready)
    Preferences.SetStringPlayerPrefs(kSaved, tostring(chosen))
    Windows.choice:Close()
    Scene.UnloadScene()
    ready()
end

-- Who kept the light last time goes up by himself, unless a finger comes first.
local function waitFor(ready)
    local window, left = Windows.choice, kPatience
    local isTouched = Keepers.Last() == nil
    window:Show(Parts.patience, not isTouched)
    local function wait()
        if isTouched then return end
        left = left - kTick
        window:Fill(Parts.patience, left / kPatience)
        if left > 0 then
            return Timers.After(kTick, wait)
        end
        isTouched = true
        goUp(ready)
    end
    for number, part in ipairs(Parts.keepers) do
        window:OnClick(part, function()
            isTouched = true
            window:Show(Parts.patience, false)
            choose(number)
        end)
    end
    window:OnClick(Parts.go, function()
        isTouched = true
        goUp(ready)
    end)
    wait()
end

-- Calls back when one of them goes up.
function Keepers.Choose(ready)
    Scene.LoadScene(kScene, Callbacks.Add(function()
        luaBridge.EngineBridge.CommonBridge.UnloadFirstLoading()
        Scene.SetChosePlayerShow()
        local window = Windows.choice
        window:Open { edge = "Bottom" }
        choose(Keepers.Last() or 1)
        Windows.FollowScreen(look)
        window:Text(Parts.goText, texts.goUp)
        for number, part in ipairs(Parts.names) do
            window:Text(part, texts.keepers[number])
        end
        waitFor(ready)
    end))
end
