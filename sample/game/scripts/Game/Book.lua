-- The harbour book: what the keepers before have written, and what this one adds.

Book = {}

local texts = require "Game.Texts"

local Parts = { title = 1, count = 2, close = 3, rows = 4, text = 6, write = 7, writeText = 8 }
local Row = { line = 1, number = 2, text = 3 }

-- ---- The old entries. Nobody needs ten thousand texts at once: each is made when its line shows ----

local kOldEntries = 10000
local ships = { "Marigold", "Old Tern", "白鹭", "Patience", "Sea Thrift", "Kittiwake", "Grey Lady" }
local cargoes = { "oranges", "salt", "茶叶", "letters", "wool", "bells", "lamp oil", "nothing but fog" }
local winds = { "calm", "a breeze from the west", "a gale", "snow", "a clear night" }

local written = {}  -- by this keeper, the newest last

local function entry(number)
    if number > kOldEntries then
        return written[number - kOldEntries]
    end
    return ("%s came in with %s; %s."):format(ships[number % #ships + 1], cargoes[number * 7 % #cargoes + 1],
        winds[number * 3 % #winds + 1])
end

local function count()
    return kOldEntries + #written
end

-- ---- The window ----

local list

local function showCount()
    Windows.book:Text(Parts.count, texts.entries:format(count()))
end

local function write()
    local text = Windows.book:Written(Parts.text)
    if text == "" then return end
    Question.Ask(texts.reallyWrite:format(text), function()
        Messages.Send("Write", { text = text })
        Windows.book:Write(Parts.text, "")
    end)
end

local function prepare()
    local book = Windows.book
    book:Text(Parts.title, texts.book)
    book:Text(Parts.writeText, texts.write)
    book:OnClick(Parts.close, function() book:Close() end)
    book:OnClick(Parts.write, write)
    list = book:List(Parts.rows, "entry", function(row, number)
        row:Text(Row.number, tostring(number))
        row:Text(Row.text, entry(number))
    end)
    list:SetCount(count())
end

function Book.Open()
    Windows.book:Open { covers = true, dims = true }
    if not list then
        prepare()
    end
    showCount()
end

-- The server has taken down what somebody wrote.
Messages.On("Written", function(message)
    table.insert(written, message.text)
    if list then
        showCount()
        list:Grow(count())
        list:GoTo(count())
    end
end)
