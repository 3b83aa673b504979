/*
 * Looks classes up by name, with a choice between null and an exception, and names the class or
 * kind of a value.
 */
#include "core/text/RuntimeUtil.h"

#include "engine/log/Error.h"

namespace core {

const engine::Type* RuntimeUtil::GetType(std::string_view fullName, bool throwOnError, bool ignoreCase) {
    const engine::Type* type = ignoreCase ? engine::Type::FindLoosely(fullName) : engine::Type::Find(fullName);
    if (!type && throwOnError) throw engine::ArgumentError("no type " + std::string(fullName));
    return type;
}

std::string RuntimeUtil::GetTypeFullName(const engine::Value& value) {
    if (const engine::Type* type = TypeUtil::GetObjectType(value)) return type->name;
    if (value.IsBool()) return "bool";
    if (value.IsNumber()) return "number";
    if (value.IsText()) return "string";
    if (value.IsVector()) return "vector";
    // Whatever passed none of the tests ends up as "null", not just an empty value.
    return value.IsList() ? "list" : "null";
}

}  // namespace core
