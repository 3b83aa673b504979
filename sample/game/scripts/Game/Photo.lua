-- A photo of what is on the screen, in a frame. A tap beside it puts it away.

Photo = {}

local texts = require "Game.Texts"
local Camera = luaBridge.UIBridge.ScreenCaptureBridge

local Parts = { picture = 1, frame = 2, caption = 3 }
local kAlbum = 1  -- where the client keeps the picture, until the next one

local function show()
    local window = Windows.photo
    window:Open { dims = true, layer = Windows.Layers.Alert, beside = function() window:Close() end }
    window:Text(Parts.caption, texts.strait)
    Camera.ExecuteSetScreenCacheTex({ window.id, window.id }, { Parts.picture, Parts.frame }, kAlbum)
end

local onTaken = Callbacks.Add(show)

function Photo.Take()
    Camera.ExecuteScreenCache(onTaken, {}, {}, {}, {}, {}, {}, {}, kAlbum)
end
