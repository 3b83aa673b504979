/*
 * Runs small Lua chunks in a real LuaState and compares what C++ and the scripts see of each
 * other: tables and functions, script loading, libraries, the life of references, nested calls and
 * pinned arrays. The fixture gives each test a new state, and its Eval turns a list of Lua
 * expressions into one comma-joined text. Eval empties the log before it runs, so a check of the
 * log belongs before the next Eval. Failures are compared by the text that ErrorOf catches.
 */
#include <thread>

#include <gmock/gmock.h>

#include "engine/log/Error.h"
#include "engine/objects/Kinds.h"
#include "script/binder/Binder.h"
#include "script/binder/PinnedLuaTable.h"
#include "script/binder/ScriptFixture.h"
#include "script/binder/ScriptSource.h"

using testing::AnyOf;
using testing::ElementsAre;
using testing::HasSubstr;

namespace script {
namespace {

using StateTest = ScriptFixture;

/// What a call threw, or an empty text.
template <class F>
std::string ErrorOf(F call) {
    // What doesn't derive from std::exception passes through and fails the test.
    try {
        call();
    } catch (const std::exception& error) {
        return error.what();
    }
    return "";
}

TEST_F(StateTest, TablesAndFunctionsAreUsedFromCpp) {
    state->DoString(
        "Shop = setmetatable({count = 3, names = {'a', 'b'}}, {__index = {Inherited = function() return 'base' end}})"
        " function Shop.Join(...) return table.concat({...}, ' ') end"
        " function Shop.Fail() local x = nil + 1 end",
        "@shop");
    const ScriptTable shop = state->GetTable("Shop");
    EXPECT_EQ(shop.Get<int>("count"), 3);
    EXPECT_EQ(shop.Call<std::string>("Join", 1, 2.5, "x", std::string("y")), "1 2.5 x y");
    EXPECT_EQ(shop.Call<std::string>("Inherited"), "base");
    EXPECT_THAT(shop.Get<std::vector<std::string>>("names"), ElementsAre("a", "b"));
    // A missing field read as a function gives an empty handle, while Call on the same name
    // throws, as checked below.
    EXPECT_FALSE(shop.Get<ScriptFn>("missing"));
    EXPECT_EQ(shop.Get<ScriptTable>("names"), shop.Get<ScriptTable>("names"));
    shop.Set("count", 4);
    shop.Set("self", shop);
    EXPECT_EQ(Eval("Shop.count, Shop.self == Shop"), "4,true");

    const std::string failure = ErrorOf([&] { shop.Call("Fail"); });
    EXPECT_THAT(failure, HasSubstr("arithmetic"));
    EXPECT_THAT(failure, HasSubstr("shop:1: in function"));
    EXPECT_THAT(ErrorOf([&] { shop.Get<int>("names"); }), HasSubstr("number expected, got table"));
    EXPECT_THROW(shop.Call("missing"), engine::NullReferenceError);
    EXPECT_THAT(ErrorOf([&] { state->DoString("error({code = 3, why = {}})"); }), HasSubstr("table code=3\n"));
    EXPECT_FALSE(state->GetTable("Nobody"));
    EXPECT_THAT(log, HasSubstr("Nobody"));

    // Writing starts at index 2: 'a' stays, 'b' is overwritten and the list grows to 3. A Long8
    // arrives as a string with its lowest byte first, so byte() reads 1 for 1 and 255 for -1.
    shop.Get<ScriptTable>("names").Write(2, std::vector<Long8>{{1}, {-1}});
    EXPECT_EQ(Eval("Shop.names[1], Shop.names[2]:byte(), Shop.names[3]:byte(), #Shop.names"), "a,1,255,3");
}

TEST_F(StateTest, ScriptsComeFromTheirSource) {
    struct : NoScripts {
        std::optional<ScriptFile> ReadScript(const std::string& name) override {
            // A module required with dots is asked for with slashes here, yet the script itself
            // gets the dotted name as its argument.
            if (name == "Core/Main") return ScriptFile{"loads = (loads or 0) + 1 return {name = ...}"};
            if (name == "broken") return ScriptFile{"return +", "/scripts/broken.lua"};
            return std::nullopt;
        }
        std::string ExplainMissing(const std::string& name) override { return "\n\tnot in the packs: " + name; }
    } scripts;
    const core::Provided<ScriptSource> provided(scripts);
    EXPECT_EQ(ScriptTable(state->Require("Core.Main")).Get<std::string>("name"), "Core.Main");
    // The module ran once in Require above, so require finds it loaded and `loads` stays 1. dofile
    // runs the script anew and without an argument: `name` is nil and `loads` becomes 2.
    EXPECT_EQ(Eval("require('Core.Main').name, loads, dofile('Core/Main').name, loads"), "Core.Main,1,nil,2");
    EXPECT_THAT(ErrorOf([&] { state->Require("No.Such"); }), HasSubstr("not in the packs: No/Such"));
    EXPECT_THAT(ErrorOf([&] { state->DoFile("broken"); }), HasSubstr("/scripts/broken.lua:1"));
    EXPECT_THROW(state->DoFile("none"), engine::FileError);
    EXPECT_EQ(Eval("pcall(require, 'os.path')").substr(0, 5), "false");
}

TEST_F(StateTest, LibrariesAreThere) {
    EXPECT_EQ(Eval("require('cjson').encode({1, 'a'}), require('cjson.safe').decode('{') == nil, bit.band(6, 3)"),
              "[1,\"a\"],true,2");
    EXPECT_EQ(Eval("(require('lpeg').match(require('lpeg').C(require('lpeg').R('az') ^ 1), 'oil 40'))"), "oil");
    // The inner parentheses keep the first result alone, as b64 returns a second one.
    EXPECT_EQ(Eval("type(require('socket.core').tcp), (require('mime.core').b64('abc'))"), "function,YWJj");
}

TEST_F(StateTest, ScriptsStartNoPrograms) {
    EXPECT_EQ(Eval("os.execute, io.popen, package.loadlib, (pcall(require, 'ffi'))"), "nil,nil,nil,false");
    // Adding the 0 from collectgarbage() leaves 1LL. A 64-bit literal makes LuaJIT open its ffi
    // library, so require is tried again in the chunk that has one.
    EXPECT_EQ(Eval("1LL + collectgarbage(), (pcall(require, 'ffi'))"), "1LL,false") << "such numbers bring it along";
    EXPECT_EQ(Eval("(pcall(require, 'string.buffer'))"), "false") << "it gives pointers";
    EXPECT_EQ(Eval("type(os.time), type(io.open)"), "function,function");
}

TEST_F(StateTest, ReferencesOutliveTheStateAndTheirThread) {
    // Weak keys let `made` count the tables from `new` without keeping them alive.
    state->DoString("made = setmetatable({}, {__mode = 'k'}) function new() local t = {} made[t] = true return t end");
    ScriptFn create = state->Globals().Get<ScriptFn>("new");
    auto count = [&] {
        return state->DoString("collectgarbage() local n = 0 for _ in pairs(made) do n = n + 1 end return n")
            .AsInteger();
    };
    ScriptTable table = create.Call<ScriptTable>();
    EXPECT_EQ(count(), 1);
    // The last handle ends with another thread, which mustn't touch the Lua state. So the table is
    // still counted until Step, on the state's own thread, lets go of it.
    std::thread([last = std::move(table)] {}).join();
    EXPECT_EQ(count(), 1);
    state->Step();
    EXPECT_EQ(count(), 0);
    state.reset();
    EXPECT_FALSE(create);
    EXPECT_THROW(create.Call(), engine::NullReferenceError);
    // Unlike Call, the call operator must return quietly when the state is gone.
    create();
}

struct Host {
    static inline LuaState* state = nullptr;
    static int Recurse(const ScriptFn& function, int depth) { return depth ? function.Call<int>(depth - 1) + 1 : 0; }
    // The pointer is cleared before the delete, and the delete comes while the script of that very
    // state is still running this function.
    static void End(const ScriptFn& last) { delete std::exchange(state, nullptr), last.Call(); }
    static std::string Long(int length) { return std::string(length, 'x'); }
};

TEST_F(StateTest, CallsNestInCoroutinesAndErrorsPassThem) {
    Binder b;
    b.cls<Host>("stateTest.Host").fn("Recurse", &Host::Recurse).fn("End", &Host::End).fn("Long", &Host::Long);
    state->AddClasses();
    state->DoString("H = stateTest.Host function down(n) return H.Recurse(down, n) end");
    EXPECT_EQ(Eval("coroutine.wrap(down)(20)"), "20");
    state->DoString("function fail(n) if n == 0 then error('deep') end return H.Recurse(fail, n) end");
    // The error starts three bound calls deep. A bound call that fails logs the error and gives
    // nil to its script, so the coroutine goes on and returns 'on'.
    EXPECT_EQ(Eval("coroutine.wrap(function() local x = H.Recurse(fail, 3) return x, 'on' end)()"), "nil,on");
    EXPECT_THAT(log, HasSubstr("deep"));
    // A Lua error that starts inside a bound call, while its result is pushed.
    state->DoString(
        "local p = newproxy(true) getmetatable(p).__gc = function() error('in the collector', 0) end p = nil");
    // Each length differs, so each result is a new string of 10000 bytes or more, about 10 MB
    // together. That makes the collector run, and with it the failing __gc.
    EXPECT_THAT(Eval("pcall(function() for i = 1, 1000 do H.Long(9999 + i) end end)"),
                AnyOf("false,in the collector", "true"))
        << "newer collectors keep their errors to themselves";
    EXPECT_EQ(Eval("#H.Long(5), down(3)"), "5,3");
    state->Globals().Set("id", engine::Value(std::int64_t{9007199254740993}));
    EXPECT_EQ(Eval("id"), "9007199254740993") << "more than a number can hold";

    Host::state = new LuaState;
    Host::state->AddClasses();
    // The script must still finish and get its 3 after End has deleted the LuaState that runs it.
    EXPECT_EQ(Host::state->DoString("stateTest.Host.End(function() end) return #stateTest.Host.Long(3)").AsInteger(),
              3);
}

TEST_F(StateTest, PinnedTablesCheckTheirPlaces) {
    const ScriptTable table(state->DoString("list = {1, 2.9, 'x', -1, 5} return list"));
    LuaArrAccessAPI::Init(true);
    PinnedLuaTable pinned(table);
    LuaArrAccess& access = *pinned.access;
    EXPECT_THAT(access.ToString(), HasSubstr("LuaJitTablePin "));
    EXPECT_EQ(access.GetArrayCapacity(), 5u);
    // Numbers are cut towards zero, 2.9 to 2. The text at index 3 reads as 0 or NaN, and -1 read
    // as unsigned wraps to 4294967295.
    EXPECT_EQ(access.GetInt(2), 2);
    EXPECT_EQ(access.GetInt(3), 0);
    EXPECT_TRUE(std::isnan(access.GetDouble(3)));
    EXPECT_EQ(access.GetUInt(4), 4294967295u);
    access.SetUInt(0, 1);
    access.SetInt(1, -7);
    access.SetUInt(5, 4000000000u);
    EXPECT_EQ(Eval("list[0], list[1], list[5]"), "1,-7,4000000000");
    EXPECT_EQ(ErrorOf([&] { access.SetInt(6, 1); }), "index error 6 5");
    EXPECT_EQ(ErrorOf([&] { access.GetInt(-1); }), "index error -1 5");
    // The script's own write makes the table's array grow, and the access sees the new place
    // without being pinned again.
    state->DoString("list[6] = 0");
    access.SetInt(6, 6);
    EXPECT_EQ(access.GetInt(6), 6);

    LuaArrAccessAPI::Init(false);
    const auto other = LuaArrAccessAPI::CreateLuaShareAccess();
    EXPECT_EQ(other->ToString(), "Lua51ArrAccess 0");
    // Until PinFunction gives it a table, this access reads 0 and ignores writes. Afterwards its
    // places begin at 1, not 0, and end at the length, now 6.
    EXPECT_EQ(other->GetInt(5), 0);
    other->SetInt(5, 1);
    LuaArrAccessAPI::PinFunction(table, other);
    EXPECT_EQ(ErrorOf([&] { other->GetInt(0); }), "index error 0 6");
    EXPECT_THROW(LuaArrAccessAPI::PinFunction(table, nullptr), engine::NullReferenceError);
    EXPECT_EQ(LuaArrAccess().ToString(), "LuaArrAccess Unknown Type");
}

}  // namespace
}  // namespace script
