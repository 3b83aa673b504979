#pragma once

#include <fstream>
#include <string>

#include "core/stream/Bytes.h"
#include "engine/bundle/ReadStream.h"

namespace resource {

/// The file of an asset bundle, read as the plain bundle however it is stored.
///
/// A scrambled one begins with two marks, of which one is 0xFF, and the number of further bytes before the
/// bundle. Made on the main thread, which knows the package's key. Throws engine::FileError where there is no
/// file, and engine::DataError for a scrambled one without a key.
class ABFileStream : public engine::ReadStream {
public:
    explicit ABFileStream(const std::string& path);

    bool NeedDecode() const { return ost_ > 0; }

    std::size_t Read(std::span<std::uint8_t> into) override;
    void Seek(std::int64_t position) override;
    std::int64_t Length() override { return length_; }

    /// Writes the plain bundle, also in place of its own file.
    void CopyToFile(const std::string& path);

    /// The same for a file in memory.
    static void Decode(core::Bytes& file, std::span<const std::uint8_t> key);

private:
    std::ifstream file_;
    core::Bytes key_;
    std::int64_t ost_ = 0, length_ = 0, position_ = 0;
};

}  // namespace resource
