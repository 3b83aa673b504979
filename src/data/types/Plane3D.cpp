/*
 * Builds a plane from points or from a normal and measures points against it. Both ways end in
 * SetFromNormalAndPoint, which keeps d and alignment in step with the normal.
 */
#include "data/types/Plane3D.h"

#include <cmath>

#include "engine/strings/Convert.h"

namespace data {

using engine::Vector3;

void Plane3D::SetFromPoints(Vector3 a, Vector3 b, Vector3 c) {
    // Swapping b and c turns the normal round, and with it the front side.
    SetFromNormalAndPoint(Cross(b - a, c - a), a);
}

void Plane3D::SetFromNormalAndPoint(Vector3 newNormal, Vector3 point) {
    normal = newNormal;
    d = Dot(normal, point);
    const bool noX = normal.x == 0, noY = normal.y == 0, noZ = normal.z == 0;
    alignment = noX && noY ? AlignZ : noY && noZ ? AlignX : noX && noZ ? AlignY : AlignNone;
}

engine::Plane Plane3D::Normalize() {
    // Length 2 with d 6 becomes length 1 with d 3, the same points.
    if (const float length = normal.Magnitude(); length > 0) {
        normal = normal / length;
        d /= length;
    }
    return {normal, -d};
}

float Plane3D::GetDistance(Vector3 point) const {
    return Dot(normal, point) - d;
}

bool Plane3D::IsInFront(Vector3 point) const {
    return std::isnan(d) || GetDistance(point) > 0;
}

std::string Plane3D::ToString() const {
    using engine::ToText;
    return "Plane3D [a : " + ToText(normal.x) + ", b : " + ToText(normal.y) + ", c : " + ToText(normal.z) +
           ", d : " + ToText(d) + "].";
}

}  // namespace data
