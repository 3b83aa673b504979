#pragma once

#include <span>
#include <string>

#include "engine/maths/Geometry.h"

/// Rotations from and to angles, directions and matrices, in radians unless a name says degrees.
namespace core::QuaternionUtil {

using engine::Matrix4x4;
using engine::Quaternion;
using engine::Vector3;
using engine::Vector4;

inline float Magnitude(Quaternion q) {
    return std::sqrt(engine::Dot(q, q));
}
/// Scales q to that magnitude. One without any stays as it is.
Quaternion Normalize(Quaternion q, float length = 1);
inline Quaternion Multiply(Quaternion a, Quaternion b) {
    return a * b;
}
/// The product with v as a quaternion without w.
inline Quaternion MultiplyVector(Quaternion q, Vector3 v) {
    return q * Quaternion{v.x, v.y, v.z, 0};
}
inline Vector3 Rotate(Quaternion q, Vector3 v) {
    return q * v;
}
inline constexpr auto& Slerp = Quaternion::Slerp;

inline Quaternion FromAxisAngle(Vector3 axis, float angle) {
    return Quaternion::AngleAxis(angle * engine::kRadToDeg, axis);
}
/// Turns about x, then y, then z: another order than the engine's own Euler angles.
Quaternion FromEulerDegrees(Vector3 degrees);
inline Quaternion FromEulerAngles(float x, float y, float z) {
    return FromEulerDegrees(Vector3{x, y, z} * engine::kRadToDeg);
}
Vector3 ToEulerAngles(Quaternion q);

/// Bank about x, heading about y and attitude about z, turned in the order x, z, y. Where the attitude
/// is a right angle, the bank is 0.
///
/// Stored key frames are turned into the engine's Euler angles with this, although the orders differ:
/// a rotation about both x and z comes out skewed. Content was tuned with that.
Vector3 ToHeadingAttitudeBank(Quaternion q, float pole = 0.4999f);

inline Matrix4x4 ToMatrix(Quaternion q) {
    return Matrix4x4::TRS({}, q, engine::kOne);
}
Quaternion FromMatrix(const Matrix4x4& matrix);
/// Row by row: 16 elements, or the first 12 without the fourth row.
void ToRawData(Quaternion q, std::span<double> data, bool excludeFourthRow);

/// Turns the right axis to `direction`; about `fallbackAxis` where they are opposite.
Quaternion FromRightAxisTo(Vector3 direction, Vector3 fallbackAxis);

std::string ToString(Quaternion q);

}  // namespace core::QuaternionUtil
