/*
 * Prints labels whose style can force bold and italic and whose tint is multiplied into the
 * colours. A colour change computes one colour, keeps it rounded in color_ and passes it to
 * SetEnds, which prepares the gradient that the drawing hooks read. The centred printer builds on
 * this path: it adds a third colour in SetEnds and replaces only the drawing of characters.
 */
#include <algorithm>

#include "ui/text/Printer.h"

/// The printers of extended labels.
namespace ui {
namespace {

using engine::Clamp01;
using engine::Color;
using engine::Lerp;

// The way through Color32 and back leaves just the steps that this type can hold.
Color Rounded(Color color) {
    return Color(engine::Color32(color));
}

class ExtPrinter : public Printer {
public:
    ExtPrinter(std::u16string_view text, PrintLists lists, TextLayout::ExtStyle style)
        : Printer(text, lists, true), style_(style) {}

protected:
    void StartColors() override {
        // White, because ChangeColors multiplies the tint in.
        state_.Reset(engine::kWhite);
        color_ = Rounded(TextLayout::tint);
        SetEnds(TextLayout::tint);
    }
    void ChangeColors() override {
        const Color tint = TextLayout::tint;
        Color color = state_.colors.back();
        // A state that ignores colour still fades with the label, since the alpha of the tint is
        // kept.
        if (state_.ignoreColor)
            color.a *= tint.a;
        else
            color = tint * color;
        color.a *= state_.alpha;
        // Taken before AlphaBelow comes in, so that factor goes to the gradient ends alone.
        color_ = Rounded(color);
        color.a *= AlphaBelow();
        SetEnds(color);
    }
    // The style can switch bold and italic on but not off: where it is false, the value from the
    // state stands.
    void ChangeStyle() override {
        state_.bold |= style_.bold;
        state_.italic |= style_.italic;
    }
    // A height of 20 gives 2, or -2 when reversed.
    float Slant(float height) const override { return height * (style_.reverseItalic ? -0.1f : 0.1f); }
    bool HasGradient() const override { return TextLayout::gradient && !state_.noGradient; }

    void Draw(const Box& box) override { DrawWhole(box); }
    void DrawSymbol(const Box& box) override { DrawWhole(box); }
    void DrawLine(Box box, float) override { DrawWhole(box); }

    // Virtual, so that CenteredPrinter can renew its centre colour whenever the ends change.
    virtual void SetEnds(Color color) {
        bottom_ = TextLayout::gradientBottom * color;
        top_ = TextLayout::gradientTop * color;
    }
    Color bottom_, top_;

private:
    // With a gradient the colour of the box itself is not used, as the ends already contain it.
    void DrawWhole(const Box& box) {
        auto at = [&](float height) {
            return box.gradient ? Lerp(bottom_, top_, Clamp01(height)) : Rounded(box.color);
        };
        EmitQuad(box, at(box.height0), at(box.height1));
    }
    const TextLayout::ExtStyle style_;
};

/// Each character is two quads, so that a third colour can lie between them.
class CenteredPrinter : public ExtPrinter {
public:
    CenteredPrinter(std::u16string_view text, PrintLists lists, Color centerColor, float centerPos,
                    TextLayout::ExtStyle style)
        : ExtPrinter(text, lists, style), centerColor_(centerColor), centerPos_(centerPos) {}

protected:
    // The cut is at half the box, wherever centerPos_ lies; that position enters only through the
    // colours from At. Symbols and lines stay single quads and do not show the centre colour.
    void Draw(const Box& box) override {
        Color color0, middle, color1;
        color0 = middle = color1 = Rounded(box.color);
        if (box.gradient) {
            color0 = At(box.height0);
            middle = Rounded(At((box.height0 + box.height1) * 0.5f));
            color1 = At(box.height1);
        }
        // The slant is opposite at the two edges and so 0 at the cut, which is why the corners
        // there have no offset.
        float y = Lerp(box.y0, box.y1, 0.5f);
        Vector2 left = Lerp(box.uv0, box.uv1, 0.5f), right = Lerp(box.uv3, box.uv2, 0.5f);
        // The first four corners reach from the cut to edge 1, the others from edge 0 to the cut.
        // Both quads use the same middle colour, so no seam shows.
        Emit({{box.left, y, 0},
              {box.left + box.slant, box.y1, 0},
              {box.right + box.slant, box.y1, 0},
              {box.right, y, 0},
              {box.left - box.slant, box.y0, 0},
              {box.left, y, 0},
              {box.right, y, 0},
              {box.right - box.slant, box.y0, 0}},
             {left, box.uv1, box.uv2, right, box.uv0, left, right, box.uv3},
             {middle, color1, color1, middle, color0, middle, middle, color0}, box.bold);
    }
    void SetEnds(Color color) override {
        ExtPrinter::SetEnds(color);
        center_ = centerColor_ * color;
    }

private:
    // Both sides blend towards the centre. With centerPos_ at 0.25, a height of 0.125 lies halfway
    // from bottom to centre, and 0.625 halfway from top to centre, as 0.375 / 0.75 = 0.5.
    Color At(float height) const {
        height = Clamp01(height);
        return height <= centerPos_ ? Lerp(bottom_, center_, height / centerPos_)
                                    : Lerp(top_, center_, (1 - height) / (1 - centerPos_));
    }
    const Color centerColor_;
    const float centerPos_;
    Color center_;
};

}  // namespace

void TextLayout::PrintExt(std::u16string_view text, PrintLists lists, ExtStyle style) {
    ExtPrinter(text, lists, style).Run();
}

void TextLayout::PrintExtCentered(std::u16string_view text, PrintLists lists, Color centerColor, float centerPos,
                                  ExtStyle style) {
    CenteredPrinter(text, lists, centerColor, centerPos, style).Run();
}

}  // namespace ui
