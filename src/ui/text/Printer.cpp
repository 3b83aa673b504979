/*
 * Walks a text once and turns its characters, symbols and lines into corners in the caller's
 * lists. Run is the loop: codes change the shared state and the colours, while a character or
 * symbol asks for room, which may end the line, notes where its corners start and goes to the
 * virtual drawing methods as a Box. Corners are added as if the line were aligned left, and
 * EndLine moves them once its width is known. The pen's y grows downwards and is negated when a
 * box is made.
 */
#include "ui/text/Printer.h"

#include <algorithm>

#include "ui/font/UIFont.h"

namespace ui {

using Item = TextWalk::Item;

namespace {

// Printers hold references to these two, so two of them must not run at the same time.
MarkupState s_state;  // they keep their memory
std::vector<std::size_t> s_items;

/// Some fonts keep a character in one channel of their texture, and their shader reads this colour's highest one.
engine::Color InChannel(engine::Color color, int channel) {
    // With components from 0 to 1, the scaled ones reach 0.49 at most and the chosen one has at
    // least 0.51, so it is the highest even where the colour has 0 there.
    color = color * 0.49f;
    if (channel == 1) color.b += 0.51f;
    if (channel == 2) color.g += 0.51f;
    if (channel == 4) color.r += 0.51f;
    if (channel == 8) color.a += 0.51f;
    return color;
}

}  // namespace

Printer::Printer(std::u16string_view text, PrintLists lists, bool extendedCodes)
    : state_(s_state),
      lists_(lists),
      walk_(text, TextLayout::encoding, extendedCodes),
      extended_(extendedCodes),
      items_(s_items) {}

void Printer::Run() {
    if (walk_.text.empty()) return;
    items_.clear();
    if (UIFont* font = TextLayout::bitmapFont.Get()) {
        sheet_ = font->uvRect();
        pixel_ = {sheet_.width / static_cast<float>(font->texWidth()),
                  sheet_.height / static_cast<float>(font->texHeight())};
    }
    StartColors();
    // Run does not clear the shared state itself. Bold is set behind StartColors, so that a reset
    // there can't undo it.
    state_.bold = TextLayout::bold;
    for (Item item; !stopped_ && (item = walk_.Next()) != Item::End;) {
        if (item == Item::LineEnd) EndLine();
        if (item == Item::Code) {
            state_.Apply(walk_.code, extended_ && TextLayout::premultiply);
            ChangeColors();
        }
        if (item != Item::Symbol && item != Item::Character) continue;
        ChangeStyle();
        item == Item::Symbol ? PrintSymbol() : PrintCharacter();
    }
    if (!stopped_) EndLine();
    TextLayout::parseLinkEnded = state_.linkEnded;
}

void Printer::EndLine() {
    // Spacing is added behind the last character too, where it must not count for the width.
    TextLayout::Align(lists_.verts, items_, x_ - TextLayout::finalSpacingX);
    items_.clear();
    x_ = 0;
    y_ += TextLayout::finalLineHeight;
}

void Printer::StartItem() {
    const bool movesAlone = TextLayout::alignment == TextAlignment::eA_Justified;
    // Other alignments move the line as a whole, so its first corner is enough. Noted before the
    // corners are added, while the size is still their start.
    if (items_.empty() || movesAlone) items_.push_back(lists_.verts.size());
}

bool Printer::MakeRoom(float width) {
    TextWalk::Fit fit = walk_.Place(x_, width);
    // This puts x_ back to 0 and moves y_, so callers read the pen only after they have asked for
    // room.
    if (fit == TextWalk::Fit::NextLine) EndLine();
    stopped_ = fit == TextWalk::Fit::Nowhere;
    return !stopped_;
}

void Printer::PrintSymbol() {
    const BMSymbol& symbol = *walk_.symbol;
    float scale = TextLayout::fontScale, advance = walk_.Measure();
    if (!MakeRoom(advance)) return;
    engine::Rect uv = symbol.uvRect();
    float left = x_ + scale * static_cast<float>(symbol.offsetX());
    float top = -y_ - scale * static_cast<float>(symbol.offsetY());
    StartItem();
    DrawSymbol({.left = left,
                .right = left + scale * static_cast<float>(symbol.width()),
                .y0 = top - scale * static_cast<float>(symbol.height()),
                .y1 = top,
                .uv0 = {uv.x, uv.y},
                .uv1 = {uv.x, uv.YMax()},
                .uv2 = {uv.XMax(), uv.YMax()},
                .uv3 = {uv.XMax(), uv.y},
                .color = TextLayout::symbolStyle == SymbolStyle::eColored ? color_ : Color{1, 1, 1, color_.a},
                .lineTop = -y_});
    x_ += advance + TextLayout::finalSpacingX;
}

void Printer::PrintCharacter() {
    constexpr float kSmall = 0.75f, kLower = -0.4f, kHigher = 0.05f;
    GlyphInfo glyph;
    if (!TextLayout::GetGlyph(walk_.ch, walk_.prev, glyph) || !MakeRoom(glyph.advance)) return;
    walk_.prev = walk_.ch;
    float from = x_, advance = glyph.advance + TextLayout::finalSpacingX;
    x_ = state_.subSup ? EndOfSmall(from + advance * kSmall) : from + advance;
    bool hasLine = state_.underline || state_.strike;
    // A space has moved the pen by now and needs no corners, unless a line has to run on through
    // it.
    if (!hasLine && TextLayout::IsSpace(walk_.ch)) return;

    if (state_.subSup) {
        float shift = TextLayout::fontScale * static_cast<float>(TextLayout::fontSize);
        shift *= state_.subSup == 1 ? kLower : kHigher;
        // Corners lie below the line's top, so shrinking pulls them towards it before the shift.
        // At size 20 and scale 1, a foot at -16 comes to -12, then to -20 for lower or -11 for
        // higher text.
        glyph.corner0 = glyph.corner0 * kSmall + Vector2{0, shift};
        glyph.corner1 = glyph.corner1 * kSmall + Vector2{0, shift};
    }
    ToTexture(glyph);
    bool inChannel = glyph.channel != 0 && glyph.channel != 15, gradient = !inChannel && HasGradient();
    StartItem();
    // With the base class's Slant, the sign follows the order of the edges: it is negative where
    // edge 1 is the lower one, so the top leans to the right with either kind of font.
    Draw({.left = from + glyph.corner0.x,
          .right = from + glyph.corner1.x,
          .y0 = glyph.corner0.y - y_,
          .y1 = glyph.corner1.y - y_,
          .height0 = gradient ? HeightInLine(glyph.corner0.y) : 0,
          .height1 = gradient ? HeightInLine(glyph.corner1.y) : 0,
          .uv0 = glyph.uv0,
          .uv1 = glyph.uv1,
          .uv2 = glyph.uv2,
          .uv3 = glyph.uv3,
          .slant = state_.italic ? Slant(glyph.corner1.y - glyph.corner0.y) : 0,
          .color = inChannel ? InChannel(color_, glyph.channel) : color_,
          .gradient = gradient,
          .bold = state_.bold,
          .lineTop = -y_});
    if (hasLine) PrintLine(from, x_);
}

void Printer::PrintLine(float from, float to) {
    GlyphInfo dash;
    if (!TextLayout::GetGlyph(state_.strike ? '-' : '_', walk_.ch, dash)) return;
    ToTexture(dash);
    // Only the middle column of the dash's picture is used, so it can be stretched over the whole
    // advance without its ends showing.
    float middle = (dash.uv0.x + dash.uv2.x) * 0.5f;
    Vector2 edge0{middle, dash.uv0.y}, edge1{middle, dash.uv2.y};
    DrawLine({.left = from,
              .right = to,
              .y0 = dash.corner0.y - y_,
              .y1 = dash.corner1.y - y_,
              .height0 = HeightInLine(dash.corner0.y),
              .height1 = HeightInLine(dash.corner1.y),
              .uv0 = edge0,
              .uv1 = edge1,
              .uv2 = edge1,
              .uv3 = edge0,
              .color = color_,
              .gradient = HasGradient(),
              .bold = state_.bold,
              .lineTop = -y_},
             std::max(dash.corner0.y, dash.corner1.y) - y_);
}

/// A bitmap font counts in the pixels of its own picture, from the top.
void Printer::ToTexture(GlyphInfo& glyph) const {
    if (!TextLayout::bitmapFont) return;
    auto convert = [this](Vector2 uv) -> Vector2 {
        // Glyph places count down from the sheet's top, texture coordinates upwards. On a sheet
        // that fills a texture of 256 by 256, (64, 64) becomes (0.25, 0.75).
        return {sheet_.x + pixel_.x * uv.x, sheet_.YMax() - pixel_.y * uv.y};
    };
    glyph.uv0 = convert(glyph.uv0);
    glyph.uv1 = convert(glyph.uv1);
    glyph.uv2 = convert(glyph.uv2);
    glyph.uv3 = convert(glyph.uv3);
}

float Printer::HeightInLine(float y) const {
    float height = TextLayout::pixelDensity * static_cast<float>(TextLayout::finalSize);
    // With a height of 20 and scale 1, a y of -5 gives 0.75. What hangs below the foot gets less
    // than 0.
    return (height + y / TextLayout::fontScale) / height;
}

float Printer::AlphaBelow() const {
    float alpha = 1;
    // Adding 2 to the index keeps short lists from wrapping around, as size() - 2 would. Opacities
    // 0.5, 0.8, 1 and 1 give 0.4.
    for (std::size_t i = 0; i + 2 < state_.colors.size(); ++i) alpha *= state_.colors[i].a;
    return alpha;
}

void Printer::SpreadCopies(std::size_t first, std::size_t size) {
    constexpr Vector2 kWays[] = {{-0.15f, 0}, {0.15f, 0}, {0, -0.15f}, {0, 0.15f}};
    // The inner loop leaves `first` at the start of the next copy, so each way moves one of the
    // four that Emit added.
    for (Vector2 way : kWays)
        for (std::size_t end = first + size; first < end; ++first) lists_.verts[first] += {way.x, way.y, 0};
}

void Printer::EmitQuad(const Box& box, Color color0, Color color1) {
    Emit({{box.left - box.slant, box.y0, 0},
          {box.left + box.slant, box.y1, 0},
          {box.right + box.slant, box.y1, 0},
          {box.right - box.slant, box.y0, 0}},
         {box.uv0, box.uv1, box.uv2, box.uv3}, {color0, color1, color1, color0}, box.bold);
}

}  // namespace ui
