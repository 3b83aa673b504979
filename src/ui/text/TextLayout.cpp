/*
 * Derives sizes, spacing and the baseline from the layout's settings, looks glyphs up in either
 * kind of font and moves printed lines to their alignment. Update has to run after the settings
 * are written and before glyphs are asked for, since the lookups in a dynamic font use its
 * finalSize, pictureSize and baseline. Align moves corners up to the end of the list, so it has to
 * be called for a line before the next one adds its own.
 */
#include "ui/text/TextLayout.h"

#include <algorithm>
#include <cmath>

#include "engine/strings/Utf8.h"
#include "ui/font/UIFont.h"
#include "ui/text/GlyphCache.h"
#include "ui/widget/UIMath.h"

namespace ui {

using engine::Vector2;

namespace {

constexpr char32_t kThinSpace = 0x2009;
std::vector<std::size_t> s_lineItems;  // of the line that is aligned

/// Half the advance for a thin space, which bitmap fonts draw as a space.
const BMGlyph* FindBitmapGlyph(UIFont& font, char32_t ch, int& advance) {
    BMFont* table = font.bmFont();
    bool thin = ch == kThinSpace;
    const BMGlyph* glyph = table ? table->GetGlyph(thin ? ' ' : static_cast<int>(ch), false) : nullptr;
    // Halved as a whole number, so 7 becomes 3. Without a glyph `advance` stays untouched.
    if (glyph) advance = thin ? glyph->advance >> 1 : glyph->advance;
    return glyph;
}

const engine::CharacterInfo& FindCharacter(char32_t ch, int size = TextLayout::finalSize) {
    return GlyphCache::Find(*TextLayout::dynamicFont, ch, size, TextLayout::fontStyle);
}

}  // namespace

void TextLayout::Update(bool request) {
    lineStarts.clear();
    // A size of 20 at a density of 0.75 gives 27.
    finalSize = UIMath::RoundToEven(static_cast<float>(fontSize) / pixelDensity);
    // At least 1, because GetGlyph divides by it.
    pictureSize = std::max(UIMath::RoundToEven(static_cast<float>(finalSize) * pictureScale), 1);
    finalSpacingX = spacingX * spacingScale;
    finalLineHeight = static_cast<float>(fontSize) * fontScale + spacingY * spacingScale;
    useSymbols = (bitmapFont || dynamicFont) && encoding && symbolStyle != SymbolStyle::eNone;
    // Without `request` the baseline stays that of an earlier call.
    if (!request || !dynamicFont) return;
    // A bracket spans the whole height of a line, so its middle is the line's.
    engine::CharacterInfo info = FindCharacter(')');
    if (info.index != ')' || info.maxY == 0) info = FindCharacter('A');
    bool known = info.index == ')' || info.index == 'A';
    float top = static_cast<float>(info.maxY), bottom = static_cast<float>(info.minY);
    // The room that the bracket leaves in the line is split evenly above and below it. With size
    // 20, top 15 and bottom -3 that room is 2, so the baseline lies 16 below the line's top.
    baseline = known ? UIMath::RoundToEven(top + (static_cast<float>(finalSize) - top + bottom) * 0.5f) : 0;
}

void TextLayout::Prepare(std::u16string_view text) {
    if (!dynamicFont) return;
    // NextCharacter moves `i`, so the loop has no step of its own.
    for (std::size_t i = 0; i < text.size();) FindCharacter(engine::NextCharacter(text, i), pictureSize);
}

float TextLayout::GetGlyphWidth(char32_t ch, char32_t prev) {
    if (UIFont* font = bitmapFont.Get()) {
        int advance = 0;
        const BMGlyph* glyph = FindBitmapGlyph(*font, ch, advance);
        return glyph ? fontScale * static_cast<float>(advance + glyph->GetKerning(static_cast<int>(prev))) : 0;
    }
    if (!dynamicFont) return 0;
    // In the order of GetGlyph, so that both round alike: else a line that just fits is printed as two.
    return static_cast<float>(FindCharacter(ch).advance) * (fontScale * pixelDensity);
}

bool TextLayout::GetGlyph(char32_t ch, char32_t prev, GlyphInfo& result) {
    float scale = fontScale;
    if (UIFont* font = bitmapFont.Get()) {
        int advance = 0;
        const BMGlyph* glyph = FindBitmapGlyph(*font, ch, advance);
        if (!glyph) return false;
        auto point = [](int x, int y) { return Vector2{static_cast<float>(x), static_cast<float>(y)}; };
        int kerning = glyph->GetKerning(static_cast<int>(prev));
        // Kerning moves the picture and, further down, the advance, so that the characters behind
        // it move along.
        int left = glyph->offsetX + kerning, x = glyph->x, y = glyph->y;
        int right = x + glyph->width, bottom = y + glyph->height;
        result = {.corner0 = point(left, -glyph->offsetY - glyph->height),
                  .corner1 = point(left + glyph->width, -glyph->offsetY),
                  .uv0 = point(x, bottom),
                  .uv1 = point(x, y),
                  .uv2 = point(right, y),
                  .uv3 = point(right, bottom),
                  .advance = static_cast<float>(kerning + advance),
                  .channel = glyph->channel};
    } else if (dynamicFont) {
        // The advance comes from the size of the layout, the picture from its own, so finer
        // pictures don't change where lines break.
        float advance = static_cast<float>(FindCharacter(ch).advance), line = static_cast<float>(baseline);
        const engine::CharacterInfo& picture = FindCharacter(ch, pictureSize);
        // With size 20 and pictures of 40 this is 0.5: a top of 30 becomes 15 and, with a baseline
        // of 16, lies 1 below the line's top.
        float grown = static_cast<float>(finalSize) / static_cast<float>(pictureSize);
        result = {
            .corner0 = {static_cast<float>(picture.minX) * grown, static_cast<float>(picture.maxY) * grown - line},
            .corner1 = {static_cast<float>(picture.maxX) * grown, static_cast<float>(picture.minY) * grown - line},
            .uv0 = picture.uvTopLeft,
            .uv1 = picture.uvBottomLeft,
            .uv2 = picture.uvBottomRight,
            .uv3 = picture.uvTopRight,
            .advance = advance,
            .channel = 0};
        scale *= pixelDensity;
    } else {
        return false;
    }
    result.corner0 *= scale;
    result.corner1 *= scale;
    result.advance *= scale;
    return true;
}

BMSymbol* TextLayout::GetSymbol(std::u16string_view text, std::size_t offset) {
    UIFont* font = bitmapFont.Get();
    return font ? font->MatchSymbol(text, offset) : nullptr;
}

bool TextLayout::IsSpace(char32_t ch) {
    // The range runs from the thin space to the zero-width space. Tabs and no-break spaces are not
    // in it.
    return ch == ' ' || (ch >= kThinSpace && ch <= 0x200B);
}

void TextLayout::Align(std::vector<engine::Vector3>& verts, std::size_t first, float printedWidth, int elements) {
    s_lineItems.clear();
    for (std::size_t i = first; i < verts.size(); i += static_cast<std::size_t>(elements)) s_lineItems.push_back(i);
    Align(verts, s_lineItems, printedWidth);
}

void TextLayout::Align(std::vector<engine::Vector3>& verts, std::span<const std::size_t> items, float printedWidth) {
    if (items.empty()) return;
    float width = static_cast<float>(rectWidth), rest = width - printedWidth, shift = 0;
    // A line wider than the rectangle keeps its start at the left.
    if (rest < 0) return;
    if (alignment == TextAlignment::eA_Justified) return Justify(verts, items, printedWidth);
    if (alignment == TextAlignment::eA_Right) shift = rest;
    if (alignment == TextAlignment::eA_Center) {
        shift = rest * 0.5f;
        // Whole pixels stay whole.
        if ((UIMath::RoundToEven(rest) ^ rectWidth) & 1) shift += 0.5f * fontScale;
    }
    if (shift == 0) return;
    for (std::size_t i = items.front(); i < verts.size(); ++i) verts[i].x += shift;
}

void TextLayout::Justify(std::vector<engine::Vector3>& verts, std::span<const std::size_t> items, float printedWidth) {
    float width = static_cast<float>(rectWidth), scale = width / printedWidth;
    // Short lines, such as 60 in 100, are not pulled apart, and neither are those that lack less
    // than 2 units.
    if (printedWidth < width * 0.65f || (width - printedWidth) * 0.5f < 1) return;
    // The first item keeps its place. With a single item the loop doesn't run, so the division
    // below never meets a 0.
    for (std::size_t item = 1; item < items.size(); ++item) {
        auto begin = verts.begin() + static_cast<std::ptrdiff_t>(items[item]);
        auto end = item + 1 < items.size() ? verts.begin() + static_cast<std::ptrdiff_t>(items[item + 1]) : verts.end();
        // Slant, bold copies and lines leave an item's corners in no fixed order of x, so its ends
        // are searched for. Each item needs at least one corner.
        auto [left, right] = std::minmax_element(begin, end, [](auto& a, auto& b) { return a.x < b.x; });
        float x0 = left->x, x1 = right->x;
        float part = static_cast<float>(item) / static_cast<float>(items.size() - 1);
        // Goes from placing items by their left edge to placing the last by its right one, without
        // stretching them. With 80 printed in a width of 100, a last item from 70 to 80 moves by
        // 20 and ends at 100.
        float shift = std::nearbyint(engine::Lerp(x0 * scale, x1 * scale - (x1 - x0), part)) - x0;
        for (auto corner = begin; corner != end; ++corner) corner->x += shift;
    }
}

}  // namespace ui
