#pragma once

#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include <lua.hpp>

#include "engine/objects/Kinds.h"
#include "script/binder/ScriptRef.h"
#include "script/binder/ScriptSource.h"
#include "script/binder/ShortCall.h"

/// What this folder's sources share about one Lua state. Nobody else includes it.
///
/// A Lua error leaves functions like an exception that nobody has thrown. So what may raise one holds no C++
/// object that needs ending; such objects stay in places that live on, like a call's frame. And no C++
/// exception enters Lua: whatever Lua calls catches them.
namespace script {

/// What a userdata holds: an object, a list, a dictionary or a delegate.
struct Box {
    const void* mark;
    const engine::Type* type = nullptr;  ///< of an object
    const engine::Kind* kind = nullptr;  ///< of anything else
    void* address = nullptr;
    const engine::Kind* pushedAs = nullptr;  ///< of a shared pointer: the same kind and address mean the same object
    engine::AnyHandle object;                ///< engine objects are held weakly
    engine::Shared owner;                    ///< everything else strongly,
    std::weak_ptr<void> service;             ///< but for services: the framework ends them

    /// None once it is gone. A list inside an object is gone with it.
    void* Get() const {
        if (object.WasSet()) return object.Peek() ? address : nullptr;
        return owner.pointer || !service.expired() ? address : nullptr;
    }
    engine::Shared Share() const { return owner.pointer ? owner : engine::Shared{service.lock()}; }
};

/// What a call keeps. Frames stay for later calls, the innermost last. So a Lua error may leave a call at any
/// point: what its frame keeps is ended by the next call that takes it.
struct Frame : engine::CallFrame {
    int keeps = 0;  ///< how many of the first places may keep something
    std::unique_ptr<Frame> inner;
    static Frame* current;
};

/// One class in one state. The numbers are references in Lua's registry.
struct LuaClass {
    const engine::Type* type;
    LuaClass* base;
    int functions = 0;  ///< the table that scripts see
    int variables = 0;  ///< from name to place: fields from 1 up, properties from -1 down
    int objects = 0;    ///< the metatable of its objects
};

struct LuaCore : std::enable_shared_from_this<LuaCore> {
    static inline LuaCore* latest = nullptr;  ///< whose own stack was asked for last

    lua_State* lua = nullptr;  ///< null once the state has ended
    int running = 0;           ///< how many StackGuards there are
    bool ending = false;

    int runner = 0, explain = 0;  ///< what Run calls, and what adds the traceback to an error
    int boxes = 0;                ///< from address to userdata, weakly; and from the value of a long to its own
    int lists = 0, longs = 0;     ///< metatables
    int letters[3][4] = {};       ///< the names of a vector's, a colour's and a rectangle's numbers
    const int* LettersOf(const engine::Kind& vector) const {
        return letters[&vector == &engine::kColorKind ? 1 : &vector == &engine::kRectKind ? 2 : 0];
    }

    std::unordered_map<const engine::Type*, std::unique_ptr<LuaClass>> classes;
    std::string text;                  ///< on its way to Lua
    std::optional<ScriptFile> script;  ///< likewise

    using Body = void (*)(LuaCore&, lua_State*, void* data);
    void Start();
    void End();
    /// Runs the body with everything caught. What it leaves on its stack are the results; fewer become nil.
    /// Throws ScriptError for Lua's errors, and what the body has thrown. Needs a StackGuard.
    void Run(lua_State* on, int results, Body body, void* data);

    /// The same reference for the same value, as long as somebody holds it.
    std::shared_ptr<LuaRef> Refer(lua_State* from, int index);
    /// From any thread; other threads' releases wait for the next Refer or step of the collector.
    void Release(int ref, const void* identity);
    void ReleaseWaiting();

private:
    std::unordered_map<const void*, std::weak_ptr<LuaRef>> refs_;
    std::mutex mutex_;
    std::vector<std::pair<int, const void*>> waiting_;
};

/// Puts a stack and the calls' frames back as they were. While there is one, the state doesn't end.
class StackGuard {
public:
    /// Throws NullReferenceError where the state has ended.
    explicit StackGuard(LuaCore& core, lua_State* lua = nullptr);
    ~StackGuard();
    StackGuard(const StackGuard&) = delete;
    StackGuard& operator=(const StackGuard&) = delete;

private:
    std::shared_ptr<LuaCore> core_;
    lua_State* lua_;
    Frame* frame_;
    int top_;
};

LuaCore& FindCore(lua_State* lua);
inline LuaCore& CoreOf(lua_State* lua) {
    return LuaCore::latest && LuaCore::latest->lua == lua ? *LuaCore::latest : FindCore(lua);
}

/// Null where the value is none of ours.
Box* ToBox(lua_State* lua, int index);
/// The collector's hook for boxes.
int EndBox(lua_State* lua);
const std::int64_t* ToLong(lua_State* lua, int index);

/// Reads a value into a slot. False where it doesn't fit. Raises no Lua errors, and the stack stays as it is.
/// The index counts from the stack's start.
bool Read(lua_State* lua, int index, const engine::Kind& kind, engine::Slot& slot, engine::Kept& kept);
std::string NameOf(const engine::Kind& kind);
/// "number expected, got table"
std::string Mismatch(lua_State* lua, int index, const engine::Kind& kind);
std::string MismatchClass(lua_State* lua, int index, const engine::Type& type);
/// Between a slot and where C++ keeps the value.
void FromMemory(const engine::Kind& kind, const void* from, engine::Slot& to);
void ToMemory(const engine::Kind& kind, void* to, const engine::Slot& from);

/// Writes an element that is there already.
void SetElement(const engine::Kind& list, void* items, std::int32_t place, void* element, const engine::Slot& value);
/// Whether the value can be a key of that kind: numbers stay numbers, texts stay texts.
bool IsKey(lua_State* lua, int index, const engine::Kind& kind);

/// These push one value, and may raise Lua errors.
void Push(lua_State* lua, const engine::Kind& kind, const engine::Slot& slot);
/// A list or dictionary that lies in an object, or where no holder is given in a variable of its class: itself.
void PushInside(lua_State* lua, const engine::Kind& kind, void* address, const Box* holder);
/// The same userdata for the same value, so that it can be a table's key.
void PushLong(lua_State* lua, std::int64_t value);
/// Writes the fields into the table at `index`.
void SetVector(lua_State* lua, int index, const engine::Kind& kind, const float* values);
/// Takes over an object that a constructor made.
void PushMade(lua_State* lua, const engine::Type& type, void* object, void (*end)(void*));

namespace detail {
/// The caller of functions that are written for Lua itself: nobody else can call them.
void RefuseRaw(const engine::Method&, void*, engine::CallFrame&);
}  // namespace detail

/// Makes the class's tables where they don't exist. May raise Lua errors.
LuaClass& ClassFor(lua_State* lua, const engine::Type& type);
void AddValueMetatables(LuaCore& core, lua_State* lua);

/// Runs what Lua has called. A failure is logged and gives no results.
template <class F>
int Guard(lua_State* lua, F body) {
    try {
        return body();
    } catch (const std::exception& error) {
        LogFailure(lua, error);
        return 0;
    }
}

}  // namespace script
