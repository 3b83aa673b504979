#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/maths/Vector.h"

namespace core {

/// How a translated text is laid over the words painted into an image. Colours are red, green, blue and
/// alpha, red in the highest byte.
struct ImageTextStyle {
    std::string fontName;
    int fontSize = 20;
    int overflow = 0, alignment = 0;
    int spacingX = 0, spacingY = 0;
    bool shadow = false;
    std::uint32_t shadowColor = 0x000000FF;
    float shadowDistance = 1, shadowSize = 1;
    float shadowDensityX = 1, shadowDensityY = 1;
    bool outline = false;
    std::uint32_t outlineColor = 0x000000FF;
    float outlineSize = 1;
    float outlineDensityX = 1, outlineDensityY = 1;
    bool outerLight = false;
    std::uint32_t outerLightColor = 0xFFFFFFFF;
    float outerLightStrength = 1;
    bool gradient = false;
    std::uint32_t gradientTop = 0xFFFFFFFF, gradientBottom = 0xFFFFFFFF;
    bool centerGradient = false;
    float centerPosition = 0.5f;
    std::uint32_t gradientCenter = 0xFFFFFFFF;
    engine::Vector3 position, rotation;  ///< degrees
    engine::Vector2 size;
    std::uint32_t color = 0xFFFFFFFF;
};

struct ImageText {
    std::string text;
    std::optional<ImageTextStyle> style;
};

}  // namespace core
