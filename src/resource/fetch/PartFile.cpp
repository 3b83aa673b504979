/*
 * Appends bytes to a file on disk and keeps its length and MD5 sum in step, so that a broken-off
 * transfer can go on later. The constructor reads what an earlier run left, since the sum has to
 * cover it too. Write() then adds to it, Restart() begins anew, and Finish() renames the file into
 * place.
 */
#include "resource/fetch/PartFile.h"

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <filesystem>
#include <utility>
#include <vector>

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include "engine/log/Error.h"

namespace resource {
namespace {

[[noreturn]] void Fail(const char* what, const std::string& path) {
    throw engine::FileError(std::string("can't ") + what + " " + path + ": " + std::strerror(errno));
}

}  // namespace

PartFile::PartFile(std::string path) : path_(std::move(path)) {
    std::error_code error;
    if (auto folder = std::filesystem::path(path_).parent_path(); !folder.empty())
        std::filesystem::create_directories(folder, error);
    file_ = open(path_.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0644);
    if (file_ < 0) Fail("create", path_);
    futimens(file_, nullptr);  // somebody is at it: no leftover any more
    std::vector<std::uint8_t> buffer(256 * 1024);
    while (ssize_t got = pread(file_, buffer.data(), buffer.size(), length_)) {
        if (got < 0) {
            close(file_);
            Fail("read", path_);
        }
        sum_.Add({buffer.data(), static_cast<std::size_t>(got)});
        length_ += got;
    }
}

// A part with bytes stays for a later run; an empty one holds nothing to go on with and is
// removed.
PartFile::~PartFile() {
    close(file_);
    if (length_ == 0) unlink(path_.c_str());
}

bool PartFile::Write(std::int64_t position, std::span<const std::uint8_t> bytes) {
    // Bytes that overlap are compared, not written: with a length of 100, 50 bytes from 80 on have
    // 20 compared and 30 appended.
    if (position < length_) {
        std::vector<std::uint8_t> there(std::min(bytes.size(), static_cast<std::size_t>(length_ - position)));
        if (pread(file_, there.data(), there.size(), position) != static_cast<ssize_t>(there.size()))
            Fail("read", path_);
        if (!std::equal(there.begin(), there.end(), bytes.begin())) return false;
        bytes = bytes.subspan(there.size());
    }
    sum_.Add(bytes);
    while (!bytes.empty()) {
        // pwrite may take fewer bytes than offered, so the loop goes on with the rest.
        const ssize_t put = pwrite(file_, bytes.data(), bytes.size(), length_);
        if (put < 0 && errno == EINTR) continue;
        if (put <= 0) Fail("write", path_);
        length_ += put;
        bytes = bytes.subspan(static_cast<std::size_t>(put));
    }
    return true;
}

void PartFile::Restart() {
    if (ftruncate(file_, 0) != 0) Fail("empty", path_);
    length_ = 0;
    sum_ = {};
}

std::string PartFile::Finish(const std::string& place) {
    // The data has to be on disk before the rename, or a crash could leave the final name on an
    // incomplete file.
    if (fsync(file_) != 0 || rename(path_.c_str(), place.c_str()) != 0) Fail("finish", path_);
    return sum_.Text();
}

}  // namespace resource
