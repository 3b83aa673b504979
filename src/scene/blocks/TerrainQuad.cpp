/*
 * Tests whether a place lies on a four-cornered piece of ground, first by its bounds and then by
 * comparing areas. SetCorners leaves the bounds alone, so Contains needs SetBounds as well.
 */
#include "scene/blocks/TerrainQuad.h"

#include <cmath>

#include "scene/blocks/StoredValues.h"

namespace scene {

using engine::Vector2;

void TerrainQuad::SetCorners(Vector2 a, Vector2 b, Vector2 c, Vector2 d) {
    a_ = a, b_ = b, c_ = c, d_ = d;
    area_ = TwiceTriangleArea(a, c, d);
}

bool TerrainQuad::InBounds(float x, float y) const {
    return x >= min_.x && x <= max_.x && y >= min_.y && y <= max_.y;
}

// Sums the cross products of the corners: (0, 0), (4, 0) and (0, 3) give 12 for an area of 6.
float TerrainQuad::TwiceTriangleArea(Vector2 p, Vector2 q, Vector2 r) {
    return std::abs(p.y * r.x + (p.x * q.y - p.y * q.x + q.x * r.y - q.y * r.x) - p.x * r.y);
}

bool TerrainQuad::InTriangles(Vector2 p, Vector2 q, Vector2 r, Vector2 s) const {
    // Inside a triangle, the three parts between p and its edges add up to the whole; outside they
    // add up to more.
    const float parts = TwiceTriangleArea(p, q, s) + TwiceTriangleArea(p, q, r) + TwiceTriangleArea(p, r, s);
    return std::abs(parts - area_) < 1e-5f;
}

bool TerrainQuad::Contains(float x, float, float z) const {
    const Vector2 place{x, z};
    return InBounds(x, z) && (InTriangles(place, a_, c_, d_) || InTriangles(place, a_, b_, d_));
}

void TerrainQuad::Transfer(QelmarStream& stream) {
    TransferAll(stream, a_, b_, c_, d_, area_, min_.x, max_.x, min_.y, max_.y);
}

}  // namespace scene
