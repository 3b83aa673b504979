/*
 * Turns the boxes of a text into coloured quads, with either two or three gradient colours. The
 * colour hooks work out color_ and the gradient ends from the tint, the colour stack and the
 * alphas; the drawing hooks then look colours up by the height of each box edge. Both printers
 * read their settings from the shared TextLayout and live for one call. They differ in that the
 * second splits its boxes, so that a middle colour has vertices to sit on.
 */
#include <algorithm>

#include "ui/text/Printer.h"
#include "ui/widget/UIMath.h"

/// The printers of plain labels and of those with a gradient of three colours.
namespace ui {
namespace {

using engine::Clamp01;
using engine::Color;
using engine::Lerp;

// Replaces the alpha instead of scaling it.
Color Opaque(Color color, float alpha) {
    return {color.r, color.g, color.b, alpha};
}

class PlainPrinter : public Printer {
public:
    PlainPrinter(std::u16string_view text, PrintLists lists, bool multiplyColor)
        : Printer(text, lists), multiplies_(multiplyColor) {}

protected:
    void StartColors() override {
        const Color tint = TextLayout::tint;
        // When multiplying, the stack starts with white, because TopColor brings in the tint
        // later; starting with the tint would apply its colour twice.
        state_.Reset(multiplies_ ? engine::kWhite : tint);
        color_ = tint;
        SetEnds(multiplies_ ? tint : engine::kWhite);
        bottom_.a *= tint.a;
        top_.a *= tint.a;
    }
    void ChangeColors() override {
        const Color tint = TextLayout::tint;
        color_ = TopColor(tint);
        color_.a *= AlphaBelow();
        if (!TextLayout::gradient) return;
        // Here the gradient stays visible under each markup colour, as both ends are multiplied by
        // it.
        if (multiplies_) return SetEnds(color_);
        // With a single colour in the stack the gradient shows in its own colours. With more, the
        // current colour takes its place, and equal ends make At give that one colour at any
        // height.
        if (state_.colors.size() == 1)
            SetEnds(engine::kWhite);
        else
            bottom_ = top_ = color_;
        bottom_.a *= tint.a;
        top_.a *= tint.a;
    }

    void Draw(const Box& box) override {
        if (box.gradient)
            EmitQuad(box, At(box.height0), At(box.height1));
        else
            EmitQuad(box, box.color, box.color);
    }
    void DrawLine(Box box, float dashTop) override {
        // Works on a copy of the box, which is why it is passed by value.
        ToLine(box, dashTop, state_.strike);
        if (box.gradient)
            EmitQuad(box, Opaque(At(box.height0), kLineAlpha), Opaque(At(box.height1), kLineAlpha));
        else
            EmitQuad(box, box.color, box.color);
    }
    float EndOfSmall(float x) const override { return static_cast<float>(UIMath::RoundToEven(x)); }

    /// Lines are thin, so they are drawn stronger.
    static constexpr float kLineAlpha = 2;
    // A strike keeps the upper edge it came with; other lines hang below dashTop. With dashTop at
    // -10 the line runs from -13.4 to -14.9.
    static void ToLine(Box& box, float dashTop, bool strikes) {
        constexpr float kDrop = 3.4f, kThickness = 1.5f;
        if (!strikes) box.y0 = dashTop - kDrop;
        box.y1 = box.y0 - kThickness;
        box.color.a *= kLineAlpha;
    }

    // The tint colours the text only when multiplying and not ignored by the state; otherwise just
    // its alpha counts. A colour of alpha 1 with the tint and the state both at 0.5 then gives
    // 0.25.
    Color TopColor(Color tint) const {
        Color color = state_.colors.back();
        if (multiplies_ && !state_.ignoreColor)
            color = tint * color;
        else
            color.a *= tint.a;
        color.a *= state_.alpha;
        return color;
    }

    const bool multiplies_;

private:
    void SetEnds(Color color) {
        bottom_ = TextLayout::gradientBottom * color;
        top_ = TextLayout::gradientTop * color;
    }
    // Heights outside 0 to 1 take the colour of the nearer end.
    Color At(float height) const { return Lerp(bottom_, top_, Clamp01(height)); }

    // ThreeColorPrinter cannot reach these and keeps its own, so it overrides each method here
    // that sets or reads them.
    Color bottom_, top_;
};

class ThreeColorPrinter : public PlainPrinter {
public:
    using PlainPrinter::PlainPrinter;

protected:
    void StartColors() override {
        state_.Reset(multiplies_ ? engine::kWhite : TextLayout::tint);
        color_ = TextLayout::tint;
        SetStops(multiplies_ ? TextLayout::tint : engine::kWhite);
    }
    void ChangeColors() override {
        if (multiplies_ || state_.ignoreColor) {
            color_ = TopColor(TextLayout::tint);
        } else {
            // Unlike in TopColor, the alpha of the tint is not multiplied in: without multiplying,
            // the stack starts with the tint, which already carries it.
            color_ = state_.colors.back();
            color_.a *= state_.alpha;
        }
        color_.a *= AlphaBelow();
        if (multiplies_)
            SetStops(color_);
        else if (state_.colors.size() == 1)
            SetStops(engine::kWhite);
        else
            bottom_ = middle_ = top_ = color_;
    }

    /// Characters are split at the middle of their line, as far as it lies within them.
    void Draw(const Box& box) override {
        // Measured from the top of the line and not of the box, so that all characters of a line
        // change colour at the same height.
        float middle = box.lineTop - 0.5f * TextLayout::fontScale * static_cast<float>(TextLayout::fontSize);
        Split(box, middle);
        // The height in the gradient is taken at the same fraction as the place of the split, so
        // colour and shape agree.
        float heightOfSplit = Lerp(box.height1, box.height0, split_);
        EmitSplit(box, At(box.height0), At(heightOfSplit), At(box.height1));
    }
    void DrawSymbol(const Box& box) override {
        Split(box, -0.5f * (box.y1 - box.y0));
        // The three colours are the same, so the place of the split does not show.
        EmitSplit(box, box.color, box.color, box.color);
    }
    void DrawLine(Box box, float dashTop) override {
        ToLine(box, dashTop, state_.strike);
        // A line that spans less than half the gradient takes the height midway between its edges:
        // 0.25 and 0.5 give 0.375. A taller one takes the middle colour itself.
        float middle = std::abs(box.height1 - box.height0) < 0.5f ? (box.height0 + box.height1) * 0.5f : 0.5f;
        EmitSplit(box, Opaque(At(box.height0), kLineAlpha), Opaque(At(middle), kLineAlpha),
                  Opaque(At(box.height1), kLineAlpha));
    }

private:
    void SetStops(Color color) {
        bottom_ = TextLayout::gradientBottom * color;
        middle_ = TextLayout::gradientMiddle * color;
        top_ = TextLayout::gradientTop * color;
    }
    // Each half of the height is stretched to a full blend: 0.25 lies halfway from bottom to
    // middle, 0.75 halfway from middle to top, and 0.5 is exactly the middle colour.
    Color At(float height) const {
        return height <= 0.5f ? Lerp(bottom_, middle_, Clamp01(height * 2))
                              : Lerp(middle_, top_, Clamp01(height * 2 - 1));
    }
    // With edge 0 at -4, edge 1 at -12 and the middle at -10, split_ becomes 2 / 8 = 0.25. A
    // middle outside the box is moved to the nearer edge, which leaves one part without height.
    // Equal edges must not reach the division.
    void Split(const Box& box, float y) {
        y = std::clamp(y, std::min(box.y0, box.y1), std::max(box.y0, box.y1));
        split_ = box.y0 == box.y1 ? 0 : (y - box.y1) / (box.y0 - box.y1);
    }
    void EmitSplit(const Box& box, Color color0, Color middle, Color color1) {
        if (!box.gradient) color0 = middle = color1 = box.color;
        // The slant falls from its full value at edge 1 to the opposite at edge 0, so it is 0
        // halfway; the split has to follow this or the sides would bend.
        float y = Lerp(box.y1, box.y0, split_), slant = Lerp(box.slant, -box.slant, split_);
        // Six corners are enough for two parts, as both use the pair at the split.
        Emit({{box.left - box.slant, box.y0, 0},
              {box.left + slant, y, 0},
              {box.right + slant, y, 0},
              {box.right - box.slant, box.y0, 0},
              {box.left + box.slant, box.y1, 0},
              {box.right + box.slant, box.y1, 0}},
             {box.uv0, Lerp(box.uv1, box.uv0, split_), Lerp(box.uv2, box.uv3, split_), box.uv3, box.uv1, box.uv2},
             {color0, middle, middle, color0, color1, color1}, box.bold);
    }

    Color bottom_, middle_, top_;
    float split_ = 0;  ///< 0 at edge 1
};

}  // namespace

void TextLayout::Print(std::u16string_view text, PrintLists lists, bool multiplyColor) {
    PlainPrinter(text, lists, multiplyColor).Run();
}

void TextLayout::PrintThreeColor(std::u16string_view text, PrintLists lists, bool multiplyColor) {
    ThreeColorPrinter(text, lists, multiplyColor).Run();
}

}  // namespace ui
