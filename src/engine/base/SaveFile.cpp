/*
 * Writes the bytes to a numbered neighbour and renames it over the target only after the stream
 * has closed without error.
 */
#include "engine/base/SaveFile.h"

#include <atomic>
#include <fstream>
#include <string>

#include "engine/base/Error.h"

namespace engine {

void SaveFile(const std::filesystem::path& path, std::span<const std::uint8_t> bytes) {
    static std::atomic<unsigned> count = 0;
    std::error_code error;
    if (path.has_parent_path()) std::filesystem::create_directories(path.parent_path(), error);
    std::filesystem::path fresh = path;
    fresh += "." + std::to_string(++count) + ".tmp";
    std::ofstream file(fresh, std::ios::binary);
    file.write(reinterpret_cast<const char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
    file.close();
    // One test covers opening, writing and closing, since a failure in any of them stays set in
    // the stream.
    if (file) {
        std::filesystem::rename(fresh, path, error);
        if (!error) return;
    }
    std::filesystem::remove(fresh, error);
    throw FileError("can't write " + path.string());
}

}  // namespace engine
