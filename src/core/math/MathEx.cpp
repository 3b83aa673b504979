/*
 * Works out interpolation, wrapping, angles, random points and intersection tests from plain
 * arguments. Angles found from a cosine go through ArcCos, and random numbers through RandomRange.
 * The overlap test for triangles hands its candidate axes to Separates one by one and stops at the
 * first that parts them.
 */
#include "core/math/MathEx.h"

#include <algorithm>

#include "core/math/FloatUtil.h"
#include "engine/maths/Random.h"

namespace core {

using engine::Cross;
using engine::Dot;
using engine::Vector2;
using engine::Vector3;

namespace {

float ArcCos(float cosine) {
    // Rounding can push the dot product of two unit vectors slightly past 1, where acos would give
    // NaN.
    return std::acos(std::clamp(cosine, -1.0f, 1.0f));
}

/// Whether an axis keeps the two triangles apart.
bool Separates(Vector3 axis, std::span<const Vector3, 3> a, std::span<const Vector3, 3> b) {
    auto reach = [axis](std::span<const Vector3, 3> t) {
        return std::minmax({Dot(axis, t[0]), Dot(axis, t[1]), Dot(axis, t[2])});
    };
    auto [aMin, aMax] = reach(a);
    auto [bMin, bMax] = reach(b);
    // The comparisons are strict, so touching ranges do not separate. A zero axis projects
    // everything to 0 and separates nothing, which makes the cross product of parallel edges
    // harmless.
    return aMax < bMin || bMax < aMin;
}

}  // namespace

Vector3 MathEx::SlerpVector3(Vector3 a, Vector3 b, float t) {
    if (t <= 0) return a;
    if (t >= 1) return b;
    Vector3 from = a.Normalized(), to = b.Normalized();
    float angle = ArcCos(Dot(from, to)), sine = std::sin(angle);
    // Near equal or opposite directions the division by the sine would blow up, so the vectors are
    // blended in a straight line instead.
    if (sine < 1e-5f) return engine::Lerp(a, b, t);
    Vector3 direction = (from * std::sin((1 - t) * angle) + to * std::sin(t * angle)) / sine;
    return direction * engine::Lerp(a.Magnitude(), b.Magnitude(), t);
}

float MathEx::SmoothStep(float edge0, float edge1, float x) {
    // Testing both edges first also keeps equal edges away from the division. Between 0 and 10, x
    // = 2.5 gives u = 0.25 and a result of 0.15625.
    if (edge0 >= x) return 0;
    if (edge1 <= x) return 1;
    float u = (x - edge0) / (edge1 - edge0);
    return u * u * (3 - 2 * u);
}

float MathEx::BilinearSample(float x, float y, int width, int height, std::span<const float> values) {
    // Written as a negated condition so that NaN coordinates are refused too, before the casts to
    // an index.
    if (!(x >= 0 && y >= 0 && x < static_cast<float>(width - 1) && y < static_cast<float>(height - 1))) return 0;
    auto column = static_cast<std::size_t>(x), row = static_cast<std::size_t>(y),
         stride = static_cast<std::size_t>(width);
    std::size_t corner = row * stride + column;
    // The span may hold fewer than width * height values, so the furthest of the four corners is
    // checked as well.
    if (corner + stride + 1 >= values.size()) return 0;
    float fx = x - static_cast<float>(column), fy = y - static_cast<float>(row);
    float h00 = values[corner], h10 = values[corner + 1], h01 = values[corner + stride],
          h11 = values[corner + stride + 1];
    // The cell is cut from h10 to h01, and each half is a plane through its three corners. With
    // h00 = 0, h10 = 10, h01 = 20 and h11 = 50, the point (0.25, 0.25) gives 7.5 and (0.75, 0.75)
    // gives 32.5.
    if (fx + fy < 1) return h00 + fy * (h01 - h00) + fx * (h10 - h00);
    return h11 + (1 - fy) * (h10 - h11) + (1 - fx) * (h01 - h11);
}

int MathEx::CeilToInt(float v) {
    return engine::Saturate<int>(FloatUtil::IsZero(std::fmod(v, 1.0f)) ? v : std::ceil(v));
}

int MathEx::WrapIndex(int i, int n) {
    // Dividing the smallest int by -1 overflows, and a remainder by -1 is 0 anyway.
    if (n == 0 || n == -1) return 0;
    int rest = i % n;
    // The remainder takes the sign of i: for i = -1 and n = 5 it is -1, which becomes 4.
    return rest < 0 ? (rest + n) % n : rest;
}

int MathEx::FloorPowerOfTwo(int n) {
    return n < 1 || n >= 1 << 15 ? -1 : std::bit_floor(static_cast<unsigned>(n));
}

int MathEx::CeilPowerOfTwo(int n) {
    return n < 1 || n > 1 << 15 ? -1 : std::bit_ceil(static_cast<unsigned>(std::max(n, 2)));
}

float MathEx::WrapIntoInterval(float x, float min, float max) {
    float span = max - min;
    if (span == 0) return min;
    float offset = std::fmod(x - min, span);
    // fmod keeps the sign of x - min, so a negative offset needs one more span. From -180 to 180,
    // x = -190 has the offset -10 and gives 170.
    return offset < 0 ? min + offset + span : min + offset;
}

float MathEx::AngleXZ(Vector3 d) {
    // With y dropped, the z of the unit vector is the cosine to the forward axis. acos covers only
    // 0 to pi, so the sign has to come from x.
    float angle = ArcCos(Vector3{d.x, 0, d.z}.Normalized().z);
    return d.x < 0 ? -angle : angle;
}

float MathEx::DirectionAngleXY(Vector3 d) {
    float angle = ArcCos(Vector3{d.x, d.y, 0}.Normalized().y);
    return d.x < 0 ? angle : -angle;
}

float MathEx::AngleBetween2D(Vector2 a, Vector2 b) {
    return std::abs(std::atan2(a.y, a.x) - std::atan2(b.y, b.x));
}

Vector3 MathEx::YawToDirection(float degrees) {
    float angle = degrees * engine::kDegToRad;
    // 0 degrees points along positive x and 90 along negative z, unlike AngleXZ, which counts from
    // z.
    return {std::cos(angle), 0, -std::sin(angle)};
}

Vector2 MathEx::OffsetOnCircle(Vector2 center, float diameter, float angle) {
    return center + Vector2{std::cos(angle), std::sin(angle)} * (diameter / 2);
}

Vector2 MathEx::MidpointOnCircle(float x1, float y1, float x2, float y2, float angle) {
    Vector2 a{x1, y1}, b{x2, y2};
    // The distance between the points serves as the diameter. For (0, 0) and (4, 0), angle 0 gives
    // (4, 0).
    return OffsetOnCircle((a + b) / 2, engine::Distance(a, b), angle);
}

Vector3 MathEx::ArcLiftPoint(Vector3 p, Vector3 q, float angle, float distance) {
    Vector2 step = Vector2{q.x - p.x, q.y - p.y}.Normalized() * distance;
    return p + Vector3{step.x, step.y, std::sin(angle) * distance};
}

Vector3 MathEx::OffsetSideways(Vector3 p, Vector3 q, float degrees) {
    float aside = engine::Distance(p, q) * std::tan(degrees * engine::kDegToRad);
    // Also covers p equal to q, where the slope would be 0 / 0.
    if (aside == 0) return {q.x, 0, q.z};
    float slope = std::atan((p.z - q.z) / (p.x - q.x));
    // Steps at right angles to the line. From the origin to q = (10, 0, 0), 45 degrees gives an
    // offset of 10 and the point (10, 0, 10).
    return {q.x - aside * std::sin(slope), 0, q.z + aside * std::cos(slope)};
}

float MathEx::SinFromCos(float adjacent, float hypotenuse, float scale) {
    // Adjacent 3, hypotenuse 5 and scale 5 give 4, the other leg.
    return std::sin(ArcCos(adjacent / hypotenuse)) * scale;
}

void MathEx::RotateByEuler(float degrees, Vector3 axis, Vector3& v) {
    v = engine::Quaternion::Euler(axis * degrees) * v;
}

float MathEx::LineY(Vector3 p, Vector3 q, float x) {
    return p.x == q.x ? p.y : engine::Lerp(p.y, q.y, (x - p.x) / (q.x - p.x));
}

float MathEx::RandomRange(float min, float max) {
    return engine::Lerp(min, max, engine::RandomValue());
}

Vector3 MathEx::RandomUnitCube() {
    float x = RandomRange(-1, 1), y = RandomRange(-1, 1);
    return {x, y, RandomRange(-1, 1)};
}

engine::Matrix4x4 MathEx::ReflectionMatrix(const Plane& plane, Vector4 v) {
    const float from[] = {plane.normal.x, plane.normal.y, plane.normal.z, plane.distance}, to[] = {v.x, v.y, v.z, v.w};
    // The matrix is along * identity - v * plane, for column vectors. Points on the plane are only
    // scaled by `along`, and others are shifted along v until their plane equation gives 0. The
    // resulting w need not be 1, so the point must be divided by it.
    float along = Dot(Vector4{from[0], from[1], from[2], from[3]}, v);
    engine::Matrix4x4 matrix;
    for (int row = 0; row < 4; ++row)
        for (int column = 0; column < 4; ++column)
            matrix(row, column) = (row == column ? along : 0) - to[row] * from[column];
    return matrix;
}

bool MathEx::RayPlane(const Plane& plane, const Ray& ray, Vector3& point) {
    float distance;
    if (!plane.Raycast(ray, distance)) return false;
    point = ray.GetPoint(distance);
    return true;
}

float MathEx::RayPlaneDistance(const Plane& plane, Vector3 origin, Vector3 direction) {
    float towards = Dot(plane.normal, direction);
    // Counts in lengths of `direction`, which need not be a unit vector: from 6 above the ground
    // along (0, -2, 0) the result is 3.
    return std::abs(towards) < 1e-16f ? -1 : -plane.GetDistanceToPoint(origin) / towards;
}

bool MathEx::SegmentsCrossXZ(Vector3 a1, Vector3 a2, Vector3 b1, Vector3 b2) {
    auto cross = [](Vector3 a, Vector3 b) { return a.x * b.z - a.z * b.x; };
    Vector3 a = a2 - a1, b = b2 - b1, between = b1 - a1;
    float area = cross(a, b);
    if (area == 0) return false;
    // Solves a1 + onA * a = b1 + onB * b. Crossing both sides with b removes onB, and crossing
    // with a removes onA.
    float onA = cross(between, b) / area, onB = cross(between, a) / area;
    return onA >= 0 && onA <= 1 && onB >= 0 && onB <= 1;
}

bool MathEx::PointInTriangle(Vector3 p, Vector3 a, Vector3 b, Vector3 c) {
    Vector3 w0 = c - a, w1 = b - a, w2 = p - a;
    float d00 = Dot(w0, w0), d01 = Dot(w0, w1), d02 = Dot(w0, w2), d11 = Dot(w1, w1), d12 = Dot(w1, w2);
    float area = d00 * d11 - d01 * d01;
    // p is a + u * (c - a) + v * (b - a), so u + v <= 1 keeps it on the near side of the edge from
    // b to c.
    float u = (d11 * d02 - d01 * d12) / area, v = (d00 * d12 - d01 * d02) / area;
    return u >= 0 && v >= 0 && u + v <= 1;
}

bool MathEx::TriangleIntersects(std::span<const Vector3, 3> a, std::span<const Vector3, 3> b) {
    auto edge = [](std::span<const Vector3, 3> t, int i) { return t[(i + 1) % 3] - t[i]; };
    Vector3 normalA = Cross(edge(a, 0), edge(a, 1)), normalB = Cross(edge(b, 0), edge(b, 1));
    // Convex shapes are apart exactly when some axis separates them. For triangles the two normals
    // and the axes in the loop suffice, so running out of axes proves contact.
    if (Separates(normalA, a, b) || Separates(normalB, a, b)) return false;
    for (int i = 0; i < 3; ++i) {
        // Across the edges within each plane, for triangles that lie in the same one.
        if (Separates(Cross(normalA, edge(a, i)), a, b) || Separates(Cross(normalB, edge(b, i)), a, b)) return false;
        for (int j = 0; j < 3; ++j)
            if (Separates(Cross(edge(a, i), edge(b, j)), a, b)) return false;
    }
    return true;
}

Vector3 MathEx::ProjectOnto(Vector3 a, Vector3 b, Vector3 c) {
    // Normalizing leaves only the sign of the dot product, so the result is the unit vector from b
    // to c or its opposite. With b at the origin, c = (0, 0, 2) and a = (3, 0, -1), it is (0, 0,
    // -1).
    return ((c - b) * Dot(a - b, c - b)).Normalized();
}

}  // namespace core
