/*
 * Checks the calls that C++ makes directly into named Lua tables, and what comes back from them.
 * InitLuaTable looks the tables up, so a test defines them first and runs it again when it adds
 * some; functions set in a known table later are still found. Try sums up a call's outcome as a
 * short text, which lets many calls be compared by one table of expectations. The other tests
 * follow values, server messages, raw list writes and questions about script classes to the Lua
 * side and back, mostly through the fixture's notes.
 */
#include "client/global/ScriptProxy.h"
#include "core/service/QualityLevel.h"
#include "engine/host/Application.h"
#include "script/binder/Binder.h"
#include "script/calls/CallsFixture.h"
#include "script/calls/CsCallLuaMgr.h"
#include "script/calls/LuaReflection.h"

namespace script {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using namespace std::string_literals;
using Calls = CsCallLuaMgr;

/// What a call does: "", "warns", "none" for NullReferenceError, or the script's error.
std::string Try(core::LogLines& log, const auto& call) {
    // Lines left from earlier calls are dropped, so what is logged afterwards belongs to this
    // call.
    log.Take();
    try {
        call();
    } catch (const engine::NullReferenceError&) {
        return "none";
    } catch (const ScriptError& error) {
        return error.what();
    }
    const auto lines = log.Take();
    // The warning counts as such when it is the sole line. Any other logging comes back as its
    // first line and fails the comparison.
    return lines == std::vector<std::string>{"CsCallLuaMgr is not inited"} ? "warns" : lines.empty() ? "" : lines[0];
}

// The first test: nothing has initialised the calls yet.
TEST_F(CallsFixture, CallsDifferInWhatTheyNeed) {
    using Call = void (*)();
    // The three texts are what Try gives before InitLuaTable, after it without the call's table,
    // and with the table but without the function. ShowExit, for example, first does nothing and
    // then throws in both later stages. Calls that look alike differ too: raising a plain event
    // throws for a missing table, raising one with a bool stays quiet.
    const struct {
        Call call;
        const char *before, *withoutTable, *withoutFunction;
    } cases[] = {
        {+[] { Calls::LuaGlobalinit(); }, "none", "none", "none"},
        {+[] { Calls::ShowExit(); }, "", "none", "none"},
        {+[] { Calls::EventMgrRaiseEvent("e"); }, "warns", "none", "none"},
        {+[] { Calls::EventMgrRaiseEventBool("e", true); }, "warns", "", ""},
        {+[] { Calls::LogoMovieOnFinish(); }, "warns", "", "none"},
        {+[] { Calls::InstF_CloseSocketCon(); }, "", "", ""},
        {+[] { EXPECT_EQ(Calls::LuaMemory(), 0); }, "", "", "none"},
        {+[] { Calls::CsCallCustomResLoaded("", std::vector<std::uint8_t>{1}); }, "", "", ""},
        {+[] { Calls::LuaCallCallTimer(1, 1); }, "", "", ""},
    };
    // Needs a process in which the calls were not set up before, as do the checks up to
    // InitLuaTable.
    EXPECT_EQ(Calls::GetTrack(), "null _trackFunc");
    for (const auto& [call, before, withoutTable, withoutFunction] : cases) EXPECT_EQ(Try(log, call), before);
    EXPECT_FALSE(Calls::IsInitedTable());

    // CallTimer is the table that InitLuaTable can't do without: it throws when this one is
    // missing, as the end of the test shows. Others that are missing cost a log line each.
    Run("CallTimer = {}");
    Calls::InitLuaTable();
    EXPECT_EQ(log.Take().size(), 26u) << "a line for each missing table";
    for (const auto& [call, before, withoutTable, withoutFunction] : cases) EXPECT_EQ(Try(log, call), withoutTable);

    Run("LuaGlobal, LuaEventMgr, MainViewMgr, SocketManager = {}, {}, {}, {}");
    // Run again so that the four new tables are found. They are empty, which brings the cases to
    // their last column.
    Calls::InitLuaTable();
    for (const auto& [call, before, withoutTable, withoutFunction] : cases) EXPECT_EQ(Try(log, call), withoutFunction);

    // No new InitLuaTable is needed for functions, as they are looked up when called. A value that
    // isn't a function gives a script error, not the NullReferenceError of a missing one.
    Run("LuaGlobal.init = 7 LuaGlobal.ShowExit = function() error('no exit') end");
    EXPECT_THAT(Try(log, [] { Calls::LuaGlobalinit(); }), HasSubstr("function expected"));
    EXPECT_THAT(Try(log, [] { Calls::ShowExit(); }), testing::AllOf(HasSubstr("no exit"), HasSubstr("traceback")));
    EXPECT_THAT(Calls::GetTrack(), HasSubstr("traceback"));

    Run("CallTimer = nil");
    EXPECT_EQ(Try(log, [] { Calls::InitLuaTable(); }), "none");
}

TEST_F(CallsFixture, ValuesArriveAndComeBack) {
    // Tables from Answer have a function for whatever name is asked. The raw false keeps
    // AlertMessage from looking like one too.
    Run(R"(
        for _, name in pairs({'CallTimer', 'LuaGlobal', 'LuaEventMgr', 'SocketManager', 'LuaPeltoReceive',
                              'LuaCustomResourceMgr', 'ChatCacheMgr', 'LoginManager'}) do Answer(name) end
        CharacterMgr = {GetMultiPlayerHandles = function() return {1, 4000000000} end}
        ClickStreamMgr = {SendData_Get = function() return {'a', 'b'} end}
        RoleRotateMgr = {GetDirection = function(i) return i / 4, 'and more' end}
        UIShowMgr = {IsStoryOut_Get = function() return true end}
        LuaDisplayBridgeManager = {InstSavePickResultList = function(kinds, ids, x)
            note(kinds.Length, kinds[0], ids.Length, x[1])
        end}
        rawset(LuaGlobal, 'AlertMessage', false))");
    Calls::InitLuaTable();
    EXPECT_THAT(Calls::GetAllPlayerHandles(), ElementsAre(1u, 4'000'000'000u));
    EXPECT_THAT(Calls::SendData_Get(), ElementsAre("a", "b"));
    // The script divides 3 by 4, and its second result is dropped.
    EXPECT_EQ(Calls::GetDirection(3), 0.75f);
    EXPECT_TRUE(Calls::GetIsStoryOut());
    Binder().lib("CallsForScripts").fn("GetDirection", FunctionOf<Calls::GetDirection>);
    LuaEngineBridge::Instance->lua()->AddClasses();
    EXPECT_EQ(Run("return tostring(CallsForScripts.GetDirection(2))"), "0.5");

    const std::vector<std::int32_t> kinds = {14}, none;
    const std::vector<float> x = {1, 2.5f};
    // The lists have a Length and start at 0 for the script: kinds[0] is 14, the empty list has
    // Length 0 and x[1] is 2.5. The script function takes just the first three, so the null ones
    // go unchecked.
    Calls::LuaDisplayBridgeManagerInstSavePickResultList(&kinds, &none, &x, nullptr, nullptr, nullptr, nullptr);
    Calls::CallBackPeltoLogin("{}", true, 5, "token");
    Calls::CsCallCustomResLoaded("res", std::vector<std::uint8_t>{'a', 'b'});
    // The script gets a `false` that isn't passed here.
    Calls::InstF_CloseSocketCon();
    // The earlier floors' questions lead here.
    client::ScriptProxy& scripts = core::Ask<client::ScriptProxy>();
    scripts.CallTimers(0.5f, 0.25f);
    scripts.AddPrivateByJson("json");
    core::QualityLevel::OnChange(2);
    // The type of the value picks the Lua function: nothing, a bool and a number each have their
    // own, and a text goes to the one for numbers.
    for (const engine::Value& value : {engine::Value(), engine::Value(true), engine::Value(3), engine::Value("t")})
        scripts.RaiseEvent("event", value);
    EXPECT_EQ(Notes(),
              "1 14 0 2.5\n"
              "LuaPeltoReceive.CallBackPeltoLogin {} true 5 token\n"
              "LuaCustomResourceMgr.CsCallCustomResLoaded res ab\n"
              "SocketManager.InstF_CloseSocketCon false\n"
              "CallTimer.SingletonUpdate 0.5 0.25\n"
              "ChatCacheMgr.AddPrivateByJson json\n"
              "LuaGlobal.OnQualityLevelChange 2\n"
              "LuaEventMgr.InstRaiseEvent event\n"
              "LuaEventMgr.InstRaiseEventBool event true\n"
              "LuaEventMgr.InstRaiseEventInt event 3\n"
              "LuaEventMgr.InstRaiseEventInt event t");
}

TEST_F(CallsFixture, ServerMessagesFillTheScriptsTables) {
    // The tables start with three old entries each, so the notes show which places a message has
    // overwritten and which it left.
    Run(R"(
        CallTimer = {}
        local tables = {'poolIntList', 'poolStringList', 'poolFloatList', 'poolUIntList', 'poolTypeDataLengthList'}
        SocketPoolData = {}
        for _, name in ipairs(tables) do SocketPoolData[name] = {'old', 'old', 'old'} end
        SocketManager = {ReceiveSocketMessage = function(...)
            note(...)
            for _, name in ipairs(tables) do note(unpack(SocketPoolData[name])) end
        end})");
    Calls::InitLuaTable();
    // The spans are pairs of start and length in the string buffer "xyz". (1, 2) gives "yz", while
    // (0, 0), (9, 9) and (-1, 1) give empty strings, so a span out of range must not fail.
    const std::vector<std::int32_t> ints = {-1, 2}, lengths = {2, 1, 2, 2}, spans = {1, 2, 0, 0, 9, 9, -1, 1};
    const std::vector<float> floats = {0.5f};
    const std::vector<std::string> strings = {"a\0b"s, "c"};
    const std::vector<std::uint32_t> words = {4'000'000'000, 1};
    const std::vector<std::int64_t> longs = {-2};
    bool wasReset = false;
    // The callback runs between the filling of the tables and the script's function.
    Calls::ReceiveSocketMessage(
        {.ints = ints, .floats = floats, .strings = strings, .words = words, .typeDataLengths = lengths}, [&] {
            wasReset = true;
            EXPECT_EQ(Notes(), "") << "the scripts come later";
        });
    EXPECT_TRUE(wasReset);
    // The first line has the counts of ints, strings, floats, lengths and words. Scripts must go
    // by them, since old entries stay behind the new ones. The s suffix keeps the comparison from
    // ending at the zero byte inside the first string.
    EXPECT_EQ(Notes(), "2 2 1 4 2\n-1 2 old\na\0b c old\n0.5 old old\n4000000000 1 old\n2 1 2 2"s);

    Calls::ReceiveHttpMessage({.stringBuffer = "xyz", .stringSpans = spans, .longs = longs});
    // The long -2 arrives in the table of unsigned numbers as a string of eight bytes, lowest
    // first. The 1 behind it is left from the message before.
    EXPECT_EQ(Notes(), "0 4 0 0 1\n-1 2 old\nyz   \n0.5 old old\n\xFE\xFF\xFF\xFF\xFF\xFF\xFF\xFF 1 old\n2 1 2 2");

    Run("SocketPoolData.poolFloatList = nil");
    // With a table missing the filling throws, and neither the callback nor the script may run.
    EXPECT_EQ(Try(log, [&] { Calls::ReceiveSocketMessage({.floats = floats}, [] { ADD_FAILURE(); }); }), "none");
}

TEST_F(CallsFixture, ListsAreWrittenPastMetatables) {
    Run("t = setmetatable({}, {__newindex = function() error('seen') end}) CallTimer = {}");
    const auto table = LuaEngineBridge::Instance->lua()->GetTable("t");
    const std::vector<std::int32_t> ints = {5, 6, 7};
    // Writes two of the three values from index 10 on, so t[12] stays nil. The writes must be raw,
    // or __newindex would raise its error.
    Calls::SetListTableByLen(table, ints, 2, 10);
    Calls::SetListTableByLen(table, ints, 0);
    // A length beyond the list is cut to its size: 5, 6, 7 go to 20 to 22.
    Calls::SetListTableByLen(table, ints, 9, 20);
    // Starts at index 0, unlike Lua's own lists, so t[2] is 7 and t[3] stays nil.
    Calls::SetArrayTableAll(table, ints);
    Calls::SetDicTable(table, {{"key", "value"}});
    EXPECT_EQ(Run("return t[10] .. t[11] .. tostring(t[12]) .. t[0] .. t[2] .. tostring(t[3]) .. t[22] .. t.key"),
              "56nil57nil7value");
}

TEST_F(CallsFixture, ScriptsTellAboutTheirClasses) {
    // An entry in package.loaded is what require returns, so no script source is needed.
    Run(R"(package.loaded['GameSystem.Util.LuaReflectionUtil'] = {
        CreateInstance = function(name) return {name = name} end,
        GetObjTypeName = function(object, flag) return object.name .. tostring(flag) end,
        GetTableKeys = function(object) return {'name'} end,
        ToLong = function(object) return {object.name == 'Long' and 1 or 0, 4294967295, 4294967294} end})");
    const ScriptTable object = LuaReflection::CreateInstance("Long");
    EXPECT_EQ(LuaReflection::GetObjTypeName(object, true), "Longtrue");
    EXPECT_THAT(LuaReflection::GetTableKeys(object, true, true, false), ElementsAre("name"));
    // The script returns a flag, the high half and the low half: 4294967295 * 2^32 + 4294967294 is
    // -2 as a signed 64-bit number. A flag of 0 means no number, hence the nullopt for "Other".
    EXPECT_EQ(LuaReflection::ToLong(object), -2);
    EXPECT_EQ(LuaReflection::ToLong(LuaReflection::CreateInstance("Other")), std::nullopt);

    Run("for _, name in pairs({'Tessark.LuaEngineBridge', 'Core.Main.LuaPreloadBegin', 'Core.Main.LuaPreloadEnd'}) do"
        " package.loaded[name] = true end Answer('LuaEngineBridge') Answer('LuaGlobal') CallTimer = {}");
    // When the application isn't playing, a question about classes first starts the scripts: the
    // notes show LuaGlobal.init between the begin and the end of adding singletons. The modules
    // are marked as loaded above so that requiring them reads nothing.
    engine::Application::SetUp({.playing = false, .persistentFolder = "tools"});
    EXPECT_TRUE(LuaReflection::CreateInstance("Any"));
    EXPECT_EQ(Notes(), "LuaEngineBridge.BeginAddSingleton\nLuaGlobal.init\nLuaEngineBridge.EndAddSingleton");
    // The settings outlive the test, so `playing` goes back to its default for those that follow.
    engine::Application::SetUp({.persistentFolder = "tools"});
}

}  // namespace
}  // namespace script
