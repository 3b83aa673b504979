#pragma once

#include <atomic>
#include <filesystem>
#include <memory>
#include <optional>
#include <span>

#include "engine/sound/Decode.h"

namespace engine {

/// A sound or video file that is being read. One thread at a time.
class MediaFile {
public:
    /// Null where it can't be opened.
    static std::unique_ptr<MediaFile> Open(const std::filesystem::path& path);
    /// The bytes must outlive it.
    static std::unique_ptr<MediaFile> Open(std::span<const std::uint8_t> bytes);
    virtual ~MediaFile() = default;

    /// As its head tells; else 0.
    virtual double Seconds() const = 0;

    /// What is left of its sound, in one or two channels. Gives up when `isGivenUp` rises, as do pictures.
    virtual Pcm ReadSound(const std::atomic<bool>& isGivenUp) = 0;

    /// Goes on with the pictures. False where there are none that can be read.
    virtual bool ChoosePictures() = 0;
    struct Picture {
        double time = 0;
        int width = 0, height = 0;
        std::vector<std::uint8_t> pixels;  ///< 4 bytes each, the lowest row first; none where it can't be shown
    };
    /// None at the end. Damaged ones are passed over.
    virtual std::optional<Picture> ReadPicture(const std::atomic<bool>& isGivenUp) = 0;
    virtual void Rewind() = 0;
};

}  // namespace engine
