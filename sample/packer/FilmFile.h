#pragma once

#include <cstdint>
#include <memory>
#include <span>

#include "core/stream/Bytes.h"

namespace sample {

/// Writes an MP4 file, picture by picture. Throws engine::Error where the machine can't.
class FilmFile {
public:
    static constexpr int kWidth = 848, kHeight = 480, kPerSecond = 15;

    FilmFile();
    ~FilmFile();
    FilmFile(const FilmFile&) = delete;

    /// A part of a picture, whose rows run from above to below and lie `stride` bytes apart, with 4 bytes for a pixel.
    struct View {
        const std::uint8_t* pixels;
        int width, height, stride;
    };
    /// `light` from 0 to 1 darkens it. `caption` says how white its lowest rows are, 0 to 255 for each pixel.
    void AddPicture(const View& view, float light, std::span<const std::uint8_t> caption);
    /// The whole sound, once, behind the pictures: one channel.
    void AddSound(std::span<const float> samples, int rate);
    core::Bytes Finish();

private:
    struct Encoder;
    std::unique_ptr<Encoder> encoder_;
};

}  // namespace sample
