#pragma once

#include <limits>

#include "scene/paths/PathGrid.h"

namespace scene {

/// Finds ways from cell to cell. It leans towards the goal, so a way can be somewhat longer than the shortest one.
///
/// A step in any of eight directions costs about the same. Diagonal ones need both cells beside them free. A figure
/// that stands in a blocked cell can walk out. A search allocates nothing but room in the caller's list.
class AStarSearch {
public:
    static constexpr int kNoLimit = std::numeric_limits<int>::max();

    /// The grid must outlive it.
    explicit AStarSearch(PathGrid& grid);

    /// Appends the places where the way begins, turns and ends. False, with nothing appended, where there is none or
    /// it isn't found after going on from `limit` cells.
    bool FindPath(engine::Vector2 from, engine::Vector2 to, int limit, PathPoints& path);
    /// Replaces the list by all cells of the way.
    bool FindCellPath(GridCell from, GridCell to, std::vector<GridCell>& cells);

    /// Where the line through `point` meets the one through `a` and `b`. The point itself where it never does.
    static engine::Vector2 LineIntersection(engine::Vector2 a, engine::Vector2 b, engine::Vector2 point,
                                            engine::Vector2 direction);

private:
    class OpenDeadEnd;
    bool IsAllowed(GridCell from, const GridStep& step) const;
    bool Search(GridCell from, GridCell to, int limit);
    template <bool kPlain>
    bool Solve(GridCell from, GridCell to, int limit);
    template <class Visit>
    void WalkBack(GridCell from, GridCell to, Visit visit) const;

    PathGrid& grid_;
    AStarOpenList open_;
};

}  // namespace scene
