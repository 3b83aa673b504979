-- Gull Island, a map of its own: art/island.map tells what stands there. A boat takes the keeper over and back.

Island = {}

local texts = require "Game.Texts"

local Areas = luaBridge.manager.SceneBridgeManager

local kMap = 2
local kSpeed = 1.6
local Landing = { x = 32, z = 7.5 }
local Boat = { figure = 15, x = 33.6, z = 6.5 }
local Items = { stone = 1, beacon = 2 }
local kFoggy = 1  -- the area around the beacon

local keeper, boat, goneHome
local isLit = false  -- the beacon

-- What the framework asks of games with maps.
GameMapManager = {
    SetBoxShowHandler = function() return true end,  -- one can stand wherever the map allows it
    Get_MapMask_TransparentMapID = function() return {} end,
}

local function rest()
    keeper:Play "stand"
end

local function walk(x, z, arrived)
    Speech.End()
    if keeper:Walk(x, z, kSpeed, arrived) then
        keeper:Play "walk"
    end
end

local function light()
    rest()
    if not isLit then
        isLit = true
        Areas.SetAreaState(kFoggy, true, true)
        Speech.Say(keeper, 1.05, texts.beacon)
    end
end

local function tap(figure, x, z, item)
    if not boat then
        return
    elseif figure == boat then
        walk(Landing.x, Landing.z, Island.Close)
    elseif item == Items.stone then
        Speech.Say(keeper, 1.05, texts.carved)
    elseif item == Items.beacon then
        walk(x, z, light)
    elseif x then
        walk(x, z, rest)
    end
end

function Island.IsOpen()
    return keeper ~= nil
end

-- The figure goes there. wentHome() comes when he is back.
function Island.Open(figure, wentHome)
    if not goneHome then
        World.OnTap(tap)
    end
    keeper, goneHome = figure, wentHome
    keeper:Travel()
    keeper:Put(Landing.x, 0, Landing.z)
    Lighthouse.Tell("rowing", { text = "island" })
    World.Enter(kMap, Landing.x, Landing.z, function(isThere)
        if not keeper then
            return
        elseif not isThere then
            Lighthouse.Hint "noIsland"
            return Island.Close()
        end
        boat = World.Add(Boat.figure, Boat.x, Boat.z, 10)
        boat:Travel()
        World.LookAt(keeper, 0, 0.8, 0, 9, 28)
        rest()
    end)
    if not isLit then
        Areas.SetAreaState(kFoggy, false, false)
    end
end

function Island.Close()
    if not keeper then return end
    keeper = nil
    if boat then
        boat:Remove()
        boat = nil
    end
    World.Leave()
    Harbour.Look()
    goneHome()
end
