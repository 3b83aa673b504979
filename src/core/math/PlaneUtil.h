#pragma once

#include <string>

#include "engine/maths/Geometry.h"
#include "engine/strings/Convert.h"

namespace core::PlaneUtil {

/// The same plane, with a normal of length 1.
inline engine::Plane Normalize(const engine::Plane& plane) {
    const float length = plane.normal.Magnitude();
    return length > 0 ? engine::Plane(plane.normal / length, plane.distance / length) : plane;
}

/// False, and `point` stays, where the ray doesn't meet the plane.
inline bool RaycastPoint(const engine::Plane& plane, const engine::Ray& ray, engine::Vector3& point) {
    float hit;
    if (!plane.Raycast(ray, hit)) return false;
    point = ray.GetPoint(hit);
    return true;
}

inline std::string ToString(const engine::Plane& plane) {
    using engine::ToText;
    return "Plane [a : " + ToText(plane.normal.x) + ", b : " + ToText(plane.normal.y) +
           ", c : " + ToText(plane.normal.z) + "].";
}

}  // namespace core::PlaneUtil
