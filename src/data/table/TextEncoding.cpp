/*
 * Turns the bytes of a text in GBK, UTF-8 or UTF-16 into UTF-8 and back. DetectEncoding picks the
 * encoding that DecodeText then needs; EncodeText goes the other way and writes the mark that
 * DetectEncoding looks for.
 */
#include "data/table/TextEncoding.h"

#include <algorithm>

#include "core/stream/QelmarStream.h"
#include "engine/strings/Encoding.h"
#include "engine/strings/Utf8.h"

namespace data {

namespace {

constexpr std::string_view kMark = "\uFEFF";

bool StartsWith(std::span<const std::uint8_t> bytes, std::initializer_list<std::uint8_t> start) {
    return bytes.size() >= start.size() && std::equal(start.begin(), start.end(), bytes.begin());
}

std::string_view TextOf(std::span<const std::uint8_t> bytes) {
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

std::string DecodeUtf16(std::span<const std::uint8_t> bytes, bool isBigEndian) {
    // An odd last byte is dropped: five bytes make two units.
    std::u16string units(bytes.size() / 2, 0);
    // The flag serves as an offset of 0 or 1. In little endian the high byte is the second of the
    // pair, so 41 00 gives 0x0041.
    for (std::size_t i = 0; i < units.size(); ++i)
        units[i] = static_cast<char16_t>(bytes[i * 2 + !isBigEndian] << 8 | bytes[i * 2 + isBigEndian]);
    return engine::ToUtf8(units);
}

}  // namespace

TextEncoding DetectEncoding(std::span<const std::uint8_t> bytes) {
    // Four bytes or fewer count as GBK before any mark is looked for.
    if (bytes.size() <= 4) return TextEncoding::GBK;
    if (StartsWith(bytes, {0xFF, 0xFE})) return TextEncoding::UTF16LE;
    if (StartsWith(bytes, {0xFE, 0xFF})) return TextEncoding::UTF16BE;
    // With the mark the rest isn't examined; without it all the bytes must be UTF-8.
    bool isUtf8 = StartsWith(bytes, {0xEF, 0xBB, 0xBF}) || engine::IsUtf8(TextOf(bytes));
    return isUtf8 ? TextEncoding::UTF8 : TextEncoding::GBK;
}

std::string DecodeText(std::span<const std::uint8_t> bytes, TextEncoding encoding) {
    std::string text;
    if (encoding == TextEncoding::UTF8)
        text = core::QelmarStream::DecodeUTF8(TextOf(bytes));
    else if (encoding == TextEncoding::GBK)
        text = *engine::ConvertEncoding(TextOf(bytes), "GBK", "UTF-8", "\uFFFD");
    else
        text = DecodeUtf16(bytes, encoding == TextEncoding::UTF16BE);
    // All branches end in UTF-8, so one comparison serves every encoding.
    if (text.starts_with(kMark)) text.erase(0, kMark.size());
    return text;
}

std::vector<std::uint8_t> EncodeText(std::string_view text, TextEncoding encoding) {
    if (encoding == TextEncoding::GBK) {
        // Without a replacement text the conversion can fail, and then the UTF-8 way below is
        // taken, mark included.
        if (auto bytes = engine::ConvertEncoding(text, "UTF-8", "GBK")) return {bytes->begin(), bytes->end()};
        encoding = TextEncoding::UTF8;
    }
    // The mark is added as a character, so each encoding turns it into its own bytes, such as EF
    // BB BF in UTF-8.
    std::string marked = std::string(kMark).append(text);
    if (encoding == TextEncoding::UTF8) return {marked.begin(), marked.end()};
    std::vector<std::uint8_t> bytes;
    for (char16_t unit : engine::ToUtf16(marked)) {
        // For the mark, 0xFEFF, low is FF and high is FE, so little endian starts with FF FE.
        std::uint8_t low = static_cast<std::uint8_t>(unit), high = static_cast<std::uint8_t>(unit >> 8);
        bool isBigEndian = encoding == TextEncoding::UTF16BE;
        bytes.push_back(isBigEndian ? high : low);
        bytes.push_back(isBigEndian ? low : high);
    }
    return bytes;
}

}  // namespace data
