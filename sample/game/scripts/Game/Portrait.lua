-- The keeper in a frame. One turns him with a finger, to see how he is dressed.

Portrait = {}

local Parts = { area = 1, picture = 2 }
local kStage = 0
local kKeeper = 5

local keeper

function Portrait.Open()
    Windows.portrait:Open { edge = "BottomLeft", slides = "Left" }
    if keeper then return end
    keeper = World.Add(kKeeper, 0, 0)
    Wardrobe.Add(keeper)
    Portraits.Show(Windows.portrait, Parts, kStage, keeper)
end
