-- A photo of the strait, in a frame that says where its file is. The windows hide while it is taken.

Photo = {}

local texts = require "Game.Texts"
local Camera = luaBridge.UIBridge.ScreenCaptureBridge

local Parts = { picture = 1, frame = 2, caption = 3, close = 4, place = 5 }
local kAlbum = 1  -- where the client keeps the picture, until the next one
local kFile = CCore.Config.BuildConfig.GetWritePath() .. "/VemraShareTemp.png"  -- as the client calls it

local isPrepared = false

local function show()
    Windows.ShowAll(true)
    local window = Windows.photo
    window:Open { dims = true, layer = Windows.Layers.Alert, beside = function() window:Close() end }
    window:Text(Parts.caption, texts.strait)
    window:Text(Parts.place, kFile)
    Camera.ExecuteSetScreenCacheTex({ window.id, window.id }, { Parts.picture, Parts.frame }, kAlbum)
    if not isPrepared then
        isPrepared = true
        window:OnClick(Parts.close, function() window:Close() end)
    end
end

local onTaken, onSaved = Callbacks.Add(show), Callbacks.Add(function() end)

function Photo.Take()
    Windows.ShowAll(false)
    Camera.ExecuteShareScreenCache(onSaved)
    Camera.ExecuteScreenCache(onTaken, {}, {}, {}, {}, {}, {}, {}, kAlbum)
end
