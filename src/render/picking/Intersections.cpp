/*
 * Tests rays against boxes and triangles, and points against polygons. A box along the world's
 * axes is an OrientedBox with its default axes, so both kinds of box share Enter. PolygonContains
 * counts the edges that cross a line going right from the point. Nothing is kept between calls.
 */
#include "render/picking/Intersections.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace render {

using engine::Vector2;
using engine::Vector3;

void OrientedBox::Turn(engine::Quaternion rotation) {
    axes[0] = rotation * engine::kRight;
    axes[1] = rotation * engine::kUp;
    axes[2] = rotation * engine::kForward;
}

// Cuts the ray with the pair of planes across each axis, and keeps the latest entry and the
// earliest exit; it hits if the entry comes first. A box at (5,0,0) with extents of 1 and a ray
// from 0 along (2,0,0) give middle 2.5 and half 0.5, so entry 2 and exit 3.
float OrientedBox::Enter(const engine::Ray& ray) const {
    constexpr float kParallel = 1e-6f;
    const Vector3 toCenter = center - ray.origin;
    const float sizes[] = {extents.x, extents.y, extents.z};
    float entry = -std::numeric_limits<float>::max(), exit = std::numeric_limits<float>::max();
    for (int i = 0; i < 3; ++i) {
        const float offset = Dot(axes[i], toCenter), step = Dot(axes[i], ray.direction);
        // Dividing by such a step would blow up. The ray keeps its place between these planes, so
        // it either misses or leaves the other axes to decide.
        if (std::abs(step) < kParallel) {
            if (std::abs(offset) > sizes[i]) return -1;
            continue;
        }
        const float middle = offset / step, half = sizes[i] / std::abs(step);
        entry = std::max(entry, middle - half);
        exit = std::min(exit, middle + half);
    }
    // A negative entry means that the ray starts inside or past the box.
    return entry >= 0 && entry <= exit ? entry : -1;
}

float RayBoxUtil::IntersectBox(const engine::Ray& ray, Vector3 center, Vector3 extents, float maxDistance) {
    const float distance = OrientedBox{center, extents}.Enter(ray);
    return distance <= maxDistance ? distance : -1;
}

float RayTriangleUtil::Intersect(const engine::Ray& ray, Vector3 a, Vector3 b, Vector3 c) {
    // Solves for the hit as a + u * side + v * otherSide. `area` nears 0 when the ray runs along
    // the triangle's plane; its sign depends on the side it comes from, and dividing by it evens
    // that out.
    const Vector3 side = b - a, otherSide = c - a, across = Cross(ray.direction, otherSide);
    const float area = Dot(side, across);
    if (std::abs(area) < 1e-4f) return -1;
    const Vector3 fromCorner = ray.origin - a, around = Cross(fromCorner, side);
    const float u = Dot(fromCorner, across) / area, v = Dot(ray.direction, around) / area;
    return u >= 0 && v >= 0 && u + v <= 1 ? Dot(otherSide, around) / area : -1;
}

float RayTriangleUtil::FacingDot(const engine::Ray& ray, Vector3 a, Vector3 b, Vector3 c) {
    return Dot(ray.direction, Cross(b - a, c - a).Normalized());
}

bool PolygonEdge::CrossTest(Vector2 point) const {
    // Counting a corner as above only when strictly higher gives a shared corner to one of two
    // edges passing through it. Level edges leave here too, so the division below never meets 0.
    if ((start.y > point.y) == (end.y > point.y)) return false;
    return point.x <= start.x + (end.x - start.x) * (point.y - start.y) / (end.y - start.y);
}

bool PolygonContains(std::span<const Vector2> corners, Vector2 point) {
    bool inside = false;
    // An odd number of crossings means inside. The remainder joins the last corner to the first;
    // without corners the answer is false.
    for (std::size_t i = 0; i < corners.size(); ++i)
        inside ^= PolygonEdge{corners[i], corners[(i + 1) % corners.size()]}.CrossTest(point);
    return inside;
}

}  // namespace render
