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

/// True for a relative path that stays in the folder it is joined to: no "..", no drive, no leading
/// slash or backslash. Names from packs, lists and servers must pass before they are used.
bool StaysInside(std::string_view relativePath);

}  // namespace engine::File
