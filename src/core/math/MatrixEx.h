#pragma once

#include <span>
#include <vector>

#include "core/math/MatrixUtil.h"
#include "core/math/QuaternionUtil.h"
#include "core/math/VectorUtil.h"

/// Moves points and directions through matrices, and makes matrices that turn and mirror.
namespace core::MatrixEx {

using engine::Matrix4x4;
using engine::Quaternion;
using engine::Vector2;
using engine::Vector3;
using engine::Vector4;

inline Vector3 TransformPoint(const Matrix4x4& m, Vector3 point) {
    return m.MultiplyPoint3x4(point);
}
inline constexpr auto &TransformVector = TransformPoint, &TransformPointFull = TransformPoint,
                      &TransformPointFullValue = TransformPoint;
inline Vector3 TransformPoint2D(const Matrix4x4& m, Vector2 point) {
    return m.MultiplyPoint3x4({point.x, point.y, 0});
}
inline constexpr auto& TransformPoint2DValue = TransformPoint2D;
inline Vector3 TransformDirection(const Matrix4x4& m, Vector3 direction) {
    return m.MultiplyVector(direction);
}
inline constexpr auto& MultiplyDirection = TransformDirection;
/// Both lists hold x, y and z of each direction. Throws OutOfRangeError where they don't fit.
void RotateDirections(const Matrix4x4& m, std::span<const float> input, std::span<float> output);

/// The directions of the matrix's axes, of length 1.
Vector3 GetRightAxis(const Matrix4x4& m);
Vector3 GetUpAxis(const Matrix4x4& m);
Vector3 GetForwardAxis(const Matrix4x4& m);
/// The same with the number in the last row, which counts for the length.
Vector4 GetRightAxis4(const Matrix4x4& m);
Vector4 GetUpAxis4(const Matrix4x4& m);
Vector4 GetForwardAxis4(const Matrix4x4& m);
inline Vector4 GetTranslation4(const Matrix4x4& m) {
    return m.Column(3);
}

inline constexpr auto& QuaternionToMatrix = QuaternionUtil::ToMatrix;
inline constexpr auto& MakeTranslateRotateScale = Matrix4x4::TRS;
/// Sets the part that turns and scales; the translation stays.
void AxisAngleRotation(Matrix4x4& m, Vector3 axis, float angle);
/// Mirrors points at the plane.
Matrix4x4 Reflection(const engine::Plane& plane);

}  // namespace core::MatrixEx

/// Angles of rotations, in radians.
namespace core::RotationUtil {

using engine::Vector3;

inline constexpr auto& AngleBetween = VectorUtil::AngleBetween<Vector3>;
/// Heading, attitude and bank, in this order.
Vector3 QuaternionToEuler(engine::Quaternion q);
/// The angle about x comes with the opposite sign.
Vector3 MatrixToEuler(const engine::Matrix4x4& m);
inline constexpr auto& MatrixScale = MatrixUtil::GetScale;
/// Degrees, turned about x, then y, then z.
inline Vector3 RotateByEuler(Vector3 v, Vector3 degrees) {
    return QuaternionUtil::FromEulerDegrees(degrees) * v;
}
/// `count` points with equal steps between them, the last one being `to`.
std::vector<Vector3> SubdividePoints(Vector3 from, Vector3 to, int count);

}  // namespace core::RotationUtil
