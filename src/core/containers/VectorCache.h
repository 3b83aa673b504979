#pragma once

#include <algorithm>
#include <memory>
#include <mutex>
#include <unordered_map>
#include <utility>
#include <vector>

namespace core {

/// Arrays longer than this are dropped when nobody took one of their length for so many seconds.
inline constexpr int GC_SIZE = 1024, GC_DURATION = 600;

namespace detail {
double CacheTime();
void LogDroppedArray();
/// Both only report.
void CheckListFits(std::size_t capacity, std::size_t start, std::size_t count);
bool ArrayFits(std::size_t room, std::size_t count);
}  // namespace detail

/// Lists are kept by size class: requests of similar size share them. Above 1000 a size that is a whole number of
/// steps gets one more: 1500 gives 2000.
int GetApplicableSize(int size);

/// Lends large buffers that are filled, handed over and needed again soon.
///
/// A loan goes back when its holder lets go, also after the cache is gone. Any thread may take one,
/// and lists and arrays don't wait for each other.
template <class T>
class VectorCache {
    static_assert(!std::is_same_v<T, bool>, "a vector of bool has no elements to refer to: use char");

    using Items = std::vector<T>;
    struct Shelf {
        std::mutex lock;
        std::unordered_map<int, std::vector<std::unique_ptr<Items>>> waiting;
    };
    struct GiveBack {
        std::shared_ptr<Shelf> shelf;
        int size;
        bool isArray;

        void operator()(Items* items) const {
            std::unique_ptr<Items> owned(items);
            owned->clear();
            if (isArray) owned->resize(size);
            std::lock_guard guard(shelf->lock);
            shelf->waiting[size].push_back(std::move(owned));
        }
    };

public:
    using Loan = std::unique_ptr<Items, GiveBack>;

    /// An empty list with room for at least `size` elements.
    Loan AttainList(int size) { return Take(lists_, GetApplicableSize(size), false); }
    /// Exactly `length` default elements. Their number must stay.
    Loan AttainArray(int length) {
        if (length > GC_SIZE) {
            std::lock_guard guard(arrays_->lock);
            auto known =
                std::find_if(bigArrays_.begin(), bigArrays_.end(), [&](auto& a) { return a.length == length; });
            if (known == bigArrays_.end()) known = bigArrays_.insert(known, BigArray{length, 0});
            known->takenAt = detail::CacheTime();
        }
        return Take(arrays_, length, true);
    }
    /// Puts one more empty list aside.
    void PreMakeList(int size) { Make(lists_, GetApplicableSize(size), false).reset(); }

    /// Drops at most one array that has been out of use for long. True when it did.
    bool CheckGC(double now = detail::CacheTime()) {
        std::lock_guard guard(arrays_->lock);
        for (const BigArray& big : bigArrays_) {
            auto& waiting = arrays_->waiting[big.length];
            if (now - big.takenAt <= GC_DURATION || waiting.empty()) continue;
            waiting.pop_back();
            detail::LogDroppedArray();
            return true;
        }
        return false;
    }

private:
    struct BigArray {
        int length;
        double takenAt;
    };

    static Loan Make(const std::shared_ptr<Shelf>& shelf, int size, bool isArray) {
        auto items = std::make_unique<Items>();
        isArray ? items->resize(size) : items->reserve(size);
        return Loan(items.release(), GiveBack{shelf, size, isArray});
    }
    static Loan Take(const std::shared_ptr<Shelf>& shelf, int size, bool isArray) {
        {
            std::lock_guard guard(shelf->lock);
            auto& waiting = shelf->waiting[size];
            if (!waiting.empty()) {
                Loan items(waiting.back().release(), GiveBack{shelf, size, isArray});
                waiting.pop_back();
                return items;
            }
        }
        return Make(shelf, size, isArray);
    }

    std::shared_ptr<Shelf> lists_ = std::make_shared<Shelf>(), arrays_ = std::make_shared<Shelf>();
    std::vector<BigArray> bigArrays_;  // in the order first taken; under the lock of the arrays
};

/// Appends `from`. An empty one counts as `count` default elements, unless `count` is below 2.
///
/// `start` only serves a check: when the elements would not fit behind it, that is logged.
template <class T>
void CopyList(const std::vector<T>& from, std::vector<T>& to, std::size_t start, std::size_t count) {
    detail::CheckListFits(to.capacity(), start, from.size());
    to.insert(to.end(), from.begin(), from.end());
    if (from.empty() && count > 1) to.resize(to.size() + count);
}

/// Copies all of `from` to `start`, or nothing, with a warning, where it doesn't fit.
template <class T>
void CopyListToArray(const std::vector<T>& from, std::vector<T>& to, std::size_t start) {
    if (detail::ArrayFits(to.size() - std::min(start, to.size()), from.size()))
        std::copy(from.begin(), from.end(), to.begin() + start);
}

}  // namespace core
