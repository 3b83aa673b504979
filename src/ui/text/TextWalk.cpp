/*
 * Cuts a text into items one after another and measures them. Measure belongs after a Next that
 * gave a symbol or character, because it reads what that call left in symbol and ch, and it
 * updates prev for the spacing of the following pair.
 */
#include "ui/text/TextWalk.h"

#include "engine/strings/Utf8.h"
#include "ui/font/BMFont.h"

namespace ui {

TextWalk::Item TextWalk::Next() {
    index = next;
    startsLine = false;
    if (index >= static_cast<int>(text.size())) return Item::End;
    ch = text[static_cast<std::size_t>(index)];
    next = index + 1;
    // True for 0xD800 to 0xDFFF, the surrogates, so a pair is read as one character of two units.
    if ((ch & 0xF800) == 0xD800) {
        std::size_t end = static_cast<std::size_t>(index);
        ch = engine::NextCharacter(text, end);
        next = static_cast<int>(end);
    }
    if (ch == '\n') {
        prev = 0;
        return Item::LineEnd;
    }
    if (ch < ' ') {
        prev = 0;
        return Item::Control;
    }
    if (codes_ && ch == '[' && (code = MarkupCode::Read(text, static_cast<std::size_t>(index), extended_))) {
        next = index + code.length;
        return Item::Code;
    }
    // Starts inside a skipped code count for the next item: with a code at 4 to 7, a line start at
    // 5 marks the item at 8.
    while (lineStart_ != TextLayout::lineStarts.end() && *lineStart_ <= index) {
        startsLine = true;
        ++lineStart_;
    }
    if (startsLine) prev = 0;
    symbol = TextLayout::useSymbols ? TextLayout::GetSymbol(text, static_cast<std::size_t>(index)) : nullptr;
    if (!symbol) return Item::Character;
    next = index + symbol->length();
    return Item::Symbol;
}

void TextWalk::Restart(int at) {
    next = at;
    prev = 0;
}

float TextWalk::Measure() {
    if (symbol) {
        prev = 0;
        return TextLayout::fontScale * static_cast<float>(symbol->advance());
    }
    float width = TextLayout::GetGlyphWidth(ch, prev);
    // A character that the font lacks leaves prev alone, so its neighbours are paired with each
    // other.
    if (width != 0) prev = ch;
    return width;
}

}  // namespace ui
