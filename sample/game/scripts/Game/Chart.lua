-- The sea chart, a flat game of its own: `./play --chart` opens it in place of the harbour. A pilot's boat goes where
-- one taps, round islands, reefs and the mole. A boom can close its gap at the harbour.

Chart = {}

local texts = require "Game.Texts"

local Engine = luaBridge.EngineBridge.EngineBridgeManager

local kMap = 3
local kSpeed, kTurn = 4, 0.3
local kHigh, kWide = 5, 4  -- half of what can be seen at least, in metres
local Figures = { pilot = 30, boom = 31 }
local Start = { x = 38, y = 17 }
local Boom = { gate = 0, x = 38, y = 20.5, wide = 2, deep = 1 }  -- the map's first gate, and half of its size
local Parts = { name = 1, hint = 2, boom = 3, boomText = 4 }

local pilot, boom
local goal  -- where the pilot was sent
local isClosed, isDown = false, false  -- the boom waits until the pilot is through
local lastX, lastY = Start.x, Start.y

-- The program that hosts the client says it.
function Chart.IsWanted()
    return CCore.Login.LoginBridge.GetStringPlayerPrefs("game") == "chart"
end

local function showTexts()
    Windows.chart:Text(Parts.name, texts.chart)
    Windows.chart:Text(Parts.hint, isClosed and not isDown and texts.boomWaits or texts.chartHint)
    Windows.chart:Text(Parts.boomText, isClosed and texts.openBoom or texts.closeBoom)
end

local function sail()
    if goal then Engine.Go(pilot.handle, goal.x, goal.y, 0, kSpeed, kTurn) end
end

local function moveBoom()
    local x, y = pilot:Place()
    local isFree = math.abs(x - Boom.x) > Boom.wide or math.abs(y - Boom.y) > Boom.deep
    if isDown == isClosed or isClosed and not isFree then return end
    isDown = isClosed
    boom:Show(isDown)
    if isDown then
        Engine.UseDynamicBlock(Boom.gate)
    else
        Engine.ClearDynamicBlock()
    end
    sail()  -- the way may be another now
    showTexts()
end

-- One hears the water while she sails.
local function follow()
    local x, y = pilot:Place()
    Sounds.Keep("bow", x ~= lastX or y ~= lastY)
    lastX, lastY = x, y
    moveBoom()
end

local function openMap()
    pilot = World.Add(Figures.pilot, Start.x, Start.y)
    pilot:Travel()
    Engine.SetVIPObject(pilot.handle)
    World.Enter(kMap, Start.x, Start.y, function()
        boom = World.Add(Figures.boom, Boom.x, Boom.y)
        boom:Travel()
        boom:Show(false)
        luaBridge.EngineBridge.CommonBridge.UnloadFirstLoading()
        Windows.chart:Open { edge = "TopLeft" }
        Question.FollowBackKey()
        Windows.chart:OnClick(Parts.boom, function()
            isClosed = not isClosed
            moveBoom()
            showTexts()
        end)
        Language.Follow(showTexts)
        Windows.FollowScreen(function(shape)
            World.Zoom(math.max(kHigh, kWide / shape))
        end)
        World.OnTap(function(_, x, y)
            goal = { x = x, y = y }
            sail()
        end)
        Sounds.Start()
        Timers.EachFrame(follow)
    end)
end

function Chart.Open()
    World.isFlat = true
    Windows.Load({ "chart", "question" }, openMap)
end
