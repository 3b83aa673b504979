/*
 * Decides one character at a time what a text field accepts. The caller passes the text so far and
 * a place in it, and gets back the character, a changed one, or 0 to drop it. No state is kept
 * between calls, and letters and digits mean ASCII ones.
 */
#include "ui/field/InputRules.h"

#include <algorithm>

namespace ui {
namespace {

bool IsDigit(char32_t c) {
    return c >= '0' && c <= '9';
}
bool IsSmall(char32_t c) {
    return c >= 'a' && c <= 'z';
}
bool IsCapital(char32_t c) {
    return c >= 'A' && c <= 'Z';
}
bool Has(std::u16string_view text, char16_t c) {
    return text.find(c) != text.npos;
}

/// The first letter of each word is a capital, all others are small.
char32_t ValidateName(std::u16string_view text, int position, char32_t c) {
    auto at = [&](int i, char16_t none) {
        return text.empty() ? none
                            : text[static_cast<std::size_t>(std::clamp(i, 0, static_cast<int>(text.size()) - 1))];
    };
    // Both places are clamped, so at the text's end `last` and `next` are the same final
    // character. Empty text counts as following a space, which makes its first letter a capital
    // and drops a leading space.
    char16_t last = at(position, u' '), next = at(position + 1, u'\n');
    bool joins = last == ' ' || last == '\'';
    // After an apostrophe the case stays as typed: "o'neil" gives "O'neil", "o'Neil" gives
    // "O'Neil".
    if (IsSmall(c)) return last == ' ' ? c - 32 : c;
    if (IsCapital(c)) return joins ? c : c + 32;
    if (c == ' ') return joins || next == ' ' || next == '\'' ? 0 : c;
    if (c == '\'') return joins || next == '\'' || Has(text, u'.') ? 0 : c;
    return 0;
}

}  // namespace

char32_t ValidateCharacter(InputValidation rule, std::u16string_view text, int position, char32_t c) {
    constexpr std::u32string_view kNotInFiles = U"\t\n\"*/:;<>\\^`|";
    switch (rule) {
        case InputValidation::eNone:
            return c;
        case InputValidation::eInteger:
        case InputValidation::eFloat:
            // In "1-2" the minus comes at place 1 and is dropped.
            if (c == '-') return position == 0 && !Has(text, u'-') ? c : 0;
            if (c == '.' && rule == InputValidation::eFloat) return Has(text, u'.') ? 0 : c;
            return IsDigit(c) ? c : 0;
        case InputValidation::eAlphanumeric:
            return IsDigit(c) || IsSmall(c) || IsCapital(c) ? c : 0;
        case InputValidation::eUsername:
            if (IsCapital(c)) return c + 32;
            return IsDigit(c) || IsSmall(c) ? c : 0;
        case InputValidation::eName:
            return ValidateName(text, position, c);
        case InputValidation::eFilename:
            return kNotInFiles.find(c) == kNotInFiles.npos ? c : 0;
    }
    return c;
}

}  // namespace ui
