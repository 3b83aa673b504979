/*
 * Reads axis directions from matrices, turns packed direction lists and builds turning and
 * mirroring matrices. The axis getters share two helpers that scale a matrix column to length 1.
 * The Euler functions let QuaternionUtil and MatrixUtil do the work, then reorder or negate the
 * angles.
 */
#include "core/math/MatrixEx.h"

#include <cmath>

#include "core/log/Errors.h"

namespace core {

using engine::Matrix4x4;
using engine::Vector3;

namespace {
Vector3 Axis(const Matrix4x4& m, int column) {
    return Vector3{m(0, column), m(1, column), m(2, column)}.Normalized();
}
engine::Vector4 Axis4(const Matrix4x4& m, int column) {
    const engine::Vector4 axis = m.Column(column);
    const float length = std::sqrt(engine::Dot(axis, axis));
    // A column (3, 0, 0, 4) has length 5 and becomes (0.6, 0, 0, 0.8). One of zeros is returned
    // unchanged, as it can't be divided by its length.
    return length > 0 ? axis * (1 / length) : axis;
}
}  // namespace

void MatrixEx::RotateDirections(const Matrix4x4& m, std::span<const float> input, std::span<float> output) {
    if (input.size() % 3 || output.size() < input.size()) throw OutOfRangeError();
    for (std::size_t i = 0; i < input.size(); i += 3) {
        // The result is complete before the first write, so input and output may be the same list.
        Vector3 turned = m.MultiplyVector({input[i], input[i + 1], input[i + 2]});
        output[i] = turned.x, output[i + 1] = turned.y, output[i + 2] = turned.z;
    }
}

Vector3 MatrixEx::GetRightAxis(const Matrix4x4& m) {
    return Axis(m, 0);
}
Vector3 MatrixEx::GetUpAxis(const Matrix4x4& m) {
    return Axis(m, 1);
}
Vector3 MatrixEx::GetForwardAxis(const Matrix4x4& m) {
    return Axis(m, 2);
}
engine::Vector4 MatrixEx::GetRightAxis4(const Matrix4x4& m) {
    return Axis4(m, 0);
}
engine::Vector4 MatrixEx::GetUpAxis4(const Matrix4x4& m) {
    return Axis4(m, 1);
}
engine::Vector4 MatrixEx::GetForwardAxis4(const Matrix4x4& m) {
    return Axis4(m, 2);
}

void MatrixEx::AxisAngleRotation(Matrix4x4& m, Vector3 axis, float angle) {
    Matrix4x4 rotation = QuaternionToMatrix(QuaternionUtil::FromAxisAngle(axis, angle));
    // The old scale goes along with the old rotation, since all nine numbers are replaced.
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column) m(row, column) = rotation(row, column);
}

Matrix4x4 MatrixEx::Reflection(const engine::Plane& plane) {
    const float n[] = {plane.normal.x, plane.normal.y, plane.normal.z, plane.distance};
    Matrix4x4 matrix;
    // Needs a normal of length 1 and a matrix that starts as the identity. For normal (0, 1, 0)
    // and distance -3, row 1 becomes (0, -1, 0, 6): y = 3 lies on the plane and stays, y = 5 goes
    // to 1.
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 4; ++column) matrix(row, column) -= 2 * n[row] * n[column];
    return matrix;
}

Vector3 RotationUtil::QuaternionToEuler(engine::Quaternion q) {
    Vector3 angles = QuaternionUtil::ToHeadingAttitudeBank(q, 0.499f);
    return {angles.y, angles.z, angles.x};
}

Vector3 RotationUtil::MatrixToEuler(const Matrix4x4& m) {
    Vector3 angles = MatrixUtil::GetEulerAngles(m);
    return {-angles.x, angles.y, angles.z};
}

std::vector<Vector3> RotationUtil::SubdividePoints(Vector3 from, Vector3 to, int count) {
    std::vector<Vector3> points;
    for (int i = 1; i < count; ++i)
        points.push_back(from + (to - from) * (static_cast<float>(i) / static_cast<float>(count)));
    // Added as it is, so the end carries no rounding error. From 0 to 8 with count 4 gives 2, 4,
    // 6, 8; a count below 2 gives this point alone.
    points.push_back(to);
    return points;
}

}  // namespace core
