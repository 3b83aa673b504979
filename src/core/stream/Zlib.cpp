/*
 * Compresses and decompresses with zlib, piece by piece through an adapter or a whole buffer at
 * once. Reading pulls: Read gets bytes through TakeInput, and Run turns them into output. Writing
 * pushes: Write hands bytes to WriteOut, which empties zlib into the other stream, and Finish has
 * to come last. Start fixes the direction at the first call. The buffer helpers go through
 * ReadAllBytes, which reads from memory until nothing more comes.
 */
#include "core/stream/Zlib.h"

#include <algorithm>

#include <zlib.h>

#include "engine/log/Log.h"

namespace core {

namespace {

// zlib counts input and output in 32-bit fields, so longer spans are handed over in runs of at
// most 1 GiB.
constexpr std::size_t kWorkingSize = 16384, kLargestRun = 1u << 30;
/// A few hundred kilobytes can hold more than this, and nothing good is so large.
constexpr std::size_t kLargestResult = 256u << 20;

Bytes ReadAllBytes(std::span<const std::uint8_t> bytes, CompressionMode mode, int level, ZlibStreamFlavor flavor,
                   bool* isWhole = nullptr) {
    ZlibBaseStreamNew adapter(bytes, mode, level, flavor);
    Bytes result;
    std::size_t size = 0, count;
    do {
        // Grows only when full, so that Read never gets an empty span, whose 0 would look like the
        // end. For 100 input bytes there is room for 1124 at first, then for 2248.
        if (size == result.size()) result.resize(std::max(size * 2, bytes.size() + 1024));
        count = adapter.Read(std::span(result).subspan(size));
        size += count;
        if (mode == CompressionMode::Decompress && size > kLargestResult)
            throw ZlibError("compressed data without an end");
    } while (count > 0);
    result.resize(size);
    if (adapter.IsIncomplete()) engine::Log::Warning("compressed data is cut off");
    if (isWhole) *isWhole = !adapter.IsIncomplete();
    return result;
}

}  // namespace

ZlibBaseStreamNew::ZlibBaseStreamNew(std::streambuf& stream, CompressionMode mode, int level, ZlibStreamFlavor flavor)
    : stream_(&stream), compressionMode_(mode), level_(level), flavor_(flavor) {}
ZlibBaseStreamNew::ZlibBaseStreamNew(std::span<const std::uint8_t> bytes, CompressionMode mode, int level,
                                     ZlibStreamFlavor flavor)
    : memory_(bytes), compressionMode_(mode), level_(level), flavor_(flavor) {}

ZlibBaseStreamNew::~ZlibBaseStreamNew() {
    // Null unless Start succeeded. Only zlib's own memory is released here; a writer that skipped
    // Finish leaves its output without an end.
    if (!z_) return;
    compressionMode_ == CompressionMode::Compress ? deflateEnd(z_.get()) : inflateEnd(z_.get());
}

void ZlibBaseStreamNew::Start(StreamMode mode) {
    if (streamMode_ == mode) return;
    if (streamMode_ != StreamMode::Undefined)
        throw ZlibError(mode == StreamMode::Reader ? "Cannot Read after Writing." : "Cannot Write after Reading.");
    if (mode == StreamMode::Writer && !stream_) throw ZlibError("Bytes in memory can only be read.");
    if (mode == StreamMode::Reader && flavor_ == ZlibStreamFlavor::GZIP) throw ZlibError("The GZIP is not support.");
    // Kept local until zlib has started: after a failure the direction is still undecided and the
    // destructor has nothing to end.
    auto z = std::make_unique<z_stream_s>();
    // A negative window size tells zlib to leave out the header and check value.
    int windowBits = flavor_ == ZlibStreamFlavor::ZLIB ? MAX_WBITS : -MAX_WBITS;
    int code = compressionMode_ == CompressionMode::Compress
                   ? deflateInit2(z.get(), level_, Z_DEFLATED, windowBits, MAX_MEM_LEVEL - 1, Z_DEFAULT_STRATEGY)
                   : inflateInit2(z.get(), windowBits);
    if (code != Z_OK) throw ZlibError("zlib can't start");
    z_ = std::move(z);
    if (stream_) workingBuffer_.resize(kWorkingSize);
    streamMode_ = mode;
}

void ZlibBaseStreamNew::TakeInput() {
    std::span<const std::uint8_t> next = memory_.first(std::min(memory_.size(), kLargestRun));
    if (stream_) {
        std::streamsize count = stream_->sgetn(reinterpret_cast<char*>(workingBuffer_.data()), kWorkingSize);
        next = std::span(workingBuffer_).first(static_cast<std::size_t>(count));
    } else {
        // Moves on at once, while next_in still points into the borrowed bytes, which must stay
        // alive until they are used up.
        memory_ = memory_.subspan(next.size());
    }
    z_->next_in = const_cast<Bytef*>(next.data());
    z_->avail_in = static_cast<uInt>(next.size());
    // An empty piece is the only sign of the end, so it is noticed one call after the last bytes.
    noMoreInput_ = next.empty();
}

/// Z_BUF_ERROR, which says that nothing could be done, is left to the caller.
int ZlibBaseStreamNew::Run(int flush) {
    bool isCompressing = compressionMode_ == CompressionMode::Compress;
    int code = isCompressing ? deflate(z_.get(), flush) : inflate(z_.get(), Z_NO_FLUSH);
    if (code == Z_STREAM_END) isEnded_ = true;
    if (code != Z_OK && code != Z_STREAM_END && code != Z_BUF_ERROR)
        throw ZlibError(std::string(isCompressing ? "de" : "in") + "flating:  rc=" + std::to_string(code) +
                        "  msg=" + (z_->msg ? z_->msg : ""));
    return code;
}

std::size_t ZlibBaseStreamNew::Read(std::span<std::uint8_t> buffer) {
    Start(StreamMode::Reader);
    std::size_t size = std::min(buffer.size(), kLargestRun);
    z_->next_out = buffer.data();
    z_->avail_out = static_cast<uInt>(size);
    while (z_->avail_out > 0 && !isEnded_ && !isIncomplete_) {
        // The other stream may be read past the end of the compressed data, as it is taken in
        // pieces of up to 16384 bytes.
        if (z_->avail_in == 0 && !noMoreInput_) TakeInput();
        // Input may be spent while zlib still holds output, so only a call that achieves nothing
        // after the last input means a cut. Empty input to decompress counts as cut off too.
        if (Run(noMoreInput_ ? Z_FINISH : Z_NO_FLUSH) == Z_BUF_ERROR && noMoreInput_) isIncomplete_ = true;
    }
    return size - z_->avail_out;
}

void ZlibBaseStreamNew::WriteOut(int flush) {
    // A full buffer may mean that more is waiting, so zlib is called again. If nothing was, that
    // call gives Z_BUF_ERROR and no bytes, which ends the loop.
    do {
        z_->next_out = workingBuffer_.data();
        z_->avail_out = kWorkingSize;
        Run(flush);
        std::streamsize count = kWorkingSize - z_->avail_out;
        if (stream_->sputn(reinterpret_cast<char*>(workingBuffer_.data()), count) != count)
            throw ZlibError("the stream takes no more");
    } while (z_->avail_out == 0 && !isEnded_);
}

void ZlibBaseStreamNew::Write(std::span<const std::uint8_t> bytes) {
    Start(StreamMode::Writer);
    // Whatever follows the end of the compressed data, or comes after Finish, is dropped silently.
    while (!bytes.empty() && !isEnded_) {
        std::span<const std::uint8_t> run = bytes.first(std::min(bytes.size(), kLargestRun));
        z_->next_in = const_cast<Bytef*>(run.data());
        z_->avail_in = static_cast<uInt>(run.size());
        WriteOut(Z_NO_FLUSH);
        bytes = bytes.subspan(run.size());
    }
}

void ZlibBaseStreamNew::Finish() {
    // Also starts a writer that got no bytes, so that compressing nothing still gives a complete
    // stream.
    Start(StreamMode::Writer);
    if (!isEnded_) WriteOut(Z_FINISH);
}

namespace ZlibUtil {

Bytes CompressBuffer(std::span<const std::uint8_t> bytes) {
    return ReadAllBytes(bytes, CompressionMode::Compress, Z_BEST_COMPRESSION, ZlibStreamFlavor::ZLIB);
}
Bytes DeflateRaw(std::span<const std::uint8_t> bytes) {
    return ReadAllBytes(bytes, CompressionMode::Compress, Z_DEFAULT_COMPRESSION, ZlibStreamFlavor::DEFLATE);
}
Bytes UncompressBytes(std::span<const std::uint8_t> bytes, bool* isWhole) {
    return ReadAllBytes(bytes, CompressionMode::Decompress, 0, ZlibStreamFlavor::ZLIB, isWhole);
}
Bytes InflateRaw(std::span<const std::uint8_t> bytes, bool* isWhole) {
    return ReadAllBytes(bytes, CompressionMode::Decompress, 0, ZlibStreamFlavor::DEFLATE, isWhole);
}

}  // namespace ZlibUtil
}  // namespace core
