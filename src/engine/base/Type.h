#pragma once

#include <bit>
#include <cstring>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/Handle.h"
#include "engine/base/Vector.h"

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
/// It becomes known by name when its folder's Types.cpp asks for TypeOf<UILabel>() at start.
/// Object or Record must be its first base, and bases are never virtual.
namespace engine {

class Value;
struct Kind;

/// Re-points references while a subtree is copied.
class CloneMap {
public:
    virtual ~CloneMap() = default;
    /// The copy of an object of the subtree; any other object itself.
    virtual AnyHandle Map(AnyHandle object) const = 0;
};

/// How values of one C++ type are copied, set and read. One constant for each type; later floors add
/// their own by specializing KindFor.
struct Kind {
    enum class Code : std::uint8_t {
        None,
        Bool,
        Int8,
        UInt8,
        Int16,
        UInt16,
        Int32,
        UInt32,
        Int64,
        UInt64,
        Float,
        Double,
        Text,
        Vector,  ///< two to four floats: vectors, quaternions, colours, rectangles
        Object,
        Record,
        List,
        Any,   ///< a Value
        Other  ///< known only to the floor that declared it
    };
    Code code;
    std::uint16_t size;
    void (*copy)(const Kind&, void* to, const void* from, const CloneMap&) = nullptr;
    /// False where the value doesn't fit; `to` is then unchanged.
    bool (*set)(const Kind&, void* to, const Value&) = nullptr;
    Value (*get)(const Kind&, const void* from) = nullptr;
    /// A fresh value of the type, for arguments that don't fit a Slot.
    std::shared_ptr<void> (*make)() = nullptr;
    const Kind* element = nullptr;         ///< of lists
    const Type& (*type)() = nullptr;       ///< the class of objects and records
};

/// Specialized in Kinds.h for lists, records and enumerations: include it where you describe such.
template <class T>
struct KindFor;
template <class T>
constexpr const Kind& KindOf();

/// One argument or result. What doesn't fit in here travels by address.
struct Slot {
    union {
        bool b;
        std::int32_t i;
        std::uint32_t u;
        std::int64_t l;
        float f;
        double d;
        float v[4];
        struct {
            const char* data;
            std::size_t length;
        } text;
        void* p;
        alignas(8) unsigned char bytes[16];
    };
};

/// The arguments of one call. Slot 0 receives the result.
struct CallFrame {
    static constexpr int kSlots = 21;
    Slot slot[kSlots];
    std::string text;              ///< keeps a text result
    std::shared_ptr<void> result;  ///< keeps a result that travels by address
};

struct Field {
    const char* name;
    const Kind* kind;
    std::uint32_t offset;
    bool stored;
};

struct Method {
    const char* name;
    void (*call)(const Method&, void* self, CallFrame&);
    const Kind* const* kinds;  ///< the result's first, then the parameters'
    std::uint8_t count;        ///< parameters
    std::uint8_t defaults;     ///< how many of the last ones may be left out by a script
    bool isStatic;
    alignas(8) unsigned char target[16];
};

class Type {
public:
    const char* name = "";
    const Type* base = nullptr;
    /// An object or record of the class; null where the class can't be made without arguments.
    void* (*make)() = nullptr;
    std::vector<Field> fields;
    std::vector<Method> methods;
    std::vector<std::pair<const char*, std::int64_t>> members;  ///< of an enumeration
    std::uint32_t flags = 0;                                    ///< the base class's own, see Component

    /// Both look through the bases too. None gives null.
    const Field* FindField(std::string_view name) const;
    const Method* FindMethod(std::string_view name) const;
    bool Is(const Type& other) const {
        return depth_ >= other.depth_ && ancestors_[other.depth_] == &other;
    }

    /// By full dotted name; none gives null.
    static const Type* Find(std::string_view fullName);
    /// Ignores case, and takes the last part of the name too.
    static const Type* FindLoosely(std::string_view name);
    static Type& Add(const char* fullName, const Type* base, void* (*make)());
    static const Type& AddEnum(const char* fullName, std::vector<std::pair<const char*, std::int64_t>> members);

private:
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

/// False where there is no such field or the value doesn't fit. `self` is the object or record itself.
bool SetField(const Type& type, void* self, std::string_view field, const Value& value);
/// None where there is no such field.
Value GetField(const Type& type, const void* self, std::string_view field);
/// Copies what is described as Stored, bases included.
void CopyStored(const Type& type, void* to, const void* from, const CloneMap& map);
/// Throws ArgumentError where count or kinds don't fit. Arguments that have defaults must be given too.
Value Invoke(const Method& method, void* self, std::span<const Value> arguments);

// ---- From here on: how descriptions become records. ----

extern const Kind kNoneKind, kBoolKind, kInt8Kind, kUInt8Kind, kInt16Kind, kUInt16Kind, kInt32Kind, kUInt32Kind,
    kInt64Kind, kUInt64Kind, kFloatKind, kDoubleKind, kTextKind, kTextViewKind, kVector2Kind, kVector3Kind, kVector4Kind,
    kAnyKind;

namespace detail {

struct Unknown {};

template <class T>
inline constexpr bool kIsHandle = false;
template <class T>
inline constexpr bool kIsHandle<Handle<T>> = true;

void CopyObject(const Kind&, void* to, const void* from, const CloneMap&);
bool SetObject(const Kind&, void* to, const Value&);
Value GetObject(const Kind&, const void* from);
template <class H>
struct ObjectKind;
template <class T>
struct ObjectKind<Handle<T>> {
    static constexpr Kind kind{Kind::Code::Object, sizeof(AnyHandle), CopyObject, SetObject, GetObject, nullptr,
                               nullptr,            &TypeOf<T>};
};

/// Whether values of the type lie in the slot itself.
template <class T>
inline constexpr bool kInSlot = std::is_trivially_copyable_v<T> && sizeof(T) <= sizeof(Slot);

/// A parameter by plain reference gets the slot's own value, so that the caller sees what is written to it.
template <class Parameter>
decltype(auto) Load(Slot& slot) {
    using T = std::remove_cvref_t<Parameter>;
    constexpr bool written = std::is_lvalue_reference_v<Parameter> && !std::is_const_v<std::remove_reference_t<Parameter>>;
    if constexpr (std::is_same_v<T, const char*>) {
        return slot.text.data;
    } else if constexpr (std::is_same_v<T, std::string_view> || (std::is_same_v<T, std::string> && !written)) {
        return T(slot.text.data, slot.text.length);
    } else if constexpr (!kInSlot<T>) {
        return *static_cast<T*>(slot.p);
    } else if constexpr (written) {
        return *reinterpret_cast<T*>(slot.bytes);
    } else {
        T value;
        std::memcpy(static_cast<void*>(&value), slot.bytes, sizeof value);
        return value;
    }
}

template <class R>
void Store(CallFrame& frame, std::type_identity_t<R>&& value) {
    using T = std::remove_cvref_t<R>;
    Slot& slot = frame.slot[0];
    if constexpr (std::is_same_v<T, std::string> || std::is_same_v<T, std::string_view> || std::is_same_v<T, const char*>) {
        frame.text = std::forward<R>(value);
        slot.text = {frame.text.data(), frame.text.size()};
    } else if constexpr (kInSlot<T>) {
        std::memcpy(slot.bytes, static_cast<const void*>(&value), sizeof(T));
    } else {
        frame.result = std::make_shared<T>(std::forward<R>(value));
        slot.p = frame.result.get();
    }
}

/// One of these exists for each signature, whatever class or name it belongs to.
template <class R, class... A>
struct Caller {
    static void Member(const Method& method, void* self, CallFrame& frame) {
        R (Unknown::*function)(A...);
        std::memcpy(&function, method.target, sizeof function);
        Unknown* object = static_cast<Unknown*>(self);
        [&]<std::size_t... I>(std::index_sequence<I...>) {
            if constexpr (std::is_void_v<R>)
                (object->*function)(Load<A>(frame.slot[I + 1])...);
            else
                Store<R>(frame, (object->*function)(Load<A>(frame.slot[I + 1])...));
        }(std::index_sequence_for<A...>{});
    }
    static void Static(const Method& method, void*, CallFrame& frame) {
        R (*function)(A...);
        std::memcpy(&function, method.target, sizeof function);
        [&]<std::size_t... I>(std::index_sequence<I...>) {
            if constexpr (std::is_void_v<R>)
                function(Load<A>(frame.slot[I + 1])...);
            else
                Store<R>(frame, function(Load<A>(frame.slot[I + 1])...));
        }(std::index_sequence_for<A...>{});
    }
    static const Kind* const kinds[sizeof...(A) + 1];
};
template <class R, class... A>
const Kind* const Caller<R, A...>::kinds[] = {&KindOf<std::remove_cvref_t<R>>(), &KindOf<std::remove_cvref_t<A>>()...};

void AddField(Type&, const char* name, const Kind&, std::size_t offset, bool stored);
void AddMethod(Type&, const char* name, void (*call)(const Method&, void*, CallFrame&), const Kind* const* kinds,
               int count, int defaults, bool isStatic, const void* target, std::size_t targetSize);

}  // namespace detail

template <class T>
constexpr const Kind& KindOf() {
    if constexpr (std::is_void_v<T>)
        return kNoneKind;
    else if constexpr (std::is_same_v<T, bool>)
        return kBoolKind;
    else if constexpr (std::is_same_v<T, std::int8_t>)
        return kInt8Kind;
    else if constexpr (std::is_same_v<T, std::uint8_t>)
        return kUInt8Kind;
    else if constexpr (std::is_same_v<T, std::int16_t>)
        return kInt16Kind;
    else if constexpr (std::is_same_v<T, std::uint16_t>)
        return kUInt16Kind;
    else if constexpr (std::is_same_v<T, std::int32_t>)
        return kInt32Kind;
    else if constexpr (std::is_same_v<T, std::uint32_t>)
        return kUInt32Kind;
    else if constexpr (std::is_same_v<T, std::int64_t>)
        return kInt64Kind;
    else if constexpr (std::is_same_v<T, std::uint64_t>)
        return kUInt64Kind;
    else if constexpr (std::is_same_v<T, float>)
        return kFloatKind;
    else if constexpr (std::is_same_v<T, double>)
        return kDoubleKind;
    else if constexpr (std::is_same_v<T, std::string>)
        return kTextKind;
    else if constexpr (std::is_same_v<T, std::string_view> || std::is_same_v<T, const char*>)
        return kTextViewKind;
    else if constexpr (std::is_same_v<T, Vector2>)
        return kVector2Kind;
    else if constexpr (std::is_same_v<T, Vector3>)
        return kVector3Kind;
    else if constexpr (std::is_same_v<T, Vector4> || std::is_same_v<T, Color> || std::is_same_v<T, Rect>)
        return kVector4Kind;
    else if constexpr (std::is_same_v<T, Value>)
        return kAnyKind;
    else if constexpr (detail::kIsHandle<T>)
        return detail::ObjectKind<T>::kind;
    else
        return KindFor<T>::kind;
}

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
    template <class R, class C, class... A>
    Describe& Method(const char* name, R (C::*method)(A...), int defaults = 0) {
        R (T::*own)(A...) = method;
        using Call = detail::Caller<R, A...>;
        detail::AddMethod(type_, name, &Call::Member, Call::kinds, sizeof...(A), defaults, false, &own, sizeof own);
        return *this;
    }
    template <class R, class C, class... A>
    Describe& Method(const char* name, R (C::*method)(A...) const, int defaults = 0) {
        return Method(name, reinterpret_cast<R (C::*)(A...)>(method), defaults);
    }
    template <class R, class... A>
    Describe& Static(const char* name, R (*function)(A...), int defaults = 0) {
        using Call = detail::Caller<R, A...>;
        detail::AddMethod(type_, name, &Call::Static, Call::kinds, sizeof...(A), defaults, true, &function,
                          sizeof function);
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
