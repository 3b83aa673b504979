#pragma once

#include <algorithm>
#include <array>
#include <bit>
#include <cmath>
#include <functional>

#include "engine/maths/Vector.h"

/// Operations by name on vectors of two to four floats and on colours, alpha included. One set for
/// all of them; the engine's operators do the same where they exist.
namespace core::VectorUtil {

using engine::Vector2;
using engine::Vector3;
using engine::Vector4;

inline constexpr Vector2 up{0, 1};

template <class V, class F>
V EachChannel(V a, V b, F combine) {
    using Channels = std::array<float, sizeof(V) / sizeof(float)>;
    auto x = std::bit_cast<Channels>(a), y = std::bit_cast<Channels>(b);
    std::transform(x.begin(), x.end(), y.begin(), x.begin(), combine);
    return std::bit_cast<V>(x);
}

template <class V>
V Add(V a, V b) {
    return EachChannel(a, b, std::plus<>());
}
template <class V>
V Subtract(V a, V b) {
    return EachChannel(a, b, std::minus<>());
}
template <class V>
V Multiply(V a, V b) {
    return EachChannel(a, b, std::multiplies<>());
}
template <class V>
V Scale(V a, V b) {
    return Multiply(a, b);
}
template <class V>
V Scale(V v, float factor) {
    return v * factor;
}
template <class V>
V Divide(V v, float divisor) {
    return EachChannel(v, v, [divisor](float channel, float) { return channel / divisor; });
}
template <class V>
V Max(V a, V b) {
    return EachChannel(a, b, [](float x, float y) { return std::max(x, y); });
}
template <class V>
V Min(V a, V b) {
    return EachChannel(a, b, [](float x, float y) { return std::min(x, y); });
}

template <class V>
void AddInPlace(V& a, V b) {
    a = Add(a, b);
}
template <class V>
void SubtractInPlace(V& a, V b) {
    a = Subtract(a, b);
}
template <class V>
void ScaleInPlace(V& v, float factor) {
    v = Scale(v, factor);
}
template <class V>
void NegateInPlace(V& v) {
    v = Scale(v, -1);
}

using engine::Cross, engine::Dot;
inline Vector3 FromVector2(Vector2 p) {
    return {p.x, p.y, 0};
}
inline float Length(Vector2 v) {
    return v.Magnitude();
}
inline float SqrMagnitude(Vector2 v) {
    return v.SqrMagnitude();
}
/// Leaves vectors up to a length of 0.0001 as they are.
inline void Normalize(Vector2& v) {
    float length = v.Magnitude();
    if (length > 0.0001) v = v / length;
}
/// Divides x, y and z by w, which stays.
inline void Project(Vector4& v) {
    v = {v.x / v.w, v.y / v.w, v.z / v.w, v.w};
}

/// Each channel must differ by less than the tolerance: 0 never matches.
template <class V>
bool NearlyEquals(V a, V b, float tolerance) {
    bool equal = true;
    EachChannel(a, b, [&](float x, float y) {
        equal = equal && std::abs(x - y) < std::abs(tolerance);
        return 0.0f;
    });
    return equal;
}

/// In radians; a right angle where one has no length.
template <class V>
float AngleBetween(V a, V b) {
    return std::acos(std::clamp(Dot(a.Normalized(), b.Normalized()), -1.0f, 1.0f));
}

}  // namespace core::VectorUtil

namespace core {
namespace Vector2Util = VectorUtil;
namespace Vector4Util = VectorUtil;
namespace ColorUtil = VectorUtil;
namespace FloatCheck {
inline bool IsNaN(float value) {
    return std::isnan(value);
}
}  // namespace FloatCheck
}  // namespace core
