-- The storm night, a film: art/storm.film tells it.

Film = {}

local Movies = luaBridge.manager.MovieBridgeManager

local whenOver
local onEnd = Callbacks.Add(function()
    if whenOver then
        whenOver()
    end
end)

-- Calls back when it is over or skipped, if there is something to call.
function Film.Show(ended)
    whenOver = ended
    Movies.PlayVideo("storm", onEnd, true, false)
end
