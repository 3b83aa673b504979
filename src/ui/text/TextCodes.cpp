/*
 * Answers questions about codes in brackets without laying a text out: it strips and counts them,
 * turns colours into digits and back, moves carets and makes links of addresses. MarkupCode::Read
 * recognises the codes; CodeLengthAt and CodeLengthBefore narrow its answer to those that a caret
 * steps over, and the caret methods build on these two. Nothing is kept between calls, so their
 * order doesn't matter.
 */
#include <algorithm>

#include "core/log/Errors.h"
#include "engine/strings/Utf8.h"
#include "ui/text/TextWalk.h"
#include "ui/widget/UIMath.h"

/// What asks for codes without drawing anything.
namespace ui {

using engine::Color;
using Item = TextWalk::Item;

namespace {

bool IsFirstHalf(char16_t unit) {
    // The upper six bits tell the halves of a pair apart: D800 to DBFF come first, DC00 to DFFF
    // second.
    return (unit & 0xFC00) == 0xD800;
}
bool IsSecondHalf(char16_t unit) {
    return (unit & 0xFC00) == 0xDC00;
}
/// True where a pair stands on both sides.
bool IsInsidePair(std::u16string_view text, int index) {
    std::size_t i = static_cast<std::size_t>(index);
    return index > 0 && i < text.size() && IsFirstHalf(text[i - 1]) && IsSecondHalf(text[i]);
}

int HexDigit(char c) {
    if (c >= '0' && c <= '9') return c - '0';
    // This bit turns capitals into small letters. What is no hex digit counts as 15, so wrong
    // digits give some colour and no error; only a text that is too short throws.
    char lower = static_cast<char>(c | 0x20);
    return lower >= 'a' && lower <= 'f' ? lower - 'a' + 10 : 15;
}
float ReadChannel(std::string_view text, std::size_t offset) {
    if (offset + 2 > text.size()) throw core::OutOfRangeError("TextLayout");
    return static_cast<float>(HexDigit(text[offset]) * 16 + HexDigit(text[offset + 1])) / 255;
}
void AppendChannel(std::string& text, float channel) {
    constexpr char kDigits[] = "0123456789ABCDEF";
    // Clamped, so that a channel outside 0 to 1 still has two digits. 0.5 gives 127.5, which is
    // rounded to 128 and written as 80.
    int value = std::clamp(UIMath::RoundToEven(channel * 255), 0, 255);
    text += kDigits[value >> 4];
    text += kDigits[value & 15];
}

/// The run of codes that ends at `index`.
int CodesBefore(std::u16string_view text, int index) {
    int at = index;
    while (int length = TextLayout::CodeLengthBefore(text, at)) at -= length;
    return index - at;
}
int CodesAt(std::u16string_view text, int index) {
    int at = index;
    while (int length = TextLayout::CodeLengthAt(text, at, false)) at += length;
    return at - index;
}

}  // namespace

std::u16string TextLayout::StripSymbols(std::u16string_view text) {
    std::u16string result;
    for (std::size_t i = 0; i < text.size();) {
        // Read is asked directly, so codes for opacity go too, which CodeLengthAt takes for text.
        MarkupCode code = MarkupCode::Read(text, i);
        if (!code) result += text[i];
        i += code ? static_cast<std::size_t>(code.length) : 1;
    }
    return result;
}
std::string TextLayout::StripSymbols(std::string_view utf8) {
    if (utf8.find('[') == utf8.npos) return std::string(utf8);
    return engine::ToUtf8(StripSymbols(engine::ToUtf16(utf8)));
}

Color TextLayout::ParseColor(std::string_view text, std::size_t offset) {
    return {ReadChannel(text, offset), ReadChannel(text, offset + 2), ReadChannel(text, offset + 4), 1};
}
Color TextLayout::ParseColor32(std::string_view text, std::size_t offset) {
    Color color = ParseColor(text, offset);
    color.a = ReadChannel(text, offset + 6);
    return color;
}
std::string TextLayout::EncodeColor(Color color) {
    std::string text;
    for (float channel : {color.r, color.g, color.b}) AppendChannel(text, channel);
    return text;
}
std::string TextLayout::EncodeColor32(Color color) {
    return EncodeColor(color) + EncodeAlpha(color.a);
}
std::string TextLayout::EncodeAlpha(float alpha) {
    std::string text;
    AppendChannel(text, alpha);
    return text;
}
std::string TextLayout::ColorizeText(std::string_view text, Color color) {
    return "[c][" + EncodeColor(color) + "]" + std::string(text) + "[-][/c]";
}

bool TextLayout::IsValidMarkupTag(std::u16string_view text, int index, int length) {
    if (index < 0) return false;
    MarkupCode code = MarkupCode::Read(text, static_cast<std::size_t>(index));
    return code.length == length && code.kind != MarkupCode::Kind::Alpha && code.kind != MarkupCode::Kind::Link;
}

int TextLayout::CodeLengthAt(std::u16string_view text, int index, bool allowLink) {
    if (index < 0) return 0;
    MarkupCode code = MarkupCode::Read(text, static_cast<std::size_t>(index));
    // Opacity codes count as text here, so carets can stand inside them and
    // CalculateTextValidLength counts their units.
    if (code.kind == MarkupCode::Kind::Alpha) return 0;
    // Even where links are allowed, one counts only if its last unit is the closing bracket.
    bool isWhole = code && text[static_cast<std::size_t>(index + code.length) - 1] == u']';
    return code.kind == MarkupCode::Kind::Link && !(allowLink && isWhole) ? 0 : code.length;
}

int TextLayout::CodeLengthBefore(std::u16string_view text, int index) {
    if (index < 3 || index > static_cast<int>(text.size()) || text[static_cast<std::size_t>(index) - 1] != u']')
        return 0;
    // Read works forwards from a start, so starts are tried at the lengths of codes, from 3 for
    // [b] to 10 for [RRGGBBAA]. A link's opening code has no fixed length and is refused by
    // IsValidMarkupTag.
    for (int length : {3, 4, 5, 6, 8, 10})
        if (length <= index && IsValidMarkupTag(text, index - length, length)) return length;
    return 0;
}

int TextLayout::CalculateTextValidLength(std::u16string_view text) {
    int shown = 0;
    for (int i = 0; i < static_cast<int>(text.size());) {
        int code = CodeLengthAt(text, i, true);
        if (code == 0) ++shown;
        i += std::max(code, 1);
    }
    return shown;
}

int TextLayout::IndexAfterVisibleChars(std::u16string_view text, int count) {
    int index = 0, shown = 0;
    // The body runs before the count is checked, so 0 still passes one code or character. In
    // "[b]Lamp[/b]" a count of 2 gives 5; codes behind the last counted character are not passed.
    do {
        if (index >= static_cast<int>(text.size())) return index;
        int code = CodeLengthAt(text, index, false);
        if (code == 0) ++shown;
        index += std::max(code, 1);
    } while (shown < count);
    // Half a pair is given back, except for a count of 0, where that would undo the one step that
    // is due.
    if (IsInsidePair(text, index)) index += count > 0 ? -1 : 1;
    return index;
}

int TextLayout::CaretAt(std::u16string_view text, int index) {
    index = std::clamp(index, 0, static_cast<int>(text.size()));
    return IsInsidePair(text, index) ? index - 1 : index;
}

int TextLayout::CaretLeft(std::u16string_view text, int index) {
    index = std::min(index, static_cast<int>(text.size()));
    // Passes the codes before the caret, then one unit. In "Lamp[/b]" the caret goes from 8 over
    // the code's four units and the p to 3.
    index -= CodesBefore(text, index) + 1;
    if (IsInsidePair(text, index)) --index;
    return std::max(index, 0);
}

int TextLayout::CaretRight(std::u16string_view text, int index) {
    index = std::max(index, 0);
    // The mirror image: codes first, then one unit, so in "[b]Lamp" the caret goes from 0 to 4.
    index += CodesAt(text, index) + 1;
    if (IsInsidePair(text, index)) ++index;
    return std::min(index, static_cast<int>(text.size()));
}

TextLayout::Span TextLayout::BackspaceSpan(std::u16string_view text, int index) {
    index = std::clamp(index, 0, static_cast<int>(text.size()));
    // The span covers the codes that the caret passes, so a backspace behind "Lamp[/b]" deletes
    // the code together with the p.
    return {CaretLeft(text, index), index};
}

TextLayout::Span TextLayout::DeleteSpan(std::u16string_view text, int index) {
    index = std::clamp(index, 0, static_cast<int>(text.size()));
    return {index, CaretRight(text, index)};
}

bool TextLayout::LinkifyUrl(std::u16string& text, std::size_t start, std::u16string_view prefix) {
    std::size_t address = text.find(prefix, start);
    if (start == text.npos || address == text.npos) return false;
    std::size_t host = address + prefix.size(), end = std::min(text.find(u' ', host), text.size());
    std::size_t hostEnd = text.find_first_of(u"/ ", host);
    if (hostEnd == text.npos || hostEnd == host) return true;
    // The code holds the address up to the next space, while the text shows only its host,
    // underlined.
    text = text.substr(0, address) + u"[url=" + text.substr(address, end - address) + u"][u]" +
           text.substr(host, hostEnd - host) + u"[/u][/url]" + text.substr(end);
    return true;
}

std::u16string TextLayout::LinkifyAllUrls(std::u16string text) {
    for (std::u16string_view prefix : {u"http://", u"https://"})
        for (std::size_t at = 0; (at = text.find(prefix, at)) != text.npos;) {
            // Finds the last link code that starts before the address. Where its bracket lies
            // behind the address, the address is part of that code and must not be wrapped again.
            const std::size_t code = text.rfind(u"[url=", at), codeEnd = std::min(text.find(u']', code), text.size());
            if (code != text.npos && codeEnd > at) {
                at = codeEnd;
                continue;
            }
            // Counted from the text's end, which stays what it is.
            const std::size_t rest = text.size() - std::min(text.find(u' ', at), text.size());
            LinkifyUrl(text, at, prefix);
            // Goes on at the space behind the address or at the text's end, past the new code,
            // which contains the prefix again. The place advances even where LinkifyUrl changed
            // nothing, so the loop ends.
            at = text.size() - rest;
        }
    return text;
}

}  // namespace ui
