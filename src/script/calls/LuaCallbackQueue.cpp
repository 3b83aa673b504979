/*
 * Collects events for the scripts in columns, one batch for each kind, and hands a whole batch
 * over in a single script call. The queueing methods append an id and its values to the pending
 * batch of their kind and return without running a script. Flush then goes through the kinds in
 * order, copies the columns of each batch that has events into buffer tables of "LuaCallBackMgr",
 * and calls the function named after the kind with the number of events. The last four methods
 * skip the batches and call the scripts directly. All of them share one queue, which looks the
 * script tables up on first need and keeps them.
 */
#include "script/calls/LuaCallbackQueue.h"

#include <algorithm>
#include <utility>

#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "engine/objects/Kinds.h"
#include "script/binder/LuaState.h"
#include "script/state/LuaEngineBridge.h"

namespace script {

namespace {

/// The scripts' functions, one for each kind of event, in the order in which they are called.
#define CALLBACK_KINDS(KIND)                \
    KIND(CallVoidDelegateList)              \
    KIND(CallParam2Dic)                     \
    KIND(CallOnMouseDic)                    \
    KIND(CallOnAEventEndDic)                \
    KIND(CallOnElementBeAttackedDic)        \
    KIND(CallOnElementConfigTimeDic)        \
    KIND(CallOnPlayCombineComDic)           \
    KIND(CallLogicCheckDic)                 \
    KIND(CallBoolDelegateDic)               \
    KIND(CallFloatDelegateDic)              \
    KIND(CallFloat2DelegateDic)             \
    KIND(CallObjectDelegateDic)             \
    KIND(CallKeyCodeDelegateDic)            \
    KIND(CallOnFinishedDic)                 \
    KIND(CallOnScreenResizeDic)             \
    KIND(CallOnUIResourceLoadedDic)         \
    KIND(CallItemClickDic)                  \
    KIND(CallTitleItemClickDic)             \
    KIND(CallEventCallbackDic)              \
    KIND(CallOnRepositionDic)               \
    KIND(CallTabSelectHandlerDic)           \
    KIND(CallPagehandlerDic)                \
    KIND(CallOnEngineSoundPlayEndDic)       \
    KIND(CallLoadCompleteDic)               \
    KIND(CallIntArrDic)                     \
    KIND(CallNotifyStandardDelegateDic)     \
    KIND(CallOnDragStartNotificationDic)    \
    KIND(CallOnDragFinishedNotificationDic) \
    KIND(CallOnDragingNotification)         \
    KIND(CallOnInitedDisplayObjectDic)      \
    KIND(CallOnAEventInterruptDic)          \
    KIND(CallStringDelegateList)            \
    KIND(CallTranslateDelegateList)         \
    KIND(CallOnVoiceDelegateList)           \
    KIND(CallOnMutilTouchEndList)           \
    KIND(CallOnMutilTouchOneEndList)        \
    KIND(CallOnMutilTouchList)              \
    KIND(CallOnMutilTouchMoveList)          \
    KIND(CallOnMutilTouchStationaryList)
// The list is expanded twice, so that an enumerator and the name of its script function share one
// index. That index also picks the pending batch. Moving an entry changes the order in which Flush
// calls the kinds, and a name must match the scripts' function exactly, since the call goes by
// that text.
#define ENUMERATOR(name) name,
#define NAME(name) #name,
enum Kind { CALLBACK_KINDS(ENUMERATOR) kKindCount };
constexpr const char* kFunctions[] = {CALLBACK_KINDS(NAME)};

// Wraps the bool because std::vector<bool> packs its values into bits and has no bools in a row to
// point at, which writing a column as a span needs.
struct Flag {
    bool value;
};

/// What is queued of one kind: a column for each table that the scripts read it from.
struct Batch {
    std::vector<std::int32_t> ints[4];  ///< the callbacks' ids first
    std::vector<std::uint32_t> uints[4];
    std::vector<std::string> strings[3];
    // The array sizes here also decide how many buffer tables Connect looks up, so another column
    // needs another table in the scripts.
    std::vector<float> floats[5];
    std::vector<Flag> bools[3];

    // Each event adds exactly one id, so the ids give the number of events. Other columns can be
    // empty, or longer when an event adds several numbers to them.
    std::size_t Count() const { return ints[0].size(); }
    void Clear() {
        auto clear = [](auto& columns) {
            for (auto& column : columns) column.clear();
        };
        // Every column has to go, not just the ids: values left behind would shift the rows of the
        // next events against their ids.
        clear(ints), clear(uints), clear(strings), clear(floats), clear(bools);
    }
    // Each fills the kind's columns from the first on.
    Batch& Ints(const auto&... values) { return Put(ints + 1, values...); }
    // Unlike Ints, which starts at the second column because the ids take the first, this and the
    // methods below start at column 0. There must not be more values than columns: three for Ints
    // beside the id, four here, three strings, five floats and three bools.
    Batch& UInts(const auto&... values) { return Put(uints, values...); }
    Batch& Strings(const auto&... values) { return Put(strings, values...); }
    Batch& Floats(const auto&... values) { return Put(floats, values...); }
    Batch& Bools(const auto&... values) { return Put(bools, Flag{values}...); }
    /// The values of all lists follow one another, beside their lengths.
    Batch& List(const std::vector<std::int32_t>& values) {
        // The scripts can cut the joined values apart by the lengths. After the lists {7, 8} and
        // {9}, ints[1] holds 2, 1 and ints[2] holds 7, 8, 9. An empty list adds a length of 0 and
        // no values, so its event still has its row.
        ints[1].push_back(static_cast<std::int32_t>(values.size()));
        ints[2].insert(ints[2].end(), values.begin(), values.end());
        return *this;
    }

private:
    // Puts the first value into the given column, the second into the one after it, and so on; the
    // comma fold keeps them in the order of the arguments.
    template <class T>
    Batch& Put(std::vector<T>* column, const auto&... values) {
        (Append(*column++, values), ...);
        return *this;
    }
    // The value must have the column's own type, as T is deduced from both. A signed number passed
    // to UInts therefore does not compile instead of being converted silently.
    template <class T>
    static void Append(std::vector<T>& column, const T& value) {
        column.push_back(value);
    }
    // A vector takes one column, not one for each coordinate. Two events with (1, 2) and (3, 4)
    // leave 1, 2, 3, 4 there, so the row of an event starts at twice its index, or three times for
    // a Vector3.
    static void Append(std::vector<float>& column, const engine::Vector2& v) {
        column.insert(column.end(), {v.x, v.y});
    }
    static void Append(std::vector<float>& column, const engine::Vector3& v) {
        column.insert(column.end(), {v.x, v.y, v.z});
    }
};

// The state behind all the static methods: what waits, what is being sent, and the script tables
// that the columns are copied to.
struct Queue {
    Batch pending[kKindCount];
    // Kept apart from the pending batches, so that a callback can queue new events while the
    // scripts still work through these.
    Batch sending;
    bool isSending = false;

    ScriptTable scripts;  ///< "LuaCallBackMgr", with these tables
    std::vector<ScriptTable> ints, uints, strings, floats, bools;

    /// False without scripts.
    bool Connect() {
        // The lookup is done once; after it has succeeded, the kept tables are used. An attempt
        // that stopped halfway leaves `scripts` unset, and the next one clears the lists and
        // fetches them again.
        if (scripts) return true;
        const LuaEngineBridge* bridge = LuaEngineBridge::Instance.get();
        if (!bridge || !bridge->lua()) return false;
        const ScriptTable found = bridge->lua()->GetTable("LuaCallBackMgr");
        if (!found) return false;
        auto fetch = [&found](std::vector<ScriptTable>& tables, const std::string& kind, const auto& columns) {
            tables.clear();
            for (std::size_t i = 0; i < std::size(columns); ++i)
                tables.push_back(found.Get<ScriptTable>("CallOnTouchDic_" + kind + "Buffer" + std::to_string(i)));
        };
        // The columns serve only for their number here, not their contents. Four int columns give
        // the names "CallOnTouchDic_intBuffer0" to "CallOnTouchDic_intBuffer3".
        fetch(ints, "int", sending.ints);
        fetch(uints, "uint", sending.uints);
        fetch(strings, "string", sending.strings);
        fetch(floats, "float", sending.floats);
        fetch(bools, "bool", sending.bools);
        scripts = found;  // only with all of its tables
        return true;
    }

    // All kinds share the same buffer tables, which are written from place 1, where Lua lists
    // start. An empty column is skipped and its table left as it was, so a script function may
    // read only the tables that its kind fills, and only as far as the count reaches.
    void Write(const Batch& batch) const {
        auto write = [](const std::vector<ScriptTable>& tables, const auto& columns) {
            for (std::size_t i = 0; i < std::size(columns); ++i)
                if (!columns[i].empty()) tables[i].Write(1, columns[i]);
        };
        write(ints, batch.ints);
        write(uints, batch.uints);
        write(strings, batch.strings);
        write(floats, batch.floats);
        for (std::size_t i = 0; i < std::size(bools); ++i)
            if (const auto& column = batch.bools[i]; !column.empty())
                bools[i].Write(1, std::span<const bool>(&column[0].value, column.size()));
    }

    // The tables must be filled before the call, as the function gets nothing but the number of
    // events and reads the rest from them.
    void Send(const char* function, const Batch& batch) const {
        Write(batch);
        scripts.Call(function, static_cast<int>(batch.Count()));
    }
};

Queue& TheQueue() {
    static Queue queue;
    return queue;
}

// Starts an event's row with its id and returns the batch for the values to be chained on. Each
// event of a kind must fill the same columns, or later values would stand beside the wrong ids.
Batch& Add(Kind kind, int id) {
    Batch& batch = TheQueue().pending[kind];
    batch.ints[0].push_back(id);
    return batch;
}

// For the direct calls, which cannot wait as queued events do: without the scripts' table this
// throws, where Flush would return and try again later.
const ScriptTable& Scripts() {
    Queue& queue = TheQueue();
    if (!queue.Connect()) throw engine::NullReferenceError("LuaCallBackMgr");
    return queue.scripts;
}

}  // namespace

void LuaCallbackQueue::Flush() {
    Queue& queue = TheQueue();
    const bool isEmpty = std::ranges::all_of(queue.pending, [](const Batch& batch) { return batch.Count() == 0; });
    // The cheap test for events comes first, so an idle frame looks nothing up. `isSending` turns
    // away a Flush from inside a callback, which would overwrite the shared tables while the
    // scripts read them. Connecting comes before the flag is set, so a failure there cannot leave
    // it set.
    if (isEmpty || queue.isSending || !queue.Connect()) return;
    queue.isSending = true;
    for (int kind = 0; kind < kKindCount; ++kind) {
        if (queue.pending[kind].Count() == 0) continue;
        // The swap leaves an empty batch in the pending place, so events queued by the callbacks
        // do not mix with those being sent. It relies on `sending` having been cleared after the
        // kind before.
        std::swap(queue.pending[kind], queue.sending);
        engine::Guard(kFunctions[kind], [&] { queue.Send(kFunctions[kind], queue.sending); });
        // Cleared whether or not the call succeeded, so a batch that failed is not sent again.
        queue.sending.Clear();
    }
    queue.isSending = false;
}

void LuaCallbackQueue::AddCallback(int id) {
    Add(CallOnFinishedDic, id);
}
void LuaCallbackQueue::AddUIEventCallback(int id) {
    Add(CallEventCallbackDic, id);
}
void LuaCallbackQueue::AddRepositionCallback(int id) {
    Add(CallOnRepositionDic, id);
}
void LuaCallbackQueue::AddNotifyStandardCallback(int id) {
    Add(CallNotifyStandardDelegateDic, id);
}
void LuaCallbackQueue::AddUIResourceLoadedCallback(int id) {
    Add(CallOnUIResourceLoadedDic, id);
}
void LuaCallbackQueue::AddPlayEndCallback(int id) {
    Add(CallOnVoiceDelegateList, id);
}
void LuaCallbackQueue::AddElementEventEndCallback(int id) {
    Add(CallOnAEventEndDic, id);
}
void LuaCallbackQueue::AddAEventInterruptCallback(int id) {
    Add(CallOnAEventInterruptDic, id);
}
void LuaCallbackQueue::CallOnScreenResize(int id) {
    Add(CallOnScreenResizeDic, id);
}
void LuaCallbackQueue::CallPagehandler(int id) {
    Add(CallPagehandlerDic, id);
}
void LuaCallbackQueue::CallOnDragStartNotification(int id) {
    Add(CallOnDragStartNotificationDic, id);
}
void LuaCallbackQueue::CallOnDragFinishedNotification(int id) {
    Add(CallOnDragFinishedNotificationDic, id);
}

void LuaCallbackQueue::AddIntIntCallback(int id, int first, int second) {
    Add(CallVoidDelegateList, id).Ints(first, second);
}
void LuaCallbackQueue::AddWrapContentCallback(int id, int first, int second) {
    Add(CallParam2Dic, id).Ints(first, second);
}
void LuaCallbackQueue::AddObjectDelegateCallback(int id, int componentIndex, int value) {
    Add(CallObjectDelegateDic, id).Ints(componentIndex, value);
}
void LuaCallbackQueue::AddKeyCodeCallback(int id, int componentIndex, int keyCode) {
    Add(CallKeyCodeDelegateDic, id).Ints(componentIndex, keyCode);
}
void LuaCallbackQueue::CallBoolDelegate(int id, int value, bool state) {
    Add(CallBoolDelegateDic, id).Ints(value).Bools(state);
}
void LuaCallbackQueue::AddIntFloatCallback(int id, int value, float amount) {
    Add(CallFloatDelegateDic, id).Ints(value).Floats(amount);
}
void LuaCallbackQueue::AddButtonClickCallback(int id, float x, float y) {
    Add(CallFloat2DelegateDic, id).Floats(x, y);
}
// Fills the columns by hand, because Floats(x, y) would put x into floats[0] and y into floats[1],
// each one table too early.
void LuaCallbackQueue::AddLogicCheckCallback(int id, float x, float y) {
    Batch& batch = Add(CallLogicCheckDic, id);
    batch.floats[1].push_back(x);  // the scripts skip the first table here
    batch.floats[2].push_back(y);
}
void LuaCallbackQueue::AddTabSelectCallback(int id, int tab) {
    Add(CallTabSelectHandlerDic, id).Ints(tab);
}
void LuaCallbackQueue::AddSoundPlayEndCallback(int id, int soundId) {
    Add(CallOnEngineSoundPlayEndDic, id).Ints(soundId);
}
void LuaCallbackQueue::AddEventCallback(int id, const std::string& text) {
    Add(CallStringDelegateList, id).Strings(text);
}
// Goes to another script function than AddIntArrCallback below, despite the similar name; only the
// layout of the list is the same.
void LuaCallbackQueue::AddIntArrayCallback(int id, const std::vector<std::int32_t>& values) {
    Add(CallLoadCompleteDic, id).List(values);
}
void LuaCallbackQueue::AddIntArrCallback(int id, const std::vector<std::int32_t>& values) {
    Add(CallIntArrDic, id).List(values);
}
void LuaCallbackQueue::AddDisplayInitedCallback(int id, std::uint32_t displayHandle) {
    Add(CallOnInitedDisplayObjectDic, id).UInts(displayHandle);
}
// The kind has to be qualified, since inside this method the plain name means the method itself.
// Each point fills one column with two floats.
void LuaCallbackQueue::CallOnDragingNotification(int id, Vector2 first, Vector2 second) {
    Add(Kind::CallOnDragingNotification, id).Floats(first, second);
}
void LuaCallbackQueue::AddItemClickCallback(int id, float offset, const std::string& nodeId, const std::string& key,
                                            const std::string& name) {
    Add(CallItemClickDic, id).Floats(offset).Strings(nodeId, key, name);
}
void LuaCallbackQueue::AddTitleItemClickCallback(int id, float offset, const std::string& nodeId,
                                                 const std::string& key, const std::string& name) {
    Add(CallTitleItemClickDic, id).Floats(offset).Strings(nodeId, key, name);
}

void LuaCallbackQueue::AddPlayCombineCallback(int id, ElementRef element) {
    Add(CallOnPlayCombineComDic, id).Ints(element.elementId).UInts(element.combineId);
}
void LuaCallbackQueue::AddElementBeAttackedCallback(int id, std::uint32_t objectId, ElementRef element, int value,
                                                    int kind) {
    // With the id, these three values use up all four int columns. The object's handle comes
    // before the combine's in the uint columns, and AddElementHitTargetCallback keeps the same
    // layout for its own kind.
    Add(CallOnElementBeAttackedDic, id).Ints(element.elementId, value, kind).UInts(objectId, element.combineId);
}
void LuaCallbackQueue::AddElementHitTargetCallback(int id, std::uint32_t objectId, ElementRef element, int value,
                                                   int kind) {
    Add(CallOnElementConfigTimeDic, id).Ints(element.elementId, value, kind).UInts(objectId, element.combineId);
}

void LuaCallbackQueue::AddMutilTouchCallback(int id, int finger, float x, float y) {
    Add(CallOnMutilTouchList, id).Ints(finger).Floats(x, y);
}
void LuaCallbackQueue::AddTouchPointCallback(int id, int finger, float x, float y) {
    Add(CallOnMutilTouchStationaryList, id).Ints(finger).Floats(x, y);
}
void LuaCallbackQueue::AddTouchMoveCallback(int id, int finger, float fromX, float fromY, float x, float y) {
    Add(CallOnMutilTouchMoveList, id).Ints(finger).Floats(fromX, fromY, x, y);
}
void LuaCallbackQueue::AddMutilTouchOneEndCallback(int id, int finger) {
    Add(CallOnMutilTouchOneEndList, id).Ints(finger);
}
void LuaCallbackQueue::AddMutilTouchEndCallback(int id, int value) {
    Add(CallOnMutilTouchEndList, id).Ints(value);
}
// The order of the chained calls does not matter, as each type has columns of its own; the order
// within one call does. The positions take floats[0] and floats[1] with three numbers each, the
// amounts the remaining three columns. The second event's first position thus stands at places 4
// to 6 of its table.
void LuaCallbackQueue::AddMouseCallback(int id, const MouseEvent& e) {
    Add(CallOnMouseDic, id)
        .UInts(e.first, e.second)
        .Strings(e.name)
        .Bools(e.flags[0], e.flags[1], e.flags[2])
        .Ints(e.values[0], e.values[1])
        .Floats(e.positions[0], e.positions[1], e.amounts[0], e.amounts[1], e.amounts[2]);
}
void LuaCallbackQueue::AddTranslateCallback(int id, const Translation& t) {
    Add(CallTranslateDelegateList, id).UInts(t.first, t.second, t.third, t.fourth).Ints(t.value).Strings(t.text);
}

// Runs before events that are already queued, even those for the same id, because it does not
// touch the batches. The values go as arguments, so their order here is what the script function
// relies on.
void LuaCallbackQueue::CallTouchStateNow(int id, const TouchState& s) {
    Scripts().Call("ForceCallOnTouch", id, s.handleId, s.registration, s.name, s.condition, s.fingerFilter,
                   s.callbackId, s.finger, s.positions[0], s.positions[1], s.values[0], s.values[1]);
}
void LuaCallbackQueue::CallHotKeyNow(int id, const HotKey& key) {
    Scripts().Call("ForceCallOnHotKey", id, key.id, key.name, key.values[0], key.values[1], key.values[2], key.flags[0],
                   key.flags[1], key.flags[2]);
}
void LuaCallbackQueue::CallListLoadComplete(int id, const std::vector<std::int32_t>& itemIds, int end) {
    Scripts().Call("CallListLoadComplete", id, itemIds, end);
}
void LuaCallbackQueue::CallMoveEndWithoutDelay(int id, float x, float y, float z) {
    Scripts().Call("CallOnMoveEndDicWithOutDelay", id, x, y, z);
}

}  // namespace script
