#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "script/binder/ScriptRef.h"

/// Asks the scripts about their own classes and objects, for tools. Where the client isn't playing, each call
/// starts the scripts first; where it plays without scripts, each throws NullReferenceError.
namespace script::LuaReflection {

ScriptTable CreateInstance(const std::string& typeName);
ScriptTable GetType(const std::string& typeName);
std::string GetObjTypeName(const ScriptTable& object, bool flag);
std::vector<std::string> GetTableKeys(const ScriptTable& table, bool first, bool second, bool third);
/// None where the table is no 64-bit number.
std::optional<std::int64_t> ToLong(const ScriptTable& table);

}  // namespace script::LuaReflection
