/*
 * Carries values between Lua's stack and slots for the types that only scripts know. A reader
 * returns false where the value doesn't fit. Small results lie in the slot itself; larger ones lie
 * in Kept with the slot pointing at them, so Kept must outlive the slot's use. The kinds at the
 * end join reader, pusher and the wording for errors.
 */
#include "script/binder/ScriptKinds.h"

#include <charconv>

#include "engine/log/Error.h"
#include "script/binder/LuaCore.h"
#include "script/binder/ScriptDelegate.h"

namespace script {

using engine::Kept;
using engine::Kind;
using engine::Slot;

namespace {

bool ReadEightBytes(const ScriptKind&, lua_State* lua, int index, Slot& slot, Kept&) {
    if (const std::int64_t* number = ToLong(lua, index)) {
        slot.l = *number;
        return true;
    }
    // The type is asked first because lua_objlen turns a number into text in place, and one of
    // eight digits would then pass. The bytes 00 01 00 00 00 00 00 00 give 256.
    if (lua_type(lua, index) != LUA_TSTRING || lua_objlen(lua, index) != sizeof slot.l) return false;
    std::memcpy(&slot.l, lua_tostring(lua, index), sizeof slot.l);  // little-endian, as every machine we run on
    return true;
}
void PushEightBytes(lua_State* lua, const Slot& slot) {
    lua_pushlstring(lua, reinterpret_cast<const char*>(&slot.l), sizeof slot.l);
}

bool ReadRawBytes(const ScriptKind&, lua_State* lua, int index, Slot& slot, Kept& kept) {
    slot.text = {};
    if (lua_type(lua, index) == LUA_TSTRING) {
        slot.text.data = lua_tolstring(lua, index, &slot.text.length);
    } else if (lua_type(lua, index) == LUA_TNUMBER) {
        // lua_tolstring would turn the number on the stack into text, which a reader must not do.
        // Like Lua's own conversion this writes up to 14 digits, and the text goes to Kept because
        // `digits` ends with the block.
        char digits[32];
        char* end =
            std::to_chars(digits, digits + sizeof digits, lua_tonumber(lua, index), std::chars_format::general, 14).ptr;
        engine::detail::StoreText(slot, kept.Make<std::string>(digits, end));
    }
    return true;
}

template <class T, int Type>
bool ReadRef(const ScriptKind&, lua_State* lua, int index, Slot& slot, Kept& kept) {
    // nil becomes an empty reference, which PushRef turns back into nil. An argument left out is
    // LUA_TNONE instead and is refused.
    const bool isNone = lua_type(lua, index) == LUA_TNIL;
    if (!isNone && lua_type(lua, index) != Type) return false;
    slot.p = &kept.Make<T>(isNone ? nullptr : CoreOf(lua).Refer(lua, index));
    return true;
}
void PushRef(lua_State* lua, const Slot& slot) {
    const auto& ref = static_cast<const ScriptRef*>(slot.p)->Ref();
    ref ? ref->Push(lua) : lua_pushnil(lua);
}

bool ReadRest(const ScriptKind&, lua_State* lua, int index, Slot& slot, Kept& kept) {
    Rest& rest = kept.Make<Rest>();
    slot.p = &rest;
    for (int last = lua_gettop(lua); index <= last; ++index) {
        // This Kept ends with each turn, so the value is moved out of it first. From index 3 with
        // 5 values on the stack, three are read; past the top the list stays empty.
        Kept value;
        Slot read;
        Read(lua, index, engine::kAnyKind, read, value);
        rest.values.push_back(std::move(*static_cast<engine::Value*>(read.p)));
    }
    return true;
}

/// A kind whose values lie in the slot.
template <class T>
constexpr Kind Small() {
    return {.code = Kind::Code::Script, .size = sizeof(T)};
}
template <class T>
constexpr Kind Large() {
    return {.code = Kind::Code::Script,
            .size = sizeof(T),
            .make = engine::detail::MakeValue<T>,
            .assign = engine::detail::AssignValue<T>};
}

}  // namespace

// Both outputs must come in empty, as nil leaves them so and the last line tests `delegate`. A
// boxed delegate counts only if its kind is the very same object, which makes the caller's cast to
// its Function type right.
bool detail::ReadFunction(const ScriptKind& kind, lua_State* lua, int index, std::shared_ptr<LuaRef>& function,
                          const void*& delegate) {
    if (lua_isfunction(lua, index)) {
        function = CoreOf(lua).Refer(lua, index);
        return true;
    }
    const Box* box = ToBox(lua, index);
    if (box && box->kind == &kind) delegate = box->address;
    return delegate || lua_isnil(lua, index);
}

}  // namespace script

using script::ScriptKind;

// WriteManual takes the type's name from the beginning of these error texts, so a new wording can
// change the manual too.
constinit const ScriptKind engine::KindFor<script::Long8>::kind{script::Small<script::Long8>(), script::ReadEightBytes,
                                                                script::PushEightBytes, "string len not 8"};
constinit const ScriptKind engine::KindFor<script::ULong8>::kind{
    script::Small<script::ULong8>(), script::ReadEightBytes, script::PushEightBytes, "string"};
constinit const ScriptKind engine::KindFor<script::RawBytes>::kind{script::Small<script::RawBytes>(),
                                                                   script::ReadRawBytes, nullptr, "string"};
constinit const ScriptKind engine::KindFor<script::ScriptFn>::kind{
    script::Large<script::ScriptFn>(), script::ReadRef<script::ScriptFn, LUA_TFUNCTION>, script::PushRef, "function"};
constinit const ScriptKind engine::KindFor<script::ScriptTable>::kind{
    script::Large<script::ScriptTable>(), script::ReadRef<script::ScriptTable, LUA_TTABLE>, script::PushRef, "table"};
constinit const ScriptKind engine::KindFor<script::Rest>::kind{script::Large<script::Rest>(), script::ReadRest, nullptr,
                                                               "anything"};
