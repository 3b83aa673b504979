-- What one sees behind the windows: the tower on its rock, the pier and its bell.

Harbour = {}

-- How one rings, and the word that floats up with it.
World.Animations.ring = 3
World.Words.ring = 1

local Figures = { dark = 1, lit = 2, pier = 4, bell = 6, beam = 8, haze = 9 }
local kTurn = 40  -- degrees by which the light goes round in a second
local Tower = { width = 1.6, height = 2.8 }
local Bell = { x = 1.4, z = -0.85, height = 1.6 }

-- On the quay, from left to right, and those on top.
local Crates = {
    { x = 5.2, y = 0, z = -0.75 }, { x = 5.55, y = 0, z = -0.7 }, { x = 5.9, y = 0, z = -0.78 },
    { x = 5.96, y = 0.26, z = -0.76 }, { x = 5.35, y = 0, z = -1.15 }, { x = 5.72, y = 0, z = -1.18 },
}

local pier, tower, bell, beam, haze
local distance  -- from which one sees all of it
local isLit, isFine = false, true

local function showHaze()
    haze:Show(isLit and isFine)
end

function Harbour.Open()
    pier = World.Add(Figures.pier, 0, 0)
    tower = { dark = World.Add(Figures.dark, 0, 0), lit = World.Add(Figures.lit, 0, 0) }
    beam = World.Add(Figures.beam, 0, 0)
    haze = World.Add(Figures.haze, 0, 0.5)  -- behind the tower, which hides a part of it
    Harbour.SetLamp(false)
    bell = World.Add(Figures.bell, Bell.x, Bell.z)
    for _, crate in ipairs(Crates) do
        World.Lay(crate.x, crate.y, crate.z)
    end
    for _, figure in ipairs { pier, tower.dark, tower.lit, beam, haze } do
        figure:Ignore()
    end
    Windows.FollowScreen(function(shape)
        distance = math.max(7, 10.8 / shape)  -- from tower to crates
        if not Island.IsOpen() then
            Harbour.Look()
        end
    end)
    World.LoadSigns()
    Timers.EachFrame(function(time)
        beam:Face(time * kTurn % 360)
    end)
end

function Harbour.Look()
    World.LookAt(pier, 2.3, 1.45, 0, distance)
end

function Harbour.SetLamp(lit)
    isLit = lit
    tower.dark:Show(not lit)
    tower.lit:Show(lit)
    beam:Show(lit)
    showHaze()
end

-- A plain picture does without the haze around the lamp.
function Harbour.SetFine(fine)
    isFine = fine
    if haze then
        showHaze()
    end
end

-- An element of art/harbour.elements whose caster is the pier, at which the camera looks: its sounds are heard.
function Harbour.Cast(element, target, ...)
    pier:Cast(element, target, ...)
end

function Harbour.Tower()
    return isLit and tower.lit or tower.dark
end

-- Whether it stands at that pixel of the screen, from the lower left.
function Harbour.IsTowerAt(x, y)
    local left, bottom = World.OnScreen(-Tower.width / 2, 0, 0)
    local right, top = World.OnScreen(Tower.width / 2, Tower.height, 0)
    return left <= x and x <= right and bottom <= y and y <= top
end

-- Where one stands to ring the bell.
function Harbour.AtBell()
    return Bell.x - 0.17, Bell.z - 0.12
end

function Harbour.IsBell(figure)
    return figure == bell
end

function Harbour.SwingBell()
    bell:Play "ring"
    bell:Earn("ring", 1, Bell.height)
end
