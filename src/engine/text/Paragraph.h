#pragma once

#include <string_view>
#include <vector>

#include "engine/text/Font.h"

namespace engine {

enum class TextAnchor {
    UpperLeft,
    UpperCenter,
    UpperRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    LowerLeft,
    LowerCenter,
    LowerRight
};

/// How a plain text stands in its rectangle. All sizes are pixels.
struct Paragraph {
    Handle<Font> font{};
    int size = 16;
    FontStyle style = FontStyle::Normal;
    TextAnchor anchor = TextAnchor::UpperLeft;
    float lineSpacing = 1;
    bool wraps = true;  ///< lines end at the rectangle's edge, between words or Chinese characters

    struct Character {
        Vector2 pen;  ///< from the rectangle's lower left corner
        CharacterInfo info;
        std::size_t index;  ///< among the text's characters
    };
    /// What can be seen of the text. Lines that find no room leave the rectangle.
    std::vector<Character> Place(std::string_view text, Vector2 rectangle) const;
    friend bool operator==(const Paragraph&, const Paragraph&) = default;

    /// How wide the rectangle must be so that only the text's own line ends break it.
    float BestWidth(std::string_view text) const;
};

}  // namespace engine
