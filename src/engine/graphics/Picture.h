#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/maths/Vector.h"

/// Picture files. Rows run from the lowest to the highest, as in textures.
namespace engine::Picture {

struct Pixels {
    int width = 0, height = 0;
    std::vector<Color32> colors;
};
/// The same as textures of the format Rgba32 keep it.
struct Bytes {
    int width = 0, height = 0;
    std::vector<std::uint8_t> rgba;
};
/// PNG or JPEG. False where it is neither, broken, or larger than 8192 by 4096 pixels in all. Any thread.
bool Decode(std::span<const std::uint8_t> file, Pixels& pixels);
bool Decode(std::span<const std::uint8_t> file, Bytes& bytes);
std::vector<std::uint8_t> EncodePng(int width, int height, std::span<const Color32> colors);
/// `quality` from 1 to 100. The alpha is dropped.
std::vector<std::uint8_t> EncodeJpeg(int width, int height, std::span<const Color32> colors, int quality);

}  // namespace engine::Picture
