-- A photo of the strait, in a frame that says where its file is. The windows hide while it is taken.

Photo = {}

local texts = require "Game.Texts"
local Camera = luaBridge.UIBridge.ScreenCaptureBridge

local Parts = { picture = 1, frame = 2, caption = 3, close = 4, place = 5 }
local kAlbum = 1  -- where the client keeps the picture, until the next one
local kFile = CCore.Config.BuildConfig.GetWritePath() .. "/VemraShareTemp.png"  -- as the client calls it

local kHeight = 420  -- of the picture

local function prepare()
    Windows.photo:OnClick(Parts.close, function() Windows.photo:Close() end)
    Windows.FollowScreen(function(shape)
        Windows.photo:Move(Parts.close, kHeight / 2 * shape, kHeight / 2 + 22)  -- at the picture's corner
    end)
end

local function show()
    Windows.ShowAll(true)
    Evening.Point(true)
    local window = Windows.photo
    window:Open { dims = true, layer = Windows.Layers.Alert, beside = function() window:Close() end, first = prepare }
    window:Text(Parts.caption, texts.strait)
    window:Text(Parts.place, kFile)
    Camera.ExecuteSetScreenCacheTex({ window.id, window.id }, { Parts.picture, Parts.frame }, kAlbum)
end

local onTaken, onSaved = Callbacks.Add(show), Callbacks.Add(function() end)

function Photo.Take()
    Windows.ShowAll(false)
    Evening.Point(false)
    Camera.ExecuteShareScreenCache(onSaved)
    Camera.ExecuteScreenCache(onTaken, {}, {}, {}, {}, {}, {}, {}, kAlbum)
end
