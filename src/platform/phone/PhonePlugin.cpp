/*
 * Calls static methods of the phone's class through the engine's plugin layer and turns the
 * untyped answer into the C++ type asked for. TryCall goes through Call, so both convert alike and
 * differ in what a failure does: one throws, the other logs and gives T(). The templates are
 * defined here and not in the header, so other sources can link just the instantiations listed at
 * the end.
 */
#include "platform/phone/PhonePlugin.h"

#include <type_traits>

#include "engine/host/Plugins.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/strings/Convert.h"

namespace platform::PhonePlugin {

template <class T>
T Call(std::string_view method, const engine::Value::List& arguments) {
    const engine::Value answer = engine::Plugins::CallStatic(ClassName, method, arguments);
    if constexpr (std::is_void_v<T>) {
        return;
    } else if constexpr (std::is_same_v<T, bool>) {
        if (answer.IsBool()) return answer.AsBool();
    } else if constexpr (std::is_same_v<T, std::string>) {
        if (answer.IsText()) return answer.AsText();
    } else {
        if (answer.IsNumber()) return engine::Saturate<T>(answer.AsInteger());
    }
    // Reached when the answer is of another kind than T. The void branch has returned by then, so
    // its instantiation leaves the throw out.
    if constexpr (!std::is_void_v<T>) throw engine::Error("the answer is of another kind");
}

template <class T>
T TryCall(std::string& error, std::string_view method, const engine::Value::List& arguments, std::string_view who) {
    // Cleared first, so that a string used for several calls doesn't keep an earlier failure.
    error.clear();
    try {
        return Call<T>(method, arguments);
    } catch (const std::exception& failure) {
        error = std::string(who) + std::string(method) + ":" + failure.what();
        engine::Log::Info(error);
    }
    // A false, 0 or empty text from here looks like a real answer; `error` tells them apart.
    return T();
}

// A further T needs its own line here, or its callers won't link.
template std::int64_t Call(std::string_view, const engine::Value::List&);
template void Call(std::string_view, const engine::Value::List&);
template bool Call(std::string_view, const engine::Value::List&);
template int Call(std::string_view, const engine::Value::List&);
template std::string Call(std::string_view, const engine::Value::List&);

template void TryCall(std::string&, std::string_view, const engine::Value::List&, std::string_view);
template bool TryCall(std::string&, std::string_view, const engine::Value::List&, std::string_view);
template int TryCall(std::string&, std::string_view, const engine::Value::List&, std::string_view);
template std::string TryCall(std::string&, std::string_view, const engine::Value::List&, std::string_view);

}  // namespace platform::PhonePlugin
