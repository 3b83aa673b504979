#pragma once

#include <algorithm>

#include "ui/text/Markup.h"
#include "ui/text/TextLayout.h"

namespace ui {

/// Takes a text apart as every routine of the layout sees it. For the sources of this folder only.
class TextWalk {
public:
    enum class Item { End, LineEnd, Control, Code, Symbol, Character };

    /// Codes count where the settings say so, or always.
    explicit TextWalk(std::u16string_view text, bool codes = TextLayout::encoding, bool extended = false)
        : text(text), codes_(codes), extended_(extended), lineStart_(TextLayout::lineStarts.begin()) {}

    Item Next();
    /// Goes on at another place, where a line starts.
    void Restart(int index);

    /// How far a symbol or character moves the pen, without spacing; 0 for a character that the font lacks.
    float Measure();

    enum class Fit { Here, NextLine, Nowhere };
    /// Where the present item goes that is `width` wide without spacing, with the pen at `x`.
    Fit Place(float x, float width) const {
        // Added up in the order in which lines are broken, so that both round alike.
        bool fits = !TextLayout::Overflows(x + (width + std::min(TextLayout::finalSpacingX, 0.0f)));
        if (x == 0) return fits ? Fit::Here : Fit::Nowhere;
        return fits && !startsLine ? Fit::Here : Fit::NextLine;
    }

    const std::u16string_view text;
    int index = 0, next = 0;  ///< where the present item starts and ends
    char32_t ch = 0;          ///< also the first one of a symbol
    char32_t prev = 0;        ///< that moved the pen before, in the same line
    MarkupCode code;
    BMSymbol* symbol = nullptr;
    /// A line starts here though no line end was read.
    bool startsLine = false;

private:
    bool codes_, extended_;
    std::vector<int>::const_iterator lineStart_;
};

}  // namespace ui
