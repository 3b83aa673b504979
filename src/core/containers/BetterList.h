#pragma once

#include <algorithm>
#include <functional>
#include <iterator>
#include <numeric>
#include <span>
#include <type_traits>
#include <vector>

#include "engine/maths/Vector.h"

namespace core {

/// Compares two elements for sorting: above 0 when `left` belongs after `right`.
template <class T>
using ItemCompareHandler = std::function<int(const T& left, const T& right)>;

/// How the lists find an element: a NaN equals a NaN, also inside a vector or a colour.
template <class T>
bool SameItem(const T& a, const T& b) {
    if constexpr (std::is_floating_point_v<T>)
        return a == b || (a != a && b != b);
    else
        return a == b;
}
inline bool SameItem(engine::Vector3 a, engine::Vector3 b) {
    return SameItem(a.x, b.x) && SameItem(a.y, b.y) && SameItem(a.z, b.z);
}
inline bool SameItem(engine::Color a, engine::Color b) {
    return SameItem(a.r, b.r) && SameItem(a.g, b.g) && SameItem(a.b, b.b) && SameItem(a.a, b.a);
}

namespace detail {
[[noreturn]] void ThrowOutOfRange();
/// The indices from 0 to `count` in sorted order. Ends, and stays inside the list, whatever the answers.
template <class BelongsAfter>
std::vector<int> StableOrder(int count, const BelongsAfter& belongsAfter) {
    std::vector<int> order(count), merged(count);
    std::iota(order.begin(), order.end(), 0);
    auto goesFirst = [&](int right, int left) { return belongsAfter(left, right); };
    for (int width = 1; width < count; width *= 2) {
        for (int from = 0; from < count; from += 2 * width) {
            auto begin = order.begin() + from;
            auto middle = order.begin() + std::min(from + width, count);
            auto end = order.begin() + std::min(from + 2 * width, count);
            if (middle == end || !belongsAfter(middle[-1], *middle))
                std::copy(begin, end, merged.begin() + from);
            else
                std::merge(begin, middle, middle, end, merged.begin() + from, goesFirst);
        }
        order.swap(merged);
    }
    return order;
}
}  // namespace detail

/// The framework's growable list.
///
/// Only operator[] minds an index outside the list. Elsewhere such an index is ignored, an insert
/// appends, and taking from an empty list gives a default element.
///
/// A loop over the list may change it. It reads the list afresh at each step, so it visits what was
/// added meanwhile, and it hands out copies. Loops that leave the list alone run faster, and may write
/// to the elements, over ToArray.
template <class T>
class BetterList {
    static_assert(!std::is_same_v<T, bool>, "a vector of bool has no elements to refer to: use char");

public:
    int Count() const { return static_cast<int>(items_.size()); }
    int Capacity() const { return static_cast<int>(items_.capacity()); }

    /// Throws OutOfRangeError outside the list.
    T& operator[](int index) { return items_[Checked(index)]; }
    const T& operator[](int index) const { return items_[Checked(index)]; }

    void Add(T item) {
        if (items_.size() == items_.capacity()) [[unlikely]]
            SetCapacity(Count() + 1);
        items_.push_back(std::move(item));
    }
    /// A list can be added to itself.
    void AddRange(const BetterList& other) {
        int old = Count(), added = other.Count();
        SetCapacity(old + added);
        items_.resize(old + added);
        std::copy_n(other.items_.begin(), added, items_.begin() + old);
    }
    void Insert(int index, T item) {
        SetCapacity(Count() + 1);
        items_.insert(Has(index) ? items_.begin() + index : items_.end(), std::move(item));
    }

    bool Contains(const T& item) const { return IndexOf(item) >= 0; }
    /// -1 where there is none.
    int IndexOf(const T& item, int start = 0) const {
        for (int i = std::max(start, 0); i < Count(); ++i)
            if (SameItem(items_[i], item)) return i;
        return -1;
    }
    /// Removes the first equal element.
    bool Remove(const T& item) {
        int index = IndexOf(item);
        RemoveAt(index);
        return index >= 0;
    }
    void RemoveAt(int index) {
        if (Has(index)) items_.erase(items_.begin() + index);
    }
    T Pop() {
        if (items_.empty()) return T();
        T last = std::move(items_.back());
        items_.pop_back();
        return last;
    }
    T PopFront() {
        if (items_.empty()) return T();
        T first = std::move(items_.front());
        items_.erase(items_.begin());
        return first;
    }

    /// Clear keeps the storage, Release frees it.
    void Clear() { items_.clear(); }
    void Release() { items_ = std::vector<T>(); }
    /// Makes room for at least that many. Storage at least doubles and starts at 64 elements.
    void SetCapacity(int capacity) {
        if (capacity > Capacity()) items_.reserve(std::max({capacity, 2 * Capacity(), 64}));
    }

    /// The elements themselves, no copies, until the list changes its length.
    std::span<T> ToArray() { return items_; }
    std::span<const T> ToArray() const { return items_; }
    std::vector<T> ToList() const { return items_; }

    /// Equal elements keep their order. One pass and no allocation where the list is sorted already.
    ///
    /// A comparer may contradict itself, and one that throws leaves the list as it was. That, and not
    /// moving an element before its place is known, makes it slower than std::stable_sort on numbers.
    template <class Compare = ItemCompareHandler<T>>
    void Sort(const Compare& compare) {
        auto belongsAfter = [&](const T& left, const T& right) { return compare(left, right) > 0; };
        if (std::adjacent_find(items_.begin(), items_.end(), belongsAfter) == items_.end()) return;
        std::vector<T> sorted;
        sorted.reserve(items_.size());
        for (int index : detail::StableOrder(
                 Count(), [&](int left, int right) { return belongsAfter(items_[left], items_[right]); }))
            sorted.push_back(std::move(items_[index]));
        std::move(sorted.begin(), sorted.end(), items_.begin());
    }

    class Iterator {
    public:
        explicit Iterator(const BetterList& list) : list_(&list) {}
        T operator*() const { return list_->items_[index_]; }
        Iterator& operator++() { return ++index_, *this; }
        friend bool operator==(const Iterator& i, std::default_sentinel_t) { return i.index_ >= i.list_->Count(); }

    private:
        const BetterList* list_;
        int index_ = 0;
    };
    Iterator begin() const { return Iterator(*this); }
    std::default_sentinel_t end() const { return {}; }

protected:
    std::vector<T> items_;

private:
    bool Has(int index) const { return static_cast<unsigned>(index) < items_.size(); }
    int Checked(int index) const {
        if (!Has(index)) [[unlikely]]
            detail::ThrowOutOfRange();
        return index;
    }
};

}  // namespace core
