#pragma once

#include <array>
#include <span>
#include <string_view>

#include "engine/maths/Geometry.h"

/// Builds, joins and takes apart 4x4 matrices. What is appended moves a point after the matrix, what
/// is prepended before it. Copies, the identity and columns are had from the matrix itself.
namespace core::MatrixUtil {

using engine::Matrix4x4;
using engine::Quaternion;
using engine::Vector3;
using engine::Vector4;

inline constexpr Vector3 XAxis{1, 0, 0}, YAxis{0, 1, 0}, ZAxis{0, 0, 1};

/// The forms in which Decompose and Recompose hold a rotation; angles are degrees.
inline constexpr std::string_view StyleEulerAngles = "eulerAngles", StyleAxisAngle = "axisAngle",
                                  StyleQuaternion = "quaternion";

inline Matrix4x4 TranslationMatrix(float x, float y, float z) {
    return Matrix4x4::Translate({x, y, z});
}
inline Matrix4x4 ScaleMatrix(float x, float y, float z) {
    return Matrix4x4::TRS({}, {}, {x, y, z});
}
inline Matrix4x4 RotationMatrix(float degrees, Vector3 axis) {
    return Matrix4x4::TRS({}, Quaternion::AngleAxis(degrees, axis), engine::kOne);
}

inline Vector3 GetTranslation(const Matrix4x4& m) {
    return {m.m[12], m.m[13], m.m[14]};
}
inline constexpr auto& Position = GetTranslation;
Quaternion GetRotation(const Matrix4x4& m);
/// Of a matrix that only turns: radians, turned about x, then y, then z. Exact wherever it points.
Vector3 GetEulerAngles(const Matrix4x4& m);
/// Never negative: a mirrored matrix can't be told apart.
Vector3 GetScale(const Matrix4x4& m);

inline void Append(Matrix4x4& m, const Matrix4x4& lhs) {
    m = lhs * m;
}
inline void Prepend(Matrix4x4& m, const Matrix4x4& rhs) {
    m = m * rhs;
}
inline void AppendTranslation(Matrix4x4& m, float x, float y, float z) {
    Append(m, TranslationMatrix(x, y, z));
}
inline void PrependTranslation(Matrix4x4& m, float x, float y, float z) {
    Prepend(m, TranslationMatrix(x, y, z));
}
inline void AppendScale(Matrix4x4& m, float x, float y, float z) {
    Append(m, ScaleMatrix(x, y, z));
}
inline void PrependScale(Matrix4x4& m, float x, float y, float z) {
    Prepend(m, ScaleMatrix(x, y, z));
}
/// Turns about the point opposite to the pivot: pass the pivot negated to turn about it.
void AppendRotation(Matrix4x4& m, float degrees, Vector3 axis, Vector3 pivot = {});
void PrependRotation(Matrix4x4& m, float degrees, Vector3 axis, Vector3 pivot = {});
/// False where there is no inverse; the matrix is then unchanged.
bool Invert(Matrix4x4& m);
inline void Transpose(Matrix4x4& m) {
    m = m.Transpose();
}

/// Elements column by column, from `start` to the last one. Both throw OutOfRangeError for arrays
/// of fewer than 16. With `transpose`, the array holds them row by row; in FromArray the whole matrix
/// is transposed after the copy.
void FromArray(Matrix4x4& m, std::span<const float> array, int start = 0, bool transpose = false);
void ToArray(const Matrix4x4& m, std::span<float> array, int start = 0, bool transpose = false);
std::array<float, 16> GetRawData(const Matrix4x4& m);
void CopyColumnFrom(Matrix4x4& m, int column, Vector4 values);
/// Throws OutOfRangeError where the output is shorter than the input.
void TransformVectors(const Matrix4x4& m, std::span<const Vector3> input, std::span<Vector3> output);

/// Position, rotation and scale.
using Components = std::array<Vector4, 3>;
/// An unknown style gives Euler angles.
Components Decompose(const Matrix4x4& m, std::string_view style = StyleEulerAngles);
/// An unknown style gives no rotation.
Matrix4x4 Recompose(const Components& components, std::string_view style = StyleEulerAngles);

}  // namespace core::MatrixUtil

namespace core::MatrixDecomposeUtil {

/// For matrices that hold their axes and the translation in rows. Angles are radians, turned about x,
/// then y, then z, and a mirrored matrix has a negative scale on z. An unknown style gives a quaternion.
MatrixUtil::Components DecomposeRows(const engine::Matrix4x4& m, std::string_view style);

}  // namespace core::MatrixDecomposeUtil
