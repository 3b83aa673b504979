/*
 * Reads, writes and copies whole files through POSIX calls and reports failures as FileError.
 * Writing goes through Writer: it fills a temporary file beside the target, and Finish renames
 * that over the target, so a reader sees the old content or the new. Reads and writes that a
 * signal interrupts are repeated. StaysInside looks just at the text of a path, not at the disk.
 */
#include "engine/files/File.h"

#include <atomic>
#include <cerrno>
#include <cstring>
#include <utility>

#include <fcntl.h>
#include <unistd.h>

#include "engine/log/Error.h"

namespace engine::File {
namespace {

// Closes the file when it goes out of scope, also when Fail throws. A negative number is a failed
// open and isn't closed.
class Descriptor {
public:
    explicit Descriptor(int number) : number_(number) {}
    Descriptor(const Descriptor&) = delete;
    ~Descriptor() {
        if (number_ >= 0) close(number_);
    }
    int Get() const { return number_; }

private:
    int number_;
};

// Takes the reason from errno, so it must follow the failed call directly.
[[noreturn]] void Fail(const char* what, const std::filesystem::path& path) {
    throw FileError(std::string("can't ") + what + " " + path.string() + ": " + std::strerror(errno));
}

template <class Content>
Content Read(const std::filesystem::path& path) {
    Descriptor file(open(path.c_str(), O_RDONLY | O_CLOEXEC));
    if (file.Get() < 0) Fail("open", path);
    Content content;
    std::error_code none;
    std::uintmax_t expected = std::filesystem::file_size(path, none);
    if (none) expected = 0;
    std::size_t length = 0;
    for (;;) {
        // Grows just when full, so read is never asked for 0 bytes, whose answer would look like
        // the end. With 10000 bytes expected one step makes the room; where the size is unknown or
        // 0 it grows by 4096 at a time.
        if (length == content.size()) content.resize(length + (length < expected ? expected - length : 4096));
        ssize_t got = read(file.Get(), content.data() + length, content.size() - length);
        if (got < 0 && errno == EINTR) continue;
        if (got < 0) Fail("read", path);
        if (got == 0) break;
        length += static_cast<std::size_t>(got);
        if (length == expected) break;
    }
    content.resize(length);
    return content;
}

}  // namespace

std::vector<std::uint8_t> ReadBytes(const std::filesystem::path& path) {
    return Read<std::vector<std::uint8_t>>(path);
}
std::string ReadText(const std::filesystem::path& path) {
    return Read<std::string>(path);
}

Writer::Writer(std::filesystem::path path) : path_(std::move(path)), beside_(path_) {
    static std::atomic<unsigned> s_count = 0;
    if (path_.has_parent_path()) {
        std::error_code error;
        std::filesystem::create_directories(path_.parent_path(), error);
    }
    // For "a.txt" in process 812 the first Writer fills "a.txt.812-1.tmp". The same folder keeps
    // the rename on one file system, and the count keeps two threads apart.
    beside_ += "." + std::to_string(getpid()) + "-" + std::to_string(++s_count) + ".tmp";
    file_ = open(beside_.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
    if (file_ < 0) Fail("create", path_);
}

Writer::~Writer() {
    if (file_ >= 0) close(file_);
    if (!beside_.empty()) unlink(beside_.c_str());
}

void Writer::Write(std::span<const std::uint8_t> bytes) {
    while (!bytes.empty()) {
        ssize_t put = write(file_, bytes.data(), bytes.size());
        if (put < 0 && errno == EINTR) continue;
        if (put <= 0) Fail("write", path_);
        bytes = bytes.subspan(static_cast<std::size_t>(put));
    }
}

void Writer::Finish(bool waitForDisk) {
    // The content reaches the disk before the name does, or a power cut could leave the new name
    // with nothing in it. The exchange keeps the destructor from closing twice; on failure beside_
    // stays set and the destructor deletes that file.
    if ((waitForDisk && fsync(file_) != 0) || close(std::exchange(file_, -1)) != 0 ||
        rename(beside_.c_str(), path_.c_str()) != 0)
        Fail("write", path_);
    beside_.clear();
}

void Write(const std::filesystem::path& path, std::span<const std::uint8_t> bytes) {
    Writer writer(path);
    writer.Write(bytes);
    writer.Finish();
}

void Copy(const std::filesystem::path& from, const std::filesystem::path& to) {
    Descriptor source(open(from.c_str(), O_RDONLY | O_CLOEXEC));
    if (source.Get() < 0) Fail("open", from);
    Writer writer(to);
    std::vector<std::uint8_t> buffer(256 * 1024);
    for (;;) {
        ssize_t got = read(source.Get(), buffer.data(), buffer.size());
        if (got < 0 && errno == EINTR) continue;
        if (got < 0) Fail("read", from);
        if (got == 0) break;
        writer.Write({buffer.data(), static_cast<std::size_t>(got)});
    }
    writer.Finish();
}

void Write(const std::filesystem::path& path, std::string_view text) {
    Write(path, std::span(reinterpret_cast<const std::uint8_t*>(text.data()), text.size()));
}

void Flush(const std::filesystem::path& path) {
    // syncfs covers the whole file system, so any file or folder on it will do.
    Descriptor file(open(path.c_str(), O_RDONLY | O_CLOEXEC));
    if (file.Get() < 0 || syncfs(file.Get()) != 0) Fail("flush", path);
}

bool StaysInside(std::string_view path) {
    if (path.empty() || path.find('\0') != std::string_view::npos) return false;
    if (path.find(':') != std::string_view::npos || path[0] == '/' || path[0] == '\\') return false;
    while (!path.empty()) {
        std::size_t end = path.find_first_of("/\\");
        // Compares whole parts: "a..b/c" passes, "a/../b" doesn't, though it would lead back
        // inside.
        if (path.substr(0, end) == "..") return false;
        if (end == std::string_view::npos) break;
        path.remove_prefix(end + 1);
    }
    return true;
}

}  // namespace engine::File
