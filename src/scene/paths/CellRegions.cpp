/*
 * Gives free cells the same number exactly when steps to the side connect them. Each row is cut
 * into runs of free cells, and overlapping runs of neighbouring rows are joined in a union-find
 * whose links are the region fields. A partial update copies the runs of unchanged rows but joins
 * all rows afresh.
 */
#include "scene/paths/CellRegions.h"

#include <algorithm>
#include <utility>

namespace scene {

void CellRegions::Number(const std::vector<AStarNode>& nodes, int stride, int changed, int end) {
    const std::vector<Run> oldRuns = std::exchange(runs_, {});
    const std::vector<int> oldRows = std::exchange(rows_, {0});
    runs_.reserve(oldRuns.size());
    const int rows = static_cast<int>(nodes.size()) / stride;
    for (int row = 0, above = 0; row < rows; ++row) {
        const int begin = rows_.back();
        if (row >= changed && row < end)
            FindRuns(&nodes[std::size_t(row) * stride], stride);
        else
            runs_.insert(runs_.end(), oldRuns.begin() + oldRows[row], oldRuns.begin() + oldRows[row + 1]);
        rows_.push_back(static_cast<int>(runs_.size()));
        for (int run = begin; run < rows_.back(); ++run) runs_[run].region = run;
        JoinRows(above, begin, rows_.back());
        above = begin;
    }
    // Links lead only to lower runs, which are already final in this order, so one lookup reaches
    // the region's first run.
    for (Run& run : runs_) run.region = runs_[run.region].region;
}

void CellRegions::FindRuns(const AStarNode* row, int stride) {
    for (int x = 0; x < stride; ++x) {
        if (row[x].blocked) continue;
        // The blocked last node of the row ends the inner loop.
        const int first = x;
        while (!row[x].blocked) ++x;
        runs_.push_back({static_cast<std::uint16_t>(first), static_cast<std::uint16_t>(x), 0});
    }
}

// Halves the chain of links on the way, which keeps later lookups short.
int CellRegions::FirstOf(int run) {
    while (runs_[run].region != run) run = runs_[run].region = runs_[runs_[run].region].region;
    return run;
}

/// The runs of the row above end where those of the row below begin.
void CellRegions::JoinRows(int above, int below, int end) {
    for (int upper = above, lower = below; upper < below && lower < end;) {
        if (runs_[upper].first < runs_[lower].end && runs_[lower].first < runs_[upper].end) {
            const auto [low, high] = std::minmax({FirstOf(upper), FirstOf(lower)});
            runs_[high].region = low;
        }
        // The run that ends first can't touch anything further on, while the other may still
        // overlap the next one.
        ++(runs_[upper].end < runs_[lower].end ? upper : lower);
    }
}

int CellRegions::Find(int x, int z) const {
    const std::span<const Run> runs = RunsOf(z);
    const auto next = std::ranges::upper_bound(runs, x, {}, &Run::first);
    return next != runs.begin() && x < next[-1].end ? next[-1].region : kNone;
}

}  // namespace scene
