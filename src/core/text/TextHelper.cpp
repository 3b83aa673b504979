/*
 * Cuts up texts and formats numbers. FormatNumber trims what FormatNumberFixed gives, and
 * TruncateDecimals goes through FormatGeneral to get rid of binary rounding errors. CharAt counts
 * UTF-16 units, while Split works on the bytes.
 */
#include "core/text/TextHelper.h"

#include <charconv>
#include <cmath>

#include "core/log/Errors.h"
#include "engine/strings/Convert.h"
#include "engine/strings/Utf8.h"

namespace core {
namespace {
int Decimals(int index) {
    return index == 0 || index == 1 ? index : 2;
}
}  // namespace

char16_t TextHelper::CharAt(std::string_view text, int index) {
    // Converts the whole text at each call, which makes it costly in a loop.
    std::u16string units = engine::ToUtf16(text);
    if (index < 0 || static_cast<std::size_t>(index) >= units.size()) throw OutOfRangeError();
    return units[index];
}

std::vector<std::string> TextHelper::Split(std::string_view text, std::string_view separator) {
    std::vector<std::string> parts;
    while (!text.empty()) {
        // An empty separator is found nowhere, so the whole text becomes one part.
        std::size_t end = separator.empty() ? text.npos : text.find(separator);
        if (end != 0) parts.emplace_back(text.substr(0, end));
        text = end == text.npos ? std::string_view() : text.substr(end + separator.size());
    }
    return parts;
}

std::string TextHelper::FormatNumber(double value, int decimals) {
    std::string text = FormatNumberFixed(value, decimals);
    // Without a point the zeros belong to the number: 100 must not become 1.
    if (text.find('.') == text.npos) return text;
    text.erase(text.find_last_not_of('0') + 1);
    if (text.back() == '.') text.pop_back();
    return text;
}

std::string TextHelper::FormatNumberFixed(double value, int decimals) {
    return engine::ToText(value, Decimals(decimals));
}

std::string TextHelper::FormatGeneral(double value) {
    char buffer[32];
    std::string text(buffer, std::to_chars(buffer, buffer + sizeof buffer, value, std::chars_format::general, 15).ptr);
    if (std::size_t exponent = text.find("e"); exponent != text.npos) text[exponent] = 'E';
    return text;
}

double TextHelper::TruncateDecimals(double value, int digits) {
    // For 1.15 and 2 digits the product is 114.99999999999999, which 15 digits turn into 115, and
    // so 1.15 comes back.
    double scale = std::pow(10.0, digits);
    // Through 15 digits, so that a product that is just short of a whole number counts as that.
    return std::trunc(engine::ParseNumber<double>(FormatGeneral(value * scale)).value_or(value * scale)) / scale;
}

}  // namespace core
