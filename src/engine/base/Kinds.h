/*
 * Supplies the copy, set and get functions for shared records and lists, and maps enumerations and
 * quaternions to kinds that exist already. KindOf falls back to the KindFor specializations at the
 * end for types it doesn't name itself. Lists pass each element on to the element's own kind, so
 * nested types such as a list of lists work by recursion.
 */
#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Type.h"
#include "engine/base/Value.h"

/// The kinds that cost more to compile. Include this in the .cpp that describes fields or methods
/// with lists, shared records, enumerations or quaternions.
namespace engine {

namespace detail {

std::shared_ptr<Record> CopyRecord(const std::shared_ptr<Record>& from, const CloneMap&);

template <class T>
std::shared_ptr<void> MakeValue() {
    // The shared_ptr<void> still destroys the value as a T, because make_shared fixed the deleter.
    return std::make_shared<T>();
}

template <class T>
struct RecordKind {
    using Pointer = std::shared_ptr<T>;
    static void Copy(const Kind&, void* to, const void* from, const CloneMap& map) {
        *static_cast<Pointer*>(to) = std::static_pointer_cast<T>(CopyRecord(*static_cast<const Pointer*>(from), map));
    }
    static bool Set(const Kind&, void* to, const Value& value) {
        std::shared_ptr<Record> record = value.AsRecord();
        // Besides None, only a record of class T or one derived from it passes. That check is what
        // makes the static cast below valid.
        if (!value.IsNone() && !(record && record->GetType().Is(TypeOf<T>()))) return false;
        *static_cast<Pointer*>(to) = std::static_pointer_cast<T>(record);
        return true;
    }
    static Value Get(const Kind&, const void* from) { return Value(*static_cast<const Pointer*>(from)); }
    // The class is given as a function, so it is looked up when needed and not while this constant
    // is built.
    static constexpr Kind kind{Kind::Code::Record, sizeof(Pointer), Copy, Set, Get, MakeValue<Pointer>, nullptr,
                               &TypeOf<T>};
};

template <class T>
struct ListKind {
    using List = std::vector<T>;
    static void Copy(const Kind& kind, void* to, const void* from, const CloneMap& map) {
        List& target = *static_cast<List*>(to);
        const List& source = *static_cast<const List*>(from);
        // Numbers and strings hold no references, so they can be copied whole. Other elements go
        // through their kind with the map, which lets references inside the copied subtree be
        // re-pointed.
        if constexpr (std::is_arithmetic_v<T> || std::is_same_v<T, std::string>) {
            target = source;
        } else {
            target.resize(source.size());
            for (std::size_t i = 0; i < source.size(); ++i) kind.element->copy(*kind.element, &target[i], &source[i], map);
        }
    }
    static bool Set(const Kind& kind, void* to, const Value& value) {
        if (!value.IsList() && !value.IsNone()) return false;
        // Filled aside and moved in only at the end: if the third of five items doesn't fit, the
        // target keeps its old content.
        List list;
        list.reserve(value.AsList().size());
        for (const Value& item : value.AsList()) {
            T element{};
            if (!kind.element->set(*kind.element, &element, item)) return false;
            list.push_back(std::move(element));
        }
        *static_cast<List*>(to) = std::move(list);
        return true;
    }
    static Value Get(const Kind& kind, const void* from) {
        Value::List list;
        for (const T& element : *static_cast<const List*>(from)) {
            T copy = element;  // also where elements are bits
            list.push_back(kind.element->get(*kind.element, &copy));
        }
        return list;
    }
    static constexpr Kind kind{Kind::Code::List, sizeof(List), Copy, Set, Get, MakeValue<List>, &KindOf<T>(), nullptr};
};

}  // namespace detail

template <class T>
    requires std::is_enum_v<T>
struct KindFor<T> {
    // An enumeration travels as its underlying integer; one based on std::uint8_t uses kUInt8Kind.
    static constexpr const Kind& kind = KindOf<std::underlying_type_t<T>>();
};
template <>
struct KindFor<Quaternion> {
    // Shares the kind of Vector4, so a quaternion has to keep the same layout of four floats.
    static constexpr const Kind& kind = kVector4Kind;
};
template <class T>
struct KindFor<std::shared_ptr<T>> : detail::RecordKind<T> {};
template <class T>
struct KindFor<std::vector<T>> : detail::ListKind<T> {};

}  // namespace engine
