#pragma once

#include <cstdint>
#include <span>
#include <string>

#include "core/files/Md5Util.h"

namespace resource {

/// A file of which more and more comes, also over several runs of the program.
///
/// It lies beside its place until it is whole. Throws engine::FileError where the disk refuses.
class PartFile {
public:
    /// Goes on with what is there, which takes a while for a large one.
    explicit PartFile(std::string path);
    ~PartFile();
    PartFile(const PartFile&) = delete;

    std::int64_t Length() const { return length_; }
    /// Bytes from `position` on, which isn't beyond the length. False where they differ from what is there: then
    /// it is another file, and nothing is written.
    bool Write(std::int64_t position, std::span<const std::uint8_t> bytes);
    /// Drops what has come.
    void Restart();
    /// Moves the whole file to its place and gives its MD5 sum.
    std::string Finish(const std::string& place);

private:
    std::string path_;
    int file_;
    std::int64_t length_ = 0;
    core::Md5 sum_;
};

}  // namespace resource
