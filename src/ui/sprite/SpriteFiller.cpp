/*
 * Turns a sprite into quads for its type: simple, sliced, filled, tiled, advanced or mirrored. The
 * constructor gathers what the sprite says about size, border, texture and colour, and Fill picks
 * the method for the type. These methods work with a Stretch for each axis, which pairs a range of
 * positions with a range of texture coordinates, and write through AddQuad or AddRadial. next_
 * counts the vertices written so far; the lists may be longer in between, and Fill cuts them to
 * that length at the end.
 */
#include "ui/sprite/SpriteFiller.h"

#include <cmath>

#include "engine/graphics/Texture.h"
#include "engine/strings/Convert.h"
#include "ui/base/UIQuestions.h"
#include "ui/draw/UIBufferCache.h"

namespace ui {
namespace {

using engine::Clamp01;
using engine::Lerp;
using engine::Vector2;
using engine::Vector4;

/// As many as one draw call holds.
constexpr int kMostTiles = 16000;
/// Keeps mirrored halves off the texture's last pixels, which the neighbours run into.
constexpr float kMirrorInset = 0.65f;

using Corners = std::array<Vector2, 4>;

/// Cuts a quad along a line from the corner `i0`. `a` and `b` say where the line leaves it, towards the right and
/// towards the top; one of them is 1.
void CutCorner(Corners& p, float a, float b, bool invert, int i0) {
    const int i1 = (i0 + 1) % 4, i2 = (i0 + 2) % 4, i3 = (i0 + 3) % 4;
    // The line is measured from i0 towards the opposite corner i2, so the same code serves all
    // four corners, and texture coordinates as well as positions.
    const float x = Lerp(p[i0].x, p[i2].x, a), y = Lerp(p[i0].y, p[i2].y, b);
    // Going round, the neighbours of an odd corner change places.
    const int beside = i0 % 2 == 0 ? i3 : i1, above = i0 % 2 == 0 ? i1 : i3;
    // If the line leaves through the side next to the moved corner, that corner alone moves. If it
    // leaves through the other side, two corners meet in one point and the quad becomes a
    // triangle.
    if (invert) {
        p[beside].y = y;
        if (a < 1) p[beside].x = p[i2].x = x;
    } else {
        p[above].x = x;
        if (b < 1) p[above].y = p[i2].y = y;
    }
}

}  // namespace

SpriteFiller::SpriteFiller(UIBasicSprite& sprite, UIGeometry& geometry, engine::Rect outer, engine::Rect inner)
    : sprite_(sprite),
      geometry_(geometry),
      outer_(outer),
      inner_(inner),
      box_(sprite.GetDrawingDimensions()),
      border_(sprite.GetBorder() * sprite.GetPixelSize()),
      texture_(sprite.mainTexture()),
      color_(sprite.drawingColor()),
      gray_(sprite.grayState() ? UIBasicSprite::GrayAddUVVal : 0),
      next_(geometry.verts.size()),
      x_{box_.x, box_.z, outer.x, outer.XMax()},
      y_{box_.y, box_.w, outer.y, outer.YMax()} {
    // Holds for what is built from x_ and y_ directly. Slices, tiles and mirrored halves take
    // their coordinates from outer_ and inner_ and have to flip them themselves.
    if (sprite.IsFlippedX()) std::swap(x_.uvFrom, x_.uvTo);
    if (sprite.IsFlippedY()) std::swap(y_.uvFrom, y_.uvTo);
}

void SpriteFiller::Fill() {
    // Without a border there is nothing to slice, and the sliced types fall back to one plain
    // quad. Types that compute with the texture's size draw nothing without a texture.
    const bool isSliced = border_ != Vector4{};
    switch (sprite_.type_) {
        case SpriteType::eSimple:
            FillSimple();
            break;
        case SpriteType::eSliced:
            isSliced ? FillSliced(Columns(sprite_.IsFlippedX())) : FillSimple();
            break;
        case SpriteType::eFilled:
            FillPartial();
            break;
        case SpriteType::eTiled:
            if (texture_) FillTiled();
            break;
        case SpriteType::eAdvanced:
            if (texture_) isSliced ? FillAdvanced() : FillSimple();
            break;
        case SpriteType::eMirror:
            if (texture_) FillMirror();
            break;
        case SpriteType::eMirrorSliced:
            if (texture_) isSliced ? FillMirrorSliced() : FillSimple();
            break;
    }
    // Drops room that was reserved but not written, so that no stray vertices are drawn.
    SetCount(next_);
    // Others in the same draw call have a second channel.
    if (sprite_.isUVScrollWidget) geometry_.extraUVs.resize(geometry_.verts.size());
}

// ---- Stretches ----

SpriteFiller::Stretch SpriteFiller::Stretch::Part(float start, float end) const {
    // Takes shares of the whole, for both ranges at once: of 0 to 100 with coordinates 0.2 to 0.6,
    // the part 0.25 to 0.5 is 25 to 50 with 0.3 to 0.4.
    return {Lerp(from, to, start), Lerp(from, to, end), Lerp(uvFrom, uvTo, start), Lerp(uvFrom, uvTo, end)};
}

int SpriteFiller::Stretch::CountTiles(float size) const {
    constexpr float kSliver = 0.001f;  // what rounding leaves of a tile isn't one
    // A started tile counts: 250 at a size of 100 gives 3, while 200.05 gives 2. An empty range
    // gives 0 before its size is divided by, which may then be 0 as well.
    return to > from ? std::max(engine::Saturate<int>(std::ceil((to - from) / size - kSliver)), 1) : 0;
}

SpriteFiller::Stretch SpriteFiller::Stretch::Tile(int index, float size) const {
    const float start = from + static_cast<float>(index) * size, end = start + size;
    if (end <= to) return {start, end, uvFrom, uvTo};
    // The last tile is cut, not squeezed: of 0 to 250 at a size of 100, tile 2 covers 200 to 250
    // and shows the first half of the coordinates.
    return {start, to, uvFrom, Lerp(uvFrom, uvTo, Clamp01((to - start) / size))};
}

SpriteFiller::Slices SpriteFiller::Slice(float from, float to, Vector2 border, std::array<float, 4> uvs,
                                         bool isFlipped) {
    // Positions still run upwards after a flip, but the borders change places and the coordinates
    // run backwards. From 0 to 100 with borders 10 and 20, the inner slice is 10 to 80, and
    // flipped 20 to 90.
    if (isFlipped) {
        std::swap(border.x, border.y);
        uvs = {uvs[3], uvs[2], uvs[1], uvs[0]};
    }
    const float inner = from + border.x, outer = to - border.y;
    return {{{from, inner, uvs[0], uvs[1]}, {inner, outer, uvs[1], uvs[2]}, {outer, to, uvs[2], uvs[3]}}};
}

SpriteFiller::Slices SpriteFiller::Columns(bool isFlipped, float insetLeft, float insetRight) const {
    // The insets belong to the texture's own left and right edge, as they are applied before Slice
    // flips anything.
    return Slice(x_.from, x_.to, {border_.x, border_.z},
                 {outer_.x + insetLeft, inner_.x, inner_.XMax(), outer_.XMax() - insetRight}, isFlipped);
}

SpriteFiller::Slices SpriteFiller::Rows() const {
    return Slice(y_.from, y_.to, {border_.y, border_.w}, {outer_.y, inner_.y, inner_.YMax(), outer_.YMax()},
                 sprite_.IsFlippedY());
}

Vector2 SpriteFiller::TileSize() const {
    const float pixel = sprite_.GetPixelSize();
    // The inner part of the picture in texture pixels, scaled to the widget's units: a width of
    // 0.125 on a texture of 512 pixels with a pixel size of 1 gives 64.
    return {inner_.width * static_cast<float>(texture_->Width()) * pixel,
            inner_.height * static_cast<float>(texture_->Height()) * pixel};
}

// ---- Quads ----

void SpriteFiller::Reserve(std::size_t vertices) {
    const std::size_t needed = next_ + vertices;
    // The lists may be exchanged only while nothing has been written, as their content doesn't
    // come along. Later on they grow in place and keep it.
    if (next_ == 0 && geometry_.verts.capacity() < needed) {
        auto replace = [count = static_cast<int>(needed)](auto& list) {
            UIBufferCache::Return(list);
            UIBufferCache::Take(list, count);
        };
        replace(geometry_.verts);
        replace(geometry_.uvs);
        replace(geometry_.colors);
    }
    SetCount(needed);
}

void SpriteFiller::SetCount(std::size_t vertices) {
    geometry_.verts.resize(vertices);
    geometry_.uvs.resize(vertices);
    geometry_.colors.resize(vertices);
}

SpriteFiller::Color SpriteFiller::EdgeColor(int edge) const {
    if (!sprite_.applyGradient_) return color_;
    // Edges count from 0 at the bottom to 3 at the top. A sliced sprite thus has its gradient in
    // the middle row, and the outer rows have one colour each.
    return color_ * (edge < 2 ? sprite_.gradientBottom_ : sprite_.gradientTop_);
}

SpriteFiller::Quad SpriteFiller::NextQuad() {
    // Takes up reserved room first and grows the lists only when that is used up. Growing may move
    // them, so the pointers in a Quad hold only until the next one is asked for.
    if (geometry_.verts.size() < next_ + 4) Reserve(4);
    const std::size_t first = std::exchange(next_, next_ + 4);
    return {&geometry_.verts[first], &geometry_.uvs[first], &geometry_.colors[first]};
}

void SpriteFiller::AddQuad(const Stretch& x, const Stretch& y, Color lower, Color upper) {
    const Quad quad = NextQuad();
    const float uvFrom = y.uvFrom + gray_, uvTo = y.uvTo + gray_;
    quad.verts[0] = {x.from, y.from, 0};
    quad.verts[1] = {x.from, y.to, 0};
    quad.verts[2] = {x.to, y.to, 0};
    quad.verts[3] = {x.to, y.from, 0};
    quad.uvs[0] = {x.uvFrom, uvFrom};
    quad.uvs[1] = {x.uvFrom, uvTo};
    quad.uvs[2] = {x.uvTo, uvTo};
    quad.uvs[3] = {x.uvTo, uvFrom};
    quad.colors[0] = quad.colors[3] = lower;
    quad.colors[1] = quad.colors[2] = upper;
}

void SpriteFiller::AddTiles(Stretch x, Stretch y, Vector2 tile) {
    const int columns = std::min(x.CountTiles(tile.x), kMostTiles);
    // Keeps rows times columns within kMostTiles: 300 columns leave 53 rows at most. Zero columns
    // are caught before the division.
    const int rows = columns == 0 ? 0 : std::min(y.CountTiles(tile.y), kMostTiles / columns);
    Reserve(static_cast<std::size_t>(rows) * static_cast<std::size_t>(columns) * 4);
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column) AddQuad(x.Tile(column, tile.x), y.Tile(row, tile.y));
}

void SpriteFiller::AddCell(Stretch x, Stretch y, AdvancedType type, Vector2 tile) {
    if (type == AdvancedType::eAT_Sliced) AddQuad(x, y);
    if (type == AdvancedType::eAT_Tiled) AddTiles(x, y, tile);
}

void SpriteFiller::AddFlow() {
    if (!sprite_.isUVScrollWidget) return;
    if (!sprite_.usesOwnFlowColors_ && !sprite_.iconEquipName_.empty()) {
        const std::array<int, 3> colors = core::Ask<FlowColors>().Find(sprite_.iconEquipName_);
        sprite_.iconFlowColor1_ = colors[0];
        sprite_.iconFlowColor2_ = colors[1];
        sprite_.iconFlowColor3_ = colors[2];
    }
    // Relies on its caller having just written one quad. Vertices before it are filled up with
    // zeros, and its own four follow, so the list ends level with next_.
    geometry_.extraUVs.resize(next_ - 4);
    // Follows the vertex order of AddQuad: 1 stands for the top and 2 for the right, which makes
    // the upper right corner 3.
    for (float corner : {0.0f, 1.0f, 3.0f, 2.0f})
        geometry_.extraUVs.push_back({corner, static_cast<float>(sprite_.iconFlowColor1_),
                                      static_cast<float>(sprite_.iconFlowColor2_),
                                      static_cast<float>(sprite_.iconFlowColor3_)});
}

// ---- The types ----

void SpriteFiller::FillSimple() {
    Reserve(4);
    AddQuad(x_, y_, EdgeColor(1), EdgeColor(2));
    AddFlow();
}

void SpriteFiller::FillSliced(const Slices& columns) {
    // Rows come from the whole height, while the columns are passed in because FillMirrorSliced
    // calls this once for each half.
    const Slices rows = Rows();
    Reserve(sprite_.fillCenter() ? 36 : 32);
    for (int column = 0; column < 3; ++column)
        for (int row = 0; row < 3; ++row)
            if (column != 1 || row != 1 || sprite_.fillCenter())
                AddQuad(columns[column], rows[row], EdgeColor(row), EdgeColor(row + 1));
}

void SpriteFiller::FillTiled() {
    const Vector2 tile = TileSize();
    // Tiles smaller than 2 in either direction aren't drawn. The condition is negated so that a
    // size that is not a number ends here too.
    if (!(tile.x >= 2 && tile.y >= 2)) return;
    Stretch x{x_.from, x_.to, inner_.x, inner_.XMax()}, y{y_.from, y_.to, inner_.y, inner_.YMax()};
    if (sprite_.IsFlippedX()) std::swap(x.uvFrom, x.uvTo);
    if (sprite_.IsFlippedY()) std::swap(y.uvFrom, y.uvTo);
    AddTiles(x, y, tile);
}

void SpriteFiller::FillPartial() {
    const float amount = sprite_.fillAmount_;
    const bool invert = sprite_.invert_;
    if (!(amount >= 0.001f)) return;
    const FillDirection direction = sprite_.fillDirection_;
    // Inverted filling grows from the far end: an amount of 0.25 on 0 to 100 covers 75 to 100.
    auto part = [&](Stretch whole) { return invert ? whole.Part(1 - amount, 1) : whole.Part(0, amount); };
    if (direction == FillDirection::eHorizontal) return AddQuad(part(x_), y_);
    if (direction == FillDirection::eVertical) return AddQuad(x_, part(y_));
    if (amount >= 1) return AddQuad(x_, y_);

    const Stretch left = x_.Part(0, 0.5f), right = x_.Part(0.5f, 1), lower = y_.Part(0, 0.5f), upper = y_.Part(0.5f, 1);
    if (direction == FillDirection::eRadial90) return AddRadial(x_, y_, amount, invert, 0);
    if (direction == FillDirection::eRadial180) {
        // Both halves turn around the middle of the lower edge, the left one filling first, or the
        // right one when inverted. An amount of 0.75 gives parts of 1.5 and 0.5, that is a full
        // left half and half of the right; AddRadial takes parts above 1 as full and skips
        // negative ones.
        AddRadial(left, y_, amount * 2 - (invert ? 1 : 0), !invert, 3);
        AddRadial(right, y_, amount * 2 - (invert ? 0 : 1), !invert, 0);
        return;
    }
    // Each quarter is cut around the corner in the middle of the sprite.
    for (int quarter = 0; quarter < 4; ++quarter) {
        const int corner = (quarter + 2) % 4;
        // The number of quarters that fill before this one. Normally upper left comes first, then
        // lower left, lower right and upper right; inverted it runs the other way from upper
        // right. An amount of 0.6 gives 2.4, so two quarters are full and the third has 0.4.
        const float before = static_cast<float>(invert ? corner : 3 - corner);
        AddRadial(quarter < 2 ? left : right, quarter == 0 || quarter == 3 ? lower : upper, amount * 4 - before, invert,
                  corner);
    }
}

void SpriteFiller::AddRadial(Stretch x, Stretch y, float part, bool invert, int corner) {
    if (!(part >= 0.001f)) return;
    // At odd corners the sides change places, so the sense of the cut has to turn with them.
    if (corner % 2 == 1) invert = !invert;
    // An inverted full part goes on instead: its angle is 0, and that cut leaves all corners where
    // they are.
    if (part > 0.999f && !invert) return AddQuad(x, y);

    const float angle = (invert ? 1 - Clamp01(part) : Clamp01(part)) * engine::kPi / 2;
    // Finds where a line at this angle leaves a unit square. A third of the quarter is 30 degrees,
    // so a is 1 and b about 0.577: the line ends on the side, 57.7 % of the way up.
    const float c = std::cos(angle), s = std::sin(angle), a = c < s ? c / s : 1, b = s < c ? s / c : 1;
    Corners points{{{x.from, y.from}, {x.from, y.to}, {x.to, y.to}, {x.to, y.from}}};
    Corners uvs{{{x.uvFrom, y.uvFrom}, {x.uvFrom, y.uvTo}, {x.uvTo, y.uvTo}, {x.uvTo, y.uvFrom}}};
    CutCorner(points, a, b, invert, corner);
    CutCorner(uvs, a, b, invert, corner);
    const Quad quad = NextQuad();
    for (int i = 0; i < 4; ++i) {
        quad.verts[i] = {points[i].x, points[i].y, 0};
        quad.uvs[i] = {uvs[i].x, uvs[i].y + gray_};
        quad.colors[i] = color_;
    }
}

void SpriteFiller::FillAdvanced() {
    Vector2 tile = TileSize();
    // At least one unit, so that tiny pictures don't ask for endless tiles or divide by zero.
    tile = {std::max(tile.x, 1.0f), std::max(tile.y, 1.0f)};
    const Slices columns = Columns(sprite_.IsFlippedX()), rows = Rows();
    constexpr AdvancedType kInvisible = AdvancedType::eAT_Invisible;
    for (int column = 0; column < 3; ++column) {
        for (int row = 0; row < 3; ++row) {
            const Stretch &x = columns[column], &y = rows[row];
            // A strip along the top or bottom repeats sideways only, with its own height as the
            // tile's, and the side strips do the same upwards. A corner is one stretched quad and
            // is left out only if both sides that meet there are invisible.
            const AdvancedType side = column == 0 ? sprite_.leftType : sprite_.rightType;
            const AdvancedType end = row == 0 ? sprite_.bottomType : sprite_.topType;
            if (column == 1 && row == 1)
                AddCell(x, y, sprite_.centerType, tile);
            else if (column == 1)
                AddCell(x, y, end, {tile.x, y.to - y.from});
            else if (row == 1)
                AddCell(x, y, side, {x.to - x.from, tile.y});
            else if (side != kInvisible || end != kInvisible)
                AddQuad(x, y);
        }
    }
}

void SpriteFiller::FillMirror() {
    const float inset = kMirrorInset / static_cast<float>(texture_->Width());
    const float middle = (x_.from + x_.to) / 2;
    Stretch half{x_.from, middle, inner_.x, inner_.XMax() - inset}, y{y_.from, y_.to, inner_.y, inner_.YMax()};
    // The inset belongs at the seam in the middle. Unflipped, the texture's right end lies there,
    // and flipped its left end, so the inset changes sides.
    if (sprite_.IsFlippedX()) half = {x_.from, middle, inner_.XMax(), inner_.x + inset};
    if (sprite_.IsFlippedY()) std::swap(y.uvFrom, y.uvTo);
    AddQuad(half, y);
    AddQuad({middle, x_.to, half.uvTo, half.uvFrom}, y);
}

void SpriteFiller::FillMirrorSliced() {
    const float inset = kMirrorInset / static_cast<float>(texture_->Width());
    const bool isFlipped = sprite_.IsFlippedX();
    const Stretch whole = x_;
    for (bool isSecond : {false, true}) {
        // Columns reads its range from x_, so each half is put there in turn. Afterwards x_ holds
        // the second half, not the whole width.
        x_ = whole.Part(isSecond ? 0.5f : 0, isSecond ? 1 : 0.5f);
        // The second half is flipped against the first, and both get the inset on the texture edge
        // that meets the seam: the right one normally, the left one when the sprite is flipped.
        FillSliced(Columns(isFlipped != isSecond, isFlipped ? inset : 0, isFlipped ? 0 : inset));
    }
}

}  // namespace ui
