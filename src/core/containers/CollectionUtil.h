#pragma once

#include <algorithm>
#include <cstddef>
#include <span>
#include <type_traits>
#include <utility>
#include <vector>

#include "core/containers/BetterList.h"

namespace core {

/// Short forms for maps and lists. `Map` is any of the standard maps.
namespace CollectionUtil {

template <class Map>
bool HasEntries(const Map& map) {
    return !map.empty();
}
template <class Map, class Key, class Value>
bool HasPair(const Map& map, const Key& key, const Value& value) {
    auto found = map.find(key);
    return found != map.end() && found->second == value;
}
/// Adds the pair or replaces the value. Always true.
template <class Map, class Key, class Value>
bool Set(Map& map, Key&& key, Value&& value) {
    map.insert_or_assign(std::forward<Key>(key), std::forward<Value>(value));
    return true;
}
template <class Map, class Key>
void RemoveKey(Map& map, const Key& key) {
    map.erase(key);
}

/// The first equal item, or -1.
template <class T>
int IndexOf(std::span<const T> array, const std::type_identity_t<T>& item) {
    auto found = std::find(array.begin(), array.end(), item);
    return found == array.end() ? -1 : static_cast<int>(found - array.begin());
}
/// Sets these elements to their default. Throws OutOfRangeError outside the array.
template <class T>
void ClearRange(std::span<T> array, std::size_t start, std::size_t count) {
    if (start > array.size() || count > array.size() - start) detail::ThrowOutOfRange();
    std::fill_n(array.begin() + start, count, T());
}

/// Removes the first equal item. False where there is none.
template <class T>
bool RemoveFromList(std::vector<T>& list, const std::type_identity_t<T>& item) {
    auto found = std::find(list.begin(), list.end(), item);
    if (found == list.end()) return false;
    list.erase(found);
    return true;
}
template <class T>
bool RemoveFromBetterList(BetterList<T>& list, const std::type_identity_t<T>& item) {
    return list.Remove(item);
}
/// Throws OutOfRangeError outside a std::vector, and does nothing outside a BetterList.
template <class T>
void RemoveAt(std::vector<T>& list, int index) {
    if (index < 0 || static_cast<std::size_t>(index) >= list.size()) detail::ThrowOutOfRange();
    list.erase(list.begin() + index);
}
template <class T>
void RemoveAt(BetterList<T>& list, int index) {
    list.RemoveAt(index);
}
/// Both return the new count.
template <class T>
int InsertFirst(std::vector<T>& list, std::type_identity_t<T> item) {
    list.insert(list.begin(), std::move(item));
    return static_cast<int>(list.size());
}
template <class T>
int InsertFirstBetter(BetterList<T>& list, std::type_identity_t<T> item) {
    list.Insert(0, std::move(item));
    return list.Count();
}

}  // namespace CollectionUtil

/// Compares and hashes the keys of a map by their number.
template <class Enum>
struct IDictionaryEBoneNameCompare {
    bool operator()(Enum a, Enum b) const { return a == b; }
    std::size_t operator()(Enum key) const { return static_cast<std::size_t>(key); }
};

}  // namespace core
