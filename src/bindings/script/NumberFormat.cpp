/*
 * Turns a 64-bit whole number into text by a format such as D5, N0 or "#,##0". Both public
 * overloads reduce the value to its raw bits and a sign flag, and one dispatcher then picks the
 * layout by letter or falls back to a pattern. Helpers pad, group, round and scale the decimal
 * digits as a string, so no floating-point value is involved. The sign goes in front at the end,
 * except in hexadecimal, which prints the raw bits.
 */
#include "bindings/script/NumberFormat.h"

#include <algorithm>
#include <cctype>
#include <charconv>

#include "engine/log/Error.h"

namespace bindings {

namespace {

// A length at or below the digit count, also the -1 of a format without a number, changes nothing.
std::string Pad(std::string digits, int length) {
    if (static_cast<int>(digits.size()) < length) digits.insert(0, length - digits.size(), '0');
    return digits;
}

std::string Group(std::string digits) {
    // Working from the right keeps the positions still to come valid: 1234567 gets commas at 4 and
    // then at 1. Stopping above 0 keeps a comma from the front of 123.
    for (int i = static_cast<int>(digits.size()) - 3; i > 0; i -= 3) digits.insert(i, ",");
    return digits;
}

std::string Fraction(int places) {
    return places > 0 ? "." + std::string(places, '0') : "";
}

/// The first `count` digits, rounded. One digit more where the rounding made the number longer.
std::string RoundTo(std::string digits, int count) {
    if (static_cast<int>(digits.size()) <= count) return digits;
    const bool up = digits[count] >= '5';
    digits.resize(count);
    if (!up) return digits;
    // Nines carry to the left: 1996 cut to three digits goes from 199 to 200, while 9996 turns 999
    // into 000 and needs a new leading 1.
    int i = count - 1;
    while (i >= 0 && digits[i] == '9') digits[i--] = '0';
    if (i < 0)
        digits.insert(0, "1");
    else
        ++digits[i];
    return digits;
}

/// "1.23E+005"
std::string Scientific(const std::string& digits, int places, char letter, int exponentLength, bool cutZeros) {
    std::string rounded = RoundTo(digits, places + 1);
    const bool grew = static_cast<int>(rounded.size()) > places + 1 && static_cast<int>(digits.size()) > places + 1;
    // 9996 with two places rounds to 1000, so the exponent grows from 3 to 4 and the resize below
    // trims the digits, giving 1.00E+004.
    const int exponent = static_cast<int>(digits.size()) - 1 + grew;
    rounded.resize(places + 1, '0');
    if (cutZeros) rounded.resize(std::max<std::size_t>(rounded.find_last_not_of('0') + 1, 1));
    if (rounded.size() > 1) rounded.insert(1, ".");
    return rounded + letter + "+" + Pad(std::to_string(exponent), exponentLength);
}

std::string General(const std::string& digits, int places, char letter) {
    // 12345 as G3 has too many digits and becomes 1.23E+04; without a positive length all digits
    // stay.
    if (places <= 0 || static_cast<int>(digits.size()) <= places) return digits;
    return Scientific(digits, places - 1, letter == 'g' ? 'e' : 'E', 2, true);
}

bool IsDigitPlace(char c) {
    return c == '0' || c == '#';
}

/// Fills the pattern's places from the right. The first one takes all digits that are left.
std::string FillPattern(std::string digits, std::string_view pattern) {
    const bool isPercent = pattern.find('%') != std::string_view::npos;
    // Zero loses its digit so that "#" prints nothing for it; a "0" place brings it back through
    // the padding. For percent, two more zeros multiply by 100.
    if (digits == "0")
        digits.clear();
    else if (isPercent)
        digits += "00";
    const std::string_view whole = pattern.substr(0, pattern.find('.'));
    const auto firstPlace = std::ranges::find_if(whole, IsDigitPlace);
    const auto places = static_cast<int>(std::ranges::count_if(whole, IsDigitPlace));
    const auto firstZero = std::find(firstPlace, whole.end(), '0');
    // The leftmost "0" sets the least number of digits: 5 in "#00" becomes 05.
    digits = Pad(digits, static_cast<int>(std::count_if(firstZero, whole.end(), IsDigitPlace)));
    const bool isGrouped = std::find(firstPlace, whole.end(), ',') != whole.end();

    std::string text;
    int left = places;  // places that are still to come
    auto next = digits.begin();
    auto write = [&] {
        const auto after = digits.end() - next - 1;
        text += *next++;
        if (isGrouped && after > 0 && after % 3 == 0) text += ',';
    };
    for (char c : whole) {
        if (IsDigitPlace(c)) {
            // With 1234567 in "#,##0", three places remain after the first, so it writes 1,234,
            // and the others take 5, 6 and 7.
            for (--left; digits.end() - next > left;) write();
        } else if (c != ',') {
            text += c;
        }
    }
    bool hasPoint = false;
    for (char c : pattern.substr(whole.size())) {
        // A whole number has only zeros after the point, so "#" adds nothing there and the point
        // appears only with the first "0".
        if (c == '0') {
            text += hasPoint ? "0" : ".0";
            hasPoint = true;
        } else if (c != '#' && c != '.' && c != ',') {
            text += c;
        }
    }
    return text;
}

std::string Format(std::uint64_t bits, bool isNegative, std::string_view format) {
    const std::string sign = isNegative ? "-" : "";
    // Negating the unsigned bits also gives the right magnitude for the lowest int64 value, which
    // has no positive counterpart.
    const std::string digits = std::to_string(isNegative ? 0 - bits : bits);
    if (format.empty()) return sign + digits;

    int places = -1;
    const char* end = format.data() + format.size();
    // The number must reach the end of the format, so "D5" is a letter format but "ab" is a
    // pattern.
    const bool isLetter = std::isalpha(static_cast<unsigned char>(format[0])) && format.size() <= 3 &&
                          (format.size() == 1 || std::from_chars(format.data() + 1, end, places).ptr == end);
    if (!isLetter) return sign + FillPattern(digits, format);
    const int decimals = places < 0 ? 2 : places;
    switch (format[0]) {
        case 'D':
        case 'd':
            return sign + Pad(digits, places);
        case 'X':
        case 'x': {
            char text[16];
            // Sixteen characters hold all 64 bits; -1 prints as sixteen F digits without a sign.
            std::string hex(text, std::to_chars(text, text + sizeof text, bits, 16).ptr);
            if (format[0] == 'X')
                std::ranges::transform(hex, hex.begin(), [](unsigned char c) { return std::toupper(c); });
            return Pad(hex, places);
        }
        case 'F':
        case 'f':
            return sign + digits + Fraction(decimals);
        case 'N':
        case 'n':
            return sign + Group(digits) + Fraction(decimals);
        case 'P':
        case 'p':
            return sign + Group(digits == "0" ? digits : digits + "00") + Fraction(decimals) + " %";
        case 'E':
        case 'e':
            return sign + Scientific(digits, places < 0 ? 6 : places, format[0], 3, false);
        case 'G':
        case 'g':
            return sign + General(digits, places, format[0]);
        default:
            throw engine::ArgumentError("no format for numbers: " + std::string(format));
    }
}

}  // namespace

std::string FormatNumber(std::int64_t value, std::string_view format) {
    return Format(static_cast<std::uint64_t>(value), value < 0, format);
}
std::string FormatNumber(std::uint64_t value, std::string_view format) {
    return Format(value, false, format);
}

}  // namespace bindings
