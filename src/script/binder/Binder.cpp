/*
 * Puts what the bindings declare into the engine's type registry, from which LuaClasses.cpp makes
 * the tables that Lua sees. The templates in Binder.h boil a member down to a name, a kind and an
 * address, offset or method, and the functions here add it to its Type.
 */
#include "script/binder/Binder.h"

#include <algorithm>
#include <map>
#include <string_view>

#include "engine/log/Error.h"
#include "engine/objects/Type.h"
#include "script/binder/ScriptManual.h"

namespace script::detail {

using engine::Kind;
using engine::Method;
using engine::Property;
using engine::Type;

namespace {

Type& FindOrAdd(const char* fullName) {
    const Type* found = Type::Find(fullName);
    return found ? const_cast<Type&>(*found) : Type::Add(fullName, nullptr, nullptr);
}

/// A name that the class has already keeps its meaning, so classes may be declared again.
bool HasVariable(const Type& type, const char* name) {
    auto isIt = [name](const auto& variable) { return std::strcmp(variable.name, name) == 0; };
    // Fields and properties share one set of names, since scripts look both up in the same table.
    // Bases aren't searched, so a class may hide a variable of its base.
    return std::ranges::any_of(type.properties, isIt) || std::ranges::any_of(type.fields, isIt);
}

}  // namespace

// Its address also marks raw functions: LuaClasses.cpp finds CallRaw by it.
void RefuseRaw(const Method& method, void*, engine::CallFrame&) {
    throw engine::Error(std::string(method.name) + " is for scripts only");
}

std::map<std::string_view, std::string_view>& BindingFiles() {
    static auto& files = *new std::map<std::string_view, std::string_view>;
    return files;
}

Type& BindClass(const char* fullName, const char* baseName, std::uint32_t flags, const char* file) {
    Type& type = FindOrAdd(fullName);
    BindingFiles().try_emplace(type.name, file);
    type.scriptFlags |= flags | kBound;
    // A base that isn't declared yet gets an entry by name alone, which its own BindClass call
    // finds later. A base that is already set stays.
    if (baseName && !type.base) type.SetBase(FindOrAdd(baseName));
    return type;
}

Type& BindDescribed(const Type& type, std::uint32_t flags, const char* file) {
    BindingFiles().try_emplace(type.name, file);
    Type& own = const_cast<Type&>(type);  // the binder adds to what the class says
    own.scriptFlags |= flags | kBound;
    return own;
}

void AddField(Type& type, const char* name, const Kind& kind, std::size_t offset) {
    if (!HasVariable(type, name)) engine::detail::AddField(type, name, kind, offset, false);
}

void AddVariable(Type& type, const char* name, const Kind& kind, const void* address, bool writable) {
    if (HasVariable(type, name)) return;
    // These two kinds only point at characters that others own, so scripts may not write them even
    // where the C++ variable isn't const.
    writable = writable && &kind != &engine::kTextViewKind && &kind != &engine::kLiteralKind;
    type.properties.push_back({name, &kind, const_cast<void*>(address), nullptr, nullptr, writable});
}

void AddProperty(Type& type, const char* name, const Method& get, const Method* set) {
    if (!HasVariable(type, name)) engine::detail::AddProperty(type, name, get, set);
}

// What this makes lives as long as the program, like the class.
void AddNumber(Type& type, const char* name, double value) {
    // Asked before AddVariable asks again, or each repeated declaration would leave behind a
    // number that nobody holds.
    if (!HasVariable(type, name)) AddVariable(type, name, engine::kDoubleKind, new double(value), false);
}

void AddRaw(Type& type, const char* name, int (*function)(lua_State*)) {
    static const Kind* const kinds[] = {&engine::kNoneKind};
    // The function pointer is stored as the method's target, and CallRaw copies it out again.
    engine::detail::AddMethod(type, name, {.call = RefuseRaw, .kinds = kinds, .isStatic = true}, &function, nullptr, 0);
}

}  // namespace script::detail

// It carries just a size, because PushResults knows a constructor's result by the address of this
// kind.
constinit const engine::Kind engine::KindFor<script::detail::Made>::kind{engine::Kind::Code::Other,
                                                                         sizeof(script::detail::Made)};
