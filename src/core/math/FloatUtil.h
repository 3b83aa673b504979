#pragma once

/// Comparing floats with a tolerance of 0.00001, which itself is outside. NaN equals nothing.
namespace core::FloatUtil {

constexpr bool IsZero(float x) {
    return x > -1e-5f && x < 1e-5f;
}
constexpr bool Approximately(float a, float b) {
    return IsZero(a - b);
}

}  // namespace core::FloatUtil
