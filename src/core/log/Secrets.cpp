#include "core/log/Secrets.h"

#include <algorithm>
#include <string_view>

namespace core {
namespace {

/// `begin` is behind an opening quote. Escaped ones don't end it, so of JSON within a text all the rest is hidden.
std::size_t EndOfQuoted(const std::string& text, std::size_t begin) {
    while (begin < text.size() && text[begin] != '"') begin += text[begin] == '\\' ? 2 : 1;
    return begin;
}

std::string Hide(const std::string& text, std::string_view key) {
    std::string result;
    std::size_t copied = 0;
    const auto isLetter = [](char any, char lower) { return (any | 0x20) == lower; };
    for (std::size_t at = 0;;) {
        const auto from = text.begin() + static_cast<std::ptrdiff_t>(at);
        const auto found = std::search(from, text.end(), key.begin(), key.end(), isLetter);
        if (found == text.end()) break;
        at = static_cast<std::size_t>(found - text.begin()) + key.size();
        const std::size_t sign = text.find_first_not_of("\\\" \t\r\n", at);
        if (sign == text.npos) break;
        std::size_t begin, end;
        if (text[sign] == '=') {
            begin = sign + 1;
            end = text.find_first_of("&#;\" \t\r\n", begin);
        } else if (text[sign] == ':') {
            const std::size_t quote = text.find_first_not_of("\\ \t\r\n", sign + 1);
            if (quote == text.npos || text[quote] != '"') continue;
            begin = quote + 1;
            end = EndOfQuoted(text, begin);
        } else {
            continue;
        }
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
