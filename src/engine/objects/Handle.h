#pragma once

#include <cstddef>
#include <cstdint>
#include <type_traits>
#include <vector>

namespace engine {

class Object;
class Type;

template <class T>
const Type& TypeOf();

/// What a handle to any kind of object holds: a place in the table of objects and the generation
/// that it had. Free to copy on any thread; asked for its object on the main thread only.
class AnyHandle {
public:
    constexpr AnyHandle() = default;
    AnyHandle(const Object* object);

    Object* Peek() const {
        const Entry& entry = s_entries[index_];
        return entry.generation == generation_ ? entry.object : nullptr;
    }
    /// True also for a handle whose object was destroyed since.
    bool WasSet() const { return index_ != 0; }
    explicit operator bool() const { return Peek() != nullptr; }

    /// Two handles are equal when they mean the same object, or when both read as none.
    friend bool operator==(AnyHandle a, AnyHandle b) { return a.Peek() == b.Peek(); }

protected:
    [[noreturn]] static void ThrowNone(const Type& type);

private:
    friend class Object;
    friend std::vector<Object*> FindObjects(const Type& type);
    struct Entry {
        Object* object;
        std::uint32_t generation;
    };
    /// Reserved address space that never moves. Entry 0 is never alive.
    static Entry* const s_entries;

    std::uint32_t index_ = 0, generation_ = 0;
};

/// Points at an object that the engine layer owns, and reads as none once that is destroyed.
///
/// Using none throws NullReferenceError. A loop over many objects takes the pointer once.
template <class T>
class Handle : public AnyHandle {
public:
    constexpr Handle() = default;
    constexpr Handle(std::nullptr_t) {}
    Handle(const T* object) : AnyHandle(object) {}
    template <class Derived>
        requires std::is_base_of_v<T, Derived>
    Handle(const Handle<Derived>& other) : AnyHandle(other) {}

    /// The caller knows that the handle means a T.
    static Handle Cast(AnyHandle any) {
        Handle handle;
        static_cast<AnyHandle&>(handle) = any;
        return handle;
    }

    T* Get() const { return static_cast<T*>(Peek()); }
    T* operator->() const { return &**this; }
    T& operator*() const {
        T* object = Get();
        if (!object) [[unlikely]]
            ThrowNone(TypeOf<T>());
        return *object;
    }
};

}  // namespace engine
