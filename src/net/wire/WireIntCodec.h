#pragma once

#include <cstdint>
#include <span>

/// Reads the integers of the game server's protocol. Each reader moves `position` past what it took;
/// bytes that aren't there are an OutOfRangeError.
///
/// The packed form holds 7 bits a byte, the lowest first, with the top bit set on every byte but the
/// last. Signed values are folded first, so that small negative ones stay short: 0, -1, 1, -2, ...
namespace net::WireIntCodec {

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

/// 4 bytes, not packed.
std::int32_t ReadInt(std::span<const std::uint8_t> bytes, int& position, bool littleEndian);

std::int32_t ReadLongPackedInt32(std::span<const std::uint8_t> bytes, int& position);

/// 1 to 5 bytes; the fifth is the last, whatever its top bit.
inline std::int32_t ReadPackedInt32(std::span<const std::uint8_t> bytes, int& position) {
    auto index = static_cast<std::uint32_t>(position);
    if (index < bytes.size() && bytes[index] < 0x80) [[likely]] {
        ++position;
        return ZigZagDecode32(bytes[index]);
    }
    return ReadLongPackedInt32(bytes, position);
}

/// 1 to 9 bytes, not unfolded. All 8 bits of the ninth count, so it is the last one.
std::uint64_t ReadVarint64(std::span<const std::uint8_t> bytes, int& position);

}  // namespace net::WireIntCodec
