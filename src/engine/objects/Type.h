#pragma once

#include <bit>
#include <deque>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/maths/Vector.h"
#include "engine/objects/Call.h"
#include "engine/objects/Handle.h"

/// The one registry of everything that has a name: classes, their fields and methods, enumerations.
///
/// A class says ENGINE_TYPE(Class) in its header and describes itself once, in its own .cpp:
///
///     ENGINE_DEFINE(UILabel, UIWidget, "Tessark.CommonSystem.UICommon.UI.UILabel") {
///         type.Stored("mText", &UILabel::mText)        // templates fill it, clones copy it
///             .Member("alpha", &UILabel::alpha)        // scripts and reflection only
///             .Method("SetText", &UILabel::SetText);   // scripts, messages, reflection
///     }
///
/// Where a write must be noticed, functions stand behind the name. Templates and clones go on with the field itself,
/// since half of the others are missing then; curves, scripts and reflection call the functions:
///
///     type.Stored("mDepth", &UIWidget::depth_, &UIWidget::Depth, &UIWidget::SetDepth)
///         .Member("V_Color", &SpriteAni::Color, &SpriteAni::SetColor);  // computed, with no field at all
///
/// It becomes known by name when its folder's Types.cpp asks for TypeOf<UILabel>() at start.
/// Object or Record must be its first base, and bases are never virtual.
namespace engine {

/// Re-points references while a subtree is copied.
class CloneMap {
public:
    virtual ~CloneMap() = default;
    /// The copy of an object of the subtree; any other object itself.
    virtual AnyHandle Map(AnyHandle object) const = 0;
};

struct Field {
    const char* name;
    const Kind* kind;
    std::uint32_t offset;
    bool stored;
};

/// A variable of the class itself, or a value that functions compute.
struct Property {
    const char* name;
    const Kind* kind;
    void* address;  ///< of the variable; null where `get` is to be asked
    const Method *get, *set;
    bool writable;
};

class Type {
public:
    const char* name = "";
    const Type* base = nullptr;
    /// An object or record of the class; null where the class can't be made without arguments.
    void* (*make)() = nullptr;
    std::vector<Field> fields;
    std::deque<Method> methods;  ///< they keep their addresses
    std::vector<Property> properties;
    std::vector<std::pair<const char*, std::int64_t>> members;  ///< of an enumeration
    std::uint32_t flags = 0;                                    ///< the base class's own, see Component
    std::uint32_t scriptFlags = 0;                              ///< the scripts' binder's

    /// Both look through the bases too. None gives null.
    const Field* FindField(std::string_view name) const;
    const Method* FindMethod(std::string_view name) const;
    const Property* FindProperty(std::string_view name) const;
    /// Of a field or property, as SetField takes it. None gives null.
    const Kind* FindKind(std::string_view name) const;
    bool Is(const Type& other) const { return depth_ >= other.depth_ && ancestors_[other.depth_] == &other; }

    /// By full dotted name; none gives null.
    static const Type* Find(std::string_view fullName);
    /// Ignores case, and takes the last part of the name too.
    static const Type* FindLoosely(std::string_view name);
    static Type& Add(const char* fullName, const Type* base, void* (*make)());
    /// In the order of adding.
    static const std::vector<Type*>& All();
    /// For a class whose base became known later.
    void SetBase(const Type& base);
    static const Type& AddEnum(const char* fullName, std::vector<std::pair<const char*, std::int64_t>> members);

private:
    void FindAncestors();

    std::size_t depth_ = 0;
    std::vector<const Type*> ancestors_;  ///< from the root down to the class itself
};

template <class T>
const Type& TypeOf() {
    static_assert(std::is_same_v<typename T::TypeSelf, T>, "the class needs ENGINE_TYPE and ENGINE_DEFINE");
    return T::StaticType();
}

/// A plain shared thing that templates store and clones copy deeply. Always held by std::shared_ptr.
class Record {
public:
    virtual ~Record() = default;
    virtual const Type& GetType() const { return StaticType(); }
    static const Type& StaticType();
    using TypeSelf = Record;
};

/// Fields and properties alike, by the functions that stand behind them. False where there is none that can be written
/// or the value doesn't fit. `self` is the object or record itself, and null for what belongs to the class.
bool SetField(const Type& type, void* self, std::string_view field, const Value& value);
/// None where there is none of that name.
Value GetField(const Type& type, const void* self, std::string_view field);
/// What a template gives: the field itself, whatever function stands before it.
bool SetStored(const Type& type, void* self, std::string_view field, const Value& value);
/// Copies what is described as Stored, bases included.
void CopyStored(const Type& type, void* to, const void* from, const CloneMap& map);
/// Throws ArgumentError where count or kinds don't fit. Arguments that have defaults must be given too.
Value Invoke(const Method& method, void* self, std::span<const Value> arguments);

namespace detail {
void AddField(Type&, const char* name, const Kind&, std::size_t offset, bool stored);
}  // namespace detail

/// What ENGINE_DEFINE's body writes to, under the name `type`.
template <class T>
class Describe {
public:
    explicit Describe(Type& type) : type_(type) {}

    template <class M, class C>
    Describe& Stored(const char* name, M C::*member) {
        detail::AddField(type_, name, KindOf<M>(), Offset(member), true);
        return *this;
    }
    template <class M, class C>
    Describe& Member(const char* name, M C::*member) {
        detail::AddField(type_, name, KindOf<M>(), Offset(member), false);
        return *this;
    }
    /// Both forms with functions are for what a write must tell, or what is computed.
    template <class M, class C, class Get, class Set>
    Describe& Stored(const char* name, M C::*member, Get get, Set set) {
        return Stored(name, member).Member(name, get, set);
    }
    template <class R, class C>
    Describe& Member(const char* name, R (C::*get)() const) {
        detail::AddProperty(type_, name, detail::Accessor<T>(get), nullptr);
        return *this;
    }
    template <class R, class C, class S, class D, class A>
    Describe& Member(const char* name, R (C::*get)() const, S (D::*set)(A)) {
        const auto setter = detail::Accessor<T>(set);
        detail::AddProperty(type_, name, detail::Accessor<T>(get), &setter);
        return *this;
    }
    /// `defaults` are the values of the last parameters, for scripts that leave them out.
    template <class R, class C, class... A, class... D>
    Describe& Method(const char* name, R (C::*method)(A...), D... defaults) {
        detail::Add<detail::Caller<false, R, A...>>(type_, name, detail::MethodOf<T>(method), defaults...);
        return *this;
    }
    template <class R, class C, class... A, class... D>
    Describe& Method(const char* name, R (C::*method)(A...) const, D... defaults) {
        return Method(name, reinterpret_cast<R (C::*)(A...)>(method), defaults...);
    }
    template <class R, class... A, class... D>
    Describe& Static(const char* name, R (*function)(A...), D... defaults) {
        detail::Add<detail::Caller<true, R, A...>>(type_, name, function, defaults...);
        return *this;
    }

private:
    template <class M, class C>
    static std::size_t Offset(M C::*member) {
        return static_cast<std::size_t>(std::bit_cast<std::ptrdiff_t>(static_cast<M T::*>(member)));
    }
    Type& type_;
};

namespace detail {
template <class T, class Base>
Type& DefineType(const char* name) {
    void* (*make)() = nullptr;
    if constexpr (std::is_default_constructible_v<T>) make = []() -> void* { return new T; };
    const Type* base = nullptr;
    if constexpr (!std::is_void_v<Base>) base = &TypeOf<Base>();
    Type& type = Type::Add(name, base, make);
    if constexpr (requires { T::template NoteHooks<T>(type); }) T::template NoteHooks<T>(type);
    Describe<T> description(type);
    T::DescribeType(description);
    return type;
}
}  // namespace detail

}  // namespace engine

#define ENGINE_TYPE(Class)                                                \
public:                                                                   \
    using TypeSelf = Class;                                               \
    static const engine::Type& StaticType();                              \
    const engine::Type& GetType() const override { return StaticType(); } \
    static void DescribeType(engine::Describe<Class>& type)

#define ENGINE_DEFINE(Class, Base, FullName)                                        \
    const engine::Type& Class::StaticType() {                                       \
        static engine::Type& type = engine::detail::DefineType<Class, Base>(FullName); \
        return type;                                                                \
    }                                                                               \
    void Class::DescribeType([[maybe_unused]] engine::Describe<Class>& type)
