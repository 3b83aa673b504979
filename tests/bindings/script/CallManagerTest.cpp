/*
 * Tests the bridge that lets the framework call script managers and copy native lists into Lua
 * tables. One test puts recording tables in place of the managers, calls the bridge as M and
 * compares the notes that the calls leave. The other hands native lists to scripts as globals,
 * fills a table of four "old" entries from them, and compares both the table and the log. Both
 * work on the Lua state held by LuaEngineBridge::Instance, so the class has to be bound and added
 * there before any script runs.
 */
#include "bindings/script/ScriptBindings.h"
#include "client/config/BuildConfig.h"
#include "engine/objects/Kinds.h"
#include "script/binder/Binder.h"
#include "script/calls/CallsFixture.h"

namespace bindings {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class CallManagerTest : public script::CallsFixture {
protected:
    // The order matters: BindCallManager describes the class, AddClasses puts it into the Lua
    // state, and only then can the script find CCore.CsCallLuaMgr to shorten it to M.
    CallManagerTest() {
        script::Binder binder;
        BindCallManager(binder);
        script::LuaEngineBridge::Instance->lua()->AddClasses();
        Run("M = CCore.CsCallLuaMgr");
    }
    // The list is moved into a shared_ptr, so the script global keeps it alive after this function
    // returns. T is the exact container type, which is what decides below whether a method accepts
    // the list.
    template <class T>
    void Give(const char* name, T list) {
        script::LuaEngineBridge::Instance->lua()->Globals().Set(name, std::make_shared<T>(std::move(list)));
    }
};

TEST_F(CallManagerTest, ScriptsRaiseWhatTheFrameworkRaises) {
    // The managers are defined before InitLuaTable and the calls that reach them. UIShowMgr,
    // CharacterMgr and CallPagehandler get handwritten functions because their return values are
    // what is being tested, not just the fact that they were called.
    Run(R"(
        for _, name in pairs({'CallTimer', 'LuaGlobal', 'LuaEventMgr', 'LuaPhoneReceive', 'LuaDisplayBridgeManager',
                              'LuaCustomResourceMgr', 'LuaCallBackMgr'}) do Answer(name) end
        UIShowMgr = {GetShieldUIDs = function() return {7, 8} end}
        CharacterMgr = {GetMultiPlayerHandles = function() end}
        LuaCallBackMgr.CallPagehandler = function() return true end
        M.InitLuaTable()
        M.EventMgrRaiseEventString('event', 'text')
        M.OnReceiveChangeAccount('account')
        M.LuaDisplayBridgeManagerInstSavePickResultData(1, 2, {x = 5, y = 6, z = 7}, 3, 4)
        M.CsCallCustomResLoaded('name', nil)
        M.CsCallCustomResLoaded('', 'ab')
        M.CsCallCustomResLoaded('name', '')
        note(M.GetShieldUIDs()[1], M.GetAllPlayerHandles(), M.IsInitedTable())
        note(select('#', M.LuaCallBackMgrCallPagehandler(5))))");
    // The names on both sides differ in places: EventMgrRaiseEventString ends in
    // InstRaiseEventInt, and OnReceiveChangeAccount in OnReceiveSwitchAccount. The position {x =
    // 5, y = 6, z = 7} arrives as three separate numbers. Of the three CsCallCustomResLoaded calls
    // a single one gets through. The returned list counts from 0, so index 1 of {7, 8} is 8, and
    // the true returned by CallPagehandler is dropped, leaving 0 results.
    EXPECT_EQ(Notes(),
              "LuaEventMgr.InstRaiseEventInt event text\n"
              "LuaPhoneReceive.OnReceiveSwitchAccount account\n"
              "LuaDisplayBridgeManager.InstSavePickResultData 1 2 5 6 7 3 4\n"
              "LuaCustomResourceMgr.CsCallCustomResLoaded name \n"
              "8 nil true\n"
              "0");
}

// The optional last argument is the table index where filling starts, 1 if left out: two ints from
// index 3 give "old old 1 -2". A count of -1 changes nothing and logs nothing.
TEST_F(CallManagerTest, ListsFillTablesAndRefuseWhatTheyLack) {
    Give("ints", std::vector<std::int32_t>{1, -2, 3});
    Give("uints", std::vector<std::uint32_t>{4'000'000'000u});
    Give("floats", std::vector<float>{0.5f});
    Give("longs", std::vector<std::int64_t>{1});
    Give("texts", std::vector<std::string>{"a"});
    // Pairs of offset and length, with offsets counted from 0. In 'xyz' the pair 1, 2 cuts out
    // "yz" and the pair 0, 1 cuts out "x". Four numbers are therefore two values, so asking for
    // three is refused, and with 'xy' the first pair would run past the end.
    Give("ranges", std::vector<std::int32_t>{1, 2, 0, 1});
    Give("words", std::map<std::string, std::string>{{"k", "v"}});
    // A list that is too short behaves differently by method: SetListTableByLen stores the three
    // ints it has before it complains about the fourth, while SetStringByteListTableByLen2 leaves
    // the table untouched. Longs are stored as strings of eight bytes, lowest first.
    const struct {
        const char *call, *table, *logged;
    } cases[] = {
        {"SetListTableByLen(t, ints, 3)", "1 -2 3 old", ""},
        {"SetListTableByLen(t, ints, 2, 3)", "old old 1 -2", ""},
        {"SetListTableByLen(t, uints, 1)", "4000000000 old old old", ""},
        {"SetListTableByLen(t, floats, 1, 2)", "old 0.5 old old", ""},
        {"SetListTableByLen(t, ints, 4)", "1 -2 3 old", "the list has only 3 values"},
        {"SetListTableByLen(t, floats, -1)", "old old old old", ""},
        {"SetListTableByLen(t, 5, 1)", "old old old old", "invalid arguments to method: CCore.CsCallLuaMgr.SetListTab"},
        {"SetListTableByLen(t, texts, 1)", "old old old old",
         "invalid arguments to method: CCore.CsCallLuaMgr.SetListTab"},
        {"SetListTableByLen(t, ints)", "old old old old", "invalid arguments to method: CCore.CsCallLuaMgr.SetListTab"},
        {"SetLongListTable(t, longs, 1)", "\\1\\0\\0\\0\\0\\0\\0\\0 old old old", ""},
        {"SetStringByteListTableByLen(t, texts, 1, 4)", "old old old a", ""},
        {"SetStringByteListTableByLen2(t, 'xyz', ranges, 2)", "yz x old old", ""},
        {"SetStringByteListTableByLen2(t, 'xy', ranges, 2)", "old old old old", "the buffer ends"},
        {"SetStringByteListTableByLen2(t, 'xyz', ranges, 3)", "old old old old", "only 2 values"},
        {"SetDicTable(t, words) t[1] = t.k", "v old old old", ""},
    };
    for (const auto& [call, table, logged] : cases) {
        // Throws away what was logged earlier, so that the lines taken after the script belong to
        // this case alone.
        log.Take();
        const std::string script = std::string("t = {'old', 'old', 'old', 'old'} M.") + call;
        // The comparison happens inside Lua because the expected text is pasted into a Lua
        // literal, where escapes such as \1\0 turn into real bytes. C++ then only has to compare
        // "true", and zero bytes in the table do no harm.
        EXPECT_EQ(Run(script + " return tostring(table.concat(t, ' ') == '" + table + "')"), "true") << call;
        const auto lines = log.Take();
        // An expected message has to be the only line logged, and without one the log has to stay
        // empty.
        if (*logged)
            EXPECT_THAT(lines, ElementsAre(HasSubstr(logged))) << call;
        else
            EXPECT_THAT(lines, ElementsAre()) << call;
    }
    // With this switch on, start index 2 fills t[1] instead of t[2]: the same floats call that
    // gave "old 0.5" above now gives "0.5old". The flag is static, so it is set back afterwards
    // for later tests.
    client::BuildConfig::UseLuaCSArr = true;
    EXPECT_EQ(Run("t = {'old', 'old'} M.SetListTableByLen(t, floats, 1, 2) return t[1] .. t[2]"), "0.5old");
    client::BuildConfig::UseLuaCSArr = false;
}

}  // namespace
}  // namespace bindings
