/*
 * Converts table texts to numbers and truth values and back, and offers small text helpers. The
 * parsers differ in strictness: some throw DataError for unreadable text, while ParseIntOrKeyword
 * falls back to 0.
 */
#include "data/table/ConvertUtil.h"

#include <algorithm>
#include <charconv>

#include "core/log/Errors.h"
#include "engine/strings/Utf8.h"

namespace data {

namespace {

template <class T>
T ParseStrictly(std::string_view text) {
    std::string digits(text);
    // Commas are dropped as digit grouping, so "1,234.5" gives 1234.5. Whole numbers keep theirs
    // for ParseNumber to judge.
    if (std::is_floating_point_v<T>) std::erase(digits, ',');
    if (auto value = engine::ParseNumber<T>(digits)) return *value;
    throw engine::DataError("no number: " + std::string(text));
}

}  // namespace

std::int32_t ConvertUtil::ParseIntOrKeyword(std::string_view text) {
    if (text == "TRUE") return 1;
    // "FALSE" needs no case of its own, since what isn't a number gives 0.
    return engine::ParseNumber<std::int32_t>(text).value_or(0);
}

std::uint32_t ConvertUtil::ParseUInt(std::string_view text) {
    if (text == "FALSE" || text == "TRUE") return text == "TRUE";
    return ParseStrictly<std::uint32_t>(text);
}

float ConvertUtil::ParseFloat(std::string_view text) {
    return ParseStrictly<float>(text);
}
double ConvertUtil::ParseDouble(std::string_view text) {
    return ParseStrictly<double>(text);
}

bool ConvertUtil::ToBoolean(const engine::Value& value) {
    if (value.IsNone() || value.IsBool()) return value.AsBool();
    if (value.IsNumber()) return value.AsNumber() != 0;
    // Words match in any case, but a text such as "1" throws, unlike the number 1.
    const std::string word = engine::ToLower(value.AsText());
    if (word != "true" && word != "false") throw engine::DataError("neither true nor false: " + word);
    return word == "true";
}

std::string ConvertUtil::FloatToString(float value, unsigned decimals) {
    char buffer[32];
    // Seven significant digits hide the float's rounding tail. Parsing that text again as double
    // keeps 0.1 from turning into 0.100000001 at nine decimals. Outside 1 to 9 decimals the text
    // itself is returned, 16777216 as "1.677722E+07".
    auto end = std::to_chars(buffer, buffer + sizeof buffer, value, std::chars_format::general, 7).ptr;
    std::string text(buffer, end);
    if (decimals >= 1 && decimals <= 9)
        if (auto shown = engine::ParseNumber<double>(text)) return engine::ToText(*shown, static_cast<int>(decimals));
    std::ranges::replace(text, 'e', 'E');
    return text;
}

std::string ConvertUtil::ToHexText(std::int32_t value, unsigned digits) {
    char buffer[8];
    // Unsigned, so -1 gives "FFFFFFFF"; 32 bits fill at most the 8 characters.
    auto end = std::to_chars(buffer, buffer + sizeof buffer, static_cast<std::uint32_t>(value), 16).ptr;
    std::string text(buffer, end);
    for (char& c : text)
        if (c >= 'a') c = static_cast<char>(c - 'a' + 'A');
    // Pads but doesn't cut: 255 with 4 digits gives "00FF", with 1 digit "FF".
    return std::string(std::max<std::size_t>(digits, text.size()) - text.size(), '0') + text;
}

char16_t ConvertUtil::CharAt(std::u16string_view text, std::size_t index) {
    if (index >= text.size()) throw core::OutOfRangeError();
    return text[index];
}

std::string ConvertUtil::Replace(std::string_view text, std::string_view from, std::string_view to) {
    std::string result;
    std::size_t found;
    // The search goes on behind each match, so inserted text isn't replaced again: "aa" to "a"
    // turns "aaa" into "aa". An empty pattern would match without end and is left out.
    while (!from.empty() && (found = text.find(from)) != std::string_view::npos) {
        result.append(text.substr(0, found)).append(to);
        text.remove_prefix(found + from.size());
    }
    return result.append(text);
}

std::string ConvertUtil::ReplaceFirst(std::string_view text, std::string_view from, std::string_view to) {
    std::string result(text);
    std::size_t found = text.find(from);
    return found == std::string_view::npos ? result : result.replace(found, from.size(), to);
}

// Each character of separators splits. The last piece allowed takes the rest whole: "a,b,c" with
// limit 2 gives "a" and "b,c". "a,,b" gives three pieces, or two with dropEmpty. Limit 0 gives
// none.
std::vector<std::string> ConvertUtil::Split(std::string_view text, std::string_view separators, bool dropEmpty,
                                            std::size_t limit) {
    std::vector<std::string> pieces;
    while (pieces.size() < limit) {
        if (dropEmpty) text.remove_prefix(std::min(text.find_first_not_of(separators), text.size()));
        std::size_t end = pieces.size() + 1 < limit ? text.find_first_of(separators) : std::string_view::npos;
        std::string_view piece = text.substr(0, end);
        if (!dropEmpty || !piece.empty()) pieces.emplace_back(piece);
        if (end == std::string_view::npos) break;
        text.remove_prefix(end + 1);
    }
    return pieces;
}

std::string ConvertUtil::InsertBeforeExtension(std::string_view text, std::string_view insert) {
    std::string result(text);
    // Without a dot, rfind gives npos and the minimum makes it the end: "icon" with "_hd" becomes
    // "icon_hd", "icon.png" becomes "icon_hd.png".
    return result.insert(std::min(text.rfind('.'), text.size()), insert);
}

std::string ConvertUtil::RemoveMarker(std::string_view text, std::string_view marker) {
    std::string result(text);
    std::size_t first = text.rfind(marker), dot = text.rfind('.');
    if (first == std::string_view::npos) return result;
    // With a dot behind the marker, all between them goes too: without "_hd", "icon_hd_2.png"
    // becomes "icon.png", but "icon_hd_2" becomes "icon_2".
    bool hasExtension = dot != std::string_view::npos && dot > first;
    return result.erase(first, hasExtension ? dot - first : marker.size());
}

}  // namespace data
