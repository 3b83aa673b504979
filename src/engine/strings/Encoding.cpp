/*
 * Feeds the text through iconv in pieces of up to 4096 output bytes and gathers them in one
 * string.
 */
#include "engine/strings/Encoding.h"

#include <cerrno>

#include <iconv.h>

#include "engine/log/Error.h"

namespace engine {

std::optional<std::string> ConvertEncoding(std::string_view text, const std::string& from, const std::string& to,
                                           std::optional<std::string_view> replacement) {
    iconv_t converter = iconv_open(to.c_str(), from.c_str());
    if (converter == reinterpret_cast<iconv_t>(-1)) throw ArgumentError("no conversion from " + from + " to " + to);
    std::string result;
    char* in = const_cast<char*>(text.data());
    std::size_t left = text.size();
    while (left > 0) {
        char buffer[4096];
        char* out = buffer;
        std::size_t room = sizeof buffer;
        std::size_t code = iconv(converter, &in, &left, &out, &room);
        result.append(buffer, out);
        // E2BIG only means that the buffer is full; iconv has moved `in` and `left`, so the next
        // round goes on from there.
        if (code != static_cast<std::size_t>(-1) || errno == E2BIG) continue;
        if (!replacement) break;
        result += *replacement;
        // Skips a single byte, so one unconvertible character of several bytes can yield several
        // replacements.
        ++in, --left;
    }
    iconv_close(converter);
    // Bytes are left only after the break above.
    if (left > 0) return std::nullopt;
    return result;
}

}  // namespace engine
