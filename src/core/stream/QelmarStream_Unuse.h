#pragma once

#include "core/stream/QelmarStream.h"

namespace core {

/// The earlier form of the stream, with the same layouts. It knows only bare deflate data, which it
/// packs and unpacks in write streams, and its read streams can't seek.
class QelmarStream_Unuse : public QelmarStream {
public:
    using QelmarStream::QelmarStream;

    void Seek(std::size_t position);
    /// Fills the whole buffer and gives the position after it.
    int Read(std::span<std::uint8_t> buffer);
    void Compress() { QelmarStream::Compress("deflate"); }
    bool Uncompress();
    void CompressZlib() = delete;
    bool UncompressZlib() = delete;
    bool SaveTo(const std::string& path, bool skip = false) const { return skip || Save(path, "QelmarStream_Unuse"); }
    /// Leaves the content as it is.
    void SaveCompressedTo(const std::string& path) const;
};

}  // namespace core
