-- The keeper in a frame. One turns him with a finger, to see how he is dressed.

Portrait = {}

local Parts = { area = 1, picture = 2, frame = 3 }
local kStage = 0

local keeper

function Portrait.Open()
    Windows.portrait:Open { edge = "BottomLeft", slides = "Left" }
    if keeper then return end
    local look = Keepers.Look(Keepers.Chosen())
    keeper = World.Add(look.figure, 0, 0)
    Wardrobe.Add(keeper, look.clothes)
    Portraits.Show(Windows.portrait, Parts, kStage, keeper)
end

-- Above the stores, or in their place.
function Portrait.Rise(isAbove)
    Windows.portrait:Move(Parts.frame, 78, isAbove and 192 or 98)
end
