#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Value.h"
#include "engine/strings/Convert.h"

namespace data {

/// The rules by which tables, element data and version lists turn texts into values and back.
namespace ConvertUtil {

inline constexpr std::string_view CloneMarker = "_cloned_asset_";

/// What separates and encloses things in stored texts, for Split too.
inline constexpr char SingleQuote = '\'', DoubleQuote = '"', CarriageReturn = '\r', LineFeed = '\n', Space = ' ',
                      Tab = '\t', Semicolon = ';', Equals = '=', Dot = '.', Comma = ',', OpenParenthesis = '(',
                      CloseParenthesis = ')', OpenBracket = '[', CloseBracket = ']', OpenBrace = '{', CloseBrace = '}',
                      Less = '<', Greater = '>', Slash = '/', Backslash = '\\';
inline constexpr std::string_view TwoSingleQuotes = "''", TwoDoubleQuotes = "\"\"", TwoSlashes = "//";

/// "FALSE" is 0 and "TRUE" 1, in this spelling only; what is no 32-bit integer is 0.
std::int32_t ParseIntOrKeyword(std::string_view text);
/// These throw DataError for a text that is no such number.
std::uint32_t ParseUInt(std::string_view text);
/// Commas may group the digits.
float ParseFloat(std::string_view text);
double ParseDouble(std::string_view text);
/// None is false, a number true unless it's 0; of texts only "true" and "false" are understood, in any case, and
/// everything else throws DataError.
bool ToBoolean(const engine::Value& value);

/// One to nine decimals, padded with zeros. Any other count gives up to seven digits as they come.
std::string FloatToString(float value, unsigned decimals = 0);
/// Capital letters, padded with zeros.
std::string ToHexText(std::int32_t value, unsigned digits);
/// "[1,2,3]", or "null" without a list.
template <class T>
std::string ListToString(const std::vector<T>* list) {
    if (!list) return "null";
    std::string text = "[";
    for (const T& element : *list) {
        if (text.size() > 1) text += ',';
        if constexpr (std::is_integral_v<T>)
            text += std::to_string(element);
        else if constexpr (std::is_floating_point_v<T>)
            text += engine::ToText(element);
        else
            text += element;
    }
    return text + ']';
}

/// Throws OutOfRangeError past the end. Loops over UTF-8 convert it once, with engine::ToUtf16.
char16_t CharAt(std::u16string_view text, std::size_t index);
std::string Replace(std::string_view text, std::string_view from, std::string_view to);
std::string ReplaceFirst(std::string_view text, std::string_view from, std::string_view to);

/// Each character of `separators` separates. The last of at most `limit` pieces holds the rest.
std::vector<std::string> Split(std::string_view text, std::string_view separators, bool dropEmpty = false,
                               std::size_t limit = SIZE_MAX);
inline std::vector<std::string> Split(std::string_view text, char separator) {
    return Split(text, std::string_view(&separator, 1));
}

/// Before the last ".", or at the end.
std::string InsertBeforeExtension(std::string_view text, std::string_view insert);
/// Removes the marker with all that stands between it and the extension.
std::string RemoveMarker(std::string_view text, std::string_view marker);
inline std::string AddCloneMarker(std::string_view text) {
    return InsertBeforeExtension(text, CloneMarker);
}
inline std::string RemoveCloneMarker(std::string_view text) {
    return RemoveMarker(text, CloneMarker);
}

}  // namespace ConvertUtil
}  // namespace data
