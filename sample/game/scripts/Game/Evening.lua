-- What this evening asks of the keeper: one thing after another, in the line under the title.

Evening = {}

local kRockets = 2  -- the signal with which he greets her
local kUntilSeen = 3  -- seconds

local task = "dark"
local isOver = false
local isLit = false  -- the lamp

local function ask(what)
    task = what
    Lighthouse.Tell(what)
end

-- First his greeting, then what there is to do.
function Evening.Greet(name)
    ask(task)
    Lighthouse.Hint("greeting", name)
end

-- On Gull Island.
function Evening.Land()
    ask(Island.IsLit() and "burns" or "climb")
end

-- Back at the harbour. A ship that has seen both lights comes home.
function Evening.Return()
    if not Island.IsLit() then
        return ask "dark"
    elseif not isLit and not isOver then
        return ask "lampDark"
    end
    ask "saved"
    if not isOver then
        isOver = true
        Ships.Pass(4, -3)
        Timers.After(kUntilSeen, function() Signals.Give(kRockets) end)
    end
end

-- The lamp has been lit or put out.
function Evening.Turn(lit)
    isLit = lit
    if task == "lampDark" then
        Evening.Return()
    end
end
