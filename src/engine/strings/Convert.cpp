/*
 * Writes numbers as text and reads them back through std::to_chars and std::from_chars, which
 * don't depend on the locale. The work around those calls picks the notation, rounds halves by
 * their decimal look and trims what from_chars wouldn't take.
 */
#include "engine/strings/Convert.h"

#include <charconv>
#include <cmath>

namespace engine {
namespace {

template <class T>
std::string Shortest(T value) {
    const T size = std::abs(value);
    char buffer[64];
    // Outside this range to_chars picks the shorter notation itself, so 1e15 becomes "1e+15" and 0
    // stays "0".
    char* end = size >= T(1e-4) && size < T(1e15)
                    ? std::to_chars(buffer, buffer + sizeof buffer, value, std::chars_format::fixed).ptr
                    : std::to_chars(buffer, buffer + sizeof buffer, value).ptr;
    return std::string(buffer, end);
}

}  // namespace

std::string ToText(double value) {
    return Shortest(value);
}
std::string ToText(float value) {
    return Shortest(value);
}

std::string ToText(double value, int decimals) {
    decimals = decimals < 0 ? 0 : decimals > 30 ? 30 : decimals;
    // Halves are those of the decimal text that a person would write: 1.005 to two places gives 1.01.
    double scale = std::pow(10.0, decimals);
    double scaled = std::abs(value) * scale;
    // Larger values, infinity and NaN skip this step and go to to_chars as they are.
    if (scaled < 1e15) {
        double rounded = std::floor(scaled + 0.5);
        // 1.005 * 100 is just below 100.5, so floor gives 100. The next double up is 100.5, which
        // reaches 101, so the result is 1.01.
        if (std::nextafter(scaled, INFINITY) + 0.5 >= rounded + 1) rounded += 1;
        value = std::copysign(rounded / scale, value);
    }
    // Room for the 309 digits of the largest double, sign, point and 30 decimals.
    char buffer[400];
    auto end = std::to_chars(buffer, buffer + sizeof buffer, value, std::chars_format::fixed, decimals).ptr;
    std::string text(buffer, end);
    // Turns "-0.00" into "0.00"; "-inf" has letters and keeps its sign.
    if (text.find_first_not_of("-0.") == std::string::npos && text[0] == '-') text.erase(0, 1);
    return text;
}

template <class T>
std::optional<T> ParseNumber(std::string_view text) {
    constexpr const char* kBlanks = " \t\r\n";
    std::size_t first = text.find_first_not_of(kBlanks);
    if (first == std::string_view::npos) return std::nullopt;
    text = text.substr(first, text.find_last_not_of(kBlanks) + 1 - first);
    // from_chars takes no plus sign. "+-5" and a lone "+" are left whole, so they still fail.
    if (text[0] == '+' && text.size() > 1 && text[1] != '-') text.remove_prefix(1);
    T value{};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return value;
}

// The template's body is visible only here, so other types wouldn't link.
template std::optional<std::int32_t> ParseNumber(std::string_view);
template std::optional<std::uint32_t> ParseNumber(std::string_view);
template std::optional<std::int64_t> ParseNumber(std::string_view);
template std::optional<std::uint64_t> ParseNumber(std::string_view);
template std::optional<float> ParseNumber(std::string_view);
template std::optional<double> ParseNumber(std::string_view);

}  // namespace engine
