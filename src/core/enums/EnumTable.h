#pragma once

#include <cstddef>
#include <optional>
#include <string_view>

#include "core/log/Errors.h"

/// What the conversions of enumerations are made of. Each says for itself what an unknown input gives:
///
///     return FindValue(kNames, name).value_or(CsvKind::eCoreEnd);
///     return OrRaise(InRange(value, WaitResult::eSF_Error, WaitResult::eSF_Ok));
namespace core {

template <class E>
struct EnumName {
    E value;
    std::string_view name;
};

template <class E, std::size_t N>
constexpr std::optional<E> FindValue(const EnumName<E> (&table)[N], std::string_view name) {
    for (const EnumName<E>& row : table)
        if (row.name == name) return row.value;
    return std::nullopt;
}

template <class E, std::size_t N>
constexpr std::optional<std::string_view> FindName(const EnumName<E> (&table)[N], E value) {
    for (const EnumName<E>& row : table)
        if (row.value == value) return row.name;
    return std::nullopt;
}

template <class E>
constexpr std::optional<E> InRange(int value, E first, E last) {
    if (value < static_cast<int>(first) || value > static_cast<int>(last)) return std::nullopt;
    return static_cast<E>(value);
}

template <class T>
constexpr T OrRaise(std::optional<T> found) {
    if (!found) throw OutOfRangeError();
    return *found;
}

}  // namespace core
