/*
 * Implements 3x3 matrices that act on row vectors. Products, points and TRS all rest on the
 * operator that takes a vector, which is why the factors in TRS stand in the order they take
 * effect. Reading, writing, comparing, printing and hashing go through one table of elements.
 */
#include "core/math/Matrix3x3.h"

#include <functional>

#include "core/math/FloatUtil.h"
#include "engine/strings/Convert.h"

namespace core {

using engine::Vector3;

namespace {
// The order must stay row by row, since Get and Set compute an index as row * 3 + column.
constexpr float Matrix3x3::*kElements[] = {&Matrix3x3::m00, &Matrix3x3::m01, &Matrix3x3::m02,
                                           &Matrix3x3::m10, &Matrix3x3::m11, &Matrix3x3::m12,
                                           &Matrix3x3::m20, &Matrix3x3::m21, &Matrix3x3::m22};
}

float Matrix3x3::Get(int index) const {
    return index >= 0 && index < 9 ? this->*kElements[index] : 0;
}

void Matrix3x3::Set(int index, float value) {
    if (index >= 0 && index < 9) this->*kElements[index] = value;
}

Matrix3x3 Matrix3x3::TRS(engine::Vector2 position, engine::Quaternion rotation, engine::Vector2 scale) {
    Matrix3x3 turn, move = identity();
    // The rotated axes become columns, yet vectors are multiplied from the left, so the turn runs
    // opposite to `rotation`.
    turn.SetColumn(0, rotation * engine::kRight);
    turn.SetColumn(1, rotation * engine::kUp);
    turn.SetColumn(2, rotation * engine::kForward);
    move.SetRow(2, {position.x, position.y, 1});
    // With position (5, 0), no rotation and scale (2, 2), the point (1, 1, 1) becomes (2, 2, 1)
    // and then (7, 2, 1).
    return Scale({scale.x, scale.y, 1}) * turn * move;
}

float Matrix3x3::determinant() const {
    return engine::Dot(GetRow(0), engine::Cross(GetRow(1), GetRow(2)));
}

Matrix3x3 Matrix3x3::inverse() const {
    Matrix3x3 result;
    // Cross products of the rows form the adjugate, without a division. Scale (2, 3, 4) gives
    // scale (12, 8, 6), and the product of both is 24 times the identity.
    for (int i = 0; i < 3; ++i) result.SetColumn(i, engine::Cross(GetRow((i + 1) % 3), GetRow((i + 2) % 3)));
    return result;
}

bool operator==(const Matrix3x3& a, const Matrix3x3& b) {
    for (auto element : kElements)
        if (!FloatUtil::Approximately(a.*element, b.*element)) return false;
    return true;
}

Matrix3x3 operator*(const Matrix3x3& a, const Matrix3x3& b) {
    Matrix3x3 result;
    // Each row of a is sent through b as a vector, so a takes effect first.
    for (int i = 0; i < 3; ++i) result.SetRow(i, b * a.GetRow(i));
    return result;
}

Vector3 operator*(const Matrix3x3& m, Vector3 v) {
    return {engine::Dot(v, m.GetColumn(0)), engine::Dot(v, m.GetColumn(1)), engine::Dot(v, m.GetColumn(2))};
}

std::string Matrix3x3::ToString() const {
    std::string text;
    for (auto element : kElements) text += (text.empty() ? "" : ",") + engine::ToText(this->*element);
    return text;
}

std::size_t Matrix3x3::GetHashCode() const {
    std::string text;
    for (auto element : kElements) text += engine::ToText(double{this->*element}, 6);
    return std::hash<std::string>()(text);
}

}  // namespace core
