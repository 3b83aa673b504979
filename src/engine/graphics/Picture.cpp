#include "engine/graphics/Picture.h"

#include <algorithm>
#include <cstring>
#include <memory>

#include "engine/strings/Convert.h"

#define STB_IMAGE_IMPLEMENTATION
#define STB_IMAGE_STATIC
#define STBI_ONLY_PNG
#define STBI_ONLY_JPEG
#define STBI_NO_STDIO
#define STBI_MAX_DIMENSIONS 16384
#include <stb/stb_image.h>
#define STB_IMAGE_WRITE_IMPLEMENTATION
#define STB_IMAGE_WRITE_STATIC
#define STBI_WRITE_NO_STDIO
#include <stb/stb_image_write.h>

namespace engine::Picture {
namespace {

/// The rows, each of `width` values, from the last to the first.
template <class T>
std::vector<T> Flipped(int width, int height, const T* from) {
    std::vector<T> flipped;
    flipped.reserve(static_cast<std::size_t>(width) * static_cast<std::size_t>(height));
    for (int row = height; row-- > 0;) {
        const T* first = from + static_cast<std::size_t>(row) * static_cast<std::size_t>(width);
        flipped.insert(flipped.end(), first, first + width);
    }
    return flipped;
}

using Decoded = std::unique_ptr<stbi_uc, void (*)(void*)>;
Decoded Load(std::span<const std::uint8_t> file, int& width, int& height) {
    int channels = 0;
    return {stbi_load_from_memory(file.data(), Saturate<int>(file.size()), &width, &height, &channels, 4),
            stbi_image_free};
}

void Append(void* file, void* data, int size) {
    auto* bytes = static_cast<std::uint8_t*>(data);
    static_cast<std::vector<std::uint8_t>*>(file)->insert(static_cast<std::vector<std::uint8_t>*>(file)->end(), bytes,
                                                          bytes + size);
}

}  // namespace

bool Decode(std::span<const std::uint8_t> file, Pixels& pixels) {
    int width = 0, height = 0;
    const Decoded data = Load(file, width, height);
    if (!data) return false;
    pixels = {width, height, Flipped(width, height, reinterpret_cast<const Color32*>(data.get()))};
    return true;
}

bool Decode(std::span<const std::uint8_t> file, Bytes& bytes) {
    int width = 0, height = 0;
    const Decoded data = Load(file, width, height);
    if (!data) return false;
    bytes = {width, height, Flipped(width * 4, height, data.get())};
    return true;
}

std::vector<std::uint8_t> EncodePng(int width, int height, std::span<const Color32> colors) {
    std::vector<std::uint8_t> file;
    std::vector<Color32> flipped = Flipped(width, height, colors.data());
    stbi_write_png_to_func(Append, &file, width, height, 4, flipped.data(), width * 4);
    return file;
}

std::vector<std::uint8_t> EncodeJpeg(int width, int height, std::span<const Color32> colors, int quality) {
    std::vector<std::uint8_t> file;
    std::vector<Color32> flipped = Flipped(width, height, colors.data());
    stbi_write_jpg_to_func(Append, &file, width, height, 4, flipped.data(), std::clamp(quality, 1, 100));
    return file;
}

}  // namespace engine::Picture
