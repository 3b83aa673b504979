/*
 * Converts between UTF-8, UTF-16 and single characters. Both whole-text conversions loop over
 * NextCharacter, which reads one character and moves the index, and AppendCharacter, which writes
 * it. Unreadable input becomes kNoCharacter instead of an error, so only IsUtf8 reports a bad
 * text.
 */
#include "engine/strings/Utf8.h"

#include <cstdint>
#include <cstring>

namespace engine {

namespace {

/// The length of the character at `p`, 0 where there is none.
std::size_t Decode(const char* p, std::size_t left, char32_t& character) {
    auto byte = [p](std::size_t i) { return static_cast<unsigned char>(p[i]); };
    unsigned lead = byte(0);
    if (lead < 0x80) return character = lead, 1;
    // C0 and C1 could only start overlong forms, and leads from F5 up would pass 10FFFF.
    // Continuation bytes can't lead either.
    std::size_t length = lead < 0xC2 ? 0 : lead < 0xE0 ? 2 : lead < 0xF0 ? 3 : lead < 0xF5 ? 4 : 0;
    if (length == 0 || length > left) return 0;
    // Keeps the lead's payload bits: for length 3 the mask is 0x0F.
    character = lead & (0x7Fu >> length);
    for (std::size_t i = 1; i < length; ++i) {
        if ((byte(i) & 0xC0) != 0x80) return 0;
        character = character << 6 | (byte(i) & 0x3F);
    }
    // Length 2 needs no check here, as the leads from C2 up already exclude its overlong forms.
    bool overlong = (length == 3 && character < 0x800) || (length == 4 && character < 0x10000);
    bool isHalf = character >= 0xD800 && character < 0xE000;
    return overlong || isHalf || character > 0x10FFFF ? 0 : length;
}

}  // namespace

bool IsUtf8(std::string_view bytes) {
    const char* p = bytes.data();
    const char* end = p + bytes.size();
    // Skips ASCII eight bytes at a time. The first block with a high bit set ends this, and the
    // loop below checks the rest byte by byte.
    for (std::uint64_t block; end - p >= 8; p += 8) {
        std::memcpy(&block, p, 8);
        if (block & 0x8080808080808080) break;
    }
    while (p < end) {
        char32_t character;
        std::size_t length =
            static_cast<signed char>(*p) >= 0 ? 1 : Decode(p, static_cast<std::size_t>(end - p), character);
        if (length == 0) return false;
        p += length;
    }
    return true;
}

// `index` must be below the text's size, since Decode reads the lead byte before it looks at what
// is left.
char32_t NextCharacter(std::string_view text, std::size_t& index) {
    char32_t character;
    std::size_t length = Decode(text.data() + index, text.size() - index, character);
    // Moves on even after a bad byte; otherwise the loop in ToUtf16 would never end.
    index += length ? length : 1;
    return length ? character : kNoCharacter;
}

char32_t NextCharacter(std::u16string_view units, std::size_t& index) {
    char32_t c = units[index++];
    if ((c & 0xFC00) != 0xD800 || index == units.size() || (units[index] & 0xFC00) != 0xDC00) return c;
    // D83D DE00 gives 0x3D << 10 | 0x200, which is F600, and with 0x10000 added 1F600.
    return 0x10000 + ((c & 0x3FF) << 10 | (units[index++] & 0x3FF));
}

void AppendCharacter(std::string& text, char32_t c) {
    // Surrogate halves have no valid form in UTF-8.
    if (c > 0x10FFFF || (c >= 0xD800 && c < 0xE000)) c = kNoCharacter;
    auto add = [&text](char32_t byte) { text += static_cast<char>(byte); };
    if (c < 0x80) return add(c);
    if (c < 0x800) {
        add(0xC0 | c >> 6);
    } else {
        if (c < 0x10000) {
            // 20AC takes this path and comes out as E2 82 AC.
            add(0xE0 | c >> 12);
        } else {
            add(0xF0 | c >> 18);
            add(0x80 | (c >> 12 & 0x3F));
        }
        add(0x80 | (c >> 6 & 0x3F));
    }
    add(0x80 | (c & 0x3F));
}

void AppendCharacter(std::u16string& units, char32_t c) {
    if (c > 0x10FFFF) c = kNoCharacter;
    if (c >= 0x10000) {
        // D7C0 is D800 less 0x40, which takes off the 0x10000 in the same step: 1F600 >> 10 is 7D,
        // giving D83D.
        units += static_cast<char16_t>(0xD7C0 + (c >> 10));
        c = 0xDC00 | (c & 0x3FF);
    }
    units += static_cast<char16_t>(c);
}

std::string ToLower(std::string_view text) {
    std::string lower(text);
    // Bytes of longer characters all lie outside A to Z, so UTF-8 stays intact.
    for (char& letter : lower)
        if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
    return lower;
}

std::u16string ToUtf16(std::string_view text) {
    std::u16string units;
    // Enough for any input, as no character takes more UTF-16 units than UTF-8 bytes.
    units.reserve(text.size());
    for (std::size_t i = 0; i < text.size();) AppendCharacter(units, NextCharacter(text, i));
    return units;
}

std::string ToUtf8(std::u16string_view units) {
    std::string text;
    // Only a first guess: one unit can become three bytes, and the string then grows.
    text.reserve(units.size());
    for (std::size_t i = 0; i < units.size();) AppendCharacter(text, NextCharacter(units, i));
    return text;
}

}  // namespace engine
