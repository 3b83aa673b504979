-- A photo of the strait, in a frame that says where its file is. The windows hide while it is taken.

Photo = {}

local texts = require "Game.Texts"
local Camera = luaBridge.UIBridge.ScreenCaptureBridge
local Transform = luaBridge.UIBridge.TransformBridge
local Screen = luaBridge.utils.UIUtilBridge

local Parts = { picture = 1, frame = 2, caption = 3, close = 4, place = 5, all = 98 }
local kAlbum = 1  -- where the client keeps the picture, until the next one
local kFile = CCore.Config.BuildConfig.GetWritePath() .. "/VemraShareTemp.png"  -- as the client calls it

local kHeight, kWords, kEdge = 420, 640, 30  -- of the picture, of the words below it, and what the X needs beside it

local screen  -- its width for a height of 1
local width = 0  -- of the picture, which keeps the shape that the screen had then

-- Who turns the phone sees all of it.
local function fit()
    local room = Screen.UIScreenRight - Screen.UIScreenLeft
    local scale = math.min(1, room / (math.max(width, kWords) + 2 * kEdge))
    Transform.SetLocalScale(Windows.photo.id, Parts.all, scale, scale, 1)
end

local function prepare()
    Windows.photo:OnClick(Parts.close, function() Windows.photo:Close() end)
    Windows.FollowScreen(function(shape)
        screen = shape
        fit()
    end)
end

local function show()
    Windows.ShowAll(true)
    Evening.Point(true)
    local window = Windows.photo
    window:Open { dims = true, layer = Windows.Layers.Alert, beside = function() window:Close() end, first = prepare }
    window:Text(Parts.caption, texts.strait)
    window:Text(Parts.place, kFile)
    width = kHeight * screen
    window:Move(Parts.close, width / 2, kHeight / 2 + 22)  -- at its corner
    fit()
    Camera.ExecuteSetScreenCacheTex({ window.id, window.id }, { Parts.picture, Parts.frame }, kAlbum)
end

local onTaken, onSaved = Callbacks.Add(show), Callbacks.Add(function() end)

function Photo.Take()
    Windows.ShowAll(false)
    Evening.Point(false)
    Camera.ExecuteShareScreenCache(onSaved)
    Camera.ExecuteScreenCache(onTaken, {}, {}, {}, {}, {}, {}, {}, kAlbum)
end
