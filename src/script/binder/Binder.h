#pragma once

#include "engine/objects/Call.h"
#include "script/binder/ShortCall.h"

/// Declares what scripts may use: a source file for each group of classes, a line for each member. RegisterBindings.cpp
/// lists the files' functions; the test bindings/script then tells how to renew the scripts' manual.
///
///     void BindTransform(script::Binder& b) {
///         auto c = b.cls<TransformBridge>("luaBridge.UIBridge.TransformBridge");
///         c.fn("SetParent", &TransformBridge::SetParent, true);      // a default for the last parameter
///         c.fn("GetPositionXYZ", &TransformBridge::GetPositionXYZ);  // float& is read and given back
///         c.fn("GetScaleXYZ", &TransformBridge::GetScaleXYZ);        // Out<float> is only given back
///         c.ctor();
///     }
///
/// Everything goes to the type registry, so a class that describes itself with ENGINE_DEFINE needs only
/// what isn't said there. LuaState::AddClasses then makes the tables that scripts see.
///
/// Parameters and results are the plain C++ types. What scripts may pass for each:
/// - whole numbers: any number, cut and clamped, or a text that reads as one; `bool`: true and false only
/// - texts: a text, or the number of a cached one; nil is no text (`std::optional`, or a null `data()`)
/// - `T*`, `Handle<T>`, `std::shared_ptr<T>`: an object of the class; nil and destroyed objects are none
/// - `std::vector`, `std::map`: a table, which is copied, or a list object, which is passed itself. Nil is an
///   empty one; take a `T*` or a `std::shared_ptr<T>`, where it must differ
/// - vectors and colours: a table with the fields; one by plain reference is written back into it
/// - `Delegate`, `ScriptFn`: a function; `ScriptTable`: a table; `engine::Value`: anything
///
/// Results that scripts keep come in a `std::shared_ptr` or are engine objects. A class that nobody binds can
/// travel too: scripts hand its objects on. Lists and dictionaries become objects with places from 0 (or keys) and
/// a `Length`. In a variable or a shared pointer it is the live one, else a copy. Scripts use them like this:
///
///     for key, value in facade.pathDic do print(key, value) end
///     bridge.names = {first = "Ada"}    -- a new dictionary from a table
///     bridge.names.first = nil          -- takes the entry out
///
/// Include engine/objects/Kinds.h for lists, dictionaries and shared pointers, script/binder/ScriptDelegate.h
/// for delegates.
namespace script {

/// What is special about all functions of a class.
enum ClassFlags : std::uint32_t {
    kNilIsFalse = 1,  ///< nil is taken for a `bool`
    kAnyCount = 2,    ///< missing arguments are nil, further ones are ignored
    kHeldWeakly = 4,  ///< scripts don't keep its objects: they read as none once the framework has let them go
};

namespace detail {

constexpr std::uint32_t kBound = 1u << 31, kLibrary = 1u << 30;

/// What a constructor gives: the object, and how to end it where the scripts own it.
struct Made {
    void* object;
    void (*end)(void*);
};

/// `file` is the source file that declares the class.
engine::Type& BindClass(const char* fullName, const char* baseName, std::uint32_t flags, const char* file);
engine::Type& BindDescribed(const engine::Type& type, std::uint32_t flags, const char* file);
void AddField(engine::Type&, const char* name, const engine::Kind&, std::size_t offset);
void AddVariable(engine::Type&, const char* name, const engine::Kind&, const void* address, bool writable);
void AddProperty(engine::Type&, const char* name, const engine::Method& get, const engine::Method* set);
void AddNumber(engine::Type&, const char* name, double value);
void AddRaw(engine::Type&, const char* name, int (*function)(lua_State*));

/// Scripts outlive what they hold, so a result must be able to tell that it is gone.
template <class R>
concept IsSafeResult = !std::is_pointer_v<R> || std::is_same_v<R, const char*> ||
                       std::is_void_v<std::remove_pointer_t<R>> || requires(R object) {
    object->GetInstanceID();
};

template <class F>
concept IsLambda = std::is_class_v<F>;

template <class Caller, class... D>
void Add(engine::Type& type, const char* name, typename Caller::Function function, D... defaults) {
    if constexpr (ShortCall<Caller>::exists) AddShortCall(Caller::shape, ShortCall<Caller>::Call);
    engine::detail::Add<Caller>(type, name, function, defaults...);
}

}  // namespace detail

/// The class that is being declared. Declaring a member again changes nothing.
template <class T>
class Class {
public:
    explicit Class(engine::Type& type) : type_(type) {}

    /// A function of the class, or a method of its objects. `defaults` stand in for the last parameters.
    template <class R, class... A, class... D>
    Class& fn(const char* name, R (*function)(A...), D... defaults) {
        static_assert(detail::IsSafeResult<R>, "return a std::shared_ptr or an engine object: scripts keep it");
        detail::Add<engine::detail::Caller<true, R, A...>>(type_, name, function, defaults...);
        return *this;
    }
    template <class R, class C, class... A, class... D>
    Class& fn(const char* name, R (C::*method)(A...), D... defaults) {
        static_assert(detail::IsSafeResult<R>, "return a std::shared_ptr or an engine object: scripts keep it");
        detail::Add<engine::detail::Caller<false, R, A...>>(type_, name, engine::detail::MethodOf<T>(method),
                                                            defaults...);
        return *this;
    }
    template <class R, class C, class... A, class... D>
    Class& fn(const char* name, R (C::*method)(A...) const, D... defaults) {
        return fn(name, reinterpret_cast<R (C::*)(A...)>(method), defaults...);
    }
    template <detail::IsLambda F, class... D>
    Class& fn(const char* name, F function, D... defaults) {
        return fn(name, +function, defaults...);
    }
    /// Another form of a function. The number of arguments chooses; of several that take it, the first whose
    /// parameters fit.
    template <class F, class... D>
    Class& alt(const char* name, F function, D... defaults) {
        return fn(name, function, defaults...);
    }
    /// Written for Lua itself. What it throws is logged; its own frame must hold nothing that needs ending.
    Class& raw(const char* name, int (*function)(lua_State*)) { return detail::AddRaw(type_, name, function), *this; }

    /// A variable of the class, or a field of its objects. A constant one can't be written.
    template <class M>
    Class& var(const char* name, M* variable) {
        detail::AddVariable(type_, name, engine::KindOf<std::remove_const_t<M>>(), variable, !std::is_const_v<M>);
        return *this;
    }
    template <class M, class C>
    Class& var(const char* name, M C::*field) {
        M T::*own = field;
        std::ptrdiff_t offset;
        static_assert(sizeof offset == sizeof own);
        std::memcpy(&offset, &own, sizeof offset);
        detail::AddField(type_, name, engine::KindOf<M>(), offset);
        return *this;
    }
    /// A value that functions compute. Without `set` it can't be written.
    template <class Get>
    Class& prop(const char* name, Get get) {
        detail::AddProperty(type_, name, Accessor(get), nullptr);
        return *this;
    }
    template <class Get, class Set>
    Class& prop(const char* name, Get get, Set set) {
        const engine::Method setter = Accessor(set);
        detail::AddProperty(type_, name, Accessor(get), &setter);
        return *this;
    }
    /// A constant number.
    Class& num(const char* name, double value) { return detail::AddNumber(type_, name, value), *this; }

    /// Makes `new` for scripts, with these parameters.
    template <class... A>
    Class& ctor() {
        return fn("new", &New<A...>);
    }

private:
    template <class F>
    static engine::Method Accessor(F function) {
        if constexpr (detail::IsLambda<F>)
            return engine::detail::Accessor<T>(+function);
        else
            return engine::detail::Accessor<T>(function);
    }
    template <class... A>
    static detail::Made New(A... arguments) {
        T* made = new T(std::forward<A>(arguments)...);
        if constexpr (requires { made->GetInstanceID(); })
            return {made, nullptr};
        else
            return {made, [](void* object) { delete static_cast<T*>(object); }};
    }

    engine::Type& type_;
};

class Binder {
public:
    /// `base` is the full name of the class that it derives from, which may be declared later.
    template <class T>
    Class<T> cls(const char* fullName, std::uint32_t flags = 0, const char* base = nullptr,
                 const char* file = __builtin_FILE()) {
        static_assert(
            !requires { typename T::TypeSelf; }, "the class has told its name with ENGINE_DEFINE");
        engine::Type& type = detail::BindClass(fullName, base, flags, file);
        engine::detail::boundType<T> = &type;
        return Class<T>(type);
    }
    /// For a class that describes itself.
    template <class T>
    Class<T> cls(std::uint32_t flags = 0, const char* file = __builtin_FILE()) {
        return Class<T>(detail::BindDescribed(engine::TypeOf<T>(), flags, file));
    }
    /// Functions without a class behind them. They have no objects and no `new`.
    Class<void> lib(const char* fullName, std::uint32_t flags = 0, const char* file = __builtin_FILE()) {
        return Class<void>(detail::BindClass(fullName, nullptr, flags | detail::kLibrary, file));
    }
};

}  // namespace script

template <>
struct engine::KindFor<script::detail::Made> {
    static const Kind kind;
};
