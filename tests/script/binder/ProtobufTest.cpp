/*
 * Tests a protobuf module for scripts that reads message definitions from text and turns tables
 * into bytes and back. The fixture loads one proto3 and one proto2 text into its state and defines
 * small helpers, so expressions can give bytes as hex and get errors as text. The tests go from
 * exact bytes through defaults, foreign data and long numbers to error paths, failed loads,
 * finalizers at the end of a state and random noise.
 */
#include <gmock/gmock.h>

#include "script/binder/ScriptFixture.h"

using testing::HasSubstr;

namespace script {
namespace {

// Ship is proto3 and Crate, without a syntax line, proto2, so the two differ in defaults, packing
// and required fields. The brackets around gsub drop its second result, the number of
// replacements. Fail returns pcall's second value, which is the message when the call fails.
constexpr const char* kDefinitions = R"lua(
pb = require "pb"
pb.load [[
    syntax = "proto3";
    package harbour;
    option optimize_for = LITE_RUNTIME;
    import "google/protobuf/timestamp.proto";
    enum Cargo { OIL = 0; ROPE = 1; }
    message Chest { uint32 count = 1; repeated string marks = 2; }
    message Ship {
        string name = 1;
        int32 depth = 2;
        sint64 id = 3;
        repeated Chest chests = 4;
        repeated sint32 berths = 5;
        map<string, float> prices = 6;
        map<uint64, Chest> hold = 7;
        Cargo cargo = 8;
        oneof sign { string flag = 9; bool lamp = 10; }
        optional int32 crew = 11;
        bytes seal = 12;
        Ship tug = 13;
        google.protobuf.Timestamp due = 14;
    }
]]
pb.load [[
    message Crate {
        enum Lid { NAILED = 1; OPEN = 2; }
        required fixed32 id = 1;
        optional double size = 2 [default = 7.5];
        optional Lid lid = 3 [default = OPEN];
        optional string mark = 4;
        repeated int32 weights = 5;
        repeated Crate inner = 6;
    }
]]
function Hex(bytes) return (bytes:gsub(".", function(byte) return ("%02x"):format(byte:byte()) end)) end
function Bytes(hex) return (hex:gsub("%x%x", function(byte) return string.char(tonumber(byte, 16)) end)) end
function Ship(hex) return pb.decode("harbour.Ship", Bytes(hex)) end
function Crate(hex) return pb.decode("Crate", Bytes(hex)) end
function Fail(name, ...) return select(2, pcall(pb[name], ...)) end
)lua";

class ProtobufTest : public ScriptFixture {
protected:
    ProtobufTest() { state->DoString(kDefinitions); }

    struct Case {
        const char *expression, *result;
    };
    void Check(std::initializer_list<Case> cases) {
        for (const auto& [expression, result] : cases) EXPECT_EQ(Eval(expression), result) << expression;
    }
    void CheckErrors(std::initializer_list<Case> cases) {
        for (const auto& [expression, result] : cases) EXPECT_THAT(Eval(expression), HasSubstr(result)) << expression;
    }
};

TEST_F(ProtobufTest, TablesBecomeTheBytesThatProtocMakes) {
    // In proto3 a plain field at its default isn't written, so the first row is empty, yet crew =
    // 0 and lamp = false are, as optional and oneof fields show presence. depth -3 is extended to
    // 64 bits and takes ten bytes. berths is packed and zigzag coded: 1, -1, 300 become 2, 1, 600,
    // which are 02 01 d804. The weights of Crate get a tag each.
    const struct {
        const char *message, *table, *bytes;
    } cases[] = {
        {"harbour.Ship", "{depth = 0, name = '', cargo = 'OIL', chests = {}, prices = {}}", ""},
        {"harbour.Ship",
         "{name = 'Möwe', depth = -3, id = '\\1\\0\\0\\0\\0\\0\\32\\0', cargo = 'ROPE', seal = '\\0\\255'}",
         "0a054dc3b6776510fdffffffffffffffff011882808080808080204001620200ff"},
        {"harbour.Ship", "{chests = {{count = 4000000000, marks = {'a', ''}}, {}}, berths = {1, -1, 300}}",
         "220b0880d0acf30e120161120022002a040201d804"},
        {"harbour.Ship", "{prices = {oil = 1.5}, hold = {[5] = {count = 1}}}",
         "320a0a036f696c150000c03f3a06080512020801"},
        {"harbour.Ship", "{lamp = false, crew = 0, tug = {flag = '', cargo = 9}, due = {seconds = 1700000000}}",
         "500058006a0440094a0072060880e2cfaa06"},
        {"Crate", "{id = 1}", "0d01000000"},
        {"Crate", "{id = 2, size = 0, lid = 'NAILED', mark = 'x', weights = {1, 200}, inner = {{id = 3}}}",
         "0d020000001100000000000000001801220178280128c80132050d03000000"},
    };
    for (const auto& [message, table, bytes] : cases) {
        const std::string name = '\'' + std::string(message) + "', ";
        EXPECT_EQ(Eval("Hex(pb.encode(" + name + table + "))"), bytes) << table;
        if (name == "'Crate', ") continue;  // its defaults would be sent
        EXPECT_EQ(Eval("Hex(pb.encode(" + name + "pb.decode(" + name + "Bytes '" + bytes + "')))"), bytes) << table;
    }
}

TEST_F(ProtobufTest, WhatWasNotSentHasItsDefault) {
    state->DoString("none, crate = Ship '', Crate '0d01000000'");
    // In Ship, fields that show presence give nil when they were not sent, while plain ones give a
    // zero, an empty text or the first name. 500058006a00 sends lamp, crew and tug explicitly, so
    // they are there although empty.
    Check({{"#none.name, none.depth, none.id, none.cargo, #none.chests, next(none.prices)", "0,0,0,OIL,0,nil"},
           {"none.flag, none.lamp, none.crew, none.tug, none.due", "nil,nil,nil,nil,nil"},
           {"Ship('500058006a00').lamp, Ship('500058006a00').crew, #Ship('500058006a00').tug.name", "false,0,0"},
           {"crate.size, crate.lid, crate.mark, #crate.weights", "7.5,OPEN,nil,0"}});
}

TEST_F(ProtobufTest, ServersMaySendWhatTheTextDoesNotHave) {
    // proto3 keeps the unknown cargo 9 as a number; the unknown lid 3 of proto2 falls back to its
    // default. Fields 126 and 15 aren't in Ship and are skipped by their wire types. Lists are
    // read packed or unpacked, whatever the definition says.
    Check({{"Ship('4009').cargo, Ship('4001').cargo", "9,ROPE"},
           {"Crate('0d010000001809').lid", "OPEN"},
           {"Ship('1005f20701787d00000000').depth", "5"},
           {"#Ship('28022801').berths, #Crate('0d010000002a020102').weights", "2,2"}});
}

TEST_F(ProtobufTest, LongNumbersAreKeysAndStayExact) {
    // The id is 2^53 + 1, which a double can't hold. Long numbers must be equal by value to work
    // as keys, since each decode makes its own. The second key has all 64 bits set and is found
    // with the -1 from 1801, as the same bits mean both.
    state->DoString("ship = Ship '1882808080808080203a0d088180808080808010120208073a0b08ffffffffffffffffff01'");
    Check({{"ship.id, ship.id + 1, ship.id == Ship('188280808080808020').id", "9007199254740993,9007199254740994,true"},
           {"ship.hold[ship.id].count, ship.hold[Ship('1801').id].count", "7,0"},
           {"Hex(pb.encode('harbour.Ship', {id = ship.id, depth = Ship('1801').id}))",
            "10ffffffffffffffffff01188280808080808020"}});
}

TEST_F(ProtobufTest, MistakesAreToldWithTheirPath) {
    state->DoString("function Try(table) return Fail('encode', 'harbour.Ship', table) end loop = {} loop.tug = loop");
    // Paths count list entries from 1 and name map entries by their key. The text 20270102 has the
    // eight bytes of a long number and is refused all the same.
    CheckErrors({
        {"Try {chests = {{}, {}, {count = -1}}}",
         "harbour.Ship.chests[3].count wants a whole number from 0 to 4294967295 and got -1"},
        {"Try {chests = {{cuont = 1}}}", "harbour.Ship.chests[1] has no field \"cuont\""},
        {"Try {depth = 2 ^ 31}", "got 2147483648"},
        {"Try {depth = 0.5}", "got 0.5"},
        {"Try {depth = 0 / 0}", "nan"},
        {"Try {depth = '5'}", "got \"5\""},
        {"Try {id = 2 ^ 63}", "id wants a whole number"},
        {"Try {id = '20270102'}", "id wants a whole number"},
        {"Try {prices = {oil = 1e300}}", "prices[\"oil\"] wants a number of 32 bits"},
        {"Try {prices = {1}}", "prices[1].key wants a UTF-8 text"},
        {"Try {chests = {[2] = {}}}", "chests[1] wants a table and got nil"},
        {"Try {name = '\\255'}", "name wants a UTF-8 text"},
        {"Try {cargo = 'ROPES'}", "cargo wants a name of harbour.Cargo and got \"ROPES\""},
        {"Try {flag = 'x', lamp = true}", "beside another one of sign"},
        {"Try(loop)", "within itself"},
        {"Fail('encode', 'Crate', {id = 1, inner = {{}}})", "Crate.inner[1] lacks id"},
        {"Fail('encode', 'Crate', {id = 1, lid = 3})", "got 3"},
        {"Fail('encode', 'Boat', {})", "defines the message Boat"},
        {"Fail('decode', 'Crate', '')", "Crate lacks id"},
    });
    EXPECT_THAT(Eval("select(2, pcall(function() pb.encode('Crate', {}) end))"), testing::StartsWith("[string"));
}

TEST_F(ProtobufTest, ATextWithAMistakeLeavesNothingBehind) {
    // In the last row the closing bracket sits behind //, so each line opens one more message,
    // which is stopped after 100.
    CheckErrors({{"Fail('load', 'message Pier {\\n optional int32 a = 1;\\n optional int32 b = 1;\\n}')", "line 3: "},
                 {"Fail('load', 'message Pier {\\n int32 length = 1; }')", "line 2: Expected"},
                 {"Fail('load', 'import \"piles.proto\"; message Pier { optional Pile pile = 1; }')",
                  "line 1: \"Pile\" is not defined. Was piles.proto loaded"},
                 {"Fail('load', 'message Crate {}')", "\"Crate\" is already defined"},
                 {"Fail('load', ('message Pier { // }\\n'):rep(1e5))", "more than 100 brackets"}});
    // Pier failed above and can be defined now, so no part of it stayed. The second round loads
    // the same definitions again with another comment, which is allowed where the differing Crate
    // was not.
    state->DoString(R"(for i = 1, 2 do
        pb.load("message Pile {}  // " .. i)
        pb.load 'import "piles.proto"; message Pier { optional Pile pile = 1; }'
    end)");
    EXPECT_EQ(Eval("Hex(pb.encode('Pier', {pile = {}}))"), "0a00");
}

TEST_F(ProtobufTest, FinalizersMayCallItWhileTheStateEnds) {
    // Lua runs finalizers at the end in reverse order of creation. older was made before pb, so
    // its finalizer calls pb.load after the module's own data has been finalized.
    state = std::make_unique<LuaState>();
    state->DoString(R"(
        older = newproxy(true)
        getmetatable(older).__gc = function() pb.load "message Pier {}" end
        pb = require "pb"
        pb.load "message Pile {}")");
    state.reset();  // the sanitizer watches
}

TEST_F(ProtobufTest, NoiseIsAnError) {
    // Each round wraps the bytes in one more tug: 106 is the tag of field 13 with a length. Two
    // length bytes reach 16383, enough for 5000 levels of at most three bytes each.
    state->DoString(R"lua(
        function Nest(count)
            local bytes = ""
            for i = 1, count do
                local length = #bytes
                local low, high = length % 128, math.floor(length / 128)
                bytes = "\106" .. (high > 0 and string.char(low + 128, high) or string.char(low)) .. bytes
            end
            return bytes
        end
        function Read(bytes) return (pcall(pb.decode, "harbour.Ship", bytes)) end)lua");
    // 100 tugs inside a ship are read, 101 are not. The other rows are a text that claims
    // 2147483647 bytes, a varint without end, a million opened groups and a name that isn't UTF-8.
    Check({{"Read(Nest(100)), Read(Nest(101)), Read(Nest(5000))", "true,false,false"},
           {"pb.encode('harbour.Ship', pb.decode('harbour.Ship', Nest(100))) == Nest(100)", "true"},
           {"Read(Bytes('0affffffff07') .. 'x'), Read(('\\255'):rep(1e6)), Read(('\\107'):rep(1e6))",
            "false,false,false"},
           {"Read('\\10\\1\\255')", "false"}});
    // Whatever can be read can be sent again.
    state->DoString(R"lua(
        math.randomseed(7)
        local whole = Bytes "0a014d10031802220b0880d0acf30e120161120022002a040201d804320a0a036f696c150000c03f" ..
            Bytes "3a060805120208014001500058006a0440094a0072060880e2cfaa06"
        read = 0
        for i = 1, 20000 do
            local bytes = { whole:sub(1, i % 3 == 0 and math.random(#whole) or -1):byte(1, -1) }
            for _ = 1, i % 4 do bytes[math.random(#bytes)] = math.random(0, 255) end
            local fits, ship = pcall(pb.decode, "harbour.Ship", string.char(unpack(bytes)))
            if fits then
                read = read + 1
                pb.encode("harbour.Ship", ship)
            end
        end)lua");
    // Rounds with i divisible by 4 but not by 3 leave the bytes untouched, 3334 of 20000, so a
    // count over 1000 shows that ships were read and sent again.
    EXPECT_GT(state->DoString("return read").AsInteger(), 1000);
}

}  // namespace
}  // namespace script
