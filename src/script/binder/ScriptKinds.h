#pragma once

#include "engine/objects/Call.h"

struct lua_State;

/// Types for parameters and results that only scripts know.
namespace script {

/// 64 bits in a text of eight bytes, lowest first: how scripts pass ids, amounts and times that a number
/// can't hold. A plain std::int64_t is a 64-bit value object instead.
struct Long8 {
    std::int64_t value = 0;
};
struct ULong8 {
    std::uint64_t value = 0;
};

/// The bytes of a script's text, not copied: valid during the call. A number gives its text, anything else nothing.
struct RawBytes {
    const char* data = nullptr;
    std::size_t length = 0;
};

/// A kind with its own way from and to Lua.
struct ScriptKind : engine::Kind {
    /// False where the value at `index` doesn't fit. Changes nothing on Lua's stack, and raises no Lua error.
    bool (*read)(const ScriptKind&, lua_State*, int index, engine::Slot&, engine::Kept&);
    /// Pushes one value. Its frame must hold nothing that needs ending: Lua may run out of memory.
    void (*push)(lua_State*, const engine::Slot&);
    const char* expected;  ///< what an error says about it
};

}  // namespace script

template <>
struct engine::KindFor<script::Long8> {
    static const script::ScriptKind kind;
};
template <>
struct engine::KindFor<script::ULong8> {
    static const script::ScriptKind kind;
};
template <>
struct engine::KindFor<script::RawBytes> {
    static const script::ScriptKind kind;
};
