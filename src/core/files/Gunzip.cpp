/*
 * Inflates gzip data in memory, giving zlib a larger buffer on each round until it reports the
 * end; the text form adds just the case of empty input.
 */
#include "core/files/Gunzip.h"

#include <algorithm>
#include <memory>
#include <new>

#include <zlib.h>

#include "engine/log/Error.h"

namespace core {

Bytes ZipUtil::Gunzip(std::span<const std::uint8_t> bytes) {
    constexpr std::size_t kLongest = 32 << 20;  // servers send it, and a megabyte can hold a thousand
    z_stream z = {};
    if (inflateInit2(&z, MAX_WBITS + 16) != Z_OK) throw std::bad_alloc();
    std::unique_ptr<z_stream, decltype(&inflateEnd)> ending(&z, inflateEnd);
    z.next_in = const_cast<Bytef*>(bytes.data());
    z.avail_in = static_cast<uInt>(bytes.size());
    Bytes result;
    int code = Z_OK;
    while (code == Z_OK) {
        // The buffer doubles from 4096 bytes. Exactly 32 MiB still passes and becomes 64 MiB, so
        // the throw comes when that is full too.
        if (result.size() > kLongest) throw engine::DataError("gzip data without an end");
        result.resize(std::max<std::size_t>(result.size() * 2, 4096));
        z.next_out = result.data() + z.total_out;
        z.avail_out = static_cast<uInt>(result.size() - z.total_out);
        code = inflate(&z, Z_NO_FLUSH);
    }
    // Data cut short ends up here: with no input left, inflate stops making progress and returns
    // Z_BUF_ERROR.
    if (code != Z_STREAM_END) throw engine::DataError("broken gzip data");
    result.resize(z.total_out);
    return result;
}

std::string ZipUtil::GunzipToString(std::span<const std::uint8_t> bytes) {
    if (bytes.empty()) return "";
    const Bytes text = Gunzip(bytes);
    return {text.begin(), text.end()};
}

}  // namespace core
