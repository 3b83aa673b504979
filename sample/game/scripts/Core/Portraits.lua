-- Figures that stand in a window's picture and turn under the finger.
--
--     Portraits.Show(Windows.portrait, { area = 1, picture = 2 }, 0, World.Add(5, 0, 0))
--
-- The window's parts are where a finger turns the figure, and the picture itself.

Portraits = {}

local Display = luaBridge.manager.DisplayBridgeManager
local Photos = luaBridge.manager.PhotoBridgeManager
local Rotation = luaBridge.manager.RoleRotateBridgeManager
local Picture = luaBridge.UIBridge.UITextureBridge

local turned = {}  -- by the number of the picture's drags: its stage, and the angle

-- `stage` is a row of tables/client/photostage.csv, from 0, which says how the picture is taken.
function Portraits.Show(window, parts, stage, figure)
    figure.isPictured = true
    Display.SetVisible(figure.handle, true)  -- on a map it was added unseen
    Photos.ActiveStage(stage)
    Photos.SetDisplayObject(stage, figure.handle, 0)
    Picture.SetMainTextureByPhoto(window.id, parts.picture, stage)
    turned[Rotation.RegDrag(window.id, parts.area, 0)] = { stage = stage, angle = 0 }
    window:OnPress(parts.area, function(isDown)
        if not isDown then
            Rotation.DoEndDragHandler()
        end
    end)
end

-- The framework asks where a finger begins, and tells how far it has come.
RoleRotateMgr = {}

function RoleRotateMgr.GetDirection(drag)
    return turned[drag].angle
end

function RoleRotateMgr.InstRotate(drag, angle)
    local portrait = turned[drag]
    portrait.angle = angle
    Photos.SetWorldRotation(portrait.stage, 0, 0, angle, 0)
end
