-- The keeper's oilskin. He puts it on piece by piece, and takes it off the same way.

Wardrobe = {}

local kPieces = { "trousers", "boots", "coat", "gloves", "hat" }  -- in the order in which one puts them on
local kClothes = "oilskin"  -- tables/client/featureinfo.csv
local kPause = 0.45  -- seconds from piece to piece

local worn = #kPieces
local isDressing, isBusy = true, false
local wearers = {}

-- A figure that wears what he wears, from now on.
function Wardrobe.Add(figure)
    wearers[figure] = true
    for i = 1, worn do
        figure:Wear(kPieces[i], kClothes)
    end
end

function Wardrobe.Remove(figure)
    wearers[figure] = nil
end

local function change()
    isBusy = worn ~= (isDressing and #kPieces or 0)
    if not isBusy then return end
    local piece = kPieces[isDressing and worn + 1 or worn]
    worn = worn + (isDressing and 1 or -1)
    for figure in pairs(wearers) do
        figure:Wear(piece, isDressing and kClothes)
    end
    Timers.After(kPause, change)
end

-- On with it, or off.
function Wardrobe.Change()
    isDressing = not isDressing
    if not isBusy then
        change()
    end
end
