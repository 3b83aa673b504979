#pragma once

#include <optional>

#include "engine/log/Error.h"
#include "engine/objects/Kinds.h"

namespace script {

/// What a script has passed, where nil is an error.
template <class T>
decltype(auto) Need(const T& value) {
    if (!value) throw engine::NullReferenceError("value");
    return *value;
}

/// A text, list or dictionary that scripts may set to nil, where the client has only an empty one. Scripts get
/// lists and dictionaries themselves, not copies.
///
///     Nilable<&BuildConfig::Pid>::Bind(c, "Pid");
template <auto* variable>
struct Nilable {
    using T = std::remove_pointer_t<decltype(variable)>;
    static constexpr bool isText = std::is_same_v<T, std::string>;
    using Value = std::conditional_t<isText, std::optional<std::string>, std::shared_ptr<T>>;

    static inline bool isNil = false;

    static Value Get() {
        if (isNil && variable->empty()) return {};
        if constexpr (isText)
            return *variable;
        else
            return Value(Value(), variable);  // it lives as long as the program
    }
    static void Bind(auto& boundClass, const char* name) { boundClass.prop(name, &Get, &Set); }
    static void Set(const Value& value) {
        isNil = !value;
        *variable = value ? *value : T();
    }
};

}  // namespace script
