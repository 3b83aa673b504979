#pragma once

#include <cstddef>
#include <vector>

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
    using Vector3 = engine::Vector3;

    /// Extended labels know a code more, and heed `premultiply` for colours.
    Printer(std::u16string_view text, PrintLists lists, bool extendedCodes = false);

    /// A character, a symbol or a line below one. Edge 0 has the first and the last of the places in the texture,
    /// edge 1 the others: whether it is the upper or the lower one depends on the font.
    struct Box {
        float left = 0, right = 0;
        float y0 = 0, y1 = 0;            ///< the edges
        float height0 = 0, height1 = 0;  ///< where they lie in the line, for a gradient: 0 is its foot, 1 its top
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

    /// Adds corners once, or four times a little apart where they are bold.
    template <std::size_t N>
    void Emit(const Vector3 (&places)[N], const Vector2 (&uvs)[N], const Color (&colors)[N], bool bold) {
        auto add = [](auto& list, const auto& values) {
#pragma GCC unroll 8  // else all values take a slow way through memory
            for (const auto& value : values) list.push_back(value);
        };
        const std::size_t first = lists_.verts.size();
        for (int copy = bold ? 4 : 1; copy > 0; --copy) {
            add(lists_.verts, places);
            if (lists_.uvs) add(*lists_.uvs, uvs);
            if (lists_.cols) add(*lists_.cols, colors);
        }
        if (bold) SpreadCopies(first, N);
    }
    /// Four corners, with a colour for each edge.
    void EmitQuad(const Box& box, Color color0, Color color1);
    /// What the colours below the two topmost take of the opacity.
    float AlphaBelow() const;

    MarkupState& state_;
    Color color_;

private:
    void SpreadCopies(std::size_t first, std::size_t size);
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
