#pragma once

#include <cstdint>
#include <filesystem>
#include <span>
#include <string>
#include <string_view>
#include <vector>

/// What every floor needs of the disk. Paths are UTF-8. All of it may be called on any thread.
namespace engine::File {

/// Throws FileError where the file can't be read.
std::vector<std::uint8_t> ReadBytes(const std::filesystem::path& path);
std::string ReadText(const std::filesystem::path& path);

/// Replaces the file whole or not at all: writes beside it, then renames. Makes missing folders.
/// Throws FileError and leaves what was there.
void Write(const std::filesystem::path& path, std::span<const std::uint8_t> bytes);
void Write(const std::filesystem::path& path, std::string_view text);
void Copy(const std::filesystem::path& from, const std::filesystem::path& to);

/// The same for a file that comes piece by piece: it takes its place with Finish, and without that it
/// leaves no trace.
class Writer {
public:
    explicit Writer(std::filesystem::path path);
    Writer(const Writer&) = delete;
    ~Writer();
    void Write(std::span<const std::uint8_t> bytes);
    /// Without `waitForDisk` a power cut may still take the content: for one of many files, before Flush.
    void Finish(bool waitForDisk = true);

private:
    std::filesystem::path path_, beside_;  ///< written to `beside_`, which is empty once it is done
    int file_;
};

/// Waits until everything that was written is on the disk that holds `path`. Much faster than waiting for
/// each of many files.
void Flush(const std::filesystem::path& path);

/// True for a relative path that stays in the folder it is joined to: no "..", no drive, no leading
/// slash or backslash. Names from packs, lists and servers must pass before they are used.
bool StaysInside(std::string_view relativePath);

}  // namespace engine::File
