#pragma once

#include <concepts>
#include <cstdint>
#include <limits>
#include <optional>
#include <string>
#include <string_view>
#include <utility>

namespace engine {

/// Converts to a whole number: cuts the fraction, clamps what doesn't fit, and gives 0 for NaN.
template <std::integral T, class N>
    requires std::is_arithmetic_v<N>
constexpr T Saturate(N value) {
    using Limits = std::numeric_limits<T>;
    if constexpr (std::is_floating_point_v<N>) {
        if (value != value) return 0;
        // The upper limit may round up to a power of two that no longer fits.
        if (value >= static_cast<N>(Limits::max())) return Limits::max();
        if (value <= static_cast<N>(Limits::min())) return Limits::min();
        return static_cast<T>(value);
    } else {
        if (std::cmp_greater(value, Limits::max())) return Limits::max();
        if (std::cmp_less(value, Limits::min())) return Limits::min();
        return static_cast<T>(value);
    }
}

/// The same, but a negative number keeps its bits: -1 gives 4294967295.
constexpr std::uint32_t SaturateBits(double value) {
    return value < 0 ? static_cast<std::uint32_t>(Saturate<std::int32_t>(value)) : Saturate<std::uint32_t>(value);
}

/// Number texts are the same in every locale: "." before the fraction, no grouping.

/// The shortest text that reads back as the same number, in plain digits from 0.0001 to below 1e15.
std::string ToText(double value);
std::string ToText(float value);
/// Exactly `decimals` digits after the point; halves round away from zero.
std::string ToText(double value, int decimals);

/// None unless the whole text, blanks around it aside, is one number that fits.
template <class T>
std::optional<T> ParseNumber(std::string_view text);
extern template std::optional<std::int32_t> ParseNumber(std::string_view);
extern template std::optional<std::uint32_t> ParseNumber(std::string_view);
extern template std::optional<std::int64_t> ParseNumber(std::string_view);
extern template std::optional<std::uint64_t> ParseNumber(std::string_view);
extern template std::optional<float> ParseNumber(std::string_view);
extern template std::optional<double> ParseNumber(std::string_view);

}  // namespace engine
