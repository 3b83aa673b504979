/*
 * Lays a text out again to find points, boxes, the caret and the selection. The pen's y grows
 * downwards here and is negated in the vertices. A line can be aligned only when its full width is
 * known, so each builder remembers where the line began in its list and calls Align before the pen
 * returns to 0. The two finders read the lists that the first two builders fill.
 */
#include <algorithm>
#include <cmath>

#include "ui/text/TextWalk.h"

/// Where characters lie, and which one lies at a place.
namespace ui {

using engine::Vector3;
using Item = TextWalk::Item;
using Fit = TextWalk::Fit;

// Gives one point before the first character and one behind each that the font has, at half the
// height of the line, paired with the text index at that place.
void TextLayout::BuildCharacterPositions(std::u16string_view text, std::vector<Vector3>& verts,
                                         std::vector<int>& indices) {
    if (text.empty()) text = u" ";
    float half = fontScale * static_cast<float>(fontSize) * 0.5f, x = 0, y = 0;
    std::size_t lineStart = verts.size();
    auto add = [&](int index) {
        verts.push_back({x, -y - half, 0});
        indices.push_back(index);
    };
    auto startLine = [&](int index) {
        Align(verts, lineStart, x - finalSpacingX, 1);
        lineStart = verts.size();
        x = 0;
        y += finalLineHeight;
        add(index);
    };
    add(0);
    TextWalk walk(text);
    for (Item item; (item = walk.Next()) != Item::End;) {
        if (item == Item::LineEnd) startLine(walk.next);
        // The pen has not moved, so this point lies on the one before it; on such a tie
        // FindNearestCharIndex takes the later one, behind the code.
        if (item == Item::Code && walk.code.Ends()) add(walk.next);
        if (item != Item::Symbol && item != Item::Character) continue;
        float width = walk.Measure();
        if (width == 0) continue;
        Fit fit = walk.Place(x, width);
        // Place answers this only with the pen at 0, when even an empty line is too narrow, so a
        // break would not help and the rest gets no points.
        if (fit == Fit::Nowhere) return;
        if (fit == Fit::NextLine) startLine(walk.index);
        x += width + finalSpacingX;
        add(walk.next);
    }
    Align(verts, lineStart, x - finalSpacingX, 1);
}

void TextLayout::BuildCharacterBoxes(std::u16string_view text, std::vector<Vector3>& verts, std::vector<int>& indices) {
    if (text.empty()) text = u" ";
    float height = fontScale * static_cast<float>(fontSize), x = 0, y = 0;
    std::size_t lineStart = verts.size();
    auto endLine = [&] {
        Align(verts, lineStart, x - finalSpacingX, 2);
        lineStart = verts.size();
        x = 0;
        y += finalLineHeight;
    };
    TextWalk walk(text);
    for (Item item; (item = walk.Next()) != Item::End;) {
        if (item == Item::LineEnd) endLine();
        if (item != Item::Symbol && item != Item::Character) continue;
        float width = walk.Measure();
        if (width == 0) continue;
        Fit fit = walk.Place(x, width);
        if (fit == Fit::Nowhere) return;
        if (fit == Fit::NextLine) endLine();
        float right = x + (width + finalSpacingX);  // rounded as the printed text is
        // Lower left, then upper right corner: FindExactCharIndex counts on two vertices for each
        // index. The right edge includes the spacing and is the next left edge, so boxes of a line
        // meet without gaps.
        verts.push_back({x, -y - height, 0});
        verts.push_back({right, -y, 0});
        indices.push_back(walk.index);
        x = right;
    }
    endLine();
}

// The caret belongs to end, even where that lies before start. The highlight runs from the smaller
// index up to, but not including, the larger. Either list may be null and is then left out.
void TextLayout::BuildCaretAndSelection(std::u16string_view text, int start, int end, std::vector<Vector3>* caret,
                                        std::vector<Vector3>* highlight, bool atLineEnd) {
    if (text.empty()) text = u" ";
    float height = fontScale * static_cast<float>(fontSize), x = 0, y = 0;
    float left = 0, right = 0;  // of what is selected in this line
    bool open = false;
    std::size_t caretStart = caret ? caret->size() : 0, highlightStart = highlight ? highlight->size() : 0;
    int first = std::min(start, end), last = std::max(start, end);

    auto add = [&](std::vector<Vector3>& quads, float from, float to) {
        for (Vector3 corner : {Vector3{from, -y - height, 0}, {from, -y, 0}, {to, -y, 0}, {to, -y - height, 0}})
            quads.push_back(corner);
    };
    // Takes the first place at or behind end, and only once. If end is 4 inside a symbol that
    // spans 3 to 5, the caret goes to index 6.
    auto placeCaret = [&](int index) {
        if (caret && caret->size() == caretStart && index >= end) add(*caret, x - 1, x + 1);
    };
    auto close = [&] {
        if (open) add(*highlight, left, right);
        open = false;
    };
    auto endLine = [&] {
        if (caret && caret->size() > caretStart) {
            Align(*caret, caretStart, x - finalSpacingX, 4);
            // Its line is finished, so later lines must neither place nor shift it.
            caret = nullptr;
        }
        if (highlight) {
            close();
            Align(*highlight, highlightStart, x - finalSpacingX, 4);
            highlightStart = highlight->size();
        }
        x = 0;
        y += finalLineHeight;
    };

    constexpr float kEmptyWidth = 2;  // of a line end that is selected
    TextWalk walk(text);
    for (Item item; (item = walk.Next()) != Item::End;) {
        const float width = item == Item::Symbol || item == Item::Character ? walk.Measure() : 0;
        const Fit fit = width == 0 ? Fit::Here : walk.Place(x, width);
        // At a wrap the same index has two places. If the character at 5 wraps and end is 5,
        // atLineEnd puts the caret behind character 4; otherwise it waits until the new line has
        // begun.
        if (fit != Fit::NextLine || atLineEnd) placeCaret(walk.index);
        if (fit == Fit::Nowhere) return;
        if (fit == Fit::NextLine) {
            endLine();
            placeCaret(walk.index);
        }
        // Needs a highlight list, so open can become true only when there is one, and close may
        // then write to it.
        bool selected = highlight && walk.index >= first && walk.index < last;
        if (item == Item::LineEnd) {
            // A selected line end with no open highlight before it, as in an empty line, would
            // otherwise show nothing.
            if (selected && !open) add(*highlight, x, x + kEmptyWidth);
            endLine();
        }
        // Codes, control characters and those the font lacks neither open nor close the highlight,
        // so it runs on across them.
        if (width == 0) continue;
        if (!selected) close();
        if (selected && !open) {
            open = true;
            left = x;
        }
        right = x + width;
        x += width + finalSpacingX;
    }
    // Covers an end behind the last item, which no index in the loop reaches.
    placeCaret(end);
    // A selection up to the end of the text can close on an empty line, for instance after a final
    // line break; this marks that line.
    if (highlight && !open && first < last && last == static_cast<int>(text.size()))
        add(*highlight, x, x + kEmptyWidth);
    endLine();
}

// Edges count as inside and the first hit wins, so a point on the edge shared by two boxes goes to
// the earlier one. Gives -1 when no box holds the point.
int TextLayout::FindExactCharIndex(const std::vector<Vector3>& boxes, const std::vector<int>& indices,
                                   engine::Vector2 point) {
    for (std::size_t i = 0; i < indices.size(); ++i) {
        Vector3 low = boxes[i * 2], high = boxes[i * 2 + 1];
        if (low.x <= point.x && point.x <= high.x && low.y <= point.y && point.y <= high.y) return indices[i];
    }
    return -1;
}

// The lists must hold at least one entry, since the first is the starting candidate and is read
// without a check.
int TextLayout::FindNearestCharIndex(const std::vector<Vector3>& positions, const std::vector<int>& indices,
                                     engine::Vector2 point) {
    std::size_t nearest = 0;
    for (std::size_t i = 1; i < positions.size(); ++i) {
        float dy = std::abs(point.y - positions[i].y) - std::abs(point.y - positions[nearest].y);
        float dx = std::abs(point.x - positions[i].x) - std::abs(point.x - positions[nearest].x);
        // Height decides before width: a point 3 away vertically and 100 across beats one that is
        // 4 away vertically and right below. On a full tie the later entry wins.
        if (dy < 0 || (dy == 0 && dx <= 0)) nearest = i;
    }
    return indices[nearest];
}

}  // namespace ui
