#pragma once

#include <algorithm>
#include <bit>
#include <functional>
#include <span>
#include <utility>
#include <vector>

#include "core/containers/BetterList.h"

namespace core {

/// A list that is filled, handed on and cleared again each frame, as vertex streams and triangle
/// indices are.
template <class T>
class BufferedList : public BetterList<T> {
public:
    /// Room for a power of two of elements. It never shrinks.
    void MakeLargerThan(int count) {
        this->SetCapacity(static_cast<int>(std::bit_ceil(static_cast<unsigned>(std::max(count, 32)))));
    }
    /// Frees what isn't used.
    void Trim() { items_.shrink_to_fit(); }

    /// Asks once for each element, in order. Returns how many went.
    template <class Predicate>
    int RemoveAll(Predicate predicate) {
        return static_cast<int>(std::erase_if(items_, std::move(predicate)));
    }
    /// Moves everything from `start` on by `delta` places. Down, it removes the elements there; up, the
    /// opened places hold their old elements until they are written.
    void Shift(int start, int delta) {
        int old = this->Count();
        start = std::clamp(start, 0, old);
        if (delta <= 0) {
            items_.erase(items_.begin() + start, items_.begin() + std::min<long>(old, long{start} - delta));
        } else {
            items_.resize(old + delta);
            std::copy_backward(items_.begin() + start, items_.begin() + old, items_.end());
        }
    }

    /// A copy that default elements fill up to a power of two, at least 2, so that a consumer sees few
    /// different lengths. Above 65536 elements the list itself. Valid until the next call.
    std::span<T> ToApproximateArray() {
        int count = this->Count();
        if (count == 0 || count > 65536) return this->ToArray();
        approximate_.assign(items_.begin(), items_.end());
        approximate_.resize(std::max(2u, std::bit_ceil(static_cast<unsigned>(count))));
        return approximate_;
    }

protected:
    using BetterList<T>::items_;

private:
    std::vector<T> approximate_;
};

/// Lends the first elements of its storage, without copying, to something that takes whole arrays.
template <class T>
class VaryingList : public BufferedList<T> {
public:
    /// It may write to the elements, but neither change the list nor keep the array.
    using ArrayAction = std::function<void(std::span<T>)>;

    /// Lends at most `length` elements. Nothing is called for a length below 1 or before the list ever
    /// had storage.
    void AsArrayOfLength(int length, const ArrayAction& action) {
        if (length > 0 && action && GetBufferPointer()) action(this->ToArray().first(std::min(length, this->Count())));
    }
    void TrimBuffer(const ArrayAction& action) { AsArrayOfLength(this->Count(), action); }
    /// The first element, or null without storage.
    T* GetBufferPointer() { return this->Capacity() ? this->items_.data() : nullptr; }
};

using IntVaryingList = VaryingList<int>;
using Vec2VaryingList = VaryingList<engine::Vector2>;
using Vec3VaryingList = VaryingList<engine::Vector3>;
using Vec4VaryingList = VaryingList<engine::Vector4>;
using Rgba32VaryingList = VaryingList<engine::Color32>;
using RgbaVaryingList = VaryingList<engine::Color>;

}  // namespace core
