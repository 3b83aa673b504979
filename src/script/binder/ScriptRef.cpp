/*
 * Lets C++ hold tables and functions that live in Lua, and carries values between the two sides. A
 * LuaRef owns a place in Lua's registry and shares the LuaCore that it belongs to. Calls, reads
 * and writes pack their arguments into a Use and hand it to LuaCore::Run with a function that
 * works on the Lua stack. A result is left on top of that stack, and TakeResult has to copy it out
 * before the StackGuard ends. Length and the number accessors skip Run and touch the state
 * directly, without metatables.
 */
#include "script/binder/ScriptRef.h"

#include <cmath>

#include "engine/log/Log.h"
#include "script/binder/LuaCore.h"

namespace script {

using detail::Argument;
using detail::Result;
using engine::Kind;
using engine::Slot;

ENGINE_DEFINE(LuaRef, engine::Record, "script.LuaRef") {}

namespace {

void PushArgument(lua_State* lua, const Argument& argument) {
    Push(lua, *argument.kind, argument.slot);
}

/// Reads what Run has left on top of the stack, so that it stays when that is gone.
void TakeResult(lua_State* lua, const Kind& kind, Result& result) {
    const int index = lua_gettop(lua);
    Slot& slot = result.slot;
    const bool isText = kind.code == Kind::Code::Text;
    // A number where text is wanted is read as RawBytes. The error is still built from the kind
    // that was asked for.
    const Kind& readAs = isText && lua_type(lua, index) == LUA_TNUMBER ? engine::KindOf<RawBytes>() : kind;
    if (!Read(lua, index, readAs, slot, result.kept)) throw ScriptError("the result: " + Mismatch(lua, index, kind));
    if (isText) {
        // Lua may collect the characters once the string has left the stack, so the slot is turned
        // to a copy in result.kept.
        if (lua_type(lua, index) == LUA_TSTRING)
            engine::detail::StoreText(slot, result.kept.Make<std::string>(slot.text.data, slot.text.length));
    } else if (const Box* box = ToBox(lua, index); box && box->kind == &kind && slot.p == box->address) {
        // The object lies in a box that Lua may collect, so a copy goes into result.kept. Other
        // pointers stay as Read gave them.
        void* copy = kind.make(result.kept);
        kind.assign(copy, slot.p);
        slot.p = copy;
    }
}

// Expects the table on top of the stack. The length counts elements, not bytes: three values with
// start 1 fill places 1, 2 and 3.
template <class T>
void WriteNumbers(lua_State* lua, int start, const Slot& values) {
    const T* numbers = reinterpret_cast<const T*>(values.text.data);
    for (std::size_t i = 0; i < values.text.length; ++i) {
        lua_pushnumber(lua, numbers[i]);
        lua_rawseti(lua, -2, start + static_cast<int>(i));
    }
}

void WriteValues(lua_State* lua, int start, const Argument& values) {
    const Kind& kind = *values.kind;
    const Slot& span = values.slot;
    if (kind.code == Kind::Code::Int32) return WriteNumbers<std::int32_t>(lua, start, span);
    if (kind.code == Kind::Code::UInt32) return WriteNumbers<std::uint32_t>(lua, start, span);
    if (kind.code == Kind::Code::Float) return WriteNumbers<float>(lua, start, span);
    // Other kinds are loaded one by one, kind.size bytes apart.
    for (std::size_t i = 0; i < span.text.length; ++i) {
        Slot slot;
        FromMemory(kind, span.text.data + i * kind.size, slot);
        Push(lua, kind, slot);
        lua_rawseti(lua, -2, start + static_cast<int>(i));
    }
}

}  // namespace

LuaRef::LuaRef(std::shared_ptr<LuaCore> core, int ref, const void* identity, int type)
    : core_(std::move(core)), ref_(ref), identity_(identity), type_(type) {}

LuaRef::~LuaRef() {
    // The shared core outlives the Lua state, so this may still run after the state has ended.
    core_->Release(ref_, identity_);
}

bool LuaRef::IsAlive() const {
    return core_->lua && !core_->ending;
}
bool LuaRef::IsTable() const {
    return type_ == LUA_TTABLE;
}
bool LuaRef::IsFunction() const {
    return type_ == LUA_TFUNCTION;
}

void LuaRef::Push(lua_State* lua) const {
    // The number means something only in the registry of its own state; elsewhere it could name an
    // unrelated value.
    if (&CoreOf(lua) == core_.get())
        lua_rawgeti(lua, LUA_REGISTRYINDEX, ref_);
    else
        lua_pushnil(lua);
}

namespace {

/// What one use of a reference hands to the functions that run inside Lua.
struct Use {
    const LuaRef* self;
    const Argument* arguments;
    int count;
    bool hasResult;

    // Lua's side gets a plain function pointer, so the bodies capture nothing and find their data
    // through this object, which lives until Run returns.
    void Run(LuaCore& core, LuaCore::Body body) { core.Run(nullptr, hasResult, body, this); }
};

}  // namespace

void LuaRef::Call(const Argument* arguments, int count, const Kind& kind, Result& result) const {
    LuaCore& core = *core_;
    StackGuard guard(core);  // also keeps the core, where the call drops the last reference
    Use use{this, arguments, count, kind.code != Kind::Code::None};
    use.Run(core, [](LuaCore&, lua_State* lua, void* data) {
        const Use& use = *static_cast<Use*>(data);
        luaL_checkstack(lua, use.count + 8, "too many arguments");
        use.self->Push(lua);
        for (int i = 0; i < use.count; ++i) PushArgument(lua, use.arguments[i]);
        // The flag serves as the number of results, 0 or 1; Lua drops further ones and fills a
        // lacking one with nil.
        lua_call(lua, use.count, use.hasResult);
    });
    if (use.hasResult) TakeResult(core.lua, kind, result);
}

void LuaRef::Get(const Argument& key, const Kind& kind, Result& result) const {
    LuaCore& core = *core_;
    StackGuard guard(core);
    Use use{this, &key, 1, true};
    use.Run(core, [](LuaCore&, lua_State* lua, void* data) {
        const Use& use = *static_cast<Use*>(data);
        use.self->Push(lua);
        PushArgument(lua, use.arguments[0]);
        lua_gettable(lua, -2);
        // Takes the table from under the value, which stays on top for TakeResult.
        lua_remove(lua, -2);
    });
    TakeResult(core.lua, kind, result);
}

void LuaRef::Set(const Argument& key, const Argument& value) const {
    StackGuard guard(*core_);
    const Argument both[] = {key, value};
    Use use{this, both, 2, false};
    use.Run(*core_, [](LuaCore&, lua_State* lua, void* data) {
        const Use& use = *static_cast<Use*>(data);
        use.self->Push(lua);
        PushArgument(lua, use.arguments[0]);
        PushArgument(lua, use.arguments[1]);
        lua_settable(lua, -3);
    });
}

void LuaRef::Write(int start, const Argument& values) const {
    StackGuard guard(*core_);
    // The count carries the first place to write here, not a number of arguments.
    Use use{this, &values, start, false};
    use.Run(*core_, [](LuaCore&, lua_State* lua, void* data) {
        const Use& use = *static_cast<Use*>(data);
        use.self->Push(lua);
        WriteValues(lua, use.count, *use.arguments);
    });
}

int LuaRef::Length() const {
    lua_State* lua = core_->lua;
    if (!lua) return 0;
    Push(lua);
    const int length = static_cast<int>(lua_objlen(lua, -1));
    lua_pop(lua, 1);
    return length;
}

double LuaRef::GetNumber(int place) const {
    lua_State* lua = core_->lua;
    if (!lua) return 0;
    Push(lua);
    lua_rawgeti(lua, -1, place);
    // The type is asked first because lua_tonumber also converts texts: "12" gives NaN here, not
    // 12.
    const double value = lua_type(lua, -1) == LUA_TNUMBER ? lua_tonumber(lua, -1) : std::nan("");
    lua_pop(lua, 2);
    return value;
}

void LuaRef::SetNumber(int place, double value) const {
    lua_State* lua = core_->lua;
    if (!lua) return;
    Push(lua);
    lua_pushnumber(lua, value);
    lua_rawseti(lua, -2, place);
    lua_pop(lua, 1);
}

void LuaRef::LogFailure(const std::exception& error) {
    engine::Log::Exception(error, "script callback");
}

const LuaRef& ScriptRef::Use(const char* as) const {
    // This also throws for a reference whose state has ended.
    if (!*this) throw engine::NullReferenceError(as);
    return *ref_;
}

ScriptFn::ScriptFn(const engine::Value& value) {
    // Another record, or a table, fails the test and leaves the reference none.
    if (auto ref = std::dynamic_pointer_cast<LuaRef>(value.AsRecord()); ref && ref->IsFunction()) ref_ = std::move(ref);
}

ScriptTable::ScriptTable(const engine::Value& value) {
    if (auto ref = std::dynamic_pointer_cast<LuaRef>(value.AsRecord()); ref && ref->IsTable()) ref_ = std::move(ref);
}

}  // namespace script
