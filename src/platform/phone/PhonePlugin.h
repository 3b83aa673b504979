#pragma once

#include <string>
#include <string_view>

#include "engine/objects/Value.h"

/// The client's own class on the phone. It answers for the device, and the publisher's SDK lies behind it.
namespace platform::PhonePlugin {

inline constexpr std::string_view ClassName = "com.vemra.vemra.newplugin.GalvaInterface";

/// T is void, bool, int, std::int64_t or std::string. Throws engine::Error where there is no such method or
/// it answers something else, and whatever ends the method itself.
template <class T>
T Call(std::string_view method, const engine::Value::List& arguments = {});

/// The same, but a failure gives T(). It is logged as `who`, the method and what happened, and that line
/// is put into `error`, which is empty after a success.
template <class T>
T TryCall(std::string& error, std::string_view method, const engine::Value::List& arguments,
          std::string_view who = "phonehelper ");

}  // namespace platform::PhonePlugin
