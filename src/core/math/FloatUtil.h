#pragma once

#include <limits>

/// Comparing floats with a tolerance of 0.00001, which itself is outside. NaN equals nothing.
namespace core::FloatUtil {

inline constexpr float kTinyEpsilon = 1e-16f, kRadToDeg = 57.29578f, kDegToRad = 0.017453292f, kTwoPi = 6.2831855f;
inline constexpr float kByteStep = 0.003921569f;  ///< between neighbours of the 256 steps of a colour

constexpr bool IsZero(float x) {
    return x > -1e-5f && x < 1e-5f;
}
constexpr bool Approximately(float a, float b) {
    return IsZero(a - b);
}

}  // namespace core::FloatUtil

namespace core::FloatConst {

inline constexpr float kTiny = 1e-6f, kSmall = 1e-5f;
inline constexpr float kMax = std::numeric_limits<float>::max(), kMin = std::numeric_limits<float>::lowest();
inline constexpr float kEpsilon = std::numeric_limits<float>::denorm_min();  ///< the smallest above 0
inline constexpr float kInfinity = std::numeric_limits<float>::infinity(), kNegativeInfinity = -kInfinity;
inline constexpr float kNaN = std::numeric_limits<float>::quiet_NaN();

}  // namespace core::FloatConst
