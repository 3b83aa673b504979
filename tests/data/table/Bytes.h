/*
 * Builds byte sequences that tests join with + into whole files, with numbers stored lowest byte
 * first.
 */
#pragma once

#include <initializer_list>
#include <string_view>

#include "core/stream/Bytes.h"

/// Files laid out by hand.
namespace data {

inline core::Bytes operator+(core::Bytes a, const core::Bytes& b) {
    a.insert(a.end(), b.begin(), b.end());
    return a;
}
inline core::Bytes Bytes(std::initializer_list<std::uint8_t> bytes) {
    return bytes;
}
inline core::Bytes Int(std::uint32_t value) {
    return {static_cast<std::uint8_t>(value), static_cast<std::uint8_t>(value >> 8),
            static_cast<std::uint8_t>(value >> 16), static_cast<std::uint8_t>(value >> 24)};
}
/// Behind a 16-bit count.
inline core::Bytes Text(std::string_view text) {
    core::Bytes bytes = Int(static_cast<std::uint32_t>(text.size()));
    // Keeps the low two bytes of the size, so "Map" becomes 3, 0 and its letters. A text must stay
    // below 65536 bytes.
    bytes.resize(2);
    bytes.insert(bytes.end(), text.begin(), text.end());
    return bytes;
}

}  // namespace data
