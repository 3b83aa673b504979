#pragma once

#include "core/math/MathEx.h"

/// A second vocabulary for what MathEx does, with a few operations of its own.
///
/// Mind that PointInTriangle takes the point last, and that LerpInt and LerpUInt do not limit `t` here.
namespace core::MathUtil {

using engine::Vector2;
using engine::Vector3;

/// True for infinities too.
inline bool IsNaN(float value) {
    return !std::isfinite(value);
}

inline constexpr int kMaxTextureSize = 4096;
inline constexpr auto& IsTextureSize = MathEx::IsPowerOfTwoUpTo4096;
using MathEx::IsPowerOfTwo;
/// -1 below 1 and above 32768. A power of two above 1 gives the one below it.
constexpr int PowerOfTwoBelow(int n) {
    return n < 1 || n > 1 << 15 ? -1 : MathEx::NextPowerOfTwo(n);
}
inline constexpr auto& PowerOfTwoAbove = MathEx::CeilPowerOfTwo;

inline constexpr auto& Lerp = MathEx::LerpUnclamped;
inline float LerpInt(std::int64_t a, std::int64_t b, float t) {
    return a + static_cast<float>(b - a) * t;
}
inline float LerpUInt(std::uint32_t a, std::uint32_t b, float t) {
    return LerpInt(a, b, t);
}
inline Vector2 Lerp2(Vector2 a, Vector2 b, float t) {
    return engine::Lerp(a, b, t);
}
inline Vector3 Lerp3(Vector3 a, Vector3 b, float t) {
    return engine::Lerp(a, b, t);
}
inline constexpr auto& SampleGrid = MathEx::BilinearSample;

using MathEx::Clamp, MathEx::ClampInt, MathEx::ClampUInt, MathEx::Max, MathEx::Min;
constexpr int MaxInt(int a, int b) {
    return a > b ? a : b;
}
constexpr int MinInt(int a, int b) {
    return a < b ? a : b;
}
constexpr float Abs(float value) {
    return value < 0 ? -value : value;
}
constexpr int AbsInt(int value) {
    return value < 0 ? -value : value;
}
inline constexpr auto& Modulo = MathEx::WrapIndex;
inline constexpr auto& Truncate = MathEx::TruncateToInt;
inline constexpr auto& CeilIfFraction = MathEx::CeilToInt;

/// From the forward axis, or from the right one, to the direction from `to` to `from`.
float AngleToTargetXZ(Vector3 from, Vector3 to, bool rightAxis = false);
/// From the up axis, or from the right one.
float AngleToTargetXY(Vector3 from, Vector3 to, bool rightAxis = false);
/// From the right axis to the direction from the second point to the first, with the sign of the
/// side on which the second point lies when seen from the origin.
float SignedAngleXZ(float x1, float z1, float x2, float z2);
inline constexpr auto& SignedAngleXY = SignedAngleXZ;
inline constexpr auto& UnwrapAngleInt = MathEx::NearestAngleInt;
/// In degrees: `b`, turned back once where it lies more than half a turn further out than `a`.
constexpr float UnwrapAngle(float a, float b) {
    return b > 0 && b - a > 180 ? b - 360 : b < 0 && b - a < -180 ? b + 360 : b;
}
using MathEx::AngleBetween2D;
inline constexpr auto& LegFromHypotenuse = MathEx::SinFromCos;

inline constexpr auto& DistanceSq2 = MathEx::SqrDistance2D;
inline constexpr auto& DistanceSq3 = MathEx::SqrDistance;
inline constexpr auto& DistanceSq6 = MathEx::SqrDistance6;
inline constexpr auto& DirectionOrZero = MathEx::Direction;
inline constexpr auto& DirectionFromYaw = MathEx::YawToDirection;
inline Vector3 FlatDirection(float x1, float z1, float x2, float z2, Vector3 v) {
    return Vector3{x1 - x2, v.y, z1 - z2}.Normalized();
}
inline constexpr auto& FlatDirection2 = FlatDirection;
inline Vector3 PlaneNormal(Vector3 a, Vector3 b, Vector3 c) {
    return engine::Cross(a - b, c - b).Normalized();
}
inline constexpr auto& StepToward = MathEx::ArcLiftPoint;
using MathEx::OffsetSideways;
inline constexpr auto& PointOnCircle = MathEx::OffsetOnCircle;
inline constexpr auto& PointOnCircleDeg = MathEx::OffsetOnCircleDegrees;
inline constexpr auto& PointOnCircleThrough = MathEx::MidpointOnCircle;

using MathEx::RandomRange, MathEx::RandomUnitCube;
inline constexpr auto& RandomAround = MathEx::RandomInSquare;
inline constexpr auto& RandomAround2 = MathEx::RandomInSquareAround;
Vector3 RandomPointXZ(float radius, Vector3 center);

using MathEx::RayPlaneDistance, MathEx::SegmentsCrossXZ;
inline bool PointInTriangle(Vector3 a, Vector3 b, Vector3 c, Vector3 p) {
    return MathEx::PointInTriangle(p, a, b, c);
}
/// From either side.
bool RayHitsTriangle(Vector3 direction, Vector3 origin, Vector3 p0, Vector3 p1, Vector3 p2);

}  // namespace core::MathUtil
