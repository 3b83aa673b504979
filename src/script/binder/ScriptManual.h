#pragma once

#include <map>
#include <string>
#include <string_view>

/// The manual of all that scripts may use, written from what the binder knows.
namespace script {

/// In the form that Lua editors read (LuaCATS): they complete names from it, and check calls.
std::string WriteManual();

/// Names for the arguments of a function, or of the form of it that has so many, where their types say too little:
///
///     script::NameArguments("luaBridge.UIBridge.TweenAlphaBridge.Begin", "window part seconds from to delay");
///
/// Both texts have to stay.
void NameArguments(const char* function, const char* names);

namespace detail {
/// The source file that declares a class to scripts, by the class's full name.
std::map<std::string_view, std::string_view>& BindingFiles();
}  // namespace detail

}  // namespace script
