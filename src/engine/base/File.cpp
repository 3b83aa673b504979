/*
 * Reads whole files into memory, replaces files by way of a temporary neighbour, and checks
 * relative paths by their text alone. Both readers share one template, and both writers end in the
 * byte version. Descriptors close themselves on every way out, exceptions included.
 */
#include "engine/base/File.h"

#include <fcntl.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <cstring>
#include <utility>

#include "engine/base/Error.h"

namespace engine::File {
namespace {

class Descriptor {
public:
    explicit Descriptor(int number) : number_(number) {}
    Descriptor(const Descriptor&) = delete;
    ~Descriptor() { Close(); }
    int Get() const { return number_; }
    bool Close() {
        // The number is given up before closing, so the destructor doesn't close it again after an
        // explicit Close.
        int number = std::exchange(number_, -1);
        return number < 0 || close(number) == 0;
    }

private:
    int number_;
};

// Takes the reason from errno, so nothing that may change errno should run between the failed call
// and this.
[[noreturn]] void Fail(const char* what, const std::filesystem::path& path) {
    throw FileError(std::string("can't ") + what + " " + path.string() + ": " + std::strerror(errno));
}

template <class Content>
Content Read(const std::filesystem::path& path) {
    Descriptor file(open(path.c_str(), O_RDONLY | O_CLOEXEC));
    if (file.Get() < 0) Fail("open", path);
    Content content;
    std::error_code none;
    // Only a hint for the buffer. A file of 10000 bytes is read into a buffer of just that size;
    // where the size is unknown or 0, the buffer grows by 4096 until read returns 0.
    std::uintmax_t expected = std::filesystem::file_size(path, none);
    if (none) expected = 0;
    std::size_t length = 0;
    for (;;) {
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

std::vector<std::uint8_t> ReadBytes(const std::filesystem::path& path) { return Read<std::vector<std::uint8_t>>(path); }
std::string ReadText(const std::filesystem::path& path) { return Read<std::string>(path); }

void Write(const std::filesystem::path& path, std::span<const std::uint8_t> bytes) {
    static std::atomic<unsigned> s_count = 0;
    if (path.has_parent_path()) {
        std::error_code error;
        std::filesystem::create_directories(path.parent_path(), error);
    }
    std::filesystem::path beside = path;
    // The process id and the counter keep writers in other processes and threads apart. Staying in
    // the same folder lets rename replace the target in one step.
    beside += "." + std::to_string(getpid()) + "-" + std::to_string(++s_count) + ".tmp";
    Descriptor file(open(beside.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644));
    if (file.Get() < 0) Fail("create", path);
    const std::uint8_t* from = bytes.data();
    std::size_t left = bytes.size();
    bool good = true;
    while (left > 0 && good) {
        ssize_t put = write(file.Get(), from, left);
        if (put < 0 && errno == EINTR) continue;
        good = put > 0;
        if (!good) break;
        // write may take only a part: of 10000 bytes it may accept 4096, and the loop goes on with
        // the other 5904.
        from += put;
        left -= static_cast<std::size_t>(put);
    }
    // The order matters: the content is flushed to disk and closed before the rename gives it the
    // final name.
    if (!good || fsync(file.Get()) != 0 || !file.Close() || rename(beside.c_str(), path.c_str()) != 0) {
        // unlink may overwrite errno, and Fail still needs the first reason.
        int reason = errno;
        unlink(beside.c_str());
        errno = reason;
        Fail("write", path);
    }
}

void Write(const std::filesystem::path& path, std::string_view text) {
    Write(path, std::span(reinterpret_cast<const std::uint8_t*>(text.data()), text.size()));
}

bool StaysInside(std::string_view path) {
    if (path.empty() || path.find('\0') != std::string_view::npos) return false;
    if (path.find(':') != std::string_view::npos || path[0] == '/' || path[0] == '\\') return false;
    while (!path.empty()) {
        std::size_t end = path.find_first_of("/\\");
        // Compares whole parts: "a/../b" fails at its second part, while "a..b" passes.
        if (path.substr(0, end) == "..") return false;
        if (end == std::string_view::npos) break;
        path.remove_prefix(end + 1);
    }
    return true;
}

}  // namespace engine::File
