-- Gull Island, a map of its own: art/island.map tells what stands there. A boat takes the keeper over and back.

Island = {}

local texts = require "Game.Texts"

local Map = luaBridge.manager.SceneBridgeManager

local kMap = 2
local kSpeed = 1.6
local Landing = { x = 32, z = 7.5 }
local Boat = { figure = 15, x = 33.9, z = 6.5 }
local Fire = { figure = 17, light = 23, x = 16.6, y = 3, z = 44.6 }
local Door = { x = 39.8, z = 37 }  -- of the hut
local Items = { stone = 1, beacon = 2, hut = 3 }
local kNear = 6  -- the hut, so that he can look round in there
local kUntilAsked = 5  -- seconds, in which the fog lifts
local kDistance, kDown = 9, 16  -- of the view, as art/weather.txt has it
local kSight = 0.32  -- of what lies a unit ahead, the part on each side that one always sees

-- Around the beacon lies fog in the moonlight. See SetEffectParams for the numbers.
local kFoggy = 1  -- the area's number
local kUntilFog, kSize = 42.6, 63.9  -- how far north one can see there, and the island's map
local kFog = { 0.36, 0.41, 0.6, 0.6, 0.9, 1.6, 0.36, 0.02, -80, 13.6, 13.6, 0.05, -0.02, 0.025, 65, 16, 12, 0.05, 0.02,
               0.42, 0.47, 0.66, 0.1, 0.05, 90, 16, 12, 0, 0 }

local keeper, goneHome
local boat, fire, firelight  -- while the map is there
local isLit = false  -- the beacon
local angle  -- of the view: wider on a tall screen, or he wouldn't find his way

-- What the framework asks of games with maps.
GameMapManager = {
    SetBoxShowHandler = function() return true end,  -- one can stand wherever the map allows it
    Get_MapMask_TransparentMapID = function() return {} end,
}

local function rest()
    keeper:Play "stand"
end

-- What lies in the fog or beyond the map, one sees behind the last place that he can go to.
local function within(x, z)
    local north = isLit and kSize or kUntilFog
    if z > north then
        local eyeX, eyeZ = keeper:Place()
        eyeZ = eyeZ - kDistance
        x, z = eyeX + (x - eyeX) * (north - eyeZ) / (z - eyeZ), north
    end
    return math.max(0, math.min(x, kSize)), math.max(0, z)
end

local function walk(x, z, arrived)
    Speech.End()
    x, z = within(x, z)
    if keeper:Walk(x, z, kSpeed, arrived) then
        keeper:Play "walk"
    end
end

-- It is a long way back to the boat.
local function askHome()
    if boat then
        Question.Ask(texts.rowHome, Island.Close)
    end
end

local function light()
    rest()
    if isLit then
        return askHome()
    end
    isLit = true
    Evening.Land()
    fire:Show(true)
    firelight:Show(true)
    Map.SetAreaState(kFoggy, true, true)
    Speech.Say(keeper, 1.05, texts.beacon)
    Timers.After(kUntilAsked, askHome)
end

local function isNearHut()
    local x, z = keeper:Place()
    return math.abs(x - Door.x) < kNear and math.abs(z - Door.z) < kNear
end

local function tap(figure, x, z, item)
    if not boat then
        return
    elseif figure == boat or isLit and Evening.IsArrow(figure) then
        walk(Landing.x, Landing.z, Island.Close)
    elseif item == Items.stone then
        Speech.Say(keeper, 1.05, texts.carved)
    elseif item == Items.beacon or Evening.IsArrow(figure) then
        walk(Fire.x, Fire.z - 2, light)
    elseif item == Items.hut and not isNearHut() then
        walk(Door.x, Door.z, rest)
    elseif x then
        walk(x, z, rest)
    end
end

local function look()
    World.LookAt(keeper, 0, 1.1, 0, kDistance, kDown, angle)
end

-- Over the boat at the pier, and over the beacon.
function Island.AtBoat()
    return Boat.x, 1.7, Boat.z
end
function Island.AtBeacon()
    return Fire.x, 3.6, Fire.z
end

local function land()
    boat = World.Add(Boat.figure, Boat.x, Boat.z, 10)
    fire = World.Add(Fire.figure, Fire.x, Fire.z)
    fire:Put(Fire.x, Fire.y, Fire.z)
    fire:Show(isLit)
    firelight = World.Add(Fire.light, Fire.x, Fire.z)
    firelight:Put(Fire.x - 0.1, Fire.y + 0.5, Fire.z + 0.2)  -- where the beacon doesn't cut it
    firelight:Show(isLit)
    boat:Travel()
    fire:Travel()
    firelight:Travel()
    rest()
    Evening.Land()  -- again, since all that comes along first falls to the ground
    Lighthouse.Hint "ashore"
end

function Island.IsLit()
    return isLit
end

function Island.IsOpen()
    return keeper ~= nil
end

-- The figure goes there. wentHome() comes when it is back.
function Island.Open(figure, wentHome)
    if not goneHome then
        World.OnTap(tap)
        Windows.FollowScreen(function(shape)
            angle = math.max(40, 2 * math.deg(math.atan(kSight / shape)))
            if keeper then
                look()
            end
        end)
    end
    keeper, goneHome = figure, wentHome
    keeper:Travel()
    look()
    Lighthouse.ShowHarbour(false)
    Lighthouse.Hint "toIsland"
    World.Enter(kMap, Landing.x, Landing.z, function(isThere)
        if not keeper then
            return
        elseif isThere then
            return land()
        end
        Island.Close()
        Lighthouse.Hint "noIsland"
    end)
    keeper:Put(Landing.x, 0, Landing.z)
    if not isLit then
        Map.new():SetEffectParams(unpack(kFog))
        Map.SetAreaState(kFoggy, false, false)
    end
end

function Island.Close()
    if not keeper then return end
    keeper:Stop()
    keeper = nil
    if boat then
        boat:Remove()
        fire:Remove()
        firelight:Remove()
        boat, fire, firelight = nil, nil, nil
    end
    World.Leave()
    Harbour.Look()
    Lighthouse.ShowHarbour(true)
    goneHome()
end
