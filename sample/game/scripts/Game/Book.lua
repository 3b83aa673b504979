-- The harbour book: what the keepers before have written, and what this one adds.

Book = {}

local texts = require "Game.Texts"

local Parts = { title = 1, count = 2, close = 3, rows = 4, text = 6, write = 7, writeText = 8, happy = 9, sad = 10,
                wink = 11, hint = 12 }
local Row = { line = 1, number = 2, text = 3 }

-- ---- Faces. One writes them as signs ----

local faces = {
    { part = Parts.happy, sign = ":)", code = "#f02" },
    { part = Parts.sad, sign = ":(", code = "#f04" },
    { part = Parts.wink, sign = ";)", code = "#f07" },
}

-- What a keeper writes has no codes for colours and the like.
local function plain(text)
    return (text:gsub("%[", "[[b][/b]"))
end

local function withFaces(text)
    text = text:gsub("#f", "#[b][/b]f")  -- nobody types the codes
    for _, face in ipairs(faces) do
        local sign = face.sign:gsub("%p", "%%%0")
        text = text:gsub("(%S)" .. sign, "%1 " .. face.code):gsub(sign, face.code)  -- it would cover the last letter
    end
    return text
end

-- ---- The old entries. Nobody needs ten thousand texts at once: each is made when its line shows ----

local kOldEntries = 10000
local ships = { "Marigold", "Old Tern", "Egret", "Patience", "Sea Thrift", "Kittiwake", "Grey Lady" }
local moods = { "", " ;)", " :(", "", " :)" }  -- in those winds

local written = {}  -- by all keepers, as notes of the server
local old = kOldEntries  -- with those that the server tells no more

local function entry(number)
    if number > old then
        local keeper, text = unpack(written[number - old].values)
        return texts.wrote:format(Language.Word(keeper), plain(text))
    end
    local cargo, wind = texts.cargoes[number * 7 % #texts.cargoes + 1], number * 3 % #texts.winds + 1
    return texts.cameIn:format(Language.Word(ships[number % #ships + 1]), cargo, texts.winds[wind], moods[wind])
end

local function count()
    return old + #written
end

-- ---- The window ----

local list

local function showEntries()
    if list then
        Windows.book:Text(Parts.count, texts.entries:format(count()))
        list:Grow(count())
    end
end

local sent  -- the latest words that went to the server, until they are in the book
local state  -- of the words in the field: "sentWords" until the server answers, "keptWords" without a line to it

local function showHint()
    if not list then return end
    local isFull = not Windows.book:HasRoom(Parts.text, ".")
    Windows.book:Text(Parts.hint, texts[state] or isFull and texts.fullLine or "")
end

local function send(text)
    state = LoginManager.IsIn() and "sentWords" or "keptWords"
    showHint()
    if state == "sentWords" then
        sent = text
        Messages.Send("Write", { text = text })
    end
end

local function write()
    local text = Windows.book:Written(Parts.text)
    if text == "" or state == "sentWords" and text == sent then
        return
    elseif not LoginManager.IsIn() then
        return send(text)
    end
    Question.Ask(texts.reallyWrite:format(plain(text)), function() send(text) end)
end

local function prepare()
    local book = Windows.book
    book:OnClick(Parts.close, function() book:Close() end)
    book:OnClick(Parts.write, write)
    for _, face in ipairs(faces) do
        book:OnClick(face.part, function()
            if book:HasRoom(Parts.text, face.sign) then
                book:Write(Parts.text, book:Written(Parts.text) .. face.sign)
            end
        end)
    end
    book:OnWriting(Parts.text, showHint)
    list = book:List(Parts.rows, "entry", function(row, number)
        row:Text(Row.number, tostring(number))
        row:TextWithFaces(Row.text, withFaces(entry(number)))
    end)
    list:SetCount(count())
    Language.Follow(function()
        book:Text(Parts.title, texts.book)
        book:Text(Parts.writeText, texts.write)
        showEntries()
        showHint()
    end)
    list:GoTo(count())  -- the latest
end

function Book.Open()
    Windows.book:Open { covers = true, dims = true, first = prepare }
end

Events.On("SocketError", function()
    state = state and "keptWords"
    showHint()
end)

-- The book has new entries from this number on. What was sent needn't stay in the field once it is among them.
-- Who reads farther up goes on reading, unless he has written himself.
local function read(first)
    local follows = list and list.shown[list.count - 1] ~= nil
    for number = math.max(first, old + 1), count() do
        if written[number - old].values[2] == sent then
            if Windows.book:Written(Parts.text) == sent then
                Windows.book:Write(Parts.text, "")
            end
            sent, state, follows = nil, nil, true
        end
    end
    showEntries()
    showHint()
    if follows and first <= count() then
        list:GoTo(count())
    end
end

-- What the server has from all keepers, also what it got from this one before the line was lost.
Messages.On("Book", function(book)
    local known = count()
    old, written, state = kOldEntries + book.earlier, book.entries, nil
    read(known + 1)
end)

Messages.On("Written", function(message)
    table.insert(written, message.entry)
    read(count())
end)
