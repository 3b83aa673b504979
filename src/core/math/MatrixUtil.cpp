/*
 * Takes matrices apart into position, rotation and scale, joins them again, and copies them to and
 * from flat arrays. Elements lie column by column, so the axes are columns 0 to 2 and the
 * translation is column 3. DecomposeRows is the exception: it reads the same parts from rows. Size
 * and range checks come before the first write, so a call that throws OutOfRangeError has changed
 * nothing.
 */
#include "core/math/MatrixUtil.h"

#include <algorithm>

#include "core/log/Errors.h"

namespace core {

using engine::Matrix4x4;
using engine::Quaternion;
using engine::Vector3;
using engine::Vector4;

namespace {
Vector3 Direction(Vector4 v) {
    return {v.x, v.y, v.z};
}
float Length(Vector4 v) {
    return std::sqrt(engine::Dot(v, v));
}

// The engine gives degrees; `unit` is 1 to keep them or kDegToRad for radians. The angle ends up
// in w.
Vector4 AxisAngle(Quaternion q, float unit) {
    float degrees;
    Vector3 axis;
    q.ToAngleAxis(degrees, axis);
    return {axis.x, axis.y, axis.z, degrees * unit};
}
}  // namespace

Quaternion MatrixUtil::GetRotation(const Matrix4x4& m) {
    // Forward comes from column 2 and up from column 1. Column 0 isn't read, so a matrix mirrored
    // along it gives the same rotation as one that isn't.
    return Quaternion::LookRotation(Direction(m.Column(2)), Direction(m.Column(1)));
}

Vector3 MatrixUtil::GetEulerAngles(const Matrix4x4& m) {
    float x = std::atan2(m(2, 1), m(2, 2));
    // Undoing the turn about x leaves only y and z, which can then be read separately. Where y is
    // a right angle, m(2, 1) and m(2, 2) are both 0, so x becomes 0 and z takes up the whole
    // remaining turn.
    Matrix4x4 rest = m * RotationMatrix(-x * engine::kRadToDeg, XAxis);
    return {x, std::atan2(-rest(2, 0), std::hypot(rest(0, 0), rest(1, 0))), std::atan2(-rest(0, 1), rest(1, 1))};
}

Vector3 MatrixUtil::GetScale(const Matrix4x4& m) {
    return {Length(m.Column(0)), Length(m.Column(1)), Length(m.Column(2))};
}

void MatrixUtil::AppendRotation(Matrix4x4& m, float degrees, Vector3 axis, Vector3 pivot) {
    // The rightmost factor acts first: with pivot (1, 0, 0), the point (-1, 0, 0) moves to the
    // origin, is turned there and moves back, so it stays in place.
    Append(m, Matrix4x4::Translate(-pivot) * RotationMatrix(degrees, axis) * Matrix4x4::Translate(pivot));
}

void MatrixUtil::PrependRotation(Matrix4x4& m, float degrees, Vector3 axis, Vector3 pivot) {
    // The signs are the reverse of those in AppendRotation, so here the pivot itself stays in
    // place. It is given in the space the matrix maps from.
    Prepend(m, Matrix4x4::Translate(pivot) * RotationMatrix(degrees, axis) * Matrix4x4::Translate(-pivot));
}

bool MatrixUtil::Invert(Matrix4x4& m) {
    Matrix4x4 inverse = m.Inverse();
    // Sixteen zeros are taken as the sign of a matrix without an inverse; a real inverse always
    // has some other number.
    if (std::ranges::count(inverse.m, 0.0f) == 16) return false;
    m = inverse;
    return true;
}

void MatrixUtil::FromArray(Matrix4x4& m, std::span<const float> array, int start, bool transpose) {
    if (array.size() < 16 || start < 0) throw OutOfRangeError();
    // `start` counts in both the matrix and the array: 12 replaces just the last column, from
    // array[12] on, and 16 or more copies nothing.
    for (int i = start; i < 16; ++i) m.m[i] = array[i];
    if (transpose) Transpose(m);
}

void MatrixUtil::ToArray(const Matrix4x4& m, std::span<float> array, int start, bool transpose) {
    if (array.size() < 16 || start < 0) throw OutOfRangeError();
    // Transposed before the copy, so `start` counts in the transposed order: 12 then writes the
    // bottom row of m.
    Matrix4x4 source = transpose ? m.Transpose() : m;
    for (int i = start; i < 16; ++i) array[i] = source.m[i];
}

std::array<float, 16> MatrixUtil::GetRawData(const Matrix4x4& m) {
    return std::to_array(m.m);
}

void MatrixUtil::CopyColumnFrom(Matrix4x4& m, int column, Vector4 values) {
    if (column < 0 || column > 3) throw OutOfRangeError();
    m(0, column) = values.x, m(1, column) = values.y, m(2, column) = values.z, m(3, column) = values.w;
}

void MatrixUtil::TransformVectors(const Matrix4x4& m, std::span<const Vector3> input, std::span<Vector3> output) {
    if (output.size() < input.size()) throw OutOfRangeError();
    // Points, not directions: the translation is added to each.
    std::ranges::transform(input, output.begin(), [&](Vector3 point) { return m.MultiplyPoint3x4(point); });
}

MatrixUtil::Components MatrixUtil::Decompose(const Matrix4x4& m, std::string_view style) {
    Quaternion q = GetRotation(m);
    Vector3 position = GetTranslation(m), scale = GetScale(m), angles = q.EulerAngles();
    Vector4 rotation{angles.x, angles.y, angles.z, 0};
    // The Euler angles set above stay unless one of these two styles replaces them.
    if (style == StyleAxisAngle) rotation = AxisAngle(q, 1);
    if (style == StyleQuaternion) rotation = {q.x, q.y, q.z, q.w};
    return {{{position.x, position.y, position.z, 1}, rotation, {scale.x, scale.y, scale.z, 0}}};
}

Matrix4x4 MatrixUtil::Recompose(const Components& components, std::string_view style) {
    const auto& [position, r, scale] = components;
    Quaternion rotation;
    if (style == StyleEulerAngles) rotation = Quaternion::Euler(Direction(r));
    // Expects degrees in w, as Decompose gives them; DecomposeRows gives radians.
    if (style == StyleAxisAngle) rotation = Quaternion::AngleAxis(r.w, Direction(r));
    if (style == StyleQuaternion) rotation = {r.x, r.y, r.z, r.w};
    return Matrix4x4::TRS(Direction(position), rotation, Direction(scale));
}

MatrixUtil::Components MatrixDecomposeUtil::DecomposeRows(const Matrix4x4& m, std::string_view style) {
    Vector3 x = Direction(m.Row(0)), y = Direction(m.Row(1)), z = Direction(m.Row(2));
    Vector4 scale{x.Magnitude(), y.Magnitude(), z.Magnitude(), 0};
    // A negative triple product means the rows are mirrored. Rows (1, 0, 0), (0, 1, 0), (0, 0, -2)
    // give -2, so the z scale becomes -2 and the rotation below is built from the flipped row (0,
    // 0, 2).
    if (engine::Dot(x, engine::Cross(y, z)) < 0) scale.z = -scale.z;
    Quaternion q = Quaternion::LookRotation(scale.z < 0 ? -z : z, y);
    Vector4 rotation{q.x, q.y, q.z, q.w};
    if (style == MatrixUtil::StyleAxisAngle) rotation = AxisAngle(q, engine::kDegToRad);
    if (style == MatrixUtil::StyleEulerAngles) {
        // GetEulerAngles reads columns and needs a matrix without scale, so one is rebuilt from q
        // instead of passing m.
        Vector3 angles = MatrixUtil::GetEulerAngles(Matrix4x4::TRS({}, q, engine::kOne));
        rotation = {angles.x, angles.y, angles.z, 0};
    }
    Vector3 position = Direction(m.Row(3));
    return {{{position.x, position.y, position.z, 0}, rotation, scale}};
}

}  // namespace core
