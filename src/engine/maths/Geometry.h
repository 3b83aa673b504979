#pragma once

#include "engine/maths/Vector.h"

namespace engine {

/// A rotation. Left-handed like all else here: x right, y up, z forward.
struct Quaternion {
    float x = 0, y = 0, z = 0, w = 1;

    /// Degrees; turns about z, then x, then y.
    static Quaternion Euler(Vector3 degrees);
    static Quaternion AngleAxis(float degrees, Vector3 axis);
    /// Looks along `forward` with its top towards `up`. No direction gives no rotation.
    static Quaternion LookRotation(Vector3 forward, Vector3 up = kUp);
    static Quaternion FromToRotation(Vector3 from, Vector3 to);
    /// `part` is clamped to 0..1.
    static Quaternion Slerp(Quaternion from, Quaternion to, float part);

    /// Each angle from 0 up to 360.
    Vector3 EulerAngles() const;
    void ToAngleAxis(float& degrees, Vector3& axis) const;
    Quaternion Inverse() const;
    Quaternion Normalized() const;

    friend Quaternion operator*(Quaternion a, Quaternion b);
    friend Vector3 operator*(Quaternion rotation, Vector3 point);
    friend bool operator==(Quaternion, Quaternion) = default;
};
inline float Dot(Quaternion a, Quaternion b) { return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w; }
/// Degrees between two rotations.
float Angle(Quaternion a, Quaternion b);

/// For column vectors: a point is moved by M * p, and A * B does B first.
struct Matrix4x4 {
    /// Column by column, so that `m[12]`, `m[13]` and `m[14]` move.
    float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

    float operator()(int row, int column) const { return m[column * 4 + row]; }
    float& operator()(int row, int column) { return m[column * 4 + row]; }

    static Matrix4x4 TRS(Vector3 position, Quaternion rotation, Vector3 scale);
    static Matrix4x4 Translate(Vector3 offset);
    /// The picture's height spans `fieldOfView` degrees.
    static Matrix4x4 Perspective(float fieldOfView, float aspect, float near, float far);
    static Matrix4x4 Ortho(float left, float right, float bottom, float top, float near, float far);

    /// All zero where there is no inverse.
    Matrix4x4 Inverse() const;
    Matrix4x4 Transpose() const;
    float Determinant() const;
    /// Moves a point; the last row is left out.
    Vector3 MultiplyPoint3x4(Vector3 point) const;
    /// Moves a point and divides by w.
    Vector3 MultiplyPoint(Vector3 point) const;
    /// Turns and scales a direction.
    Vector3 MultiplyVector(Vector3 direction) const;
    Vector4 Column(int index) const;
    Vector4 Row(int index) const;

    friend Matrix4x4 operator*(const Matrix4x4& a, const Matrix4x4& b);
    friend Vector4 operator*(const Matrix4x4& a, Vector4 v);
    friend bool operator==(const Matrix4x4&, const Matrix4x4&) = default;
};

/// The bones that move a vertex, and the part that each has in it.
struct BoneWeight {
    int boneIndex[4] = {};
    float weight[4] = {};

    friend bool operator==(const BoneWeight&, const BoneWeight&) = default;
};

struct Ray {
    Vector3 origin;
    Vector3 direction{0, 0, 1};  ///< of length 1

    Vector3 GetPoint(float distance) const { return origin + direction * distance; }
};

/// All points p with Dot(normal, p) + distance == 0.
struct Plane {
    Vector3 normal{0, 1, 0};
    float distance = 0;

    Plane() = default;
    Plane(Vector3 normal, float distance) : normal(normal), distance(distance) {}
    Plane(Vector3 normal, Vector3 point) : normal(normal.Normalized()), distance(-Dot(this->normal, point)) {}
    /// The points go round clockwise when seen from the side that the normal points to.
    Plane(Vector3 a, Vector3 b, Vector3 c) : Plane(Cross(b - a, c - a), a) {}

    float GetDistanceToPoint(Vector3 point) const { return Dot(normal, point) + distance; }
    /// False where the ray runs along the plane or away from it; `hit` is then 0 or negative.
    bool Raycast(const Ray& ray, float& hit) const;
};

/// A box along the axes.
struct Bounds {
    Vector3 center, extents;  ///< extents are half the size

    static Bounds FromMinMax(Vector3 min, Vector3 max) { return {(min + max) * 0.5f, (max - min) * 0.5f}; }
    Vector3 Min() const { return center - extents; }
    Vector3 Max() const { return center + extents; }
    Vector3 Size() const { return extents * 2; }
    void Encapsulate(Vector3 point);
    void Encapsulate(const Bounds& other) { Encapsulate(other.Min()), Encapsulate(other.Max()); }
    bool Contains(Vector3 point) const;
    bool Intersects(const Bounds& other) const;
    /// `hit` is the distance to where the ray enters, 0 when it starts inside.
    bool IntersectRay(const Ray& ray, float& hit) const;
    /// The box around this one after it was moved.
    Bounds Transformed(const Matrix4x4& matrix) const;
    friend bool operator==(const Bounds&, const Bounds&) = default;
};

}  // namespace engine
