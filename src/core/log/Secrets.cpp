/*
 * Replaces the values of certain keys in a text by "***". WithoutSecrets runs Hide once for each
 * key, which copies the text up to a value, writes the stars and goes on behind it.
 */
#include "core/log/Secrets.h"

#include <algorithm>
#include <string_view>

namespace core {
namespace {

/// `begin` is behind an opening quote. Escaped ones don't end it, so of JSON within a text all the rest is hidden.
std::size_t EndOfQuoted(const std::string& text, std::size_t begin) {
    const char quote = text[begin - 1];
    while (begin < text.size() && text[begin] != quote) begin += text[begin] == '\\' ? 2 : 1;
    // May be one past the end after a final backslash; Hide cuts it to the size.
    return begin;
}

// Finds the key inside longer words too. password=ab&x=1 becomes password=***&x=1, and
// {"token":"ab"} keeps its quotes around the stars.
std::string Hide(const std::string& text, std::string_view key) {
    std::string result;
    std::size_t copied = 0;
    // Setting this bit makes a capital small, so keys have to be in small letters.
    const auto isLetter = [](char any, char lower) { return (any | 0x20) == lower; };
    for (std::size_t at = 0;;) {
        const auto from = text.begin() + static_cast<std::ptrdiff_t>(at);
        const auto found = std::search(from, text.end(), key.begin(), key.end(), isLetter);
        if (found == text.end()) break;
        at = static_cast<std::size_t>(found - text.begin()) + key.size();
        // Lua's tables have keys in brackets.
        const std::size_t sign = text.find_first_not_of("\\\"] \t\r\n", at);
        if (sign == text.npos) break;
        const bool isJson = text[sign] == ':';
        // The key was just a word, as in "token expired". The search goes on behind it.
        if (!isJson && text[sign] != '=') continue;
        // After "=" line breaks aren't skipped, so an empty value doesn't take the next line with
        // it.
        std::size_t begin = std::min(text.find_first_not_of(isJson ? "\\ \t\r\n" : "\\ \t", sign + 1), text.size());
        const char first = begin < text.size() ? text[begin] : '\0';
        std::size_t end;
        if (first == '"' || first == '\'')
            end = EndOfQuoted(text, ++begin);
        else if (!isJson)
            end = text.find_first_of("&#;\" \t\r\n", begin);
        else if (first == '-' || (first >= '0' && first <= '9'))
            end = text.find_first_not_of("0123456789+-.eE", begin);
        else
            continue;  // null, or no JSON at all
        result.append(text, copied, begin - copied).append("***");
        at = copied = std::min(end, text.size());
    }
    return result.append(text, copied);
}

}  // namespace

std::string WithoutSecrets(std::string text) {
    for (const std::string_view key : {"token", "password"}) text = Hide(text, key);
    return text;
}

}  // namespace core
