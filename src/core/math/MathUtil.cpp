/*
 * Adds angles counted from the right axis, random ground points and a ray test to MathEx, whose
 * angle functions serve the other reference axes.
 */
#include "core/math/MathUtil.h"

#include <algorithm>

namespace core {

using engine::Cross;
using engine::Dot;
using engine::Vector3;

namespace {
/// From the right axis to a direction, as x and its other part.
float FromRight(float x, float other, bool positive) {
    // acos cannot tell the two sides of the axis apart, so the caller decides the sign.
    float angle = std::acos(std::clamp(engine::Vector2{x, other}.Normalized().x, -1.0f, 1.0f));
    return positive ? angle : -angle;
}
}  // namespace

float MathUtil::AngleToTargetXZ(Vector3 from, Vector3 to, bool rightAxis) {
    Vector3 d = from - to;
    return rightAxis ? FromRight(d.x, d.z, d.z <= 0) : MathEx::AngleXZ(d);
}

float MathUtil::AngleToTargetXY(Vector3 from, Vector3 to, bool rightAxis) {
    Vector3 d = from - to;
    // Negated so that directions to the right come out positive, as in AngleXZ.
    return rightAxis ? FromRight(d.x, d.y, d.y <= 0) : -MathEx::DirectionAngleXY(d);
}

float MathUtil::SignedAngleXZ(float x1, float z1, float x2, float z2) {
    return FromRight(x1 - x2, z1 - z2, x1 * z2 - z1 * x2 < 0);
}

Vector3 MathUtil::RandomPointXZ(float radius, Vector3 center) {
    Vector3 offset = RandomUnitCube() * radius;
    // The cube's y serves as z, which spreads points over a square of half side `radius` at the
    // height of `center`.
    return center + Vector3{offset.x, 0, offset.y};
}

bool MathUtil::RayHitsTriangle(Vector3 direction, Vector3 origin, Vector3 p0, Vector3 p1, Vector3 p2) {
    Vector3 e1 = p1 - p0, e2 = p2 - p0, across = Cross(direction, e2), offset = origin - p0;
    float area = Dot(e1, across);
    // Flipping both lets one set of tests serve either face.
    if (area <= 0) area = -area, offset = -offset;
    if (area < 1e-4f) return false;
    // u and v stay multiplied by `area`, which saves the division.
    float u = Dot(offset, across), v = Dot(direction, Cross(offset, e1));
    return u >= 0 && u <= area && v >= 0 && u + v <= area;
}

}  // namespace core
