#pragma once

#include <string>

#include "engine/maths/Geometry.h"

namespace core {

/// Moves points of a plane, as vectors with a third component of 1 that are multiplied from the left:
/// a * b does a first, and the translation lies in row 2.
///
/// Matrices are equal when all elements are within 0.00001. A new one is all zero.
struct Matrix3x3 {
    float m00 = 0, m01 = 0, m02 = 0;
    float m10 = 0, m11 = 0, m12 = 0;
    float m20 = 0, m21 = 0, m22 = 0;

    static constexpr Matrix3x3 Scale(engine::Vector3 v) { return {v.x, 0, 0, 0, v.y, 0, 0, 0, v.z}; }
    static constexpr Matrix3x3 identity() { return Scale({1, 1, 1}); }
    static constexpr Matrix3x3 zero() { return {}; }
    /// Scales, then turns clockwise where the rotation turns counter-clockwise, then moves.
    static Matrix3x3 TRS(engine::Vector2 position, engine::Quaternion rotation, engine::Vector2 scale);
    void SetTRS(engine::Vector2 position, engine::Quaternion rotation, engine::Vector2 scale) {
        *this = TRS(position, rotation, scale);
    }

    bool isIdentity() const { return *this == identity(); }
    float determinant() const;
    /// The inverse times the determinant.
    Matrix3x3 inverse() const;
    Matrix3x3 transpose() const { return {m00, m10, m20, m01, m11, m21, m02, m12, m22}; }

    /// Row by row from 0 to 8. What lies outside reads 0, and writing it does nothing.
    float Get(int index) const;
    void Set(int index, float value);
    float Get(int row, int column) const { return Inside(row, column) ? Get(row * 3 + column) : 0; }
    void Set(int row, int column, float value) {
        if (Inside(row, column)) Set(row * 3 + column, value);
    }
    engine::Vector3 GetRow(int i) const { return {Get(i, 0), Get(i, 1), Get(i, 2)}; }
    engine::Vector3 GetColumn(int i) const { return {Get(0, i), Get(1, i), Get(2, i)}; }
    void SetRow(int i, engine::Vector3 v) { Set(i, 0, v.x), Set(i, 1, v.y), Set(i, 2, v.z); }
    void SetColumn(int i, engine::Vector3 v) { Set(0, i, v.x), Set(1, i, v.y), Set(2, i, v.z); }

    engine::Vector3 ApplyToPoint(engine::Vector3 v) const { return *this * v; }
    engine::Vector3 ApplyToPosition(engine::Vector3 v) const { return *this * v; }
    engine::Vector3 ApplyToVector(engine::Vector3 v) const { return *this * v; }

    friend bool operator==(const Matrix3x3& a, const Matrix3x3& b);
    friend Matrix3x3 operator*(const Matrix3x3& a, const Matrix3x3& b);
    /// The product with the vector on the left.
    friend engine::Vector3 operator*(const Matrix3x3& m, engine::Vector3 v);

    /// The elements row by row, with commas between them.
    std::string ToString() const;
    /// The same for matrices whose elements read the same with six decimals.
    std::size_t GetHashCode() const;

private:
    static constexpr bool Inside(int row, int column) { return row >= 0 && row < 3 && column >= 0 && column < 3; }
};

}  // namespace core
