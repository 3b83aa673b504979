#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string>

#include "engine/maths/Vector.h"
#include "engine/strings/Convert.h"

/// Colours as data files store them: one word each, 0xAARRGGBB.
namespace core::ColorEx {

inline constexpr std::uint32_t White = 0xFFFFFFFF, Silver = 0xFFC0C0C0, Gray = 0xFF808080, Black = 0xFF000000,
                               Red = 0xFFFF0000, Maroon = 0xFF800000, Yellow = 0xFFFFFF00, Olive = 0xFF808000,
                               Lime = 0xFF00FF00, Green = 0xFF008000, Aqua = 0xFF00FFFF, Teal = 0xFF008080,
                               Blue = 0xFF0000FF, Navy = 0xFF000080, Fuchsia = 0xFFFF00FF, Purple = 0xFF800080;

constexpr std::uint32_t a(std::uint32_t word) {
    return word >> 24;
}
constexpr std::uint32_t r(std::uint32_t word) {
    return word >> 16 & 0xFF;
}
constexpr std::uint32_t g(std::uint32_t word) {
    return word >> 8 & 0xFF;
}
constexpr std::uint32_t b(std::uint32_t word) {
    return word & 0xFF;
}

/// Channels from 0 to 255; they are neither clamped nor cut.
constexpr std::uint32_t PackRgb(std::uint32_t r, std::uint32_t g, std::uint32_t b) {
    return r << 16 | g << 8 | b;
}
constexpr std::uint32_t PackArgb(std::uint32_t a, std::uint32_t r, std::uint32_t g, std::uint32_t b) {
    return a << 24 | PackRgb(r, g, b);
}
/// Channels from 0 to 1, clamped and then cut to the step below.
std::uint32_t PackArgbFloat(float a, float r, float g, float b);

/// These only add bits: the channel must be 0 before.
constexpr std::uint32_t WithA(std::uint32_t word, std::uint32_t a) {
    return word | a << 24;
}
constexpr std::uint32_t WithR(std::uint32_t word, std::uint32_t r) {
    return word | r << 16;
}
constexpr std::uint32_t WithG(std::uint32_t word, std::uint32_t g) {
    return word | g << 8;
}
constexpr std::uint32_t WithB(std::uint32_t word, std::uint32_t b) {
    return word | b;
}

/// Scales all four channels and caps them at 255, which a negative one becomes too.
std::uint32_t Scale(std::uint32_t word, float factor);
std::uint32_t Lerp(std::uint32_t from, std::uint32_t to, float part);

/// Red, green, blue and alpha from 0 to 1.
engine::Vector4 ToVector4(std::uint32_t word);
inline std::array<float, 4> ToFloatArray(std::uint32_t word) {
    const engine::Vector4 rgba = ToVector4(word);
    return {rgba.x, rgba.y, rgba.z, rgba.w};
}
inline engine::Color ToColor(std::span<const float, 4> rgba) {
    return {rgba[0], rgba[1], rgba[2], rgba[3]};
}

}  // namespace core::ColorEx

namespace core {

/// A place on a texture.
struct UVPair {
    float u = 0, v = 0;

    /// "0.5,2"
    std::string ToString() const { return engine::ToText(u) + ',' + engine::ToText(v); }
};

/// Numbers by name, for stored data that counts its parts.
struct DataClassConstants {
    static constexpr int One = 1, Two = 2, Three = 3;
};

}  // namespace core
