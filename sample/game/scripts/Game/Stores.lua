-- The casks of oil, and how full the lamp is. A cask that is dragged onto the lamp's button fills it.

Stores = {}

local Parts = { cask = 1, count = 2 }

-- `lamp` is the part of `window` that takes the casks, and `gauge` its bar.
function Stores.Open(window, lamp, gauge)
    local stores = Windows.stores
    stores:Open { edge = "BottomLeft", slides = "Left" }
    stores:Draggable(Parts.cask, function()
        Lighthouse.Hint "refused"
    end)
    window:Takes(lamp, function()
        Lighthouse.Hint()
        Messages.Send("Pour", {})
    end)
    Messages.On("Oil", function(oil)
        stores:Text(Parts.count, tostring(oil.casks))
        window:Fill(gauge, oil.lamp / 100)
        if oil.lamp == 0 then
            Lighthouse.Hint "empty"
        end
    end)
end
