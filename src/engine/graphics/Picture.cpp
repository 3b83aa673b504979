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

/// The decoder writes as many codes as a JPEG's tables claim, into room for 256. This finds the tables as it does.
bool HasTooManyCodes(std::span<const std::uint8_t> file) {
    constexpr std::uint8_t kMark = 0xFF, kStart = 0xD8, kEnd = 0xD9, kFirstRestart = 0xD0, kCodes = 0xC4;
    if (file.empty() || file[0] != kMark) return false;
    const auto at = [file](std::size_t i) { return i < file.size() ? file[i] : 0; };
    for (std::size_t i = 0; i < file.size();) {
        if (file[i++] != kMark) continue;
        while (at(i) == kMark) ++i;
        const int mark = at(i++);
        if (mark == kEnd) return false;
        if (mark == 0 || (mark >= kFirstRestart && mark <= kStart)) continue;  // within the picture's data
        const int length = at(i) << 8 | at(i + 1);
        if (mark != kCodes) {
            i += static_cast<std::size_t>(length);
            continue;
        }
        i += 2;
        for (int left = length - 2; left > 0;) {
            int codes = 0;
            for (std::size_t size = 1; size <= 16; ++size) codes += at(i + size);
            if (codes > 256) return true;
            i += static_cast<std::size_t>(17 + codes);
            left -= 17 + codes;
        }
    }
    return false;
}

using Decoded = std::unique_ptr<stbi_uc, void (*)(void*)>;
Decoded Load(std::span<const std::uint8_t> file, int& width, int& height) {
    if (HasTooManyCodes(file)) return {nullptr, stbi_image_free};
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
