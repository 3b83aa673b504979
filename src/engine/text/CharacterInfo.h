#pragma once

#include "engine/maths/Vector.h"

namespace engine {

enum class FontStyle { Normal = 0, Bold = 1, Italic = 2, BoldAndItalic = 3 };

/// Where a character lies from the pen on, in pixels with y growing upwards from the line that letters
/// stand on, and where its picture lies in the font's texture.
struct CharacterInfo {
    char32_t index = 0;
    FontStyle style = FontStyle::Normal;
    int advance = 0;
    int minX = 0, maxX = 0, minY = 0, maxY = 0;
    Vector2 uvBottomLeft{}, uvBottomRight{}, uvTopRight{}, uvTopLeft{};

    /// Sets all four corners from two. Some tools store a character turned by a quarter: `flipped`.
    void SetUv(Vector2 bottomLeft, Vector2 topRight, bool flipped);
};

}  // namespace engine
