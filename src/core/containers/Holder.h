#pragma once

#include <cstdint>

namespace core {

/// A value that several can share and change through a pointer. Equal when the values are exactly equal.
template <class T>
struct Holder {
    T value;

    explicit Holder(T value) : value(value) {}
    friend bool operator==(const Holder&, const Holder&) = default;
};

using BoolHolder = Holder<bool>;
using IntHolder = Holder<std::int32_t>;
using UIntHolder = Holder<std::uint32_t>;
using UIntValueHolder = UIntHolder;
using DoubleHolder = Holder<double>;
using IntBox = IntHolder;
using FloatBox = Holder<float>;

}  // namespace core
