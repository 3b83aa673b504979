-- The keeper of the light. He walks on the pier where one taps, rings the bell, and changes his clothes at the chest.

Keeper = {}

local texts = require "Game.Texts"

local Films = luaBridge.manager.CutSceneBridgeManager

local kSpeed = 1
local kFacing = 180  -- the player
local Pier = { left = 0.8, right = 4.5, front = -1.6, back = -0.6 }
local Home = { x = 2.1, z = -1.2 }
local Chest = { figure = 11, x = 3.15, z = -0.85 }

local Boat = { figure = 15, x = 4.15, y = -0.12, z = 1.1 }

local kBeforeBoat = 0.6  -- to each side

local keeper, name, chest, boat
local strokes = {}  -- that he still owes the bell, as what comes with each
local isAway = false
local gesture  -- changes with each thing that he does

local function rest()
    gesture = nil
    keeper:Turn(kFacing)
    keeper:Play "stand"
end

-- After what others have done to him.
function Keeper.Rest()
    if keeper and not isAway then
        rest()
    end
end

local function walk(x, z, arrived)
    Speech.End()
    gesture = nil
    keeper:Play "walk"
    keeper:Go(math.max(Pier.left, math.min(x, Pier.right)), math.max(Pier.front, math.min(z, Pier.back)), kSpeed, arrived)
end

-- The arrow may hover there, and he may stand before it.
local function isBoat(figure)
    return figure == boat or Evening.IsArrow(figure)
        or keeper and figure == keeper and math.abs(keeper:Place() - Boat.x) < kBeforeBoat
end

local function tap(figure, x, z)
    figure = figure and isBoat(figure) and boat or figure
    if isAway then
        return
    elseif Harbour.IsBell(figure) then
        return Lighthouse.Ring()
    elseif figure == boat and not Lighthouse.CanAsk() or not keeper then
        return
    elseif figure == keeper then
        Speech.Say(keeper, 1.05, texts.keeper:format(Language.Word(name)))
    elseif figure == chest and #strokes == 0 then
        walk(Chest.x - 0.47, Chest.z - 0.2, function()
            rest()
            Wardrobe.Change()
        end)
    elseif figure == boat and #strokes == 0 then
        walk(Boat.x, Boat.z, function()
            if Films.IsInCutSceneMode() then return rest() end  -- one has begun on his way
            isAway = true
            Evening.Land()
            Island.Open(keeper, Keeper.Return)
        end)
    elseif x and #strokes == 0 then
        walk(x, z, rest)
    end
end

-- He comes out of the tower, and looks as his number says. The first time, fingers begin to guide him.
function Keeper.Come(hisName, number)
    if not name then
        World.OnTap(tap)
        chest = World.Add(Chest.figure, Chest.x, Chest.z, kFacing)
        boat = World.Add(Boat.figure, Boat.x, Boat.z, 80)
        boat:Put(Boat.x, Boat.y, Boat.z)
    end
    name = hisName
    if not keeper then
        local look = Keepers.Look(number)
        keeper = World.Add(look.figure, Home.x, Home.z, kFacing)
        keeper:ComeFirst()
        Wardrobe.Add(keeper, look.clothes)
        strokes = {}
    end
end

function Keeper.IsHere()
    return keeper ~= nil
end

-- The framework asks for the figures of all players, for its films.
CharacterMgr = {
    GetMultiPlayerHandles = function()
        return { keeper and keeper.handle or 0 }
    end,
}

-- From a journey.
function Keeper.Return()
    isAway = false
    keeper:Put(Home.x, 0, Home.z)
    rest()
    Evening.Return()
end

function Keeper.Chest()
    return chest
end

-- Over the boat that lies at the pier.
function Keeper.AtBoat()
    return Boat.x, Boat.y + 0.85, Boat.z
end

-- He raises his hand, and raised(keeper) comes, unless he is busy with the bell or away.
function Keeper.Raise(raised)
    if not keeper or isAway or #strokes > 0 then
        return
    end
    local this = {}
    keeper:Stop()
    keeper:Turn(kFacing)
    keeper:Play "ring"
    gesture = this
    Timers.After(1.4, function()
        if gesture == this then
            rest()
        end
    end)
    raised(keeper)
end

-- He goes to the bell and pulls its rope; struck() comes with the stroke.
function Keeper.Ring(struck)
    if isAway then
        return
    end
    table.insert(strokes, struck)
    if not keeper or #strokes > 1 then
        return
    end
    local function pull()
        if #strokes == 0 then
            return rest()
        end
        keeper:Turn(kFacing)
        keeper:Play "ring"
        Timers.After(0.6, function()
            Harbour.SwingBell()
            strokes[1]()
        end)
        Timers.After(1.4, function()
            table.remove(strokes, 1)
            pull()
        end)
    end
    local x, z = Harbour.AtBell()
    walk(x, z, pull)
end
