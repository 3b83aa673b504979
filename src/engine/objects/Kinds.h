/*
 * Builds the constant Kind tables through which lists, dictionaries, shared pointers and
 * quaternions are copied, set and read by code that doesn't know their C++ type. The functions in
 * a table take void pointers and cast them back to the type that the table was made for, so it
 * must only meet storage of that type. Lists and shared containers pass the work on to the table
 * of their element: a shared list goes through SharedKind, then ListKind, then the kind of its
 * items. The KindFor specialisations at the end choose the table for a type.
 */
#pragma once

#include "engine/maths/Geometry.h"
#include "engine/objects/Type.h"
#include "engine/objects/Value.h"

/// The kinds that cost more to compile. Include this in the .cpp that describes fields or methods
/// with lists, dictionaries, shared pointers or quaternions.
namespace engine {

// Keeps a value of any type alive; the shared_ptr remembers how to delete it. Lists and
// dictionaries put a copy in here, pointer kinds the object itself.
struct Shared {
    std::shared_ptr<void> pointer;
};

namespace detail {

std::shared_ptr<Record> CopyRecord(const std::shared_ptr<Record>& from, const CloneMap&);

template <class T>
void* MakeValue(Kept& room) {
    return &room.Make<T>();
}
template <class T>
void AssignValue(void* to, const void* from) {
    *static_cast<T*>(to) = *static_cast<const T*>(from);
}
// Later changes to the original don't show in the shared copy.
template <class T>
void ShareValue(const void* value, Shared& shared) {
    shared.pointer = std::make_shared<T>(*static_cast<const T*>(value));
}

/// What all kinds of shared pointers have in common.
template <class T>
struct PointerKindBase {
    using Pointer = std::shared_ptr<T>;
    static void Share(const void* value, Shared& shared) { shared.pointer = *static_cast<const Pointer*>(value); }
    // The cast is unchecked: `shared` must come from a pointer to the same T. An empty one gives a
    // null pointer.
    static void Hold(void* value, const Shared& shared) {
        *static_cast<Pointer*>(value) = std::static_pointer_cast<T>(shared.pointer);
    }
    // Completes a kind that names only its own functions with what any shared pointer needs. The
    // size of 0 that callers pass is replaced here.
    static constexpr Kind Make(Kind kind) {
        kind.size = sizeof(Pointer);
        kind.make = MakeValue<Pointer>;
        kind.assign = AssignValue<Pointer>;
        kind.share = Share;
        kind.hold = Hold;
        return kind;
    }
};

template <class T>
struct RecordKind : PointerKindBase<T> {
    using Pointer = std::shared_ptr<T>;
    static void Copy(const Kind&, void* to, const void* from, const CloneMap& map) {
        *static_cast<Pointer*>(to) = std::static_pointer_cast<T>(CopyRecord(*static_cast<const Pointer*>(from), map));
    }
    static bool Set(const Kind&, void* to, const Value& value) {
        std::shared_ptr<Record> record = value.AsRecord();
        // None passes and clears the pointer. Anything else must give a record whose type is a T,
        // which the static cast below relies on; a refusal leaves the target as it was.
        if (!value.IsNone() && !(record && record->GetType().Is(TypeOf<T>()))) return false;
        *static_cast<Pointer*>(to) = std::static_pointer_cast<T>(record);
        return true;
    }
    static Value Get(const Kind&, const void* from) { return Value(*static_cast<const Pointer*>(from)); }
    static constexpr Kind kind = RecordKind::Make(
        {.code = Kind::Code::Record, .size = 0, .copy = Copy, .set = Set, .get = Get, .type = &TypeOf<T>});
};

/// Of a class that only the scripts' binder knows. Clones share the object.
template <class T>
struct PlainPointerKind : PointerKindBase<T> {
    static void Copy(const Kind&, void* to, const void* from, const CloneMap&) {
        AssignValue<std::shared_ptr<T>>(to, from);
    }
    // There is no set or get here, which is why ListKind and SharedKind test their element for
    // these before calling them.
    static constexpr Kind kind =
        PlainPointerKind::Make({.code = Kind::Code::Record, .size = 0, .copy = Copy, .type = &ClassOf<T>});
};

/// A list or dictionary that several share.
template <class T>
struct SharedKind : PointerKindBase<T> {
    using Pointer = std::shared_ptr<T>;
    // Makes a new container and fills it through the kind of T, so the copy and the source are
    // independent afterwards. Null stays null.
    static void Copy(const Kind& kind, void* to, const void* from, const CloneMap& map) {
        const Pointer& source = *static_cast<const Pointer*>(from);
        Pointer copy = source ? std::make_shared<T>() : nullptr;
        if (copy) kind.element->copy(*kind.element, copy.get(), source.get(), map);
        *static_cast<Pointer*>(to) = std::move(copy);
    }
    // Fills a new container and puts it in place only on success. Others that hold the old
    // container keep it unchanged.
    static bool Set(const Kind& kind, void* to, const Value& value) {
        Pointer made = value.IsNone() ? nullptr : std::make_shared<T>();
        // A dictionary kind has no set, so a shared dictionary accepts none and nothing else.
        if (made && !(kind.element->set && kind.element->set(*kind.element, made.get(), value))) return false;
        *static_cast<Pointer*>(to) = std::move(made);
        return true;
    }
    static Value Get(const Kind& kind, const void* from) {
        const Pointer& source = *static_cast<const Pointer*>(from);
        return source && kind.element->get ? kind.element->get(*kind.element, source.get()) : Value();
    }
    static constexpr Kind kind = SharedKind::Make(
        {.code = Kind::Code::Shared, .size = 0, .copy = Copy, .set = Set, .get = Get, .element = &KindFor<T>::kind});
};

template <class T>
struct ListItems {
    using List = std::vector<T>;
    static std::size_t Count(const void* items) { return static_cast<const List*>(items)->size(); }
    // The pointer leads into the vector's own storage and is good only until the list grows or
    // shrinks. With 3 items, places 0 to 2 are found and any other gives null.
    static void* Find(void* items, Slot& place) {
        List& list = *static_cast<List*>(items);
        return place.i >= 0 && static_cast<std::size_t>(place.i) < list.size() ? &list[place.i] : nullptr;
    }
    static void* Add(void* items, Slot&) { return &static_cast<List*>(items)->emplace_back(); }
    static constexpr Items items{Count, Find, Add};
};

// A std::vector<bool> packs its items as bits, so there is no bool to point at. Reading goes
// through pointers to two constants, writing through SetBit.
template <>
struct ListItems<bool> {
    using List = std::vector<bool>;
    static constexpr bool kValues[] = {false, true};
    static std::size_t Count(const void* items) { return static_cast<const List*>(items)->size(); }
    // The bit picks the constant: a set bit is index 1, which holds true. The const_cast only fits
    // the signature; nothing may write through the result.
    static void* Find(void* items, Slot& place) {
        const List& list = *static_cast<const List*>(items);
        const bool isThere = place.i >= 0 && static_cast<std::size_t>(place.i) < list.size();
        return isThere ? const_cast<bool*>(&kValues[list[place.i]]) : nullptr;
    }
    // Returns the constant false, which equals the new bit. To change that bit, call SetBit with
    // the last place.
    static void* Add(void* items, Slot&) {
        static_cast<List*>(items)->push_back(false);
        return const_cast<bool*>(kValues);
    }
    // Doesn't check the place, which must be from 0 to Count - 1.
    static void SetBit(void* items, std::int32_t place, bool value) { (*static_cast<List*>(items))[place] = value; }
    static constexpr Items items{Count, Find, Add, SetBit};
};

template <class T>
struct ListKind {
    using List = std::vector<T>;
    static void Copy(const Kind& kind, void* to, const void* from, const CloneMap& map) {
        List& target = *static_cast<List*>(to);
        const List& source = *static_cast<const List*>(from);
        // Numbers and strings refer to no other objects, so plain assignment will do. Lists of
        // bool depend on this branch, as `&target[i]` gives no bool pointer for them. Other items
        // go through their kind, which receives the map.
        if constexpr (std::is_arithmetic_v<T> || std::is_same_v<T, std::string>) {
            target = source;
        } else {
            target.resize(source.size());
            for (std::size_t i = 0; i < source.size(); ++i) kind.element->copy(*kind.element, &target[i], &source[i], map);
        }
    }
    // All or nothing: if the third of five items is refused, the two already made are dropped and
    // the target keeps its old contents.
    static bool Set(const Kind& kind, void* to, const Value& value) {
        if (!kind.element->set || (!value.IsList() && !value.IsNone())) return false;
        List list;
        list.reserve(value.AsList().size());
        for (const Value& item : value.AsList()) {
            // A separate element gives `set` a real T to write to, even where the list stores
            // bits.
            T element{};
            if (!kind.element->set(*kind.element, &element, item)) return false;
            list.push_back(std::move(element));
        }
        *static_cast<List*>(to) = std::move(list);
        return true;
    }
    /// None where elements aren't values.
    static Value Get(const Kind& kind, const void* from) {
        if (!kind.element->get) return {};
        Value::List list;
        for (const T& element : *static_cast<const List*>(from)) {
            T copy = element;  // also where elements are bits
            list.push_back(kind.element->get(*kind.element, &copy));
        }
        return list;
    }
    static constexpr Kind kind{.code = Kind::Code::List,
                               .size = sizeof(List),
                               .copy = Copy,
                               .set = Set,
                               .get = Get,
                               .make = MakeValue<List>,
                               .element = &KindOf<T>(),
                               .assign = AssignValue<List>,
                               .items = &ListItems<T>::items,
                               .share = ShareValue<List>};
};

// Serves ordered and hashed maps alike. A key slot must hold a Key, since Load reads it as one.
template <class T>
struct DictionaryKind {
    using Key = typename T::key_type;
    // Plain assignment, without the element's kind or the map: shared pointers among the values go
    // on pointing at the source's objects.
    static void Copy(const Kind&, void* to, const void* from, const CloneMap&) { AssignValue<T>(to, from); }
    static std::size_t Count(const void* items) { return static_cast<const T*>(items)->size(); }
    static void* Find(void* items, Slot& key) {
        T& dictionary = *static_cast<T*>(items);
        auto found = dictionary.find(Load<const Key&>(key));
        return found == dictionary.end() ? nullptr : &found->second;
    }
    // A missing key is added with a default value; for one that exists, the present value is
    // returned untouched.
    static void* Add(void* items, Slot& key) { return &(*static_cast<T*>(items))[Load<const Key&>(key)]; }
    static void Remove(void* items, Slot& key) { static_cast<T*>(items)->erase(Load<const Key&>(key)); }
    // Walks the keys: a null `key` gives the first, otherwise the one after it, and null means the
    // end.
    static const void* Next(const void* items, Slot* key) {
        const T& dictionary = *static_cast<const T*>(items);
        auto next = dictionary.begin();
        if (key) {
            // An ordered map finds the next key even if the given one was removed meanwhile: of 1,
            // 3 and 5, with 3 erased, the key after 3 is still 5. A hashed map must find the key
            // itself, so there a removed key ends the walk.
            if constexpr (requires { dictionary.upper_bound(next->first); })
                next = dictionary.upper_bound(Load<const Key&>(*key));
            else if (next = dictionary.find(Load<const Key&>(*key)); next != dictionary.end())
                ++next;
        }
        return next == dictionary.end() ? nullptr : &next->first;
    }
    // The nullptr is where the list of bits has SetBit; values in a map have addresses and need
    // none.
    static constexpr Items items{Count, Find, Add, nullptr, &KindOf<Key>(), Remove, Next};
    static constexpr Kind kind{.code = Kind::Code::Dictionary,
                               .size = sizeof(T),
                               .copy = Copy,
                               .make = MakeValue<T>,
                               .element = &KindOf<typename T::mapped_type>(),
                               .assign = AssignValue<T>,
                               .items = &items,
                               .share = ShareValue<T>};
};

}  // namespace detail

// Runs the vector kind's functions on a Quaternion's storage, so the layouts must agree.
template <>
struct KindFor<Quaternion> {
    static constexpr const Kind& kind = kVector4Kind;
};
template <class T>
struct KindFor<std::vector<T>> : detail::ListKind<T> {};
// Having a mapped_type is what tells a map from a set or a list.
template <class T>
    requires requires { typename T::mapped_type; }
struct KindFor<T> : detail::DictionaryKind<T> {};

// The fallback for shared pointers: the two constrained versions below win where they apply. A T
// that met both constraints would be ambiguous, so a Record class must not get a KindFor of its
// own.
template <class T>
struct KindFor<std::shared_ptr<T>> : detail::PlainPointerKind<T> {};
template <class T>
    requires std::is_base_of_v<Record, T>
struct KindFor<std::shared_ptr<T>> : detail::RecordKind<T> {};
template <class T>
    requires requires { KindFor<T>::kind; }
struct KindFor<std::shared_ptr<T>> : detail::SharedKind<T> {};

}  // namespace engine
