/*
 * Holds the small value types for positions, directions, colours and rectangles, and the
 * arithmetic that the geometry code builds on. Values start at zero, are copied freely and compare
 * exactly, without tolerance. Nearly everything is inline; normalizing, the angle between vectors
 * and the rounding to Color32 are only declared here. Colours are calculated as floats in Color
 * and packed into bytes by Color32, and both conversions are explicit because packing loses
 * precision.
 */
#pragma once

#include <cmath>
#include <cstdint>

namespace engine {

struct Vector2 {
    float x = 0, y = 0;

    // Spares the root, and is enough for comparing two lengths.
    float SqrMagnitude() const { return x * x + y * y; }
    float Magnitude() const { return std::sqrt(SqrMagnitude()); }
    /// Zero, never NaN, for lengths up to 0.00001.
    Vector2 Normalized() const;

    Vector2& operator+=(Vector2 b) { return x += b.x, y += b.y, *this; }
    Vector2& operator-=(Vector2 b) { return x -= b.x, y -= b.y, *this; }
    Vector2& operator*=(float s) { return x *= s, y *= s, *this; }
    friend Vector2 operator+(Vector2 a, Vector2 b) { return {a.x + b.x, a.y + b.y}; }
    friend Vector2 operator-(Vector2 a, Vector2 b) { return {a.x - b.x, a.y - b.y}; }
    friend Vector2 operator-(Vector2 a) { return {-a.x, -a.y}; }
    friend Vector2 operator*(Vector2 a, float s) { return {a.x * s, a.y * s}; }
    friend Vector2 operator*(float s, Vector2 a) { return a * s; }
    // The divisor isn't checked, and 0 gives infinity or NaN. Normalized tests the length before
    // it divides.
    friend Vector2 operator/(Vector2 a, float s) { return {a.x / s, a.y / s}; }
    friend bool operator==(Vector2, Vector2) = default;
};

struct Vector3 {
    float x = 0, y = 0, z = 0;

    float SqrMagnitude() const { return x * x + y * y + z * z; }
    float Magnitude() const { return std::sqrt(SqrMagnitude()); }
    /// Zero, never NaN, for lengths up to 0.00001.
    Vector3 Normalized() const;

    Vector3& operator+=(Vector3 b) { return x += b.x, y += b.y, z += b.z, *this; }
    Vector3& operator-=(Vector3 b) { return x -= b.x, y -= b.y, z -= b.z, *this; }
    Vector3& operator*=(float s) { return x *= s, y *= s, z *= s, *this; }
    friend Vector3 operator+(Vector3 a, Vector3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend Vector3 operator-(Vector3 a, Vector3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
    friend Vector3 operator-(Vector3 a) { return {-a.x, -a.y, -a.z}; }
    friend Vector3 operator*(Vector3 a, float s) { return {a.x * s, a.y * s, a.z * s}; }
    friend Vector3 operator*(float s, Vector3 a) { return a * s; }
    friend Vector3 operator/(Vector3 a, float s) { return {a.x / s, a.y / s, a.z / s}; }
    // Exact comparison suffices to ask whether Normalized found a direction, since it returns true
    // zeros if not.
    friend bool operator==(Vector3, Vector3) = default;
};

struct Vector4 {
    float x = 0, y = 0, z = 0, w = 0;

    friend Vector4 operator+(Vector4 a, Vector4 b) { return {a.x + b.x, a.y + b.y, a.z + b.z, a.w + b.w}; }
    friend Vector4 operator-(Vector4 a, Vector4 b) { return {a.x - b.x, a.y - b.y, a.z - b.z, a.w - b.w}; }
    friend Vector4 operator*(Vector4 a, float s) { return {a.x * s, a.y * s, a.z * s, a.w * s}; }
    friend bool operator==(Vector4, Vector4) = default;
};

// Left-handed: Cross(kUp, kForward) is kRight.
inline constexpr Vector3 kRight{1, 0, 0}, kUp{0, 1, 0}, kForward{0, 0, 1}, kOne{1, 1, 1};

inline float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }
// The cosine of the angle times both lengths: positive when they point the same way, 0 at right
// angles.
inline float Dot(Vector3 a, Vector3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
inline float Dot(Vector4 a, Vector4 b) { return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w; }
// At right angles to both, and zero when they are parallel. Swapping a and b flips the result, so
// the order decides which side it points to.
inline Vector3 Cross(Vector3 a, Vector3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
inline Vector3 Scale(Vector3 a, Vector3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
inline float Distance(Vector2 a, Vector2 b) { return (a - b).Magnitude(); }
inline float Distance(Vector3 a, Vector3 b) { return (a - b).Magnitude(); }
/// The unsigned angle between two directions, 0 to 180 degrees; 0 where one has no length.
float Angle(Vector3 from, Vector3 to);

/// The part is not clamped, except in the functions that say so.
inline float Lerp(float a, float b, float part) { return a + (b - a) * part; }
// Beyond 0..1 this runs on past the ends: from 10 to 20, a part of 1.5 gives 25.
inline Vector2 Lerp(Vector2 a, Vector2 b, float part) { return a + (b - a) * part; }
inline Vector3 Lerp(Vector3 a, Vector3 b, float part) { return a + (b - a) * part; }
inline Vector4 Lerp(Vector4 a, Vector4 b, float part) { return a + (b - a) * part; }
// Asking for value > 0 first is what catches NaN, for which each comparison is false. Color32
// relies on it, as casting NaN to a byte is undefined.
inline float Clamp01(float value) { return value > 0 ? (value < 1 ? value : 1.0f) : 0.0f; }  // NaN gives 0

inline constexpr float kPi = 3.14159265358979f;
// Factors to multiply by; the standard trigonometry takes radians, while angles here are degrees.
inline constexpr float kDegToRad = kPi / 180, kRadToDeg = 180 / kPi;

/// Channels from 0 to 1; values outside are kept.
struct Color {
    // Alpha starts at 0 too, so a colour given only red, green and blue is fully transparent.
    float r = 0, g = 0, b = 0, a = 0;

    friend Color operator*(Color c, float s) { return {c.r * s, c.g * s, c.b * s, c.a * s}; }
    // Tints channel by channel, alpha included; kWhite changes nothing.
    friend Color operator*(Color c, Color d) { return {c.r * d.r, c.g * d.g, c.b * d.b, c.a * d.a}; }
    friend Color operator+(Color c, Color d) { return {c.r + d.r, c.g + d.g, c.b + d.b, c.a + d.a}; }
    friend bool operator==(Color, Color) = default;
};
inline constexpr Color kWhite{1, 1, 1, 1}, kBlack{0, 0, 0, 1}, kClear{0, 0, 0, 0};
// Weighs both ends instead of adding a difference, so that parts 0 and 1 give a and b exactly.
inline Color Lerp(Color a, Color b, float part) { return a * (1 - part) + b * part; }

/// A byte for each channel, in memory order red, green, blue, alpha.
struct Color32 {
    std::uint8_t r = 0, g = 0, b = 0, a = 0;

    Color32() = default;
    constexpr Color32(std::uint8_t r, std::uint8_t g, std::uint8_t b, std::uint8_t a) : r(r), g(g), b(b), a(a) {}
    /// Clamps each channel and rounds it to the nearest step.
    explicit Color32(Color color);
    // Converting back gives the same bytes: 128 becomes 0.502, and 0.502 * 255 + 0.5 is cut to
    // 128.
    explicit operator Color() const { return {r / 255.0f, g / 255.0f, b / 255.0f, a / 255.0f}; }
    friend bool operator==(Color32, Color32) = default;
};

/// `x` and `y` name the corner with the smallest coordinates.
struct Rect {
    // With a width or height of 0 or less, Contains is false for every point.
    float x = 0, y = 0, width = 0, height = 0;

    // The first x outside. With x = 10 and width 20, 10 is inside and 30 belongs to the next
    // rectangle, so neighbours never share a point.
    float XMax() const { return x + width; }
    float YMax() const { return y + height; }
    Vector2 Center() const { return {x + width / 2, y + height / 2}; }
    /// The edges with the smallest coordinates belong to it, the others don't.
    bool Contains(Vector2 p) const { return p.x >= x && p.x < XMax() && p.y >= y && p.y < YMax(); }
    friend bool operator==(Rect, Rect) = default;
};

}  // namespace engine
