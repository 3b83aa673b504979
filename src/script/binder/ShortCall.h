#pragma once

#include <exception>

#include <lua.hpp>

#include "engine/objects/Call.h"

/// How scripts call functions that take numbers, flags and texts, as most do: one function for each signature, which
/// asks nothing about it while it runs. Arguments that don't fit as they are go the long way through CallMember, which
/// converts them, fills in defaults, looks for another form, or tells what is wrong.
namespace script {

/// Logs what ended a call from a script, with the script's traceback.
void LogFailure(lua_State* lua, const std::exception& error);

namespace detail {

int CallMember(lua_State* lua);
/// Null where the first argument is no living object of the method's class.
void* FindSelf(lua_State* lua, const engine::Method& method);
/// Pushes a result of any kind. `call` runs the function and puts the result into the frame. False where that fails.
bool PushResult(lua_State* lua, const engine::Kind& kind, void (*call)(void* data, engine::CallFrame&), void* data);
/// From now on all functions of the signature are called so.
void AddShortCall(const engine::Method& signature, lua_CFunction function);

struct Made;

template <class T>
concept IsNumber = requires {
    requires std::is_arithmetic_v<T> || std::is_enum_v<T>;
    requires sizeof(T) < 8 || std::is_same_v<T, double>;
};
template <class T>
concept IsAnyText = std::is_same_v<T, const char*> || engine::detail::IsText<T> || engine::detail::IsOptionalText<T>;

template <class A, class Parameter = engine::detail::Parameter<A>>
inline constexpr bool kIsShort = IsNumber<typename Parameter::Value> ||
                                 (Parameter::pass == engine::Pass::In && IsAnyText<typename Parameter::Value>);

template <class T>
bool ReadNumber(lua_State* lua, int index, T& value) {
    int isNumber;
    if constexpr (std::is_same_v<T, bool>) {
        value = lua_toboolean(lua, index);
        return lua_type(lua, index) == LUA_TBOOLEAN;
    } else if constexpr (std::is_floating_point_v<T>) {
        value = static_cast<T>(lua_tonumberx(lua, index, &isNumber));
        return isNumber;
    } else {
        const lua_Integer number = lua_tointegerx(lua, index, &isNumber);
        value = static_cast<T>(number);
        return isNumber && static_cast<lua_Integer>(value) == number;
    }
}

/// False where the argument has to go the long way.
template <class A>
bool ReadArgument(lua_State* lua, int index, engine::Slot& slot) {
    using T = typename engine::detail::Parameter<A>::Value;
    if constexpr (engine::detail::Parameter<A>::pass == engine::Pass::Out) {
        slot = {};
        return true;
    } else if constexpr (IsNumber<T>) {
        T value;
        const bool fits = ReadNumber(lua, index, value);
        std::memcpy(slot.bytes, &value, sizeof value);
        return fits;
    } else {
        if (lua_type(lua, index) != LUA_TSTRING) return false;
        slot.text.data = lua_tolstring(lua, index, &slot.text.length);
        return true;
    }
}

template <class T>
int PushNumber(lua_State* lua, T value) {
    if constexpr (std::is_same_v<T, bool>)
        lua_pushboolean(lua, value);
    else
        lua_pushnumber(lua, static_cast<lua_Number>(value));
    return 1;
}

/// Pushes what came back in a parameter.
template <class A>
int PushChanged(lua_State* lua, engine::Slot& slot) {
    using Parameter = engine::detail::Parameter<A>;
    if constexpr (Parameter::pass == engine::Pass::In)
        return 0;
    else
        return PushNumber(lua, engine::detail::Load<typename Parameter::Value>(slot));
}

template <class Caller>
struct ShortCall;
template <bool isStatic, class R, class... A>
struct ShortCall<engine::detail::Caller<isStatic, R, A...>> {
    static constexpr bool exists = !std::is_same_v<R, Made> && (kIsShort<A> && ...);
    static int Call(lua_State* lua) { return Call(lua, std::index_sequence_for<A...>()); }

private:
    template <std::size_t... I>
    static int Call(lua_State* lua, std::index_sequence<I...>) {
        const auto& method = *static_cast<const engine::Method*>(lua_touserdata(lua, lua_upvalueindex(1)));
        engine::Slot slots[sizeof...(A) + 1];
        void* self = nullptr;
        if (lua_gettop(lua) != sizeof...(A) + !isStatic || !(isStatic || (self = FindSelf(lua, method))) ||
            !(ReadArgument<A>(lua, I + 1 + !isStatic, slots[I]) && ...))
            return CallMember(lua);

        auto run = [&]() -> R {
            typename engine::detail::Caller<isStatic, R, A...>::Function function;
            std::memcpy(&function, method.target, sizeof function);
            if constexpr (isStatic)
                return function(engine::detail::Load<A>(slots[I])...);
            else
                return (static_cast<engine::detail::Unknown*>(self)->*function)(engine::detail::Load<A>(slots[I])...);
        };
        if (!Push(lua, run)) return 0;
        return (!std::is_void_v<R> + ... + PushChanged<A>(lua, slots[I]));
    }

    /// False where the function fails.
    template <class F>
    static bool Push(lua_State* lua, F& run) {
        if constexpr (std::is_void_v<R> || IsNumber<R>) {
            try {
                if constexpr (std::is_void_v<R>)
                    run();
                else
                    PushNumber(lua, run());
                return true;
            } catch (const std::exception& error) {
                LogFailure(lua, error);
                return false;
            }
        } else {
            return PushResult(
                lua, engine::KindOf<std::remove_cvref_t<R>>(),
                [](void* data, engine::CallFrame& frame) {
                    engine::detail::Store<R>(frame, (*static_cast<F*>(data))());
                },
                &run);
        }
    }
};

}  // namespace detail

}  // namespace script
