#pragma once

#include "ui/sprite/UIBasicSprite.h"

namespace ui {

/// Writes the quads of a sprite. Made for one filling.
class SpriteFiller {
public:
    /// The parts of the texture that the whole sprite shows, and that lie within its border.
    SpriteFiller(UIBasicSprite& sprite, UIGeometry& geometry, engine::Rect outer, engine::Rect inner);
    void Fill();

private:
    using Vector2 = engine::Vector2;
    using Color = engine::Color;

    /// A stretch along one axis, and what it shows of the texture.
    struct Stretch {
        float from, to, uvFrom, uvTo;

        Stretch Part(float start, float end) const;
        int CountTiles(float size) const;
        /// The last one is cut off at the end.
        Stretch Tile(int index, float size) const;
    };
    using Slices = std::array<Stretch, 3>;

    void FillSimple();
    void FillSliced(const Slices& columns);
    void FillTiled();
    void FillPartial();
    void FillAdvanced();
    void FillMirror();
    void FillMirrorSliced();

    /// Four places in the geometry's lists.
    struct Quad {
        engine::Vector3* verts;
        Vector2* uvs;
        Color* colors;
    };
    Quad NextQuad();
    void AddQuad(const Stretch& x, const Stretch& y, Color lower, Color upper);
    void AddQuad(const Stretch& x, const Stretch& y) { AddQuad(x, y, color_, color_); }
    void AddTiles(Stretch x, Stretch y, Vector2 tile);
    void AddCell(Stretch x, Stretch y, AdvancedType type, Vector2 tile);
    /// What a cut of that part leaves of the quad, around one of its corners.
    void AddRadial(Stretch x, Stretch y, float part, bool invert, int corner);
    void AddFlow();

    /// The border's two stretches and what lies between them.
    static Slices Slice(float from, float to, Vector2 border, std::array<float, 4> uvs, bool isFlipped);
    Slices Columns(bool isFlipped, float insetLeft = 0, float insetRight = 0) const;
    Slices Rows() const;
    /// Of a row's lower edge; there are four of them.
    Color EdgeColor(int edge) const;
    Vector2 TileSize() const;
    /// Makes room for so many more.
    void Reserve(std::size_t vertices);
    void SetCount(std::size_t vertices);

    UIBasicSprite& sprite_;
    UIGeometry& geometry_;
    const engine::Rect outer_, inner_;
    const engine::Vector4 box_;     ///< left, bottom, right, top
    const engine::Vector4 border_;  ///< the same, in interface units
    const engine::Texture* const texture_;
    const Color color_;
    const float gray_;
    std::size_t next_;  ///< the vertex that is written next; the lists may be longer
    Stretch x_, y_;     ///< all of it
};

}  // namespace ui
