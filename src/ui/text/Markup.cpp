/*
 * Reads codes in square brackets and applies them to the running style of a text. Read looks at
 * one position and returns the code with its length, or none, in which case the bracket is
 * ordinary text. Apply then changes a MarkupState, whose colours form a stack with the base colour
 * at the bottom. Reset has to put that base there first, since colour codes do nothing on an empty
 * stack.
 */
#include "ui/text/Markup.h"

#include <algorithm>

namespace ui {
namespace {

using Kind = MarkupCode::Kind;
using engine::Color;

struct Word {
    std::u16string_view text;
    Kind kind;
    std::uint8_t value;
};
constexpr Word kWords[] = {
    {u"b", Kind::Bold, 1},         {u"/b", Kind::Bold, 0},      {u"i", Kind::Italic, 1},
    {u"/i", Kind::Italic, 0},      {u"u", Kind::Underline, 1},  {u"/u", Kind::Underline, 0},
    {u"s", Kind::Strike, 1},       {u"/s", Kind::Strike, 0},    {u"c", Kind::IgnoreColor, 1},
    {u"/c", Kind::IgnoreColor, 0}, {u"g", Kind::NoGradient, 1}, {u"/g", Kind::NoGradient, 0},
    {u"-", Kind::PopColor, 0},     {u"sub", Kind::SubSup, 1},   {u"/sub", Kind::SubSup, 0},
    {u"sup", Kind::SubSup, 2},     {u"/sup", Kind::SubSup, 0},  {u"/url", Kind::LinkEnd, 0},
};

bool IsUpper(char16_t c) {
    return c >= 'A' && c <= 'Z';
}

/// Ignores case where the text keeps to one.
bool Matches(std::u16string_view text, std::u16string_view word) {
    if (text.size() != word.size()) return false;
    bool upper = IsUpper(text.back());
    return std::equal(text.begin(), text.end(), word.begin(), [upper](char16_t a, char16_t b) {
        bool isLetter = b >= 'a' && b <= 'z';
        return a == (upper && isLetter ? b - ('a' - 'A') : b);
    });
}

int HexDigit(char16_t c) {
    if (c >= '0' && c <= '9') return c - '0';
    if (c >= 'a' && c <= 'f') return c - 'a' + 10;
    if (c >= 'A' && c <= 'F') return c - 'A' + 10;
    return -1;
}

// Needs an even number of digits, at most 8. "FF8000" gives 1, 128 / 255 and 0 with alpha 1; "80"
// alone gives just an alpha of about 0.5. A character that isn't a hex digit yields no code, and
// Read goes on to the words.
MarkupCode ReadDigits(std::u16string_view digits) {
    float channels[4] = {0, 0, 0, 1};
    for (std::size_t i = 0; i < digits.size(); i += 2) {
        int high = HexDigit(digits[i]), low = HexDigit(digits[i + 1]);
        if (high < 0 || low < 0) return {};
        channels[i / 2] = static_cast<float>(high * 16 + low) / 255;
    }
    if (digits.size() == 2) return {.kind = Kind::Alpha, .color = {0, 0, 0, channels[0]}};
    return {.kind = digits.size() == 6 ? Kind::Color : Kind::AlphaColor,
            .color = {channels[0], channels[1], channels[2], channels[3]}};
}

}  // namespace

// Depends on the order of Kind: those up to SubSup end by a value of 0, the two named ones by
// their kind.
bool MarkupCode::Ends() const {
    return kind == Kind::PopColor || kind == Kind::LinkEnd || (kind <= Kind::SubSup && value == 0);
}

MarkupCode MarkupCode::Read(std::u16string_view text, std::size_t index, bool extended) {
    constexpr std::u16string_view kLink = u"url=";
    constexpr std::size_t kLongest = 8;  // digits of a colour
    if (index >= text.size() || text[index] != '[') return {};
    std::u16string_view rest = text.substr(index + 1);
    // Comes first because an address may be longer than the limit for other codes. Without a
    // closing bracket the link takes the rest of the text: "[url=x" has length 6.
    if (rest.starts_with(kLink) && rest.size() > kLink.size()) {
        std::size_t end = std::min(rest.find(u']'), rest.size() - 1);
        return {.kind = Kind::Link, .length = static_cast<int>(end) + 2};
    }
    // One more than the longest code, to leave room for the bracket. An empty pair of brackets
    // isn't a code.
    std::size_t end = rest.substr(0, kLongest + 1).find(u']');
    if (end == rest.npos || end == 0) return {};
    std::u16string_view inner = rest.substr(0, end);

    MarkupCode code;
    if (inner.size() == 2 || inner.size() == 6 || inner.size() == 8) code = ReadDigits(inner);
    if (code.kind == Kind::None)
        for (const Word& word : kWords)
            if (Matches(inner, word.text)) {
                code.kind = word.kind;
                code.value = word.value;
            }
    // The gradient codes count only in extended mode and otherwise remain visible text.
    if (code.kind == Kind::None || (code.kind == Kind::NoGradient && !extended)) return {};
    // Adds both brackets: for "[b]" the closing one is at 1 in `rest`, so the length is 3.
    code.length = static_cast<int>(end) + 2;
    return code;
}

// Switches aren't nested: one "[/b]" ends bold however many "[b]" came before, and "[/sub]" ends a
// "[sup]" as well. Only colours are stacked.
void MarkupState::Apply(const MarkupCode& code, bool premultiply) {
    auto push = [&](Color color) {
        if (premultiply && color.a != 1) color = color * color.a;
        colors.push_back(color);
    };
    bool on = code.value != 0;
    switch (code.kind) {
        case Kind::None:
        case Kind::Link:
            break;
        case Kind::Bold:
            bold = on;
            break;
        case Kind::Italic:
            italic = on;
            break;
        case Kind::Underline:
            underline = on;
            break;
        case Kind::Strike:
            strike = on;
            break;
        case Kind::IgnoreColor:
            ignoreColor = on;
            break;
        case Kind::NoGradient:
            noGradient = on;
            break;
        case Kind::SubSup:
            subSup = code.value;
            break;
        case Kind::Alpha:
            alpha = code.color.a;
            break;
        case Kind::LinkEnd:
            linkEnded = true;
            break;
        case Kind::PopColor:
            // The base colour stays, so surplus "[-]" codes do no harm.
            if (colors.size() > 1) colors.pop_back();
            break;
        case Kind::Color:
            // Six digits carry no alpha, so that of the present colour is taken over.
            if (!colors.empty()) push({code.color.r, code.color.g, code.color.b, colors.back().a});
            break;
        case Kind::AlphaColor:
            if (!colors.empty()) push(code.color);
            break;
    }
}

void MarkupState::Reset(Color color) {
    // The vector is moved out and back around the reset, so its storage is used again instead of
    // being allocated for every text.
    std::vector<Color> kept = std::move(colors);
    kept.assign(1, color);
    *this = {};
    colors = std::move(kept);
}

}  // namespace ui
