#include "scene/paths/GridLineWalker.h"

#include <algorithm>
#include <limits>

namespace scene {

using engine::Vector2;

bool GridLineWalker::IsLineClear(Vector2 from, Vector2 to, bool avoidClosed) {
    return Walk(from, to, [&](GridCell cell) {
        return !grid_.IsBlocked(cell) && !(avoidClosed && grid_.IsInClosedArea(grid_.PlaceOf(cell)));
    });
}

bool GridLineWalker::ConnectedWithBlockLevel(Vector2 from, Vector2 to, std::uint8_t level) {
    return Walk(from, to, [&](GridCell cell) { return !grid_.IsBlockedMasked(cell, level); });
}

/// Goes row by row. Where the line leaves a row, its cell counts in both. Scripts that are asked about a cell may walk
/// a line of their own, so last_ is set at the end.
template <class Test>
bool GridLineWalker::Walk(Vector2 from, Vector2 to, Test isFree) {
    GridCell cell = grid_.CellAt(from), last = cell;
    const GridCell end = grid_.CellAt(to);
    const int stepX = cell.x < end.x ? 1 : -1, stepZ = cell.z < end.z ? 1 : -1;
    for (;; cell.z += stepZ) {
        int exit = end.x;
        if (cell.z != end.z) {
            const float border = grid_.PlaceOf({0, cell.z + (stepZ > 0)}).y;
            const float x = from.x + (border - from.y) / (to.y - from.y) * (to.x - from.x);
            exit = std::clamp(grid_.CellAt({x, 0}).x, std::min(cell.x, end.x), std::max(cell.x, end.x));
        }
        for (;; cell.x += stepX) {
            if (!grid_.IsInside(cell) || !isFree(cell)) {
                last_ = last;
                return false;
            }
            last = cell;
            if (cell.x == exit) break;
        }
        if (cell.z == end.z) {
            last_ = last;
            return true;
        }
    }
}

void GridLineWalker::SmoothPath(PathPoints& path) {
    if (path.size() < 3) return;
    lengths_.assign(1, 0);
    for (std::size_t i = 1; i < path.size(); ++i)
        lengths_.push_back(lengths_.back() + engine::Distance(path[i - 1], path[i]));
    const bool avoidClosed = !grid_.IsInClosedArea(grid_.PlaceAt(path[0]));
    std::size_t kept = 0;
    for (std::size_t at = 0; at < path.size(); ++kept) {
        path[kept] = path[at];
        at = FindFarthestClear(path, at, avoidClosed);
    }
    path.resize(kept);
}

/// The last point of the way to which one can go straight from that one, or just the next point.
std::size_t GridLineWalker::FindFarthestClear(const PathPoints& path, std::size_t at, bool avoidClosed) {
    const Vector2 from = grid_.PlaceAt(path[at]);
    const std::size_t next = at + 1;
    if (next >= path.size() || (avoidClosed && grid_.IsInClosedArea(from))) return next;
    // No way makes a longer detour to a place that is in sight.
    const float longest = 3 * SightFrom(grid_.CellAt(from)) + 10 * grid_.GetLayout().cellSize.Magnitude();
    const auto end = std::upper_bound(lengths_.begin() + next, lengths_.end(), lengths_[at] + longest);
    for (std::size_t far = end - lengths_.begin(); --far > next;) {
        const Vector2 to = grid_.PlaceAt(path[far]);
        if (!(avoidClosed && grid_.IsInClosedArea(to)) && IsLineClear(from, to, avoidClosed)) return far;
    }
    return next;
}

/// No clear line from that cell is longer. Follows the free cells from row to row, but not many of them.
float GridLineWalker::SightFrom(GridCell from) const {
    constexpr int kMostCells = 2000;
    const auto isFree = [this](int x, int z) { return !grid_.ObstacleAt({x, z}); };
    int cells = 0, width = 0, depth = 0;
    for (const int step : {-1, 1}) {
        int first = from.x, last = from.x;
        for (int row = 0;; ++row) {
            const int z = from.z + row * step;
            while (first <= last && !isFree(first, z)) ++first;
            if (first > last) break;
            while (!isFree(last, z)) --last;
            // After the first rows, a line goes on as steeply as it came.
            const auto onward = [row](int way) { return row < 2 ? kMostCells : std::max(way, 0) / (row - 1) + 2; };
            for (int i = onward(from.x - first); i > 0 && isFree(first - 1, z); --i) --first;
            for (int i = onward(last - from.x); i > 0 && isFree(last + 1, z); --i) ++last;
            cells += last - first + 1;
            if (cells > kMostCells) return std::numeric_limits<float>::infinity();
            width = std::max({width, from.x - first, last - from.x});
            depth = std::max(depth, row);
        }
    }
    return grid_.PlaceOf({width + 1, depth + 1}).Magnitude();
}

}  // namespace scene
