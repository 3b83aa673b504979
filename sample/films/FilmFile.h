#pragma once

#include <cstdint>
#include <memory>
#include <span>

#include "core/stream/Bytes.h"
#include "engine/files/Module.h"

namespace sample {

/// Writes an MP4 file, picture by picture. Throws engine::Error where the machine can't.
class FilmFile {
public:
    static constexpr int kWidth = 768, kHeight = 432, kPerSecond = 15;

    static std::unique_ptr<FilmFile> Make() {
        return std::unique_ptr<FilmFile>(engine::Module::Find<FilmFile*()>("films", "MakeFilmFile")());
    }
    virtual ~FilmFile() = default;

    /// A part of a picture, whose rows run from above to below and lie `stride` bytes apart, with 4 bytes for a pixel.
    struct View {
        const std::uint8_t* pixels;
        int width, height, stride;
    };
    /// `light` from 0 to 1 darkens it. `caption` says how white its lowest rows are, 0 to 255 for each pixel.
    virtual void AddPicture(const View& view, float light, std::span<const std::uint8_t> caption) = 0;
    /// The whole sound, once, behind the pictures: one channel.
    virtual void AddSound(std::span<const float> samples, int rate) = 0;
    virtual core::Bytes Finish() = 0;
};

}  // namespace sample
