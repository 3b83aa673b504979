#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace data {

enum class TextEncoding { GBK, UTF8, UTF16LE, UTF16BE };

/// By the byte-order mark, else by whether the bytes are UTF-8. Without a sign of either it is GBK.
TextEncoding DetectEncoding(std::span<const std::uint8_t> bytes);

/// The text without its byte-order mark. What can't be read becomes U+FFFD.
std::string DecodeText(std::span<const std::uint8_t> bytes, TextEncoding encoding);
inline std::string DecodeText(std::span<const std::uint8_t> bytes) {
    return DecodeText(bytes, DetectEncoding(bytes));
}

/// With a byte-order mark, except for GBK. A text that GBK can't hold comes out as UTF-8 instead.
std::vector<std::uint8_t> EncodeText(std::string_view text, TextEncoding encoding);

}  // namespace data
