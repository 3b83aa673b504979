#pragma once

namespace core {

/// A property that reads as 0, false or none, whatever is written to it.
template <class T>
struct FixedValue {
    constexpr operator T() const { return {}; }
    constexpr void operator=(const T&) const {}
};

}  // namespace core
