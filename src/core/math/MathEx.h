#pragma once

#include <bit>
#include <cmath>
#include <cstdint>
#include <span>

#include "engine/maths/Geometry.h"
#include "engine/strings/Convert.h"

/// The framework's everyday maths, beside what the engine's vectors can do themselves.
///
/// Angles are radians unless a name or comment says degrees. XZ is the ground plane.
namespace core::MathEx {

using engine::Plane;
using engine::Ray;
using engine::Vector2;
using engine::Vector3;
using engine::Vector4;

// Interpolation. Outside 0 to 1, `t` gives exactly `a` or `b`.

template <class V>
V LerpClamped(V a, V b, float t) {
    return t <= 0 ? a : t >= 1 ? b : engine::Lerp(a, b, t);
}
inline float LerpInt(std::int64_t a, std::int64_t b, float t) {
    return t <= 0 ? static_cast<float>(a) : t >= 1 ? static_cast<float>(b) : a + static_cast<float>(b - a) * t;
}
inline float LerpUInt(std::uint32_t a, std::uint32_t b, float t) {
    return LerpInt(a, b, t);
}
inline float LerpUnclamped(float a, float b, float t) {
    return engine::Lerp(a, b, t);
}
inline Vector2 LerpVector2(Vector2 a, Vector2 b, float t) {
    return LerpClamped(a, b, t);
}
inline Vector3 LerpVector3(Vector3 a, Vector3 b, float t) {
    return LerpClamped(a, b, t);
}
inline Vector4 LerpVector4(Vector4 a, Vector4 b, float t) {
    return LerpClamped(a, b, t);
}
inline Vector3 LerpVector3Unclamped(Vector3 a, Vector3 b, float t) {
    return engine::Lerp(a, b, t);
}
/// Turns the direction evenly, and changes the length evenly.
Vector3 SlerpVector3(Vector3 a, Vector3 b, float t);
float SmoothStep(float edge0, float edge1, float x);
/// The height at a point of a grid with `width` values in each row, whose cells are cut into two
/// triangles. 0 outside the grid and on its last row and column.
float BilinearSample(float x, float y, int width, int height, std::span<const float> values);

// Limits and rounding. Whole numbers saturate.

/// Unlike std::clamp, `min` may be above `max`: the upper limit is tested first.
constexpr float Clamp(float v, float min, float max) {
    return v > max ? max : v < min ? min : v;
}
constexpr int ClampInt(int v, int min, int max) {
    return v > max ? max : v < min ? min : v;
}
constexpr std::uint32_t ClampUInt(std::uint32_t v, std::uint32_t min, std::uint32_t max) {
    return v > max ? max : v < min ? min : v;
}
using engine::Clamp01;
constexpr float Max(float a, float b) {
    return a > b ? a : b;
}
constexpr float Min(float a, float b) {
    return a < b ? a : b;
}
/// Keeps values down to -0.000001 as they are.
constexpr float AbsEpsilon(float v) {
    return v < -0.000001f ? -v : v;
}
constexpr float Sign(float v) {
    return v >= 0 ? 1.0f : -1.0f;
}
constexpr int TruncateToInt(float v) {
    return engine::Saturate<int>(v);
}
/// Halves round away from zero. The interface rounds them to the even neighbour: ui::UIMath::RoundToEven.
inline int RoundToInt(float v) {
    return engine::Saturate<int>(std::round(v));
}
/// Ignores a fraction below 0.00001.
int CeilToInt(float v);
inline float Log10(float v) {
    return std::log10(v);
}

// Whole numbers.

/// 0 to n - 1, also for a negative i.
int WrapIndex(int i, int n);
constexpr bool IsPowerOfTwo(int n) {
    return n > 0 && (n & (n - 1)) == 0;
}
constexpr bool IsPowerOfTwoUpTo4096(int n) {
    return n <= 4096 && IsPowerOfTwo(n);
}
/// -1 below 1 and from 32768 on.
int FloorPowerOfTwo(int n);
/// At least 2; -1 below 1 and above 32768.
int CeilPowerOfTwo(int n);
/// The largest power of two below n, at least 1.
constexpr int NextPowerOfTwo(int n) {
    return n > 2 ? static_cast<int>(std::bit_ceil(static_cast<unsigned>(n)) / 2) : 1;
}

// Angles and directions.

/// In degrees: `to`, turned once round where that brings it closer to `from`.
constexpr float NearestAngle(float from, float to) {
    return to - from > 180 ? to - 360 : to - from < -180 ? to + 360 : to;
}
constexpr int NearestAngleInt(int from, int to) {
    return to - from > 180 ? to - 360 : to;
}
float WrapIntoInterval(float x, float min, float max);
/// The unit vector from q to p; zero where they coincide.
inline Vector3 Direction(Vector3 p, Vector3 q) {
    return (p - q).Normalized();
}
inline Vector3 DirectionXZ(float ax, float az, float bx, float bz) {
    return Vector3{ax - bx, 0, az - bz}.Normalized();
}
/// Between the forward axis and a direction on the ground; negative where that points to the left.
float AngleXZ(Vector3 direction);
/// The same for the direction from q to p.
inline float SignedAngleXZ(Vector3 p, Vector3 q) {
    return AngleXZ(p - q);
}
inline float SignedAngleXZ4(float px, float pz, float qx, float qz) {
    return AngleXZ({px - qx, 0, pz - qz});
}
/// Between the up axis and a direction in the XY plane; positive where that points to the left.
float DirectionAngleXY(Vector3 direction);
inline float SignedAngleXY(Vector3 p, Vector3 q) {
    return DirectionAngleXY(p - q);
}
inline float SignedAngleXY4(float px, float py, float qx, float qy) {
    return DirectionAngleXY({px - qx, py - qy, 0});
}
float AngleBetween2D(Vector2 a, Vector2 b);
Vector3 YawToDirection(float degrees);
Vector2 OffsetOnCircle(Vector2 center, float diameter, float angle);
inline Vector2 OffsetOnCircleDegrees(Vector2 center, float diameter, float degrees) {
    return OffsetOnCircle(center, diameter, degrees * engine::kDegToRad);
}
/// On the circle that has the two points as ends of a diameter.
Vector2 MidpointOnCircle(float x1, float y1, float x2, float y2, float angle);
/// `distance` from p towards q in the XY plane, rising at `angle`.
Vector3 ArcLiftPoint(Vector3 p, Vector3 q, float angle, float distance);
/// On the ground beside q, so that p sees it `degrees` away from q.
Vector3 OffsetSideways(Vector3 p, Vector3 q, float degrees);
float SinFromCos(float adjacent, float hypotenuse, float scale);
/// Turns v by the Euler angles `axis` * `degrees`.
void RotateByEuler(float degrees, Vector3 axis, Vector3& v);

// Distances.

inline float SqrDistance(Vector3 p, Vector3 q) {
    return (p - q).SqrMagnitude();
}
inline float SqrDistance2D(float ax, float ay, float bx, float by) {
    return Vector2{ax - bx, ay - by}.SqrMagnitude();
}
inline float SqrDistance6(float ax, float ay, float az, float bx, float by, float bz) {
    return SqrDistance({ax, ay, az}, {bx, by, bz});
}
/// The height at x of the line through p and q in the XY plane.
float LineY(Vector3 p, Vector3 q, float x);

// Chance.

float RandomRange(float min, float max);
inline float RandomUpTo(float max) {
    return RandomRange(0, max);
}
inline Vector2 RandomInSquare(float half, float cx, float cy) {
    return {RandomRange(cx - half, cx + half), RandomRange(cy - half, cy + half)};
}
inline Vector2 RandomInSquareAround(float half, Vector2 center) {
    return RandomInSquare(half, center.x, center.y);
}
/// Each component from -1 to 1.
Vector3 RandomUnitCube();
inline Vector3 RandomScaled(float scale, Vector3 center) {
    return center + RandomUnitCube() * scale;
}

// Planes, segments and triangles.

/// Flattens points onto the plane, as shadows do: along v where its w is 0, away from the point v where it is 1.
engine::Matrix4x4 ReflectionMatrix(const Plane& plane, Vector4 v);
bool RayPlane(const Plane& plane, const Ray& ray, Vector3& point);
/// -1 where the direction runs along the plane; negative too where the plane lies behind.
float RayPlaneDistance(const Plane& plane, Vector3 origin, Vector3 direction);
/// Seen from above; touching counts, parallel segments never cross.
bool SegmentsCrossXZ(Vector3 a1, Vector3 a2, Vector3 b1, Vector3 b2);
/// For a point in the triangle's plane; the edges belong to it.
bool PointInTriangle(Vector3 p, Vector3 a, Vector3 b, Vector3 c);
/// Two triangles of three points each; touching counts.
bool TriangleIntersects(std::span<const Vector3, 3> a, std::span<const Vector3, 3> b);
inline Vector3 ArcControlPoint(Vector3 p, Vector3 q, float height) {
    return (p + q) * 0.5f + engine::kUp * height;
}
/// The direction from b to where a falls on the line through b and c.
Vector3 ProjectOnto(Vector3 a, Vector3 b, Vector3 c);

}  // namespace core::MathEx
