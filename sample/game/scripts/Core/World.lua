-- What stands and moves behind the windows.
--
--     local keeper = World.Add(5, 2, -1)          a row of tables/client/displayconfig.csv, and its place
--     keeper:Go(4, -1, 1, function() keeper:Play "stand" end)
--     keeper:Remove()
--
-- x goes to the right, y up and z away from the player. The ground lies at height 0. A flat game sets World.isFlat and
-- gives y, where others give z.

World = {}

local Display = luaBridge.manager.DisplayBridgeManager
local Engine = luaBridge.EngineBridge.EngineBridgeManager
local Camera = luaBridge.manager.UICameraBridgeManager
local Touches = luaBridge.manager.TouchStateBridgeManager
local Things = luaBridge.manager.DPItemBridgeManager
local Map = luaBridge.manager.SceneBridgeManager
local Common = luaBridge.EngineBridge.CommonBridge
local Numbers = CCore.LostHpBridgeManager
local Elements = luaBridge.manager.ElementBridgeManager

local kClick = 3
local kLying = 14  -- what World.Lay has put there
local kItself = 16  -- and none of its bones
local kNoClip = 0.11  -- seconds; what has no clip lasts 0.1
local Pieces = { coat = 17, hat = 18, gloves = 19, trousers = 20, boots = 21 }

-- The numbers of tables/client/animation.csv. A game adds its own.
World.Animations = { stand = 1, walk = 2 }

local Figure = {}
Figure.__index = Figure

local figures = {}  -- by handle
local isAway, travellers = false, {}  -- see World.Enter
local walks = {}  -- of those who are gone, for the next ones

-- However high they are.
local function isNear(place, other)
    local north = World.isFlat and "y" or "z"
    return math.abs(place.x - other.x) + math.abs(place[north] - other[north]) < 0.1
end

-- Hears of the ends of one figure's ways. One also ends where he mounts.
local function newWalk()
    local walk = {}
    walk.callback = Callbacks.Add(function(x, y, z)
        local arrived = walk.arrived
        walk.arrived = nil
        if arrived and isNear({ x = x, y = y, z = z }, walk.goal) then
            arrived()
        end
    end)
    return walk
end

-- The direction is an angle in degrees; 0 looks away from the player, 180 at him, 90 to the right. Flat figures count
-- the other way: 90 looks to the left.
function World.Add(kind, x, z, direction)
    local figure = setmetatable({ walk = table.remove(walks) or newWalk() }, Figure)
    figure.handle = Display.CreateDisplayObject(kind, x, z, direction or 0, 1, true, true, 0, 0, figure.walk.callback)
    if not figure.handle then
        error("tables/client/displayconfig.csv has no figure " .. tostring(kind), 2)
    end
    figures[figure.handle] = figure
    if isAway then
        Display.SetVisible(figure.handle, false)
    end
    return figure
end

function Figure:Remove()
    self.walk.arrived = nil
    table.insert(walks, self.walk)
    figures[self.handle] = nil
    travellers[self] = nil
    Display.DeleteDisplayObject(self.handle)
    self.handle = 0  -- the next figure gets the old one
end

function Figure:Show(isShown)
    Display.SetShow(self.handle, isShown)
end

-- Away from the player, which on flat maps is up.
local function onGround(x, z)
    return World.isFlat and { x = x, y = z, z = 0 } or { x = x, y = 0, z = z }
end

function Figure:Turn(direction)
    local angle = math.rad(World.isFlat and -direction or direction)
    local way = onGround(math.sin(angle), math.cos(angle))
    Display.RotateByDir(self.handle, way.x, way.y, way.z, 0.3)
end

-- The same at once.
function Figure:Face(direction)
    Display.SetDirection(self.handle, direction)
end

-- To a place, at once. It may be in the air.
function Figure:Put(x, y, z)
    Display.SetPosXYZ(self.handle, x, y, z)
end

-- Where he is in the world, also in a saddle.
local function placeOf(figure)
    local object = Display.GetDisplayObject(figure.handle)
    return object and object:GetMapPlace() or onGround(0, 0)
end

local function isOnMap(x, z)
    return x >= 0 and z >= 0 and x < Map.GetMapSizeW() and z < Map.GetMapSizeH()
end

local function send(figure, way, goal, speed, arrived)
    figure.walk.arrived, figure.walk.goal = arrived, goal
    Engine.GotoPath(figure.handle, way, speed, 0.2)
end

-- arrived() comes at the end of the way, unless he is sent elsewhere or mounts before. A mount carries its rider.
function Figure:Go(x, z, speed, arrived)
    local goal = onGround(x, z)
    send(self, { goal }, goal, speed, arrived)
end

-- The same on a map: round what stands there, and as near as one gets. False where there is no way, or none is needed.
function Figure:Walk(x, z, speed, arrived)
    local goal = onGround(x, z)
    local way = Engine.Go(self.handle, goal.x, goal.y, goal.z, speed, 0.2)
    if way then
        send(self, way, way[way.Length - 1], speed, arrived)  -- also where it ends before
    elseif isOnMap(x, z) then  -- he is there, or couldn't come nearer
        local here = placeOf(self)
        send(self, { here }, here, speed, arrived)
    end
    return way ~= nil
end

-- One that doesn't go round leaves it in its last pose.
function Figure:Play(animation)
    local number = World.Animations[animation] or error("World.Animations has no " .. animation, 2)
    if Display.IsInited(self.handle) and Display.GetAnimLifeTime(self.handle, number) < kNoClip then
        print(debug.traceback("this figure has no clip for " .. animation, 2))
    end
    Display.PlayAnim(self.handle, number, 0.15, true)
end

-- Where he is. Nobody hears of the end of his way.
function Figure:Stop()
    self.walk.arrived = nil
    Display.StopMove(self.handle)
end

function Figure:Place()
    local place = placeOf(self)
    return place.x, World.isFlat and place.y or place.z
end

-- Puts on a piece of clothing, such as the "coat" of an outfit, or takes it off. The figures' art says what there is.
function Figure:Wear(piece, outfit)
    Display.ChangeEquipment(self.handle, outfit or "0", Pieces[piece], false)
end

local casts = {}  -- of elements that are over, for the next ones
local visit = 0  -- the number of the latest one to a map; each ends all elements

-- Hears of one element.
local function newCast()
    local cast = {}
    cast.onHit = Callbacks.Add(function(_, _, _, track, kind)
        if cast.hit and cast.visit == visit then
            cast.hit(track, kind)
        end
    end)
    cast.onEnd = Callbacks.Add(function()
        table.insert(casts, cast)
    end)
    return cast
end

-- Plays an element, by its number in the game's *.elements, from this figure to another one, which may be the same.
-- hit(track, kind) comes when something has reached that one. `from` and `to` are places for what needs no figures,
-- { x = 0, y = 3, z = 1 }, and else where the figures stand. `dropped` is a figure that is thrown to `to`, or drawn
-- to somebody.
function Figure:Cast(element, target, hit, from, to, dropped)
    local cast = table.remove(casts) or newCast()
    cast.hit, cast.visit = hit, visit
    from, to = from or placeOf(self), to or placeOf(target)
    return Elements.CreateElementCombine(element, self.handle, target.handle, from.x, from.y, from.z, to.x, to.y, to.z,
        0, 0, false, 0, cast.onEnd, cast.onHit, 1, 1, 1, false, 0, "", "", "", "", false, "", to.x, to.y, to.z,
        dropped and dropped.handle or 0, 0, true,
        1, 1, 1, 0, "")
end

-- Loads what elements show, given by their numbers, so that they don't begin without it.
function World.Prepare(elements)
    Engine.PreLoadElementsResource(elements, true, 0)
end

-- A finger finds it also where others stand in the way.
function Figure:ComeFirst()
    Display.SetPickWeight(self.handle, 100)
end

-- A finger passes through it.
function Figure:Ignore()
    Display.SetCanPick(self.handle, false)
end

-- ---- Things that lie about. They are all alike, and many cost no more than one ----

local lying = 0

function World.Lay(x, y, z)
    lying = lying + 1
    Things.CreateItem(lying)
    Things.SetPos(lying, x, y, z)
end

-- ---- Fingers ----

-- The framework tells what lies under a finger before it tells of the finger.
LuaDisplayBridgeManager = { InstSavePickResultList = function() end }

local touched, touchedItem

function LuaDisplayBridgeManager.InstSavePickResultData(kind, handle, _, _, _, item)
    local lies = kind == kLying  -- its number is none of a figure
    touched, touchedItem = not lies and figures[handle] or nil, handle == 0 and item or nil
end

function LuaDisplayBridgeManager.InstSaveNullResultData()
    touched, touchedItem = nil, nil
end

-- Where the latest finger was, in pixels from the lower left.
function World.Finger()
    local place = Camera.LastEventPosition()
    return place.x, place.y
end

-- Where the ground lies under a point of the screen. Nil where the sky does.
local function groundAt(x, y)
    local near, far = Camera.ScreenToWorldPoint2(x, y, 1), Camera.ScreenToWorldPoint2(x, y, 2)
    if World.isFlat then
        return near.x, near.y
    end
    if near.y <= far.y then
        return
    end
    local part = near.y / (near.y - far.y)
    return near.x + (far.x - near.x) * part, near.z + (far.z - near.z) * part
end

-- call(figure, x, z, item) when somebody taps the world: the figure that was touched, if any, the place on the ground,
-- and the number of an item of the open map.
function World.OnTap(call)
    Callbacks.Check(call)
    local tapped = Callbacks.Add(function(_, _, _, _, _, _, _, _, place)
        if not Camera.IsOverUI() then
            local x, z = groundAt(place.x, place.y)
            call(touched, x, z, touchedItem)
        end
    end)
    Touches.AutoRegTouchState(tapped, kClick, "world", -1)
end

-- ---- The picture ----

-- The camera looks at a figure, or at a point beside it, from a distance. It looks straight ahead, or down by an angle.
-- `view` is the angle between the picture's upper and lower edge, if not 40.
function World.LookAt(figure, x, y, z, distance, angle, view)
    Engine.SetFov(view or 40)
    Engine.SetCameraLookAtAngle(angle or 0)
    Engine.SetCameraRotateAngle(0)
    Engine.SetCameraLookAtDistance(distance)
    Engine.SetLookAtPosBias(x, y, z)
    Engine.SetVIPObject(figure.handle)
end

-- On a flat map: half of the height that can be seen.
function World.Zoom(size)
    Common.ReflectCallInst("Tessark.RenderSystem.RenderSystemManager", "Instance", {}, "TweenOrthographicSize", size, 0.3)
end

-- The way of the light, by which figures throw shadows on the ground.
function World.CastShadows(x, y, z)
    Engine.SetShadowInfo(true, { x = x, y = y, z = z, w = 0 })
end

-- Where a point of the world is on the screen, in pixels from the lower left.
function World.OnScreen(x, y, z)
    local place = Camera.WorldToScreenPoint2(x, y, z)
    return place.x, place.y
end

-- ---- Maps ----

local function showTravellers()
    for handle, figure in pairs(figures) do
        Display.SetVisible(handle, not isAway or travellers[figure] or figure.isPictured or false)
    end
end

-- Is seen on the map too. All others stay where they are, and hide meanwhile.
function Figure:Travel()
    travellers[self] = true
    Display.SetVisible(self.handle, true)
end

-- Elements would go on, and take their figures to places of the old map. So would those that a hit brings: what was
-- hit just before is told only now.
local function endElements()
    visit = visit + 1
    Engine.ClearAllElementCombine()
end

-- Opens a map of tables/game/map.csv. arrived(isThere) comes once all is there that one sees from that place. Elements
-- end, so put figures in their places after this call.
function World.Enter(map, x, z, arrived)
    Callbacks.Check(arrived)
    endElements()
    isAway = true
    showTravellers()
    Engine.CloseRender()
    Engine.GoToMap(map, x, 0, z)
    local function wait()
        local isLost = Map.GetMapSizeW() == 0
        if not isLost and Engine.GetLoadProgress(true) < 1 then
            return Timers.After(0.1, wait)
        end
        Engine.OpenRender()
        arrived(not isLost)
    end
    Timers.After(0, function() Timers.After(0.1, wait) end)  -- it begins with the next frame, however long this one takes
end

function World.Leave()
    endElements()
    Engine.UnloadCurrentScene()
    isAway, travellers = false, {}
    showTravellers()
end

-- ---- Signs that float up ----

-- Each sign is a picture of art/floating.atlas, "pre_fightword_ring_1" for instance: 100 for the word, and the digit.
-- A game numbers its words here, from 1.
World.Words = {}

LostHpManager = {}

function LostHpManager.getFightResultKeyByType(word)
    return World.Words[word] or 0
end

local kPlus = 10

function World.LoadSigns()
    Numbers.SetFlowEffect(Callbacks.Add(function() end))
end

-- figure:Earn("ring", 1) lets a "+1" rise over it.
function Figure:Earn(word, digit, height)
    local first = 100 * World.Words[word]
    Display.SetFlowEffect({ first + kPlus, first + digit }, "rise", self.handle, kItself, 0, height, 0)
end
