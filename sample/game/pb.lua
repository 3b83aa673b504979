---@meta
--- Protocol buffers, versions 2 and 3: `local pb = require "pb"`.
---
---     pb.load [[
---         syntax = "proto3";
---         package game;
---         enum Kind { SWORD = 0; BOW = 1; }
---         message Item { int32 id = 1; Kind kind = 2; }
---         message Hero { string name = 1; repeated Item items = 2; }
---     ]]
---     local bytes = pb.encode("game.Hero", { name = "Ada", items = { { id = 7, kind = "BOW" } } })
---     print(pb.decode("game.Hero", bytes).items[1].kind)
---
--- `socket.core` carries the bytes as they are. Messages of the game server and answers of web servers are texts, which
--- may spoil them: send `mime.b64(bytes) or ""` there, and decode `mime.unb64(text) or ""`, with
--- `local mime = require "mime.core"`.
---
--- Each message is a table with its fields, a repeated field a list, a map a table with its keys, an enumeration its
--- name, or the number where the text has no name for it.
---
--- A field that wasn't sent has its default: 0, "", false, the first name of an enumeration, an empty list, or the
--- `default` that the text gives it. Messages, the fields of a `oneof`, and `optional` ones without a `default` are nil
--- then.
---
--- Fields of 64 bits are a `long`, as elsewhere. One can calculate with it, and it finds its entry in a table. To
--- compare it with a number, make it one: `luaBridge.utils.LongUtil.LongToNumber(hero.gold) > 100`. To show it, make it
--- a text: `"Gold: " .. tostring(hero.gold)`. An unsigned one from 2^63 up looks negative, and is sent as it came.
--- Numbers and the eight bytes of `LongUtil` can be sent too. A map whose keys have 64 bits comes with a `long` for
--- each, so `map[5]` is nil there, and `map[luaBridge.EngineBridge.CommonBridge.LongToLong(0, 5)]` finds the entry.
local pb = {}

--- Takes what a .proto file says. What it imports has to be loaded before, but for `google/protobuf/timestamp.proto`
--- and its like. The same text may be loaded again, but a changed one only after `package.loaded.pb = nil` and a new
--- `require "pb"`, which knows none of the earlier texts. A mistake is an error with its line.
---@param text string
function pb.load(text) end

--- What doesn't fit is an error with its path, such as `game.Hero.items[3].id`.
---@param message string its full name
---@param values table
---@return string bytes
function pb.encode(message, values) end

--- Damaged bytes are an error. Fields that the text doesn't have are passed over, and so are extensions.
---@param message string its full name
---@param bytes string
---@return table values
function pb.decode(message, bytes) end

return pb
