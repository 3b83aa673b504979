-- The storm night, a film: art/storm.film tells it.

Film = {}

local Movies = luaBridge.manager.MovieBridgeManager

local whenOver
local isShown = false
local onEnd = Callbacks.Add(function()
    isShown = false
    if whenOver then
        whenOver()
    end
end)

-- Calls back when it is over or skipped, if there is something to call.
function Film.Show(ended)
    whenOver = ended
    isShown = true
    Movies.PlayVideo("storm", onEnd, true, false)
end

-- False where none is shown.
function Film.Skip()
    local wasShown = isShown
    isShown = false
    if wasShown then
        Movies.SkipMovie()
    end
    return wasShown
end
