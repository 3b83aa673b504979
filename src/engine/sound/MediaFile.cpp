/*
 * Opens sound and film files, from a path or from bytes in memory, through a function that the
 * "codecs" module provides.
 */
#include "engine/sound/MediaFile.h"

#include "engine/files/Module.h"
#include "engine/objects/Guard.h"

namespace engine {
namespace {

std::unique_ptr<MediaFile> OpenMedia(const char* path, std::span<const std::uint8_t> bytes) {
    std::unique_ptr<MediaFile> file;
    Guard("a sound or film", [&] {
        const auto open = Module::Find<MediaFile*(const char*, std::span<const std::uint8_t>)>("codecs", "OpenMedia");
        file.reset(open(path, bytes));
    });
    return file;
}

}  // namespace

std::unique_ptr<MediaFile> MediaFile::Open(const std::filesystem::path& path) {
    return OpenMedia(path.c_str(), {});
}
std::unique_ptr<MediaFile> MediaFile::Open(std::span<const std::uint8_t> bytes) {
    return OpenMedia(nullptr, bytes);
}

// The flag made from `false` never rises, so the sound is read to its end. An empty Pcm stands for
// a file that couldn't be opened.
Pcm DecodeSound(std::span<const std::uint8_t> bytes) {
    const auto file = MediaFile::Open(bytes);
    return file ? file->ReadSound(false) : Pcm();
}

}  // namespace engine
