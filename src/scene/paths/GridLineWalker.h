#pragma once

#include "scene/paths/PathGrid.h"

namespace scene {

/// Tells whether one can walk straight from one place to another, by all cells that the line touches.
class GridLineWalker {
public:
    /// The grid must outlive it.
    explicit GridLineWalker(const PathGrid& grid) : grid_(grid) {}

    /// `avoidClosed` also refuses areas that are closed for now.
    bool IsLineClear(engine::Vector2 from, engine::Vector2 to, bool avoidClosed = false);
    /// The same for some obstacles alone: PathGrid::IsBlockedMasked tells them by `level`.
    bool ConnectedWithBlockLevel(engine::Vector2 from, engine::Vector2 to, std::uint8_t level);
    /// The last free cell of the last line; its first one where that is blocked.
    GridCell LastCell() const { return last_; }

    /// Leaves out the points of a way that one can pass by in a straight line.
    void SmoothPath(PathPoints& path);

private:
    template <class Test>
    bool Walk(engine::Vector2 from, engine::Vector2 to, Test isFree);
    std::size_t FindFarthestClear(const PathPoints& path, std::size_t at, bool avoidClosed);
    float SightFrom(GridCell from) const;

    const PathGrid& grid_;
    GridCell last_{-1, -1};
    std::vector<float> lengths_;  ///< of the way that is being smoothed, up to each point
};

}  // namespace scene
