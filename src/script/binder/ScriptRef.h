#pragma once

#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/log/Error.h"
#include "engine/objects/Type.h"
#include "engine/objects/Value.h"
#include "script/binder/ScriptKinds.h"

/// Tables and functions of the scripts, as the framework holds and uses them.
namespace script {

struct LuaCore;

/// A script failed. The text holds the scripts' traceback.
class ScriptError : public engine::Error {
public:
    using Error::Error;
};

namespace detail {

struct Argument {
    const engine::Kind* kind;
    engine::Slot slot;
};

template <class T>
Argument Give(const T& value) {
    using Plain = std::decay_t<const T>;
    Argument argument{&engine::KindOf<Plain>(), {}};
    if constexpr (std::is_same_v<Plain, const char*> || engine::detail::IsText<Plain> ||
                  engine::detail::IsOptionalText<Plain>)
        engine::detail::StoreText<Plain>(argument.slot, value);
    else if constexpr (engine::detail::kInSlot<Plain>)
        std::memcpy(argument.slot.bytes, static_cast<const void*>(&value), sizeof value);
    else
        argument.slot.p = const_cast<Plain*>(&value);
    return argument;
}
template <class T>
Argument GiveSpan(std::span<const T> values) {
    return {&engine::KindOf<T>(), {.text = {reinterpret_cast<const char*>(values.data()), values.size()}}};
}

struct Result {
    engine::Slot slot;
    engine::Kept kept;
};
template <class R>
R Take(Result& result) {
    static_assert(!std::is_same_v<R, const char*> && !std::is_same_v<R, std::string_view>, "the text is gone then");
    if constexpr (!std::is_void_v<R>) return engine::detail::Load<R>(result.slot);
}

}  // namespace detail

/// A value that lives in Lua, counted. The last holder may go on any thread, and after the scripts' state.
class LuaRef final : public engine::Record {
    ENGINE_TYPE(LuaRef);

public:
    LuaRef(std::shared_ptr<LuaCore> core, int ref, const void* identity, int type);
    ~LuaRef() override;

    bool IsAlive() const;
    bool IsTable() const;
    bool IsFunction() const;
    /// The value's address in Lua.
    const void* Identity() const { return identity_; }
    /// Onto the stack of the same state; nil for another one.
    void Push(lua_State* lua) const;

    /// Throws ScriptError where the script fails or its result is of another kind.
    template <class R, class... A>
    R Call(const A&... arguments) const {
        const detail::Argument list[] = {detail::Give(arguments)..., {}};
        detail::Result result;
        Call(list, sizeof...(A), engine::KindOf<R>(), result);
        return detail::Take<R>(result);
    }
    /// The target of delegates: a failure is logged and gives an empty result.
    template <class R, class... A>
    R Notify(A... arguments) {
        try {
            return Call<R>(arguments...);
        } catch (const std::exception& error) {
            LogFailure(error);
            return R();
        }
    }

    /// Of a table, past metatables. NaN for what is no number.
    int Length() const;
    double GetNumber(int place) const;
    /// The place must lie within the table's length.
    void SetNumber(int place, double value) const;

private:
    friend class ScriptTable;
    void Call(const detail::Argument* arguments, int count, const engine::Kind& kind, detail::Result& result) const;
    void Get(const detail::Argument& key, const engine::Kind& kind, detail::Result& result) const;
    void Set(const detail::Argument& key, const detail::Argument& value) const;
    void Write(int start, const detail::Argument& values) const;
    static void LogFailure(const std::exception& error);

    std::shared_ptr<LuaCore> core_;
    int ref_;
    const void* identity_;
    int type_;
};

/// None, or a value that lives in Lua. References to the same value are equal.
class ScriptRef {
public:
    ScriptRef() = default;
    explicit ScriptRef(std::shared_ptr<LuaRef> ref) : ref_(std::move(ref)) {}

    /// False for none, and once the scripts' state has ended.
    explicit operator bool() const { return ref_ && ref_->IsAlive(); }
    friend bool operator==(const ScriptRef&, const ScriptRef&) = default;

    engine::Value AsValue() const { return engine::Value(ref_); }
    const std::shared_ptr<LuaRef>& Ref() const { return ref_; }

protected:
    /// Throws NullReferenceError for none.
    const LuaRef& Use(const char* as) const;

    std::shared_ptr<LuaRef> ref_;
};

/// A function of the scripts. Main thread only, except to copy and drop.
class ScriptFn : public ScriptRef {
public:
    using ScriptRef::ScriptRef;
    /// None where the value is no function.
    explicit ScriptFn(const engine::Value& value);

    /// Calls it with anything that a bound function may return. Throws ScriptError where it fails or its
    /// result is of another kind.
    template <class R = void, class... A>
    R Call(const A&... arguments) const {
        return Use("script function").Call<R>(arguments...);
    }
    /// The same, but a failure is logged.
    template <class... A>
    void operator()(const A&... arguments) const {
        if (*this) std::shared_ptr<LuaRef>(ref_)->Notify<void, const A&...>(arguments...);
    }
};

/// A table of the scripts, itself and not a copy. Main thread only, except to copy and drop.
class ScriptTable : public ScriptRef {
public:
    using ScriptRef::ScriptRef;
    /// None where the value is no table.
    explicit ScriptTable(const engine::Value& value);

    /// An ordinary read, metatables included. Throws ScriptError where the value is of another kind; a field
    /// that isn't there is none, so ask for a number or bool through engine::Value where it may be missing.
    template <class T, class Key>
    T Get(const Key& key) const {
        detail::Result result;
        Use("script table").Get(detail::Give(key), engine::KindOf<T>(), result);
        return detail::Take<T>(result);
    }
    template <class Key, class T>
    void Set(const Key& key, const T& value) const {
        Use("script table").Set(detail::Give(key), detail::Give(value));
    }
    /// Calls the function of that name. Throws NullReferenceError where there is none.
    template <class R = void, class... A>
    R Call(const char* name, const A&... arguments) const {
        return Get<ScriptFn>(name).template Call<R>(arguments...);
    }

    int Length() const { return Use("script table").Length(); }
    /// Writes the values to the places from `start` on, past metatables. The rest of the table stays.
    template <class T>
    void Write(int start, std::span<const T> values) const {
        Use("script table").Write(start, detail::GiveSpan(values));
    }
    template <class T>
    void Write(int start, const std::vector<T>& values) const {
        Write(start, std::span<const T>(values));
    }
};

/// The last parameter of a function that takes any number of further arguments.
struct Rest {
    std::vector<engine::Value> values;
};

}  // namespace script

template <>
struct engine::KindFor<script::ScriptFn> {
    static const script::ScriptKind kind;
};
template <>
struct engine::KindFor<script::ScriptTable> {
    static const script::ScriptKind kind;
};
template <>
struct engine::KindFor<script::Rest> {
    static const script::ScriptKind kind;
};
