#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "scene/paths/AStarNode.h"

namespace scene {

/// Numbers the parts of a grid between which there is no way. A step to the side is enough for that: a diagonal one
/// needs both cells beside it free.
class CellRegions {
public:
    static constexpr int kNone = -1;

    /// `stride` nodes stand in a row. The first and last node of each row are blocked. Looks only at the rows from
    /// `changed` up to `end`; the others are as they were.
    void Number(const std::vector<AStarNode>& nodes, int stride, int changed, int end);
    /// kNone for a blocked node.
    int Find(int x, int z) const;

    /// Free cells beside one another in a row.
    struct Run {
        std::uint16_t first, end;
        std::int32_t region;  ///< the number of a run; while they are joined, of one nearer to the region's first
    };
    std::span<const Run> RunsOf(int z) const { return std::span(runs_).subspan(rows_[z], rows_[z + 1] - rows_[z]); }

private:
    void FindRuns(const AStarNode* row, int stride);
    int FirstOf(int run);
    void JoinRows(int above, int below, int end);

    std::vector<Run> runs_;
    std::vector<int> rows_;  ///< where the runs of each row begin, and where the last row's end
};

}  // namespace scene
