/*
 * Keeps an axis-aligned box around a moving thing: Reset remembers a box in local_, and
 * ApplyMatrix works from that one each time, so repeated moves neither add up nor swell the box.
 */
#include "render/picking/BoundsEx.h"

#include <algorithm>

#include "render/picking/Intersections.h"

namespace render {

using engine::Vector3;

void BoundsEx::Reset(Vector3 newCenter, Vector3 size) {
    center = newCenter;
    extents = size * 0.5f;
    local_ = *this;
}

void BoundsEx::ApplyMatrix(const engine::Matrix4x4& matrix) {
    static_cast<engine::Bounds&>(*this) = local_.Transformed(matrix);
}

// local_ stays as it was, so a later ApplyMatrix replaces this box with the remembered one, moved.
void BoundsEx::SetMinMax(Vector3 min, Vector3 max) {
    static_cast<engine::Bounds&>(*this) = FromMinMax(min, max);
}

Vector3 BoundsEx::ClosestPoint(Vector3 point) const {
    const Vector3 min = Min(), max = Max();
    return {std::min(std::max(point.x, min.x), max.x), std::min(std::max(point.y, min.y), max.y),
            std::min(std::max(point.z, min.z), max.z)};
}

bool BoundsEx::IntersectRay(const engine::Ray& ray, float& distance) const {
    distance = OrientedBox{center, extents}.Enter(ray);
    const bool hits = distance >= 0;
    if (!hits) distance = 0;
    return hits;
}

void BoundsEx::SetFromPoints(std::span<const Vector3> points, const engine::Matrix4x4& matrix) {
    if (points.empty()) return;
    // Starts from the first point, not from an empty box, which would draw the origin in.
    engine::Bounds around{matrix.MultiplyPoint3x4(points[0]), {}};
    for (Vector3 point : points.subspan(1)) around.Encapsulate(matrix.MultiplyPoint3x4(point));
    static_cast<engine::Bounds&>(*this) = around;
}

}  // namespace render
