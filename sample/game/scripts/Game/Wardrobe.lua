-- The keeper's oilskin. He puts it on piece by piece, and takes it off the same way.

Wardrobe = {}

local kPieces = { "trousers", "boots", "coat", "gloves", "hat" }  -- in the order in which one puts them on
local kPause = 0.45  -- seconds from piece to piece

local worn = #kPieces
local isDressing, isBusy = true, false
local wearers = {}  -- with their clothes

-- A figure that wears what he wears, from now on. The clothes are a row of tables/client/featureinfo.csv.
function Wardrobe.Add(figure, clothes)
    wearers[figure] = clothes
    for i = 1, worn do
        figure:Wear(kPieces[i], clothes)
    end
end

local function change()
    isBusy = worn ~= (isDressing and #kPieces or 0)
    if not isBusy then return end
    local piece = kPieces[isDressing and worn + 1 or worn]
    worn = worn + (isDressing and 1 or -1)
    for figure, clothes in pairs(wearers) do
        figure:Wear(piece, isDressing and clothes)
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
