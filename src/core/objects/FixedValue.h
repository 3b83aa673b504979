#pragma once

namespace core {

/// A property that reads as 0, false or none, whatever is written to it.
template <class T>
struct FixedValue {
    operator T() const { return {}; }
    void operator=(const T&) {}
};

}  // namespace core
