#include "script/state/Lz4Codec.h"

#include <lz4.h>
#include <lz4hc.h>

namespace script::Lz4Codec {

namespace {

constexpr std::size_t kHeadSize = 8;
constexpr std::uint64_t kHighestRatio = 255;  // a byte of a block stands for no more

void PutSize(std::uint8_t* to, std::uint32_t size) {
    for (int i = 0; i < 4; ++i) to[i] = static_cast<std::uint8_t>(size >> (8 * i));
}
std::uint32_t GetSize(const std::uint8_t* from) {
    std::uint32_t size = 0;
    for (int i = 0; i < 4; ++i) size |= std::uint32_t{from[i]} << (8 * i);
    return size;
}
char* Chars(std::uint8_t* bytes) {
    return reinterpret_cast<char*>(bytes);
}
const char* Chars(const std::uint8_t* bytes) {
    return reinterpret_cast<const char*>(bytes);
}

}  // namespace

std::optional<core::Bytes> Compress(std::span<const std::uint8_t> bytes, int level) {
    if (bytes.empty() || bytes.size() > LZ4_MAX_INPUT_SIZE) return std::nullopt;
    const int length = static_cast<int>(bytes.size()), bound = LZ4_compressBound(length);
    core::Bytes packed(kHeadSize + static_cast<std::size_t>(bound));
    char* block = Chars(packed.data() + kHeadSize);
    const int size = level > 0 ? LZ4_compress_HC(Chars(bytes.data()), block, length, bound, level)
                               : LZ4_compress_default(Chars(bytes.data()), block, length, bound);
    if (size <= 0) return std::nullopt;
    PutSize(packed.data(), static_cast<std::uint32_t>(length));
    PutSize(packed.data() + 4, static_cast<std::uint32_t>(size));
    packed.resize(kHeadSize + static_cast<std::size_t>(size));
    return packed;
}

std::optional<core::Bytes> Decompress(std::span<const std::uint8_t> bytes) {
    if (bytes.size() <= kHeadSize) return std::nullopt;
    const std::uint32_t length = GetSize(bytes.data()), size = GetSize(bytes.data() + 4);
    if (size > bytes.size() - kHeadSize || length > LZ4_MAX_INPUT_SIZE || length > size * kHighestRatio)
        return std::nullopt;
    core::Bytes unpacked(length);
    const int got = LZ4_decompress_safe(Chars(bytes.data() + kHeadSize), Chars(unpacked.data()), static_cast<int>(size),
                                        static_cast<int>(length));
    if (got != static_cast<int>(length)) return std::nullopt;
    return unpacked;
}

}  // namespace script::Lz4Codec
