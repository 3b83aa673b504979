/*
 * Carries calls and data from the C++ side to the global tables of the scripts. InitLuaTable has
 * to run first, while the script state exists: it fills s_tables, caches the timer and traceback
 * functions, and creates the objects that pass on events, timers and touches. Later calls find
 * their function by table and name through FindFunction, whose flags decide whether something
 * missing is an error. Socket messages take a path of their own: their values are written into
 * tables that the scripts already own, and then one call tells the scripts how many there are.
 */
#include "script/calls/CsCallLuaMgr.h"

#include <algorithm>

#include "client/global/ScriptProxy.h"
#include "core/input/TouchManager.h"
#include "core/service/QualityLevel.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "script/binder/LuaState.h"
#include "script/calls/LuaCallbackQueue.h"
#include "script/state/LuaEngineBridge.h"

namespace script {

namespace {

// The table is none until InitLuaTable has fetched it by this name.
struct NamedTable {
    const char* name;
    ScriptTable table = {};
};
NamedTable s_tables[] = {{"SocketManager"},
                         {"ChatCacheMgr"},
                         {"LuaEventMgr"},
                         {"LuaGlobal"},
                         {"UIShowMgr"},
                         {"RoleRotateMgr"},
                         {"LuaDisplayBridgeManager"},
                         {"LuaOffLineReconnect"},
                         {"LuaCallBackMgr"},
                         {"CallTimer"},
                         {"GameMapManager"},
                         {"LuaSoundBridgeMgr"},
                         {"LuaGlobalData"},
                         {"StoryViewMgr"},
                         {"LuaExtraPackageLoaderController"},
                         {"LuaHttpManager"},
                         {"LuaPhoneReceive"},
                         {"LoginManager"},
                         {"ClickStreamMgr"},
                         {"CharacterMgr"},
                         {"SocketPoolData"},
                         {"LuaUrlLoadTexture"},
                         {"MainViewMgr"},
                         {"LostHpManager"},
                         {"UpLoadLogControl"},
                         {"LuaCustomResourceMgr"},
                         {"LuaPeltoReceive"}};
bool s_inited = false;
ScriptFn s_timer, s_traceback;

/// None where the scripts have no such table.
ScriptTable TableOf(std::string_view name) {
    const auto found = std::ranges::find_if(s_tables, [&](const NamedTable& entry) { return entry.name == name; });
    return found == std::end(s_tables) ? ScriptTable() : found->table;
}

// Throws NullReferenceError while there is no bridge, or a bridge without a state.
LuaState& State() {
    const LuaEngineBridge* bridge = LuaEngineBridge::Instance.get();
    if (!bridge || !bridge->lua()) throw engine::NullReferenceError("script state");
    return *bridge->lua();
}

class Scripts final : public client::ScriptProxy {
    // Picks the form of the event by the kind of the value. A value that is no bool, number or
    // text is dropped, and the event is raised without it.
    void RaiseEvent(const std::string& name, const engine::Value& value) override {
        if (value.IsBool())
            CsCallLuaMgr::EventMgrRaiseEventBool(name, value.AsBool());
        else if (value.IsNumber())
            CsCallLuaMgr::EventMgrRaiseEventInt(name, static_cast<int>(value.AsInteger()));
        else if (value.IsText())
            CsCallLuaMgr::EventMgrRaiseEventString(name, value.AsText());
        else
            CsCallLuaMgr::EventMgrRaiseEvent(name);
    }
    void CallTimers(float time, float deltaTime) override { CsCallLuaMgr::LuaCallCallTimer(time, deltaTime); }
    void AddPrivateByJson(const std::string& json) override { CsCallLuaMgr::AddPrivateByJson(json); }

    core::Provided<client::ScriptProxy> provided_{*this};
};

class Touches final : public core::TouchCallbacks {
    using Queue = LuaCallbackQueue;
    void AddTouchDown(int id, int finger, float x, float y) override { Queue::AddMutilTouchCallback(id, finger, x, y); }
    void AddTouchPoint(int id, int finger, float x, float y) override {
        Queue::AddTouchPointCallback(id, finger, x, y);
    }
    void AddTouchMove(int id, int finger, float fromX, float fromY, float x, float y) override {
        Queue::AddTouchMoveCallback(id, finger, fromX, fromY, x, y);
    }
    void AddTouchOneEnd(int id, int finger) override { Queue::AddMutilTouchOneEndCallback(id, finger); }
    // The second number is a count of fingers here, while the other touch calls pass which finger
    // it is.
    void AddTouchEnd(int id, int fingerCount) override { Queue::AddMutilTouchEndCallback(id, fingerCount); }

    core::Provided<core::TouchCallbacks> provided_{*this};
};

template <class T>
void WriteList(const ScriptTable& table, std::span<const T> values, int count, int start) {
    // The count is tested before it turns unsigned, since -1 would become huge and pass as the
    // whole list. A count beyond the list is cut: 5 with three values writes three. With nothing
    // to write, the table isn't touched, so it may even be none.
    if (count > 0) table.Write(start, values.first(std::min<std::size_t>(count, values.size())));
}

}  // namespace

ScriptFn detail::FindFunction(const char* table, const char* name, int flags) {
    // Before InitLuaTable, either of these flags gives none at once. Without them the search goes
    // on, finds the table empty, and throws unless kMayLackTable is set.
    if (!s_inited && flags & (kWarnBeforeInit | kQuietBeforeInit)) {
        if (flags & kWarnBeforeInit) engine::Log::Warning("CsCallLuaMgr is not inited");
        return {};
    }
    const ScriptTable from = TableOf(table);
    if (!from && flags & kMayLackTable) return {};
    if (!from) throw engine::NullReferenceError(table);
    ScriptFn function = from.Get<ScriptFn>(name);
    if (!function && !(flags & kMayLackFunction)) throw engine::NullReferenceError(name);
    return function;
}

void CsCallLuaMgr::InitLuaTable() {
    s_inited = true;
    core::QualityLevel::OnChange = OnQualityLevelChange;
    // Made in the first run only and kept from then on, while the tables and functions below are
    // fetched anew in each run.
    static Scripts scripts;
    static Touches touches;

    for (NamedTable& entry : s_tables) entry.table = State().GetTable(entry.name);
    // Throws where the scripts have no CallTimer table; a table without the function just leaves
    // the timer none.
    s_timer = TableOf("CallTimer").Get<ScriptFn>("SingletonUpdate");
    // The debug table isn't in s_tables, so it is taken from the state itself.
    s_traceback = State().GetTable("debug").Get<ScriptFn>("traceback");
}

bool CsCallLuaMgr::IsInitedTable() {
    return s_inited;
}

std::string CsCallLuaMgr::GetTrack() {
    // The fixed text is the answer before InitLuaTable and after the scripts' state has ended.
    return s_traceback ? s_traceback.Call<std::string>() : "null _trackFunc";
}

void CsCallLuaMgr::InstF_CloseSocketCon() {
    ScriptCall<void(bool)>("SocketManager", "InstF_CloseSocketCon", kMayLackAll)(false);
}

void CsCallLuaMgr::LuaGlobalAlertMessage(const std::string& message) {
    // Looks whether the scripts have AlertMessage, and otherwise gives the same message to
    // GetShouldLockMsg. The look itself throws where the LuaGlobal table is none.
    const bool canAlert = static_cast<bool>(TableOf("LuaGlobal").Get<ScriptFn>("AlertMessage"));
    ScriptCall<void(Text)>("LuaGlobal", canAlert ? "AlertMessage" : "GetShouldLockMsg")(message);
}

void CsCallLuaMgr::LuaCallCallTimer(float time, float deltaTime) {
    // Uses the cached function, so no table is searched on each call. A failure in the script is
    // thrown to the caller, not logged here.
    if (s_timer) s_timer.Call(time, deltaTime);
}

void CsCallLuaMgr::CsCallCustomResLoaded(std::string_view name, std::span<const std::uint8_t> bytes) {
    // Only a null pointer counts as no data: an empty span with a valid pointer still reaches the
    // scripts.
    if (name.empty() || !bytes.data()) return;
    ScriptCall<void(std::string_view, std::string_view)>("LuaCustomResourceMgr", "CsCallCustomResLoaded")(
        name, {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
}

void CsCallLuaMgr::ReceiveSocketMessage(const MessagePools& pools, const engine::Delegate<void()>& reset) {
    const auto count = [](const auto& values) { return static_cast<int>(values.size()); };
    // The counts are taken up front, because the pools may be empty after the reset. Spans are
    // pairs of numbers, so six of them with no plain strings give cut = 3 and strings = 3.
    const int ints = count(pools.ints), floats = count(pools.floats), lengths = count(pools.typeDataLengths),
              cut = count(pools.stringSpans) / 2, strings = count(pools.strings) + cut,
              words = count(pools.words) + count(pools.longs);
    const ScriptTable data = TableOf("SocketPoolData");
    const auto table = [&](const char* name) { return data.Get<ScriptTable>(name); };
    SetListTableByLen(table("poolIntList"), pools.ints, ints);
    const ScriptTable stringList = table("poolStringList"), wordList = table("poolUIntList");
    // The count includes the cut strings and may exceed this list; WriteList then stops at the
    // list's end. The same holds for words and longs below.
    SetStringByteListTableByLen(stringList, pools.strings, strings);
    SetStringByteListTableByLen2(stringList, pools.stringBuffer, pools.stringSpans, cut);
    SetListTableByLen(table("poolFloatList"), pools.floats, floats);
    SetListTableByLen(wordList, pools.words, words);
    SetLongListTable(wordList, pools.longs, words);
    SetListTableByLen(table("poolTypeDataLengthList"), pools.typeDataLengths, lengths);
    // Has to come after the last read of the pools. As it comes before the call, a script that
    // fails can't keep the pools from being reset.
    reset();
    // The tables aren't cleared between messages, so the scripts need these counts to tell new
    // entries from old ones behind them.
    ScriptCall<void(int, int, int, int, int)>("SocketManager", "ReceiveSocketMessage")(ints, strings, floats, lengths,
                                                                                       words);
}

void CsCallLuaMgr::SetListTableByLen(const ScriptTable& table, std::span<const std::int32_t> list, int count,
                                     int start) {
    WriteList(table, list, count, start);
}
void CsCallLuaMgr::SetListTableByLen(const ScriptTable& table, std::span<const std::uint32_t> list, int count,
                                     int start) {
    WriteList(table, list, count, start);
}
void CsCallLuaMgr::SetListTableByLen(const ScriptTable& table, std::span<const float> list, int count, int start) {
    WriteList(table, list, count, start);
}
void CsCallLuaMgr::SetStringByteListTableByLen(const ScriptTable& table, std::span<const std::string> list, int count,
                                               int start) {
    WriteList(table, list, count, start);
}

void CsCallLuaMgr::SetLongListTable(const ScriptTable& table, std::span<const std::int64_t> list, int count,
                                    int start) {
    // A Lua number is a double and holds whole numbers exactly only up to 2^53, so 64-bit values
    // are written as Long8 instead.
    std::vector<Long8> values;
    for (const std::int64_t value : list) values.push_back({value});
    WriteList<Long8>(table, values, count, start);
}

void CsCallLuaMgr::SetStringByteListTableByLen2(const ScriptTable& table, std::string_view buffer,
                                                std::span<const std::int32_t> spans, int count, int start) {
    std::vector<std::string_view> values;
    // Takes offset and length in turn; an odd number at the end is ignored.
    for (std::size_t i = 0; i + 1 < spans.size(); i += 2) {
        const auto offset = static_cast<std::size_t>(spans[i]), length = static_cast<std::size_t>(spans[i + 1]);
        // A negative number turns into a huge one and fails here, and subtracting avoids the
        // overflow that offset + length could have. With a buffer of 10 bytes, offset 8 and length
        // 5 fail, as 5 > 2.
        const bool isInside = offset <= buffer.size() && length <= buffer.size() - offset;
        // A bad span becomes an empty text, so that the strings after it keep their places. The
        // views point into the buffer, which has to stay until WriteList is done.
        values.push_back(isInside ? buffer.substr(offset, length) : "");
    }
    WriteList<std::string_view>(table, values, count, start);
}

void CsCallLuaMgr::SetDicTable(const ScriptTable& table, const std::map<std::string, std::string>& entries) {
    // Lua's own rawset stores the entries past any __newindex of the table. Keys that aren't among
    // the entries keep their values.
    const auto set = State().Globals().Get<ScriptFn>("rawset");
    for (const auto& [key, value] : entries) set.Call(table, key, value);
}

}  // namespace script
