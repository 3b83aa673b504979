#pragma once

#include <array>
#include <span>

#include "engine/maths/Geometry.h"

namespace render {

/// A box that may be turned. `axes` have length 1, `extents` are half the size along each.
///
/// Rays hit boxes that they enter: a ray that starts inside doesn't, nor does one that has passed the box. The border
/// belongs to the box.
struct OrientedBox {
    engine::Vector3 center;
    engine::Vector3 extents;
    engine::Vector3 axes[3] = {engine::kRight, engine::kUp, engine::kForward};

    /// The box's axes after a rotation.
    void Turn(engine::Quaternion rotation);
    /// In lengths of the ray's direction; -1 for a miss.
    float Enter(const engine::Ray& ray) const;
};

/// Distances along a ray, which needn't have a direction of length 1. -1 for a miss.
namespace RayBoxUtil {
/// A box along the world's axes.
float IntersectBox(const engine::Ray& ray, engine::Vector3 center, engine::Vector3 extents, float maxDistance);
}  // namespace RayBoxUtil

namespace RayTriangleUtil {
/// From both sides; negative too for a triangle behind the ray's origin.
float Intersect(const engine::Ray& ray, engine::Vector3 a, engine::Vector3 b, engine::Vector3 c);
/// Above 0 where the ray comes from behind the triangle.
float FacingDot(const engine::Ray& ray, engine::Vector3 a, engine::Vector3 b, engine::Vector3 c);
}  // namespace RayTriangleUtil

/// A side of a polygon.
struct PolygonEdge {
    engine::Vector2 start, end;

    /// Whether a line from the point to the right crosses it. Of two edges that meet in its way it crosses one, or
    /// neither or both where they turn back.
    bool CrossTest(engine::Vector2 point) const;
};
/// Whether the point lies in the polygon, whose corners go round in either direction.
bool PolygonContains(std::span<const engine::Vector2> corners, engine::Vector2 point);
/// What polygons are until somebody gives them points.
inline constexpr std::array<engine::Vector2, 5> kPentagon{{{0, 1},
                                                           {-0.9510565f, 0.309017f},
                                                           {-0.5877852f, -0.8090171f},
                                                           {0.5877854f, -0.8090169f},
                                                           {0.9510565f, 0.3090171f}}};

}  // namespace render
