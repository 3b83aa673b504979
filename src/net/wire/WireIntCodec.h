#pragma once

#include <cstdint>
#include <span>

#include "core/stream/ZigZag.h"

/// Reads the integers of the game server's protocol. Each reader moves `position` past what it took;
/// bytes that aren't there are an OutOfRangeError.
///
/// The packed form holds 7 bits a byte, the lowest first, with the top bit set on every byte but the
/// last. Signed values are folded first: core::ZigZag.
namespace net::WireIntCodec {

using namespace core::ZigZag;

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
