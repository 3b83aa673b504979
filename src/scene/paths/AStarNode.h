#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>

namespace scene {

/// A cell of the grid, and what the last search left there.
struct AStarNode {
    static constexpr std::uint8_t kWall = 1, kClosed = 2;

    float g = 0;                     ///< what the way from the start costs
    std::uint8_t reached = 0;        ///< the number of the search that reached it
    std::uint8_t direction : 3 = 0;  ///< of the step that led here
    std::uint8_t blocked : 2 = 0;    ///< 0, kWall or kClosed
    std::uint8_t exit : 3 = 0;       ///< in a dead end, 1 more than the direction that leads out of it
    std::uint8_t steps = 0;          ///< a bit for each direction to go on to
    std::uint8_t weight = 0;         ///< 255 for a wall, also while something is closed there
};
static_assert(sizeof(AStarNode) == 8);

/// A step from cell to cell. The order decides between equal ways.
struct GridStep {
    int x, z;
    float cost;
};
inline constexpr GridStep kGridSteps[] = {{0, -1, 1},       {0, 1, 1},       {-1, 0, 1},      {1, 0, 1},
                                          {-1, -1, 1.001f}, {-1, 1, 1.001f}, {1, -1, 1.001f}, {1, 1, 1.001f}};

/// The cells that a search has still to go on from, the most promising first.
///
/// Which of two equal ones comes first decides between equal ways, so that order must stay.
class AStarOpenList {
public:
    struct Entry {
        std::uint32_t f;  ///< what a way through the cell is thought to cost: the bits of a float that isn't negative
        std::uint16_t x, z;
    };

    /// So many cells at most. Nothing is allocated later.
    explicit AStarOpenList(std::size_t most) : heap_(std::make_unique_for_overwrite<Entry[]>(most + 1)) {}

    void Begin(Entry start) { heap_[count_ = 1] = start; }
    bool IsEmpty() const { return count_ == 0; }
    void Push(Entry entry) { RaiseTo(++count_, entry); }
    Entry Pop();
    /// The next one, or just any.
    const Entry& Top() const { return heap_[1]; }

private:
    /// Puts an entry into a gap, or above it.
    void RaiseTo(std::size_t gap, Entry entry) {
        for (; gap > 1 && entry.f < heap_[gap / 2].f; gap /= 2) heap_[gap] = heap_[gap / 2];
        heap_[gap] = entry;
    }

    std::unique_ptr<Entry[]> heap_;  ///< begins at 1
    std::size_t count_ = 0;
};

/// Nearly always the last entry belongs far down, so the gap goes all the way before it is compared.
inline AStarOpenList::Entry AStarOpenList::Pop() {
    Entry* const heap = heap_.get();
    const Entry top = heap[1], last = heap[count_--];
    std::size_t gap = 1;
    for (std::size_t child = 2; child < count_; child = gap * 2) {
        child += heap[child + 1].f < heap[child].f;
        heap[gap] = heap[child];
        gap = child;
    }
    if (gap * 2 == count_) {
        heap[gap] = heap[count_];
        gap = count_;
    }
    RaiseTo(gap, last);
    return top;
}

}  // namespace scene
