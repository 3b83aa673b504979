/*
 * Reads fixed and variable-length integers from a span and moves the caller's position past each
 * byte taken, with the bounds checked byte by byte.
 */
#include "net/wire/WireIntCodec.h"

#include "core/log/Errors.h"

namespace net::WireIntCodec {
namespace {

std::uint8_t Next(std::span<const std::uint8_t> bytes, int& position) {
    // The cast turns a negative position into a huge number, so one comparison covers both ends.
    if (static_cast<std::uint32_t>(position) >= bytes.size()) throw core::OutOfRangeError();
    return bytes[static_cast<std::size_t>(position++)];
}

/// `mostBytes` bytes at the most; the last of them counts with all its bits.
std::uint64_t ReadGroups(std::span<const std::uint8_t> bytes, int& position, int mostBytes) {
    std::uint64_t value = 0;
    for (int i = 0;; ++i) {
        std::uint64_t byte = Next(bytes, position);
        // A byte below 0x80 ends the value: 0xAC 0x02 gives 0x2C | 2 << 7 = 300. Of nine bytes,
        // eight bring 7 bits each and the last all 8, which makes 64.
        if (byte < 0x80 || i == mostBytes - 1) return value | byte << 7 * i;
        value |= (byte & 0x7F) << 7 * i;
    }
}

}  // namespace

std::int32_t ReadInt(std::span<const std::uint8_t> bytes, int& position, bool littleEndian) {
    std::uint32_t value = 0;
    for (int i = 0; i < 4; ++i) value |= std::uint32_t{Next(bytes, position)} << 8 * (littleEndian ? i : 3 - i);
    return static_cast<std::int32_t>(value);
}

std::int32_t ReadLongPackedInt32(std::span<const std::uint8_t> bytes, int& position) {
    return ZigZagDecode32(static_cast<std::uint32_t>(ReadGroups(bytes, position, 5)));
}

std::uint64_t ReadVarint64(std::span<const std::uint8_t> bytes, int& position) {
    return ReadGroups(bytes, position, 9);
}

}  // namespace net::WireIntCodec
