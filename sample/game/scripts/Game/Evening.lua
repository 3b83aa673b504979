-- What this evening asks of the keeper: one thing after another, in the line under the title.

Evening = {}

local kArrow = 18
-- Where an arrow hovers over what is asked for.
local places = { dark = Keeper.AtBoat, climb = Island.AtBeacon, burns = Island.AtBoat }

local task = "dark"
local isOver = false
local isLit = false  -- the lamp
local arrow

local function ask(what)
    task = what
    Lighthouse.Ask(what)
    if not arrow then
        arrow = World.Add(kArrow, 0, 0)
        arrow:ComeFirst()
    end
    Evening.Point(true)
    if places[what] then
        arrow:Put(places[what]())
        arrow:Travel()
    end
end

-- Films and photos do without the arrow.
function Evening.Point(isPointing)
    if arrow then
        arrow:Show(isPointing and places[task] ~= nil)
    end
end

-- Who taps the arrow means what it points to.
function Evening.IsArrow(figure)
    return figure ~= nil and figure == arrow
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
    elseif not isLit then
        return ask "lampDark"
    end
    ask "saved"
    if not isOver then
        isOver = true
        Ships.ComeHome(Signals.Greet)
    end
end

-- The lamp has been lit or put out.
function Evening.Turn(lit)
    isLit = lit
    if task == "lampDark" or task == "saved" then
        Evening.Return()
    end
end
