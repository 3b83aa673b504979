#pragma once

#include <cstddef>
#include <cstdint>
#include <cstring>
#include <new>
#include <type_traits>
#include <typeinfo>
#include <utility>

/// How described functions are called: the kinds of their values, the slots that these travel in, and one
/// small generated function for each signature.
///
/// Thousands of functions are described with it, so it includes nothing heavy.
namespace engine {

class AnyHandle;
class CloneMap;
class Type;
class Value;
struct Kind;
struct Vector2;
struct Vector3;
struct Vector4;
struct Color;
struct Rect;
template <class T>
class Handle;

template <class T>
const Type& TypeOf();

/// One argument or result. What doesn't fit in here travels by address.
struct Slot {
    union {
        alignas(8) unsigned char bytes[16];
        bool b;
        std::int32_t i;
        std::uint32_t u;
        std::int64_t l;
        float f;
        double d;
        float v[4];
        struct {
            const char* data;  ///< null for no text, which isn't the same as an empty one
            std::size_t length;
        } text;
        void* p;
    };
};

/// Room for one value of any type, which it ends.
class Kept {
public:
    Kept() {}
    ~Kept() { Drop(); }
    Kept(const Kept&) = delete;
    Kept& operator=(const Kept&) = delete;

    template <class T, class... A>
    T& Make(A&&... arguments) {
        static_assert(sizeof(T) <= sizeof room_ && alignof(T) <= 8, "pass it in a std::shared_ptr");
        Drop();
        T* made = new (room_) T(std::forward<A>(arguments)...);
        drop_ = [](void* room) { static_cast<T*>(room)->~T(); };
        return *made;
    }
    void Drop() {
        if (drop_) std::exchange(drop_, nullptr)(room_);
    }

private:
    void (*drop_)(void*) = nullptr;
    alignas(8) unsigned char room_[64];
};

/// The arguments of one call, 38 at most. Slot 0 receives the result.
struct CallFrame {
    static constexpr int kSlots = 39;
    Slot slot[kSlots];
    Kept kept[kSlots];  ///< what the slots point at
};

/// Type-erased access to a list or dictionary.
struct Items {
    std::size_t (*count)(const void* items);
    /// An element by its place, or by its key in a dictionary. None gives null.
    void* (*find)(void* items, Slot& key);
    /// A new element at the list's end, or the element of that key.
    void* (*add)(void* items, Slot& key);
    /// Only lists of bools have it: their elements are bits, so `find` gives a copy.
    void (*setBit)(void* items, std::int32_t place, bool value) = nullptr;

    /// Only dictionaries have these.
    const Kind* key = nullptr;
    void (*remove)(void* items, Slot& key) = nullptr;
    /// The address of the key that follows, the first one after null. At the end null.
    const void* (*next)(const void* items, Slot* key) = nullptr;
};

/// Holds a std::shared_ptr<void>; in Kinds.h.
struct Shared;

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
        Any,      ///< a Value
        Other,    ///< known only to the floor that declared it
        Pointer,  ///< a plain pointer to an object of a class; the class is none for void*
        Dictionary,
        Shared,  ///< a std::shared_ptr to a value of the kind `element`
        Script   ///< known only to the scripts' binder
    };
    Code code;
    std::uint16_t size;
    void (*copy)(const Kind&, void* to, const void* from, const CloneMap&) = nullptr;
    /// False where the value doesn't fit; `to` is then unchanged.
    bool (*set)(const Kind&, void* to, const Value&) = nullptr;
    Value (*get)(const Kind&, const void* from) = nullptr;
    /// A fresh value of the type, for arguments that don't fit a Slot.
    void* (*make)(Kept&) = nullptr;
    const Kind* element = nullptr;    ///< of lists, dictionaries and shared values
    const Type& (*type)() = nullptr;  ///< the class of objects and records
    /// Plain assignment. Null where the value lies in a Slot itself and its bytes can be copied.
    void (*assign)(void* to, const void* from) = nullptr;
    const Items* items = nullptr;
    /// Of a shared pointer: what it holds. Of a list or dictionary: a shared copy.
    void (*share)(const void* value, Shared&) = nullptr;
    /// Of a shared pointer: makes it hold that, which has to be of the right class or kind.
    void (*hold)(void* value, const Shared&) = nullptr;
};

extern const Kind kNoneKind, kBoolKind, kInt8Kind, kUInt8Kind, kInt16Kind, kUInt16Kind, kInt32Kind, kUInt32Kind,
    kInt64Kind, kUInt64Kind, kFloatKind, kDoubleKind, kTextKind, kTextViewKind, kLiteralKind, kOptionalTextKind,
    kVector2Kind, kVector3Kind, kVector4Kind, kColorKind, kRectKind, kAnyKind, kAddressKind;

/// Specialized in Kinds.h for lists, dictionaries and shared pointers: include it where you describe such.
template <class T>
struct KindFor;
template <class T>
constexpr const Kind& KindOf();

/// A parameter that only brings a value back. Scripts pass anything in its place and get the value as a
/// further result; a parameter by plain reference is read as well.
template <class T>
class Out {
public:
    Out(T& value) : value_(value) {}
    T& operator*() const { return value_; }
    const Out& operator=(T value) const { return value_ = std::move(value), *this; }

private:
    T& value_;
};

enum class Pass : std::uint8_t { In, Ref, Out };

struct Method {
    const char* name = nullptr;
    void (*call)(const Method&, void* self, CallFrame&) = nullptr;
    const Kind* const* kinds = nullptr;  ///< the result's first, then the parameters'
    const Pass* passes = nullptr;        ///< likewise; null where nothing but the result comes back
    std::uint8_t count = 0;              ///< parameters
    std::uint8_t defaults = 0;           ///< how many of the last ones may be left out by a script
    bool isStatic = false;
    const Slot* defaultValues = nullptr;  ///< of those that may be left out
    const Method* next = nullptr;         ///< another form of this name in its class
    const Type* owner = nullptr;
    alignas(8) unsigned char target[16] = {};
};

/// The value of an argument that is left out.
struct Default {
    enum { None, Number, Text } is = None;
    double number = 0;
    const char* text = nullptr;

    Default(std::nullptr_t) {}
    Default(const char* text) : is(Text), text(text) {}
    template <class T>
        requires(std::is_arithmetic_v<T> || std::is_enum_v<T>)
    Default(T value) : is(Number), number(static_cast<double>(value)) {}
};

// ---- From here on: how signatures become records. ----

namespace detail {

struct Unknown {};

template <class T>
concept IsText = requires(const T& text) {
    typename T::traits_type;
    requires std::is_same_v<typename T::value_type, char>;
    text.length();
};
template <class T>
concept IsOwnText = IsText<T> && requires(T& text) { text.push_back('a'); };
template <class T>
concept IsOptionalText = requires(const T& text) {
    text.has_value();
    requires IsOwnText<typename T::value_type>;
};

template <class T>
inline constexpr bool kIsHandle = false;
template <class T>
inline constexpr bool kIsHandle<Handle<T>> = true;

template <class P>
struct Parameter {
    using Value = std::remove_cvref_t<P>;
    static constexpr Pass pass =
        std::is_lvalue_reference_v<P> && !std::is_const_v<std::remove_reference_t<P>> ? Pass::Ref : Pass::In;
};
template <class T>
struct Parameter<Out<T>> {
    using Value = T;
    static constexpr Pass pass = Pass::Out;
};

/// Whether values of the type lie in the slot itself.
template <class T>
inline constexpr bool kInSlot = std::is_trivially_copyable_v<T> && sizeof(T) <= sizeof(Slot);

/// A parameter by plain reference gets the slot's own value, so that the caller sees what is written to it.
template <class P>
decltype(auto) Load(Slot& slot) {
    using T = typename Parameter<P>::Value;
    constexpr Pass pass = Parameter<P>::pass;
    if constexpr (pass == Pass::Out) {
        return Out<T>(Load<T&>(slot));
    } else if constexpr (pass == Pass::Ref && kInSlot<T>) {
        return *reinterpret_cast<T*>(slot.bytes);
    } else if constexpr (std::is_same_v<T, const char*>) {
        return slot.text.data;
    } else if constexpr (IsText<T> && pass == Pass::In) {
        return T(slot.text.data, slot.text.length);
    } else if constexpr (IsOptionalText<T> && pass == Pass::In) {
        return slot.text.data ? T(std::in_place, slot.text.data, slot.text.length) : T();
    } else if constexpr (kInSlot<T>) {
        T value;
        std::memcpy(static_cast<void*>(&value), slot.bytes, sizeof value);
        return value;
    } else {
        return *static_cast<T*>(slot.p);
    }
}

template <class T>
void StoreText(Slot& slot, const T& text) {
    if constexpr (std::is_pointer_v<T>)
        slot.text = {text, text ? std::strlen(text) : 0};
    else if constexpr (IsOptionalText<T>)
        slot.text = {text ? text->data() : nullptr, text ? text->length() : 0};
    else
        slot.text = {text.data(), text.length()};
}

template <class R>
void Store(CallFrame& frame, std::type_identity_t<R>&& value) {
    using T = std::remove_cvref_t<R>;
    Slot& slot = frame.slot[0];
    if constexpr (std::is_same_v<T, const char*> || (IsText<T> && !IsOwnText<T>))
        StoreText(slot, value);
    else if constexpr (IsText<T> || IsOptionalText<T>)
        StoreText(slot, frame.kept[0].Make<T>(std::forward<R>(value)));
    else if constexpr (kInSlot<T>)
        std::memcpy(slot.bytes, static_cast<const void*>(&value), sizeof(T));
    else
        slot.p = &frame.kept[0].Make<T>(std::forward<R>(value));
}

/// One of these exists for each signature, whatever class or name it belongs to.
template <bool isStatic, class R, class... A>
struct Caller {
    using Function = std::conditional_t<isStatic, R (*)(A...), R (Unknown::*)(A...)>;

    template <std::size_t... I>
    static decltype(auto) Run(Function function, void* self, CallFrame& frame, std::index_sequence<I...>) {
        if constexpr (isStatic)
            return function(Load<A>(frame.slot[I + 1])...);
        else
            return (static_cast<Unknown*>(self)->*function)(Load<A>(frame.slot[I + 1])...);
    }
    static void Call(const Method& method, [[maybe_unused]] void* self, CallFrame& frame) {
        Function function;
        std::memcpy(&function, method.target, sizeof function);
        if constexpr (std::is_void_v<R>)
            Run(function, self, frame, std::index_sequence_for<A...>());
        else
            Store<R>(frame, Run(function, self, frame, std::index_sequence_for<A...>()));
    }
    static constexpr const Kind* kinds[] = {&KindOf<std::remove_cvref_t<R>>(),
                                            &KindOf<typename Parameter<A>::Value>()...};
    static constexpr Pass passes[] = {Pass::In, Parameter<A>::pass...};
    static constexpr bool givesBack = ((Parameter<A>::pass != Pass::In) || ...);
    /// All of a method but its name and function.
    static constexpr Method shape{.call = Call,
                                  .kinds = kinds,
                                  .passes = givesBack ? passes : nullptr,
                                  .count = sizeof...(A),
                                  .isStatic = isStatic};
};

/// A method as its caller takes it, fit for objects of class T.
template <class T, class R, class C, class... A>
auto MethodOf(R (C::*method)(A...)) {
    R (T::*own)(A...) = method;
    return reinterpret_cast<R (Unknown::*)(A...)>(own);
}

/// The class that the scripts' binder made for a C++ class that doesn't describe itself. Where nobody has bound
/// it, it has no members: scripts can only hand its objects on.
template <class T>
inline const Type* boundType = nullptr;
const Type& AddUnbound(const std::type_info& name);

template <class T>
const Type& ClassOf() {
    static_assert(sizeof(T) > 0, "include the class's header");
    static_assert(!requires { typename T::value_type; }, "include engine/objects/Kinds.h");
    if constexpr (requires { typename T::TypeSelf; })
        return TypeOf<T>();
    else
        return boundType<T> ? *boundType<T> : *(boundType<T> = &AddUnbound(typeid(T)));
}

void CopyObject(const Kind&, void* to, const void* from, const CloneMap&);
bool SetObject(const Kind&, void* to, const Value&);
Value GetObject(const Kind&, const void* from);
template <class H>
struct ObjectKind;
template <class T>
struct ObjectKind<Handle<T>> {
    static constexpr Kind kind{Kind::Code::Object, sizeof(Handle<T>), CopyObject, SetObject,
                               GetObject,          nullptr,           nullptr,    &TypeOf<T>};
};

bool SetPointer(const Kind&, void* to, const Value&);
Value GetPointer(const Kind&, const void* from);
template <class T>
struct PointerKind {
    static constexpr Kind kind{Kind::Code::Pointer, sizeof(T*), nullptr, SetPointer,
                               GetPointer,          nullptr,    nullptr, &ClassOf<T>};
};
template <class T>
    requires requires { KindFor<T>::kind; }
struct PointerKind<T> {
    static constexpr Kind kind{.code = Kind::Code::Pointer, .size = sizeof(T*), .element = &KindFor<T>::kind};
};

/// Adds a form of a function. A form that the class has already changes nothing.
void AddMethod(Type&, const char* name, Method method, const void* function, const Default* defaults, int count);

template <class Call, class... D>
void Add(Type& type, const char* name, typename Call::Function function, D... defaults) {
    static_assert(sizeof...(D) <= Call::shape.count && Call::shape.count < CallFrame::kSlots, "too many");
    const Default list[] = {defaults..., nullptr};
    AddMethod(type, name, Call::shape, &function, list, sizeof...(D));
}

/// A value that functions compute. Without `set` it can't be written.
void AddProperty(Type&, const char* name, const Method& get, const Method* set);

/// The functions of such a value, for objects of class T.
Method MakeAccessor(Method shape, const void* function);
template <class T, class R, class... A>
Method Accessor(R (*function)(A...)) {
    return MakeAccessor(Caller<true, R, A...>::shape, &function);
}
template <class T, class R, class C, class... A>
Method Accessor(R (C::*method)(A...)) {
    const auto own = MethodOf<T>(method);
    return MakeAccessor(Caller<false, R, A...>::shape, &own);
}
template <class T, class R, class C, class... A>
Method Accessor(R (C::*method)(A...) const) {
    return Accessor<T>(reinterpret_cast<R (C::*)(A...)>(method));
}

}  // namespace detail

template <class T>
constexpr const Kind& KindOf() {
    if constexpr (std::is_void_v<T>)
        return kNoneKind;
    else if constexpr (std::is_enum_v<T>)
        return KindOf<std::underlying_type_t<T>>();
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
    else if constexpr (detail::IsOwnText<T>)
        return kTextKind;
    else if constexpr (detail::IsText<T>)
        return kTextViewKind;
    else if constexpr (std::is_same_v<T, const char*>)
        return kLiteralKind;
    else if constexpr (detail::IsOptionalText<T>)
        return kOptionalTextKind;
    else if constexpr (std::is_same_v<T, Vector2>)
        return kVector2Kind;
    else if constexpr (std::is_same_v<T, Vector3>)
        return kVector3Kind;
    else if constexpr (std::is_same_v<T, Color>)
        return kColorKind;
    else if constexpr (std::is_same_v<T, Vector4>)
        return kVector4Kind;
    else if constexpr (std::is_same_v<T, Rect>)
        return kRectKind;
    else if constexpr (std::is_same_v<T, Value>)
        return kAnyKind;
    else if constexpr (detail::kIsHandle<T>)
        return detail::ObjectKind<T>::kind;
    else if constexpr (std::is_same_v<std::remove_cv_t<std::remove_pointer_t<T>>, void>)
        return kAddressKind;
    else if constexpr (std::is_pointer_v<T>)
        return detail::PointerKind<std::remove_const_t<std::remove_pointer_t<T>>>::kind;
    else
        return KindFor<T>::kind;
}

}  // namespace engine
