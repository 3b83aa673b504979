#pragma once

#include <vector>

#include "engine/objects/Type.h"
#include "engine/objects/Value.h"

namespace engine {

/// The kind of a list of plain structs, which names the structs' members:
///
///     struct KindFor<std::vector<AlphaKey>> : PlainList<AlphaKey, &AlphaKey::time, &AlphaKey::alpha> {};
///
/// Clones copy the list, and stored trees keep it as one row of numbers; scripts can't see into it.
template <class T, auto... members>
struct PlainList {
    using List = std::vector<T>;

    static void Copy(const Kind&, void* to, const void* from, const CloneMap&) {
        *static_cast<List*>(to) = *static_cast<const List*>(from);
    }
    static Value Get(const Kind&, const void* from) {
        Value::List row;
        for (const T& item : *static_cast<const List*>(from)) (row.push_back(Read(item.*members)), ...);
        return row;
    }
    static bool Set(const Kind&, void* to, const Value& value) {
        const Value::List& row = value.AsList();
        if (!(value.IsList() || value.IsNone()) || row.size() % sizeof...(members) != 0) return false;
        List list(row.size() / sizeof...(members));
        std::size_t next = 0;
        for (T& item : list)
            if (!(Write(item.*members, row[next++]) && ...)) return false;
        *static_cast<List*>(to) = std::move(list);
        return true;
    }
    static constexpr Kind kind{Kind::Code::Other, sizeof(List), Copy, Set, Get};

private:
    template <class Member>
    static Value Read(const Member& member) {
        return KindOf<Member>().get(KindOf<Member>(), &member);
    }
    template <class Member>
    static bool Write(Member& member, const Value& value) {
        return KindOf<Member>().set(KindOf<Member>(), &member, value);
    }
};

}  // namespace engine
