#pragma once

#include <cstdint>
#include <filesystem>
#include <span>

namespace engine {

/// Writes a file beside the old one and renames it over it, so that `path` always holds the one or
/// the other whole. Makes missing folders. Throws FileError. Any thread.
void SaveFile(const std::filesystem::path& path, std::span<const std::uint8_t> bytes);

}  // namespace engine
