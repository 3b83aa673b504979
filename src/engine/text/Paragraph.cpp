/*
 * Lays out plain text. Fetch turns it into one entry for each character, BreakLines cuts these
 * into lines that fit, and Place gives each visible character a pen position by anchor and line
 * height. Indices count characters, not bytes, throughout. The font must be set, as it is used
 * without a check.
 */
#include "engine/text/Paragraph.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/strings/Utf8.h"

namespace engine {
namespace {

// Characters from begin up to but without end. Blanks at the end are left out of both end and
// width.
struct Line {
    std::size_t begin = 0, end = 0;
    float width = 0;
};

bool IsBlank(char32_t c) {
    return c == ' ' || c == '\t' || c == '\r' || c == U'\u3000';
}

/// Whether a line may end between two characters.
bool CanBreak(char32_t before, char32_t after) {
    constexpr std::u32string_view kClosing = U"，。！？；：、）》」』】”’…,.!?;:)]}%", kOpening = U"（《「『【“‘([{";
    constexpr char32_t kFirstWide = 0x2E80;
    // Tested before the rule for wide characters, so it wins: no line starts with '，' after '好',
    // though both are wide.
    if (IsBlank(after) || kClosing.find(after) != kClosing.npos || kOpening.find(before) != kOpening.npos) return false;
    return IsBlank(before) || before == '-' || before >= kFirstWide || after >= kFirstWide;
}

std::vector<CharacterInfo> Fetch(const Paragraph& paragraph, std::string_view text) {
    // The whole text is placed first, so that the texture doesn't grow between the corners fetched
    // below.
    paragraph.font->RequestCharacters(text, paragraph.size, paragraph.style);
    std::vector<CharacterInfo> characters;
    for (std::size_t i = 0; i < text.size();) {
        CharacterInfo info;
        char32_t character = NextCharacter(text, i);
        if (character != '\n' && character != '\r')
            paragraph.font->GetCharacterInfo(character, info, paragraph.size, paragraph.style);
        // Set here because a character that no font has leaves info untouched. It stays in the
        // list with no advance, keeping indices in step.
        info.index = character;
        characters.push_back(info);
    }
    return characters;
}

// With advances of 10 and room for 45, "ab cd" overflows at 'd'. The line goes back to "ab", 20
// wide, and the next starts at 'c'. Empty text gives one empty line.
std::vector<Line> BreakLines(const std::vector<CharacterInfo>& characters, float room) {
    std::vector<Line> lines;
    Line line, breakable;  // the second is the line up to the last place where it may end
    float pen = 0;
    for (std::size_t i = 0; i < characters.size(); ++i) {
        const CharacterInfo& character = characters[i];
        if (character.index == '\n') {
            lines.push_back(line);
            line = breakable = {i + 1, i + 1};
            pen = 0;
            continue;
        }
        if (i > line.begin && CanBreak(characters[i - 1].index, character.index)) breakable = line;
        pen += static_cast<float>(character.advance);
        // Blanks may hang over the edge, and a line's first character always stays, so even the
        // narrowest room moves on. With no place to break, the word is cut here.
        if (pen > room && !IsBlank(character.index) && i > line.begin) {
            const Line& full = breakable.end > breakable.begin ? breakable : line;
            lines.push_back(full);
            // Blanks at the break are dropped. The skip ends at the latest at the character that
            // overflowed, which is no blank.
            i = full.end;
            while (IsBlank(characters[i].index)) ++i;
            line = breakable = {i, i};
            pen = 0;
            --i;
            continue;
        }
        if (!IsBlank(character.index)) line = {line.begin, i + 1, pen};
    }
    lines.push_back(line);
    return lines;
}

}  // namespace

std::vector<Paragraph::Character> Paragraph::Place(std::string_view text, Vector2 rectangle) const {
    std::vector<CharacterInfo> characters = Fetch(*this, text);
    std::vector<Line> lines = BreakLines(characters, wraps ? rectangle.x : std::numeric_limits<float>::infinity());
    // Letters and Chinese characters are tallest around 0.37 above the line that they stand on.
    constexpr float kLineHeight = 1.2f, kMiddle = 0.37f;
    float em = static_cast<float>(size), height = std::round(em * kLineHeight * lineSpacing);
    int anchorNumber = static_cast<int>(anchor);
    // MiddleRight is 5: column 2 gives across 1, row 1 gives down 0.5. Lines taller than the
    // rectangle then stick out equally above and below.
    float across = static_cast<float>(anchorNumber % 3) / 2, down = static_cast<float>(anchorNumber / 3) / 2;
    float top = rectangle.y - (rectangle.y - height * static_cast<float>(lines.size())) * down;

    std::vector<Character> placed;
    for (const Line& line : lines) {
        // At size 16 a line is 19 high. With its top at 69 the pen stands at 69 - 9.5 - 5.92,
        // rounded to 54. Whole pixels keep pictures sharp.
        Vector2 pen{std::round((rectangle.x - line.width) * across), std::round(top - height / 2 - em * kMiddle)};
        for (std::size_t i = line.begin; i < line.end; ++i) {
            if (characters[i].maxX > characters[i].minX) placed.push_back({pen, characters[i], i});
            pen.x += static_cast<float>(characters[i].advance);
        }
        top -= height;
    }
    return placed;
}

float Paragraph::BestWidth(std::string_view text) const {
    float width = 0;
    for (const Line& line : BreakLines(Fetch(*this, text), std::numeric_limits<float>::infinity()))
        width = std::max(width, line.width);
    return width;
}

}  // namespace engine
