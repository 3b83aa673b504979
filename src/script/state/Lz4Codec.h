#pragma once

#include <optional>
#include <span>

#include "core/stream/Bytes.h"

/// LZ4 blocks that know their sizes, so that bytes may follow them.
///
/// Two little-endian 32-bit numbers stand in front of the block: its length unpacked and packed. Any thread.
namespace script::Lz4Codec {

/// None for no bytes. Level 0 is fast, 1 to 12 pack harder; reading takes the same time.
std::optional<core::Bytes> Compress(std::span<const std::uint8_t> bytes, int level = 0);
/// None where there is no whole block.
std::optional<core::Bytes> Decompress(std::span<const std::uint8_t> bytes);

}  // namespace script::Lz4Codec
