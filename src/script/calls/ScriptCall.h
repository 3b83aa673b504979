#pragma once

#include <type_traits>
#include <utility>

#include "engine/objects/Kinds.h"
#include "script/binder/ScriptRef.h"

namespace script {

/// What a call does before the scripts are there, and where they lack something. Otherwise it throws
/// NullReferenceError for a missing table or function.
enum CallFlags {
    kAlways = 0,
    kWarnBeforeInit = 1,   ///< before CsCallLuaMgr::InitLuaTable it logs a warning and does nothing
    kQuietBeforeInit = 2,  ///< the same without the warning
    kMayLackTable = 4,     ///< does nothing without the table
    kMayLackFunction = 8,
    kMayLackAll = kMayLackTable | kMayLackFunction,
};

/// One function of the scripts, named by its table and its own name, and called like a function of C++.
///
/// Throws ScriptError for what the script fails with. Where it does nothing, the result is empty or 0.
template <class Signature>
class ScriptCall;

namespace detail {
/// None where the call does nothing.
ScriptFn FindFunction(const char* table, const char* name, int flags);
}  // namespace detail

template <class R, class... A>
class ScriptCall<R(A...)> {
public:
    constexpr ScriptCall(const char* table, const char* name, int flags = kAlways)
        : table_(table), name_(name), flags_(flags) {}

    R operator()(A... arguments) const {
        const ScriptFn function = detail::FindFunction(table_, name_, flags_);
        return function ? function.Call<R>(arguments...) : R();
    }

    /// The same call with another kind of result.
    template <class Other>
    constexpr ScriptCall<Other(A...)> As() const {
        return {table_, name_, flags_};
    }

    template <const ScriptCall& call>
    static R Function(A... arguments) {
        return call(std::forward<A>(arguments)...);
    }

private:
    const char *table_, *name_;
    int flags_;
};

/// A plain function that makes the call, for the binder: `c.fn("ShowExit", FunctionOf<CsCallLuaMgr::ShowExit>)`.
template <const auto& call>
inline constexpr auto FunctionOf = &std::remove_cvref_t<decltype(call)>::template Function<call>;

}  // namespace script
