#pragma once

#include <optional>
#include <span>
#include <string_view>

#include "engine/objects/Type.h"
#include "engine/objects/Value.h"

/// Finds classes by name, and reads, writes and calls their members by name, for tools.
///
/// What isn't found is logged and gives none. Errors of the called methods reach the caller. A target
/// is an engine object or a record; static methods need none.
namespace core::TypeUtil {

using engine::Kind;
using engine::Type;
using engine::Value;

/// By the full name, and unless `exactOnly` also by its last part.
const Type* GetType(std::string_view name, bool exactOnly = false);
inline constexpr auto& FindTypeByName = Type::FindLoosely;
/// There is one assembly, whatever it is called. Takes the full name only, and logs nothing.
inline const Type* GetTypeInAssembly(std::string_view name, std::string_view /*assembly*/) {
    return Type::Find(name);
}
/// The class of an object or record.
const Type* GetObjectType(const Value& object);

bool IsSubclassOf(const Type& type, const Type& base, bool includeSelf);
bool InheritsFromTypeName(const Type& type, std::string_view fullName, bool includeSelf);
inline bool IsEnumType(const Type& type) {
    return !type.members.empty();
}
inline bool IsListOrArrayType(const Kind& kind) {
    return kind.code == Kind::Code::List;
}
inline constexpr auto &IsListType = IsListOrArrayType, &IsArrayType = IsListOrArrayType;
inline bool IsDictionaryType(const Kind& kind) {
    return kind.code == Kind::Code::Dictionary;
}
/// Numbers, texts and vectors.
inline bool IsValueType(const Kind& kind) {
    return kind.code > Kind::Code::None && kind.code < Kind::Code::Object;
}
inline const Kind* GetElementType(const Kind& kind) {
    return kind.element;
}
inline bool IsNullOrNullText(engine::AnyHandle object) {
    return !object;
}

Value CreateInstance(const Type* type);
/// By name or number. None without a type; throws ArgumentError for an unknown name.
std::optional<std::int64_t> ParseEnum(const Type* type, std::string_view text);

Value InvokeMethod(const Type& type, std::string_view method, const Value& target,
                   std::span<const Value> arguments = {});
Value InvokeStaticByTypeName(std::string_view typeName, std::string_view method, const Value& target,
                             std::span<const Value> arguments = {});
Value GetFieldValue(const Type& type, std::string_view field, const Value& target);
void SetFieldValue(const Type& type, std::string_view field, const Value& target, const Value& value);

/// A field or a property, of the derived class before its bases. A property is a method of that name, set
/// through the one with "Set" before it.
Value GetMemberValue(const Value& target, std::string_view member, std::span<const Value> indexes = {});
/// False where there is none.
bool SetMemberValue(const Value& target, std::string_view member, const Value& value);

}  // namespace core::TypeUtil
