#pragma once

#include <memory>
#include <span>
#include <streambuf>

#include "core/stream/Bytes.h"
#include "engine/log/Error.h"

struct z_stream_s;

namespace core {

class ZlibError : public engine::Error {
public:
    using Error::Error;
};

enum class CompressionMode { Compress = 0, Decompress = 1 };
/// With zlib's header and check value, without both, or gzip's, which can't be read.
enum class ZlibStreamFlavor { ZLIB = 1950, DEFLATE = 1951, GZIP = 1952 };

/// Runs the bytes of another stream through zlib, one way for its whole life: the first call decides
/// whether it reads or writes. The other stream is borrowed.
class ZlibBaseStreamNew {
public:
    /// Level -1 is zlib's own choice.
    ZlibBaseStreamNew(std::streambuf& stream, CompressionMode mode, int level = -1,
                      ZlibStreamFlavor flavor = ZlibStreamFlavor::ZLIB);
    /// Reads from bytes in memory, which are borrowed too.
    ZlibBaseStreamNew(std::span<const std::uint8_t> bytes, CompressionMode mode, int level = -1,
                      ZlibStreamFlavor flavor = ZlibStreamFlavor::ZLIB);
    ~ZlibBaseStreamNew();

    /// Fills the buffer unless the data ends first; 0 at its end.
    std::size_t Read(std::span<std::uint8_t> buffer);
    /// True when a read met the end of the other stream before that of the compressed data.
    bool IsIncomplete() const { return isIncomplete_; }

    void Write(std::span<const std::uint8_t> bytes);
    /// Completes what was written.
    void Finish();

private:
    enum class StreamMode { Writer, Reader, Undefined };

    void Start(StreamMode mode);
    void TakeInput();
    int Run(int flush);
    void WriteOut(int flush);

    std::streambuf* stream_ = nullptr;      ///< null where it reads from memory
    std::span<const std::uint8_t> memory_;  ///< what is still to be read
    CompressionMode compressionMode_;
    int level_;
    ZlibStreamFlavor flavor_;
    StreamMode streamMode_ = StreamMode::Undefined;
    std::unique_ptr<z_stream_s> z_;
    Bytes workingBuffer_;
    bool noMoreInput_ = false, isEnded_ = false, isIncomplete_ = false;
};

namespace ZlibUtil {

Bytes CompressBuffer(std::span<const std::uint8_t> bytes);
Bytes DeflateRaw(std::span<const std::uint8_t> bytes);
/// Broken data throws ZlibError. Of data that was cut off comes what precedes the cut; that is logged,
/// and `isWhole` becomes false.
Bytes UncompressBytes(std::span<const std::uint8_t> bytes, bool* isWhole = nullptr);
Bytes InflateRaw(std::span<const std::uint8_t> bytes, bool* isWhole = nullptr);

}  // namespace ZlibUtil
}  // namespace core
