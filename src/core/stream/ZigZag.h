#pragma once

#include <cstdint>

/// Signed numbers with the sign in the lowest bit, so that small negative ones stay short as varints: 0, -1, 1, -2
/// become 0, 1, 2, 3.
namespace core::ZigZag {

constexpr std::uint32_t ZigZag32(std::int32_t value) {
    return static_cast<std::uint32_t>(value) << 1 ^ static_cast<std::uint32_t>(value >> 31);
}
constexpr std::uint64_t ZigZag64(std::int64_t value) {
    return static_cast<std::uint64_t>(value) << 1 ^ static_cast<std::uint64_t>(value >> 63);
}
constexpr std::int32_t ZigZagDecode32(std::uint32_t folded) {
    return static_cast<std::int32_t>(folded >> 1 ^ (0 - (folded & 1)));
}
constexpr std::int64_t ZigZagDecode64(std::uint64_t folded) {
    return static_cast<std::int64_t>(folded >> 1 ^ (0 - (folded & 1)));
}

}  // namespace core::ZigZag
