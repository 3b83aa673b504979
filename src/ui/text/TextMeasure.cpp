/*
 * Replays the walk over a text and adds up widths without drawing anything. The printed size
 * breaks lines through Place, just as the routines that place characters do, while the fitting
 * offset treats the text as a single row. Offsets and substrings count visible units, so codes
 * take up no count.
 */
#include <algorithm>

#include "ui/text/TextWalk.h"

/// How large texts are, and which part of one fits or can be seen.
namespace ui {

using Item = TextWalk::Item;

engine::Vector2 TextLayout::CalculatePrintedSize(std::u16string_view text) {
    if (text.empty()) return {};
    float x = 0, y = 0, widest = 0;
    TextWalk walk(text);
    for (Item item; (item = walk.Next()) != Item::End;) {
        if (item == Item::LineEnd) {
            widest = std::max(widest, x);
            x = 0;
            y += finalLineHeight;
        }
        if (item != Item::Symbol && item != Item::Character) continue;
        float width = walk.Measure();
        if (width == 0) continue;
        if (walk.Place(x, width) == TextWalk::Fit::NextLine) {
            // The pen already stands behind the spacing of the last character, which is no part of
            // the line's width.
            widest = std::max(widest, x - finalSpacingX);
            x = 0;
            y += finalLineHeight;
        }
        x += width + finalSpacingX;
    }
    return {std::max(widest, x - finalSpacingX), y + finalLineHeight};
}

int TextLayout::CalculateOffsetToFit(std::u16string_view text) {
    if (text.empty() || regionWidth < 1) return 0;
    struct Advance {
        int end;  // units that can be seen up to here
        float width;
    };
    static std::vector<Advance> advances;
    advances.clear();
    int shown = 0;
    TextWalk walk(text);
    for (Item item; (item = walk.Next()) != Item::End;) {
        if (item == Item::Code) continue;
        shown += walk.next - walk.index;
        float width = item == Item::Symbol || item == Item::Character ? walk.Measure() : 0;
        advances.push_back({shown, width == 0 ? 0 : width + finalSpacingX});
    }
    float room = static_cast<float>(regionWidth);
    // Room is used up from the end backwards. With a region of 25 and three advances of 10, the
    // last two leave 5, the first no longer fits, and its end is returned.
    std::size_t first = advances.size();
    while (first > 0 && advances[first - 1].width <= room) room -= advances[--first].width;
    return first ? advances[first - 1].end : 0;
}

std::u16string TextLayout::TailThatFits(std::u16string_view text) {
    return std::u16string(text.substr(static_cast<std::size_t>(CalculateOffsetToFit(text))));
}

std::u16string TextLayout::SubstringVisible(std::u16string_view text, int start, int length) {
    std::u16string result;
    // Added in 64 bits, so that a huge length cannot overflow.
    const std::int64_t end = std::int64_t{start} + length;
    int shown = 0;
    TextWalk walk(text, true);
    for (Item item; (item = walk.Next()) != Item::End;) {
        if (item != Item::Code) {
            // Goes on instead of stopping, because codes behind the range are copied too.
            if (shown >= end) continue;
            shown += walk.next - walk.index;
            // An item that begins before start but ends behind it is copied whole.
            if (shown <= start) continue;
        }
        result += text.substr(static_cast<std::size_t>(walk.index), static_cast<std::size_t>(walk.next - walk.index));
    }
    return result;
}

}  // namespace ui
