/*
 * Reaches classes and their members by name, through the type descriptions of the engine.
 * GetObjectType finds the class of a target, and Self checks it and gives the raw address that the
 * engine's field and method calls work on. The functions that take a type check the target against
 * it; GetMemberValue and SetMemberValue start from the target's own class and climb to its bases.
 */
#include "core/text/TypeUtil.h"

#include <algorithm>
#include <string>

#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "engine/strings/Convert.h"

namespace core {

using engine::Type;
using engine::Value;

namespace {

// For a target already known to be a record or an object; the address is borrowed from it.
void* Self(const Value& target) {
    if (target.IsRecord()) return target.AsRecord().get();
    return target.AsObject().Peek();
}

/// The target's address, if it is of that class.
void* Self(const Type& type, const Value& target) {
    // The address loses its type, so the class is checked before it is handed out. A target
    // without a class throws NullReferenceError, one of an unrelated class ArgumentError.
    const Type* own = TypeUtil::GetObjectType(target);
    if (!own) throw engine::NullReferenceError(type.name);
    if (!own->Is(type)) throw engine::ArgumentError(std::string(own->name) + " is no " + type.name);
    return Self(target);
}

// Searches just the list it is given, without base classes, so that callers can climb level by
// level. The result points into that list.
template <class Members>
const typename Members::value_type* FindOwn(const Members& members, std::string_view name) {
    auto found = std::ranges::find(members, name, &Members::value_type::name);
    return found == members.end() ? nullptr : &*found;
}

void LogMissing(std::string_view name) {
    engine::Log::Info("can not find " + std::string(name));
}

}  // namespace

const Type* TypeUtil::GetType(std::string_view name, bool exactOnly) {
    const Type* type = exactOnly ? Type::Find(name) : Type::FindLoosely(name);
    if (!type) engine::Log::Error("can load type " + std::string(name));
    return type;
}

const Type* TypeUtil::GetObjectType(const Value& object) {
    if (object.IsNone()) return nullptr;
    if (object.IsRecord()) return &object.AsRecord()->GetType();
    return object.IsObject() ? &object.AsObject().Peek()->GetType() : nullptr;
}

bool TypeUtil::IsSubclassOf(const Type& type, const Type& base, bool includeSelf) {
    // The same class is settled first, so that `includeSelf` alone decides that case.
    return &type == &base ? includeSelf : type.Is(base);
}

bool TypeUtil::InheritsFromTypeName(const Type& type, std::string_view fullName, bool includeSelf) {
    for (const Type* t = includeSelf ? &type : type.base; t; t = t->base)
        if (t->name == fullName) return true;
    return false;
}

Value TypeUtil::CreateInstance(const Type* type) {
    if (!type) return {};
    if (!type->make) throw engine::ArgumentError(std::string(type->name) + " can't be made without arguments");
    void* made = type->make();
    // `make` gives an untyped pointer, so the class decides what it is cast to. A record goes to a
    // shared pointer, which then owns it.
    if (type->Is(engine::Object::StaticType())) return static_cast<engine::Object*>(made);
    return std::shared_ptr<engine::Record>(static_cast<engine::Record*>(made));
}

std::optional<std::int64_t> TypeUtil::ParseEnum(const Type* type, std::string_view text) {
    if (!type) return std::nullopt;
    for (const auto& [name, value] : type->members)
        if (name == text) return value;
    // Names come first. A number is taken as it is, even if no member has that value.
    if (auto number = engine::ParseNumber<std::int64_t>(text)) return number;
    throw engine::ArgumentError(std::string(type->name) + " has no " + std::string(text));
}

Value TypeUtil::InvokeMethod(const Type& type, std::string_view name, const Value& target,
                             std::span<const Value> arguments) {
    if (const engine::Method* method = type.FindMethod(name))
        return engine::Invoke(*method, method->isStatic ? nullptr : Self(type, target), arguments);
    LogMissing(name);
    return {};
}

Value TypeUtil::InvokeStaticByTypeName(std::string_view typeName, std::string_view method, const Value& target,
                                       std::span<const Value> arguments) {
    // GetType has already logged an unknown class, so this just gives none.
    const Type* type = GetType(typeName, true);
    return type ? InvokeMethod(*type, method, target, arguments) : Value();
}

Value TypeUtil::GetFieldValue(const Type& type, std::string_view field, const Value& target) {
    // The field is looked up before the target is checked: an unknown name is logged and gives
    // none even where the target would throw.
    if (type.FindField(field)) return engine::GetField(type, Self(type, target), field);
    LogMissing(field);
    return {};
}

void TypeUtil::SetFieldValue(const Type& type, std::string_view field, const Value& target, const Value& value) {
    if (!type.FindField(field)) return LogMissing(field);
    if (!engine::SetField(type, Self(type, target), field, value))
        throw engine::ArgumentError(std::string(field) + " can't hold that value");
}

Value TypeUtil::GetMemberValue(const Value& target, std::string_view member, std::span<const Value> indexes) {
    // On each level fields come before methods, and a derived class before its base, so a derived
    // method hides a base field of the same name. A target without a class skips the loop and
    // gives none, with nothing logged.
    for (const Type* type = GetObjectType(target); type; type = type->base) {
        if (FindOwn(type->fields, member)) return engine::GetField(*type, Self(target), member);
        if (const engine::Method* getter = FindOwn(type->methods, member))
            return engine::Invoke(*getter, Self(target), indexes);
    }
    return {};
}

bool TypeUtil::SetMemberValue(const Value& target, std::string_view member, const Value& value) {
    // The member Speed is set through SetSpeed.
    std::string setterName = "Set" + std::string(member);
    for (const Type* type = GetObjectType(target); type; type = type->base) {
        if (FindOwn(type->fields, member)) {
            // A value that the field can't hold throws here; no setter is tried instead.
            SetFieldValue(*type, member, target, value);
            return true;
        }
        if (const engine::Method* setter = FindOwn(type->methods, setterName)) {
            engine::Invoke(*setter, Self(target), {&value, 1});
            return true;
        }
    }
    return false;
}

}  // namespace core
