#pragma once

#include <array>
#include <span>

#include "ui/text/TextWalk.h"

namespace ui {

/// What all printers share. They differ in their colours, and in how many corners a character has.
/// For the sources of this folder only.
class Printer {
public:
    virtual ~Printer() = default;
    void Run();

protected:
    using Color = engine::Color;
    using Vector2 = engine::Vector2;

    /// Extended labels know a code more, and heed `premultiply` for colours.
    Printer(std::u16string_view text, PrintLists lists, bool extendedCodes = false);

    /// A character, a symbol or a line below one. Edge 0 has the first and the last of the places in the texture,
    /// edge 1 the others: whether it is the upper or the lower one depends on the font.
    struct Box {
        float left = 0, right = 0;
        float y0 = 0, y1 = 0;            ///< the edges
        float height0 = 0, height1 = 0;  ///< where they lie in the line: 0 is its foot, 1 its top
        Vector2 uv0, uv1, uv2, uv3;
        float slant = 0;
        Color color;
        bool gradient = false;  ///< else the whole box has `color`
        bool bold = false;
        float lineTop = 0;
    };

    /// Set `color_` and the gradient's ends, at the start and behind each code.
    virtual void StartColors() = 0;
    virtual void ChangeColors() = 0;
    /// Before each character and symbol.
    virtual void ChangeStyle() {}
    virtual void Draw(const Box& box) = 0;
    virtual void DrawSymbol(const Box& box) { Draw(box); }
    /// Below or through a character. The box has the dash's own edges; `dashTop` is the higher of them.
    virtual void DrawLine(Box box, float dashTop) = 0;
    virtual float Slant(float height) const { return height * 0.1f; }
    virtual bool HasGradient() const { return TextLayout::gradient; }
    virtual float EndOfSmall(float x) const { return x; }

    struct Corner {
        float x, y;
        Vector2 uv;
        Color color;
    };
    /// Once, or four times a little apart where it is bold.
    void Emit(std::span<const Corner> corners, bool bold);
    /// Four corners, with a colour for each edge.
    void EmitQuad(const Box& box, Color color0, Color color1);
    /// What the colours below the two topmost take of the opacity.
    float AlphaBelow() const;

    MarkupState& state_;
    Color color_;

private:
    bool MakeRoom(float width);
    void EndLine();
    void StartItem();
    void PrintSymbol();
    void PrintCharacter();
    void PrintLine(float from, float to);
    void ToTexture(GlyphInfo& glyph) const;
    float HeightInLine(float y) const;

    const PrintLists lists_;
    TextWalk walk_;
    const bool extended_;
    std::vector<std::size_t>& items_;  ///< where the characters of this line start that are aligned each by itself
    float x_ = 0, y_ = 0;
    bool stopped_ = false;
    engine::Rect sheet_;  ///< the bitmap font's place in its texture
    Vector2 pixel_;       ///< the size of its pixels there
};

}  // namespace ui
