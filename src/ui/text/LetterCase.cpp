/*
 * Changes the case of a text in place, one UTF-16 unit at a time, by a table of letter ranges, and
 * steps over markup codes so that they stay as written.
 */
#include "ui/text/LetterCase.h"

#include <algorithm>

#include "ui/text/Markup.h"

namespace ui {
namespace {

/// Small letters, and how far before them their capitals lie. Where `step` is 2, both kinds take turns.
struct Letters {
    char16_t first, last;
    int distance, step;
};
constexpr Letters kLetters[] = {
    {u'a', u'z', 32, 1},   {0xE0, 0xF6, 32, 1},   {0xF8, 0xFE, 32, 1},  {0x101, 0x12F, 1, 2},  {0x133, 0x137, 1, 2},
    {0x13A, 0x148, 1, 2},  {0x14B, 0x177, 1, 2},  {0x17A, 0x17E, 1, 2}, {0x3B1, 0x3C1, 32, 1}, {0x3C3, 0x3CB, 32, 1},
    {0x430, 0x44F, 32, 1}, {0x450, 0x45F, 80, 1}, {0x461, 0x481, 1, 2},
};

// Ranges are tested by the small letter: for 'A' to lower, 65 + 32 = 97 fits the first. With step
// 2, 0x102 to upper is left alone, as it is 1 away from 0x101 and so a capital itself.
char16_t Turn(char16_t letter, bool toUpper) {
    for (const Letters& range : kLetters) {
        int small = toUpper ? letter : letter + range.distance;
        if (small < range.first || small > range.last || (small - range.first) % range.step != 0) continue;
        return static_cast<char16_t>(toUpper ? letter - range.distance : small);
    }
    return letter;
}

void Turn(std::u16string& text, bool toUpper) {
    for (std::size_t i = 0; i < text.size();) {
        MarkupCode code = MarkupCode::Read(text, i);
        if (!code) text[i] = Turn(text[i], toUpper);
        // A plain character has no code length, so at least 1 is added to keep the loop moving.
        i += static_cast<std::size_t>(std::max(code.length, 1));
    }
}

}  // namespace

void ToUpper(std::u16string& text) {
    Turn(text, true);
}
void ToLower(std::u16string& text) {
    Turn(text, false);
}

}  // namespace ui
