-- The casks of oil, and how full the lamp is. A cask that is dragged onto the lamp fills it, or onto its button.

Stores = {}

local Parts = { cask = 1, count = 2 }

local casks, flying = 0, 0  -- all that he has, and those of them that are still in the air

local function count()
    Windows.stores:Text(Parts.count, tostring(math.max(0, casks - flying)))
end

-- One that a ship throws counts when it has come, after so many seconds.
function Stores.Expect(seconds)
    flying = flying + 1
    Timers.After(seconds, function()
        flying = flying - 1
        count()
    end)
end

local function pour()
    if not Lighthouse.CanAsk() then
        return
    elseif casks == 0 then
        return Lighthouse.Hint "noCask"
    end
    Lighthouse.Hint()
    Lighthouse.Request("Pour", {})
end

function Stores.Show(isShown)
    if isShown then
        Windows.stores:Open { edge = "BottomLeft", slides = "Left" }
    else
        Windows.stores:Close()
    end
end

-- `lamp` is the part of `window` that takes the casks, and `gauge` its bar.
function Stores.Open(window, lamp, gauge)
    local stores = Windows.stores
    Stores.Show(true)
    stores:Draggable(Parts.cask, function()
        if Harbour.IsTowerAt(World.Finger()) then
            pour()
        elseif Lighthouse.CanAsk() then
            Lighthouse.Hint "refused"
        end
    end)
    window:Takes(lamp, pour)
    Messages.On("Oil", function(oil)
        casks = oil.casks
        count()
        window:Fill(gauge, oil.lamp / 100)
        if oil.lamp == 0 and not Island.IsOpen() then
            Lighthouse.Hint "empty"
        end
    end)
end
