/*
 * Checks that callbacks queued from C++ reach the scripts in batches, with one Lua call for each
 * kind that has entries. Flush spreads the arguments of a kind's entries over shared Lua tables,
 * sorted by type and numbered, then calls the kind's function with the count of entries. The
 * test's LuaCallBackMgr answers by noting name, count and table contents, so a line of notes shows
 * a whole batch. The later tests cover queueing from within a callback, a failing callback, tables
 * that can't be used, and the calls that bypass the queue.
 */
#include "script/binder/Binder.h"
#include "script/calls/CallsFixture.h"
#include "script/calls/LuaCallbackQueue.h"

namespace script {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using Queue = LuaCallbackQueue;

class CallbackQueueTest : public CallsFixture {
protected:
    // The base class has already defined `note` when this runs. The tables must be raw fields,
    // since __index would answer their names with a function. They are sorted because pairs has no
    // fixed order and the notes are compared as text, and emptied from the end so that `#` stays
    // right meanwhile.
    CallbackQueueTest() {
        // Each function notes its name, the count, and what the tables hold, then empties them.
        Run(R"(
            local tables = {}
            LuaCallBackMgr = setmetatable({}, {__index = function(_, name)
                return function(count)
                    local text = name .. ' ' .. count
                    for _, entry in ipairs(tables) do
                        if #entry.values > 0 then
                            for i, value in ipairs(entry.values) do entry.values[i] = tostring(value) end
                            text = text .. ' ' .. entry.name .. '=' .. table.concat(entry.values, ',')
                            for i = #entry.values, 1, -1 do entry.values[i] = nil end
                        end
                    end
                    note(text)
                end
            end})
            for kind, letter in pairs({int = 'I', uint = 'U', string = 'S', float = 'F', bool = 'B'}) do
                for i = 0, 5 do
                    local values = {}
                    rawset(LuaCallBackMgr, 'CallOnTouchDic_' .. kind .. 'Buffer' .. i, values)
                    tables[#tables + 1] = {name = letter .. i, values = values}
                end
            end
            table.sort(tables, function(a, b) return a.name < b.name end))");
    }
};

TEST_F(CallbackQueueTest, EachKindHasItsTablesAndItsTurn) {
    // The first argument is the id, which lands in I0 and tells in the notes which call an entry
    // came from.
    const std::vector<std::int32_t> list = {4, 5}, none;
    // In an order of their own; the scripts get them in theirs.
    Queue::AddMutilTouchCallback(42, 1, 2, 3);
    Queue::AddTouchPointCallback(43, 1, 2, 3);
    Queue::AddTouchMoveCallback(44, 1, 2, 3, 4, 5);
    Queue::AddMutilTouchOneEndCallback(45, 1);
    Queue::AddMutilTouchEndCallback(46, 1);
    Queue::AddPlayEndCallback(41);
    // The last number is beyond a signed 32-bit integer and must arrive unchanged, in U3.
    Queue::AddTranslateCallback(40, {1, 2, 3, "text", 4, 4'000'000'000});
    Queue::AddEventCallback(39, "event");
    Queue::AddAEventInterruptCallback(38);
    Queue::AddDisplayInitedCallback(37, 2047);
    Queue::CallOnDragingNotification(36, {1, 2}, {3, 4});
    // A pair takes two places in one float table, so this second entry starts at index 3: F0
    // becomes 1,2,5,6. The mouse entry below differs: its last vector is split over F2, F3 and F4.
    Queue::CallOnDragingNotification(36, {5, 6}, {7, 8});
    Queue::CallOnDragFinishedNotification(35);
    Queue::CallOnDragStartNotification(34);
    Queue::AddNotifyStandardCallback(33);
    Queue::AddIntArrCallback(32, list);
    Queue::AddIntArrayCallback(31, list);
    // An empty list adds a 0 to the lengths in I1 and nothing to I2. Scripts need those lengths to
    // cut the joined values apart: I1=2,0 with I2=4,5 gives {4, 5} and {}.
    Queue::AddIntArrayCallback(30, none);
    Queue::AddSoundPlayEndCallback(29, 1);
    Queue::CallPagehandler(28);
    Queue::AddTabSelectCallback(27, 1);
    Queue::AddRepositionCallback(26);
    Queue::AddUIEventCallback(25);
    Queue::AddTitleItemClickCallback(24, 0.5f, "id", "key", "name");
    Queue::AddItemClickCallback(23, 0.5f, "id", "key", "name");
    Queue::AddUIResourceLoadedCallback(22);
    Queue::CallOnScreenResize(21);
    Queue::AddCallback(20);
    Queue::AddKeyCodeCallback(19, 1, 2);
    Queue::AddObjectDelegateCallback(18, 1, 2);
    Queue::AddButtonClickCallback(17, 1, 2);
    Queue::AddIntFloatCallback(16, 1, 2);
    Queue::CallBoolDelegate(15, 1, true);
    // Its floats start at F1 and leave F0 empty, while the button click above uses F0 and F1.
    Queue::AddLogicCheckCallback(14, 1, 2);
    Queue::AddPlayCombineCallback(13, {1, 2});
    // The pair is split by type: 2 goes to I1 and 3 to U1, beside the 1 in U0.
    Queue::AddElementHitTargetCallback(12, 1, {2, 3}, 4, 5);
    Queue::AddElementBeAttackedCallback(11, 1, {2, 3}, 4, 5);
    Queue::AddElementEventEndCallback(10);
    Queue::AddMouseCallback(9, {1, 2, "mouse", {true, false, true}, {3, 4}, {{1, 2, 3}, {4, 5, 6}}, {7, 8, 9}});
    Queue::AddWrapContentCallback(8, 1, 2);
    Queue::AddIntIntCallback(7, 1, 2);
    // A second entry of the same kind shares the call: I0=7,8 I1=1,0 I2=2,0 reads column by column
    // as (7, 1, 2) and (8, 0, 0). Queued last, the kind still comes first, for Flush has its own
    // order of kinds.
    Queue::AddIntIntCallback(8, 0, 0);
    Queue::Flush();
    EXPECT_EQ(Notes(),
              "CallVoidDelegateList 2 I0=7,8 I1=1,0 I2=2,0\n"
              "CallParam2Dic 1 I0=8 I1=1 I2=2\n"
              "CallOnMouseDic 1 B0=true B1=false B2=true F0=1,2,3 F1=4,5,6 F2=7 F3=8 F4=9 I0=9 I1=3 I2=4 S0=mouse "
              "U0=1 U1=2\n"
              "CallOnAEventEndDic 1 I0=10\n"
              "CallOnElementBeAttackedDic 1 I0=11 I1=2 I2=4 I3=5 U0=1 U1=3\n"
              "CallOnElementConfigTimeDic 1 I0=12 I1=2 I2=4 I3=5 U0=1 U1=3\n"
              "CallOnPlayCombineComDic 1 I0=13 I1=1 U0=2\n"
              "CallLogicCheckDic 1 F1=1 F2=2 I0=14\n"
              "CallBoolDelegateDic 1 B0=true I0=15 I1=1\n"
              "CallFloatDelegateDic 1 F0=2 I0=16 I1=1\n"
              "CallFloat2DelegateDic 1 F0=1 F1=2 I0=17\n"
              "CallObjectDelegateDic 1 I0=18 I1=1 I2=2\n"
              "CallKeyCodeDelegateDic 1 I0=19 I1=1 I2=2\n"
              "CallOnFinishedDic 1 I0=20\n"
              "CallOnScreenResizeDic 1 I0=21\n"
              "CallOnUIResourceLoadedDic 1 I0=22\n"
              "CallItemClickDic 1 F0=0.5 I0=23 S0=id S1=key S2=name\n"
              "CallTitleItemClickDic 1 F0=0.5 I0=24 S0=id S1=key S2=name\n"
              "CallEventCallbackDic 1 I0=25\n"
              "CallOnRepositionDic 1 I0=26\n"
              "CallTabSelectHandlerDic 1 I0=27 I1=1\n"
              "CallPagehandlerDic 1 I0=28\n"
              "CallOnEngineSoundPlayEndDic 1 I0=29 I1=1\n"
              "CallLoadCompleteDic 2 I0=31,30 I1=2,0 I2=4,5\n"
              "CallIntArrDic 1 I0=32 I1=2 I2=4,5\n"
              "CallNotifyStandardDelegateDic 1 I0=33\n"
              "CallOnDragStartNotificationDic 1 I0=34\n"
              "CallOnDragFinishedNotificationDic 1 I0=35\n"
              "CallOnDragingNotification 2 F0=1,2,5,6 F1=3,4,7,8 I0=36,36\n"
              "CallOnInitedDisplayObjectDic 1 I0=37 U0=2047\n"
              "CallOnAEventInterruptDic 1 I0=38\n"
              "CallStringDelegateList 1 I0=39 S0=event\n"
              "CallTranslateDelegateList 1 I0=40 I1=3 S0=text U0=1 U1=2 U2=4 U3=4000000000\n"
              "CallOnVoiceDelegateList 1 I0=41\n"
              "CallOnMutilTouchEndList 1 I0=46 I1=1\n"
              "CallOnMutilTouchOneEndList 1 I0=45 I1=1\n"
              "CallOnMutilTouchList 1 F0=2 F1=3 I0=42 I1=1\n"
              "CallOnMutilTouchMoveList 1 F0=2 F1=3 F2=4 F3=5 I0=44 I1=1\n"
              "CallOnMutilTouchStationaryList 1 F0=2 F1=3 I0=43 I1=1");
    // Delivered entries are gone, and kinds without entries get no call.
    Queue::Flush();
    EXPECT_EQ(Notes(), "");
}

TEST_F(CallbackQueueTest, WhatCallbacksQueueComesInTurn) {
    Binder()
        .lib("Queue")
        .fn("AddTabSelect", &Queue::AddTabSelectCallback)
        .fn("AddIntInt", &Queue::AddIntIntCallback)
        .fn("Flush", &Queue::Flush);
    // The bound functions must be added to the state before the script below calls them.
    LuaEngineBridge::Instance->lua()->AddClasses();
    // This callback queues one entry for a kind whose turn is still to come and one for its own
    // kind, whose turn is now. The first arrives in the same Flush, the second waits for the next
    // one. The nested Flush must not start another round.
    Run("LuaCallBackMgr.CallVoidDelegateList = function(count)"
        " note('pairs', count) Queue.AddTabSelect(1, 2) Queue.AddIntInt(3, 4, 5) Queue.Flush() end");
    Queue::AddIntIntCallback(1, 0, 0);
    Queue::Flush();
    // The replaced function left its tables filled, so the 0 in I2 is a rest of the entry (1, 0,
    // 0). The tab entry has written over I0 and I1 alone.
    EXPECT_EQ(Notes(), "pairs 1\nCallTabSelectHandlerDic 1 I0=1 I1=2 I2=0");
    // Removing the raw field lets __index supply the noting function again.
    Run("LuaCallBackMgr.CallVoidDelegateList = nil");
    Queue::Flush();
    EXPECT_EQ(Notes(), "CallVoidDelegateList 1 I0=3 I1=4 I2=5");
}

TEST_F(CallbackQueueTest, AFailureEndsItsKindAlone) {
    Run("LuaCallBackMgr.CallVoidDelegateList = function(count)"
        " for i = 1, count do"
        "  local id = LuaCallBackMgr.CallOnTouchDic_intBuffer0[i] note(id) if id == 2 then error('it fails') end end "
        "end");
    for (int id : {1, 2, 3}) Queue::AddIntIntCallback(id, 0, 0);
    Queue::AddTabSelectCallback(1, 5);
    Queue::Flush();
    Queue::AddIntIntCallback(4, 0, 0);
    Queue::Flush();
    // Entry 3 is lost with the failure at 2 and isn't tried again. Its values stay in the tables,
    // where the tab entry overwrites just the first places: I1 changes from 0,0,0 to 5,0,0. The
    // count, not the table's length, tells a script what belongs to its batch.
    EXPECT_EQ(Notes(), "1\n2\nCallTabSelectHandlerDic 1 I0=1,2,3 I1=5,0,0 I2=0,0,0\n4") << "nothing comes twice";
    EXPECT_THAT(log.Take(), ElementsAre(HasSubstr("it fails")));
}

TEST_F(CallbackQueueTest, EventsWaitForAllTablesOfTheScripts) {
    Run("rawset(LuaCallBackMgr, 'CallOnTouchDic_intBuffer0', 5)");
    Queue::AddCallback(20);
    // A number in place of a table makes each Flush throw, and the entry stays queued until the
    // table is back.
    for (int frame = 0; frame < 2; ++frame) EXPECT_THROW(Queue::Flush(), ScriptError);
    Run("rawset(LuaCallBackMgr, 'CallOnTouchDic_intBuffer0', {})");
    Queue::Flush();
    // The new table isn't in the list that the noting function walks, so the id 20 doesn't show.
    EXPECT_EQ(Notes(), "CallOnFinishedDic 1");
}

TEST_F(CallbackQueueTest, SomeCallsDontWait) {
    // Three-part vectors arrive as tables with x, y and z. The script picks y of the first and z
    // of the second, the 8 and the 9 among the ones, so swapped parts would show.
    Run("LuaCallBackMgr = nil Answer('LuaCallBackMgr') for _, kind in pairs({'int', 'uint', 'string', 'float', "
        "'bool'}) do"
        " for i = 0, 5 do rawset(LuaCallBackMgr, 'CallOnTouchDic_' .. kind .. 'Buffer' .. i, {}) end end"
        " rawset(LuaCallBackMgr, 'ForceCallOnTouch', function(...)"
        "   local t = {...} t[9], t[10] = t[9].y, t[10].z note('touch', unpack(t)) end)"
        " rawset(LuaCallBackMgr, 'CallListLoadComplete', function(id, list, last) note(id, list.Length, list[1], last) "
        "end)");
    // No Flush follows in this test: the notes are there because these calls run their functions
    // at once. The final pair {10, 11} arrives as two plain numbers, unlike the vectors before it.
    Queue::CallTouchStateNow(1, {2, 3, "name", 4, 5, 6, 7, {{1, 8, 1}, {1, 1, 9}}, {10, 11}});
    Queue::CallHotKeyNow(1, {2, "key", {3, 4, 5}, {true, false, true}});
    // The list is seen by the script with a Length and indexes from 0, so list[1] is 8.
    Queue::CallListLoadComplete(1, {7, 8}, 9);
    Queue::CallMoveEndWithoutDelay(1, 2, 3, 4);
    EXPECT_EQ(Notes(),
              "touch 1 2 3 name 4 5 6 7 8 9 10 11\n"
              "LuaCallBackMgr.ForceCallOnHotKey 1 2 key 3 4 5 true false true\n"
              "1 2 8 9\n"
              "LuaCallBackMgr.CallOnMoveEndDicWithOutDelay 1 2 3 4");
}

}  // namespace
}  // namespace script
