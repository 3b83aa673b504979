#pragma once

#include <cstddef>
#include <memory>
#include <utility>
#include <vector>

namespace tools {

/// The latest elements of a fixed number. Index 0 is the oldest one.
template <class T>
class CircularBuffer {
public:
    explicit CircularBuffer(std::size_t capacity) : arr_(capacity) {}

    std::size_t Count() const { return count_; }
    /// Takes the place of the oldest one where there is no room.
    void Add(T item) {
        const std::size_t slot = (start_ + count_) % arr_.size();
        arr_[slot] = std::move(item);
        if (count_ < arr_.size())
            ++count_;
        else
            start_ = (start_ + 1) % arr_.size();
    }
    T& operator[](std::size_t index) { return arr_[(start_ + index) % arr_.size()]; }
    const T& operator[](std::size_t index) const { return arr_[(start_ + index) % arr_.size()]; }

private:
    std::vector<T> arr_;
    std::size_t start_ = 0, count_ = 0;
};

/// A queue that grows with what it holds, and uses the objects again that were taken out: once it has grown, adding
/// costs no memory. Index 0 is the oldest. Callers ask Count before they take something out.
template <class T>
class DynamicCircularBuffer {
public:
    /// `resetWhenRemove` lets go at once of what is taken out.
    explicit DynamicCircularBuffer(std::size_t capacity = 2, bool resetWhenRemove = false)
        : arr_(capacity), resetWhenRemove_(resetWhenRemove) {}

    std::size_t Count() const { return count_; }
    std::size_t Capacity() const { return arr_.size(); }
    std::shared_ptr<T>& operator[](std::size_t index) { return arr_[(start_ + index) % arr_.size()]; }
    const std::shared_ptr<T>& operator[](std::size_t index) const { return arr_[(start_ + index) % arr_.size()]; }

    void Add(std::shared_ptr<T> item) { Next() = std::move(item); }
    /// The object that has lain in the next place, or a new one. Its fields are as they were.
    T& AddReturnCache() {
        std::shared_ptr<T>& item = Next();
        if (!item) item = std::make_shared<T>();
        return *item;
    }
    std::shared_ptr<T> RemoveFirst() {
        std::shared_ptr<T> item = TakeFrom((*this)[0]);
        start_ = (start_ + 1) % arr_.size();
        --count_;
        return item;
    }
    std::shared_ptr<T> RemoveLast() {
        std::shared_ptr<T> item = TakeFrom((*this)[count_ - 1]);
        --count_;
        return item;
    }
    void Clear() {
        start_ = count_ = 0;
        if (resetWhenRemove_) arr_.assign(arr_.size(), nullptr);
    }

private:
    std::shared_ptr<T>& Next() {
        if (count_ == arr_.size()) Grow();
        return (*this)[count_++];
    }
    void Grow() {
        std::vector<std::shared_ptr<T>> larger(arr_.empty() ? 2 : 2 * arr_.size());
        for (std::size_t i = 0; i < count_; ++i) larger[i] = std::move((*this)[i]);
        arr_ = std::move(larger);
        start_ = 0;
    }
    std::shared_ptr<T> TakeFrom(std::shared_ptr<T>& slot) const {
        return resetWhenRemove_ ? std::exchange(slot, nullptr) : slot;
    }

    std::vector<std::shared_ptr<T>> arr_;
    std::size_t start_ = 0, count_ = 0;
    bool resetWhenRemove_;
};

}  // namespace tools
