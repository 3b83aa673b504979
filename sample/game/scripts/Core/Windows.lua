-- The windows of the user interface. Each is a text in art/windows, which numbers the parts that scripts use.
--
--     Windows.Load({ "title" }, function()
--         local title = Windows.title
--         title:Open { edge = "TopLeft" }
--         title:Text(1, "The Lighthouse")
--         title:OnClick(2, function() title:Close() end)
--     end)
--
-- A window exists from the first time that it is opened.

Windows = setmetatable({}, { __index = function(_, name)
    error("there is no window " .. name .. ", or Windows.Load hasn't been told of it", 2)
end })

local Show = luaBridge.load.UIShowFacade
local Resources = luaBridge.load.UIResFacade
local Screen = luaBridge.utils.UIUtilBridge
local Bridges = luaBridge.UIBridge

Windows.Layers = Show  -- such as Windows.Layers.Alert

local Window = {}
Window.__index = Window

-- Loads the interface and these windows, which are there for good from then on.
function Windows.Load(names, ready)
    Callbacks.Check(ready)
    local loaded = Callbacks.Add(function(ids)
        for i, name in ipairs(names) do
            Windows[name] = setmetatable({ id = ids[i], name = name }, Window)
        end
        ready()
    end)
    Show.InitRoot(Callbacks.Add(function()
        for _, name in ipairs(names) do
            if not Resources.HasResByPath(name, false) then
                print("there is no window " .. name .. " in tables/game/uiinfo.csv")
            end
        end
        Resources.LoadByPath(0, loaded, false, names, true, 1)
    end))
end

-- ---- A window's parts ----

function Window:Text(part, text)
    if text == nil then
        error("there is no text for part " .. part, 2)
    end
    Bridges.UILabelBridge.textSet(self.id, part, text)
end

-- Codes such as #f02 become moving faces: the part has a ChatFaceLabel.
function Window:TextWithFaces(part, text)
    Bridges.ChatFaceLabelBridge.SetTxt(self.id, part, text)
end

function Window:Show(part, isShown)
    Bridges.GameObjectBridge.SetActive(self.id, part, isShown)
end

-- Where it stands in its window, or in the part that it belongs to.
function Window:Move(part, x, y)
    Bridges.TransformBridge.SetLocalPosition(self.id, part, x, y, 0)
end

function Window:OnClick(part, call)
    Bridges.UIEventListenerBridge.RegistonClick(self.id, part, Callbacks.Add(call))
end

-- call(isDown) when a finger comes, and when it goes again.
function Window:OnPress(part, call)
    Callbacks.Check(call)
    Bridges.UIEventListenerBridge.RegistOnPress(self.id, part, Callbacks.Add(function(_, isDown)
        call(isDown)
    end))
end

-- call(isOn) when a box is ticked or not any more, and once at the start.
function Window:OnSwitch(part, call)
    Callbacks.Check(call)
    Bridges.UIToggleBridge.AddEventHandler(self.id, part, Callbacks.Add(function()
        call(Bridges.UIToggleBridge.GetValue(self.id, part))
    end))
end

function Window:Tick(part, isOn)
    Bridges.UIToggleBridge.SetValue(self.id, part, isOn)
end

-- call(value), which lies between 0 and 1.
function Window:OnSlide(part, call)
    Callbacks.Check(call)
    Bridges.UIProgressBarBridge.AddEventHandler(self.id, part, Callbacks.Add(function()
        call(Bridges.UIProgressBarBridge.GetValue(self.id, part))
    end))
end

-- A list that folds out: what one can choose there, what is chosen, and call(text) when that changes.
function Window:Choices(part, texts, chosen)
    Bridges.UIPopupListBridge.SetItems(self.id, part, texts)
    Bridges.UIPopupListBridge.SetValue(self.id, part, chosen)
end

function Window:OnChoice(part, call)
    Callbacks.Check(call)
    Bridges.UIPopupListBridge.AddEventHandler(self.id, part, Callbacks.Add(function()
        call(Bridges.UIPopupListBridge.GetValue(self.id, part))
    end))
end

-- How full a bar is, from 0 to 1.
function Window:Fill(part, value)
    Bridges.UIProgressBarBridge.SetValue(self.id, part, value)
end

-- A finger can take a copy of it along. refused() is called when that is dropped where nothing takes it.
function Window:Draggable(part, refused)
    Bridges.UIDragDropItemBridge.AddComponent(self.id, part, self.id, part, part, -1, Callbacks.Add(refused))
end

-- call(part) when something is dropped on it: the part that was dragged.
function Window:Takes(part, call)
    Bridges.UIDragDropItemBridge.AddComponent(self.id, part, self.id, part, part, Callbacks.Add(call), -1)
    Bridges.UIDragDropItemBridge.SetInteractable(self.id, part, 0)
end

-- What a person has written into a field, and what the game writes there.
function Window:Written(part)
    return Bridges.UIInputBridge.GetValue(self.id, part)
end

function Window:Write(part, text)
    Bridges.UIInputBridge.SetValue(self.id, part, text)
end

-- Whether the field has room for this behind what is written there.
function Window:HasRoom(part, text)
    local longer = self:Written(part) .. text
    return Bridges.UIInputBridge.Validate(self.id, part, longer) == longer
end

-- call() with each letter that comes or goes.
function Window:OnWriting(part, call)
    Bridges.UIInputBridge.AddChangeEventHandler(self.id, part, Callbacks.Add(call))
end

-- The framework only says that something is missing. It is a window that lacks the part, so name both.
for name, method in pairs(Window) do
    if name ~= "__index" then
        Window[name] = function(self, part, ...)
            if not Bridges.GameObjectBridge.GetGameObject(self.id, part, false) then
                error(("window %s has no part %s"):format(self.name, part), 2)
            end
            return method(self, part, ...)
        end
    end
end

-- ---- Lists of any length. Only the rows that can be seen exist, and each shows one entry after another ----

local List = {}
List.__index = List

-- Each row is a window of that template; fill(row, number) writes an entry into it.
function Window:List(part, template, fill)
    Callbacks.Check(fill)
    local list = setmetatable({ id = self.id, part = part, waiting = {}, shown = {} }, List)
    list.onCreated = Callbacks.Add(function(ids)
        for _, id in ipairs(ids) do
            table.insert(list.waiting, setmetatable({ id = id, name = template }, Window))
        end
    end)
    -- The row that has waited longest shows the next entry.
    list.onShown = Callbacks.Add(function(_, index)
        local row = table.remove(list.waiting, 1)
        list.shown[index] = row
        fill(row, index + 1)
        list.isThere = true
        if list.goal then  -- before anybody sees where it begins
            list:GoTo(list.goal)
        end
    end)
    list.onHidden = Callbacks.Add(function(_, index)
        table.insert(list.waiting, list.shown[index])
        list.shown[index] = nil
    end)
    Bridges.MyReusableGridBridge.SetItemLoadPath(self.id, part, template)
    return list
end

-- All rows wait again, in the order in which they stood.
local function takeBack(list)
    local indexes = {}
    for index in pairs(list.shown) do
        table.insert(indexes, index)
    end
    table.sort(indexes)
    for _, index in ipairs(indexes) do
        table.insert(list.waiting, list.shown[index])
    end
    list.shown = {}
end

function List:SetCount(count)
    self.count = count
    takeBack(self)
    Bridges.MyReusableGridBridge.SetData(self.id, self.part, count, self.onCreated, self.onShown, self.onHidden)
end

-- There are more entries now. The list stays where it is.
function List:Grow(count)
    self.count = count
    takeBack(self)
    Bridges.MyReusableGridBridge.AddSomeData(self.id, self.part, count)
end

-- Once it has its rows. What lies behind the last entry means that one.
function List:GoTo(number)
    self.goal = not self.isThere and number or nil
    if self.goal then return end
    local index = math.max(math.min(number, self.count) - 1, 0)
    Bridges.MyReusableGridBridge.ScrollTo(self.id, self.part, index)
end

-- ---- Trees. A tap on an entry shows or hides what lies below it ----

local Tree = {}
Tree.__index = Tree

local kTop = 0
local Row = { touch = 1, shift = 2 }  -- in the templates of its rows
local kShift = 28  -- to the right for each level

-- `view` is the part in which it can be pulled. Entries at the top are windows of one template, all others of another.
function Window:Tree(part, view, titleTemplate, itemTemplate)
    Bridges.MyTreeBridge.SetTitleAndItemName(self.id, part, titleTemplate, itemTemplate)
    return setmetatable({ id = self.id, part = part, view = view, shown = {} }, Tree)
end

-- An entry is { name = "Grey Haven", isOpen = true, below = { more entries } }.
function Tree:SetEntries(entries)
    self.entries = entries
    local shifts, ids, parents, names, areOpen = {}, {}, {}, {}, {}
    local titles, items = {}, {}  -- those that can be seen, from above to below
    local function add(entry, parent, level, isSeen)
        local id = tostring(#ids + 1)
        table.insert(shifts, 0)
        table.insert(ids, id)
        table.insert(parents, parent)
        table.insert(names, entry.name)
        table.insert(areOpen, entry.isOpen or false)
        if isSeen then
            table.insert(level == 0 and titles or items, { entry = entry, id = id, parent = parent, level = level })
        end
        for _, below in ipairs(entry.below or {}) do
            add(below, id, level + 1, isSeen and entry.isOpen)
        end
    end
    for _, entry in ipairs(entries) do
        add(entry, "0", 0, true)
    end

    -- All rows that there are: those of the titles, -1, those of the items.
    local rows = Bridges.MyTreeBridge.SetData(self.id, self.part, shifts, ids, parents, names, areOpen)
    local place = 0
    for _, title in ipairs(titles) do
        self:Fill(rows[place], title)
        place = place + 1
    end
    while rows[place] ~= -1 do
        place = place + 1
    end
    for i, item in ipairs(items) do
        self:Fill(rows[place + i], item)
    end
    local View = Bridges.UIScrollViewBridge
    View.InvalidateBounds(self.id, self.view)
    if View.shouldMoveVertically(self.id, self.view) then
        View.RestrictWithinBounds(self.id, self.view, true)
        View.UpdateScrollbars(self.id, self.view, true)
    else
        View.ResetPosition(self.id, self.view)
    end
end

function Tree:Fill(row, line)
    local entry = line.entry
    local isOpen = entry.isOpen or false
    if line.level == 0 then
        Bridges.MyTreeTitleItemBridge.SetData(row, kTop, 0, line.id, line.parent, entry.name, isOpen, "", "",
            entry.below ~= nil, true)
    else
        Bridges.MyTreeItemBridge.SetMyTreeData(row, kTop, 0, line.id, line.parent, 0, entry.name, isOpen)
        Bridges.MyTreeItemBridge.SetSelected(row, kTop, isOpen)
        Bridges.TransformBridge.SetLocalPosition(row, Row.shift, line.level * kShift, 0, 0)
    end
    if not self.shown[row] then
        Bridges.UIEventListenerBridge.RegistonClick(row, Row.touch, Callbacks.Add(function()
            local touched = self.shown[row]
            if touched.below then
                touched.isOpen = not touched.isOpen
                self:SetEntries(self.entries)
            end
        end))
    end
    self.shown[row] = entry
end

-- ---- On the screen ----

-- Windows are made for a screen of this size at least. What each shows lies below its part "all", which goes to an edge
-- of the screen, and shrinks on a narrower one.
-- A tall screen has no room for two windows side by side at its upper edge, so the right one lies below the left one.
local kWidth, kHeight = 1060, 720
local kTallWidth, kBelow = 660, 130
local kAll = 98

-- The screen's width for a height of 1.
local function shape()
    return (Screen.UIScreenRight - Screen.UIScreenLeft) / (Screen.UIScreenTop - Screen.UIScreenBottom)
end

-- On phones that are held upright. Tablets and folding screens have room.
function Windows.AreTall()
    return shape() < 2 / 3
end

local function scale()
    return math.min(1, (Screen.UIScreenRight - Screen.UIScreenLeft) / (Windows.AreTall() and kTallWidth or kWidth))
end

local function top()
    return Screen.UIScreenTop - (Windows.AreTall() and kBelow * scale() or 0)
end

local edges = {
    TopLeft = function() return Screen.UIScreenLeftWithNotch, Screen.UIScreenTop end,
    TopRight = function() return Screen.UIScreenRightWithNotch, top() end,
    BottomLeft = function() return Screen.UIScreenLeftWithNotch, Screen.UIScreenBottom end,
    Right = function() return Screen.UIScreenRightWithNotch, top() - scale() * kHeight / 2 end,
    Bottom = function() return 0, Screen.UIScreenBottom end,
    BottomRight = function() return Screen.UIScreenRightWithNotch, Screen.UIScreenBottom end,
    Middle = function() return 0, 0 end,
}

local atEdges = {}  -- the open windows
local opened = 0    -- how often one has come

local function fit(id, edge)
    local x, y = edges[edge]()
    Bridges.TransformBridge.SetLocalPosition(id, kAll, x, y, 0)
    Bridges.TransformBridge.SetLocalScale(id, kAll, scale(), scale(), 1)
end

-- One that the framework opens and closes, by its number. Forget it when it has gone.
function Windows.Of(id, edge)
    local window = setmetatable({ id = id }, Window)
    atEdges[window] = edge
    fit(id, edge)
    return window
end

function Window:Forget()
    atEdges[self] = nil
end

-- What can be said besides the edge:
--     slides   the side to which it makes way when another window covers the main screen: "Up", "Down", "Left", "Right"
--     covers   it covers the main screen
--     dims     it dims all that lies below
--     layer    one of Show's layers
--     beside   called when somebody taps beside it, the same each time
--     first    called when it is there for the first time, to say what its parts do
function Window:Open(options)
    if not edges[options.edge or "Middle"] then error("there is no edge " .. options.edge, 2) end
    local layer = options.layer or options.slides and Show.DefaultUI or Show.MainUI
    self.beside = self.beside or options.beside and Callbacks.Add(options.beside) or 0
    Show.OpenView(self.id, self.id, layer, 0, 0, 0, true, options.dims or false, options.slides or "Default", true,
        false, true, true, options.covers or false, 0.6, -1, self.beside)
    atEdges[self] = options.edge or "Middle"
    fit(self.id, atEdges[self])
    opened = opened + 1
    self.dimsSince = options.dims and opened
    self.leave = options.beside or function() self:Close() end
    if options.first and not self.isPrepared then
        self.isPrepared = true
        options.first()
    end
end

function Window:Close()
    self:Forget()
    Show.CloseView(self.id)
end

-- Leaves the window that has dimmed the others last, as a tap beside it would. False where there is none.
function Windows.Leave()
    local latest
    for window in pairs(atEdges) do
        if window.dimsSince and (not latest or window.dimsSince > latest.dimsSince) then
            latest = window
        end
    end
    if latest then
        latest.leave()
    end
    return latest ~= nil
end

local followers = {}

-- All that is open, or nothing but the world.
function Windows.ShowAll(isShown)
    for _, layer in ipairs { Show.DefaultUI, Show.MainUI, Show.Alert } do
        Show.inst:SetLayerVisible(layer, isShown, false, true)
    end
end

-- call(shape) now, and whenever the screen has another shape: its width for a height of 1.
function Windows.FollowScreen(call)
    table.insert(followers, call)
    call(shape())
end

-- The framework calls it when the screen has turned or changed its size.
MainViewMgr = { LogoMovieOnFinish = function() end }

function MainViewMgr.UpdateAnchors()
    for window, edge in pairs(atEdges) do
        fit(window.id, edge)
    end
    for _, call in ipairs(followers) do
        call(shape())
    end
end
