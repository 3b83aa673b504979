#include "scene/paths/AStarSearch.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cmath>

namespace scene {

using engine::Vector2;

namespace {

constexpr float kClosedAreaCost = 10.5f;

/// The steps to try from a cell, by the direction that led there and all steps that it has. The others lead where one
/// could go from the cell before it, too, and sooner.
constexpr auto kOnward = [] {
    std::array<std::array<std::uint8_t, 256>, 8> onward{};
    for (int led = 0; led < 8; ++led) {
        const GridStep& last = kGridSteps[led];
        for (int direction = 0; direction < 8; ++direction) {
            const int x = last.x + kGridSteps[direction].x, z = last.z + kGridSteps[direction].z;
            const bool isNear = x >= -1 && x <= 1 && z >= -1 && z <= 1;
            // From there it can be a diagonal step, which needs the cell on the other side free.
            int side = 0;
            while (kGridSteps[side].x != x - 2 * last.x || kGridSteps[side].z != z - 2 * last.z)
                if (++side == 8) break;
            for (int steps = 0; steps < 256; ++steps)
                if (!isNear || (x && z && !(steps >> side & 1))) onward[led][steps] |= steps & 1 << direction;
        }
    }
    return onward;
}();

/// The ends of a way, within the grid's border.
struct Ends {
    int startX, startZ, goalX, goalZ;

    /// What a way through a cell is thought to cost, where it costs `g` up to there. Of equal ones, those on the far
    /// side of the goal and off the start's own row and column come last.
    float CostThrough(int x, int z, float g, int weight) const {
        const std::int64_t awayX = x - goalX, awayZ = z - goalZ;
        const float away = std::sqrt(static_cast<float>(awayX * awayX + awayZ * awayZ));
        const int detour = (x < goalX ? -1 : x != startX) + (z < goalZ ? -1 : z != startZ);
        return g + 0.001f * detour + (1 + weight * (1 / 255.0f)) * away;
    }
};

}  // namespace

AStarSearch::AStarSearch(PathGrid& grid) : grid_(grid), open_(grid.nodes_.size() + 1) {}

bool AStarSearch::FindPath(Vector2 from, Vector2 to, int limit, PathPoints& path) {
    const GridCell start = grid_.StartAt(from), goal = grid_.CellAt(to);
    if (!Search(start, goal, limit)) return false;
    const auto begin = path.size();
    int direction = -2;
    WalkBack(start, goal, [&](GridCell cell, int step) {
        if (step != direction) path.push_back(grid_.PointAt(grid_.PlaceOf(cell)));
        direction = step;
    });
    std::reverse(path.begin() + begin, path.end());
    return true;
}

bool AStarSearch::FindCellPath(GridCell from, GridCell to, std::vector<GridCell>& cells) {
    cells.clear();
    if (!Search(from, to, kNoLimit)) return false;
    WalkBack(from, to, [&](GridCell cell, int) { cells.push_back(cell); });
    std::reverse(cells.begin(), cells.end());
    return true;
}

/// Visits the goal first and the start last, with the direction of the step that led to each. None led to the start,
/// and where that is the goal, too, it is visited twice.
template <class Visit>
void AStarSearch::WalkBack(GridCell from, GridCell to, Visit visit) const {
    GridCell cell = to;
    do {
        const int direction = grid_.nodes_[grid_.IndexOf(cell)].direction;
        visit(cell, direction);
        cell = from == to ? from : GridCell{cell.x - kGridSteps[direction].x, cell.z - kGridSteps[direction].z};
    } while (cell != from);
    visit(from, -1);
}

/// Lets a search go into the dead end of its goal.
class AStarSearch::OpenDeadEnd {
public:
    OpenDeadEnd(PathGrid& grid, GridCell goal) : grid_(grid), goal_(goal) { grid_.ToggleDeadEnd(goal_); }
    ~OpenDeadEnd() { grid_.ToggleDeadEnd(goal_); }
    OpenDeadEnd(const OpenDeadEnd&) = delete;

private:
    PathGrid& grid_;
    const GridCell goal_;
};

bool AStarSearch::Search(GridCell from, GridCell to, int limit) {
    if (!grid_.AreConnected(from, to)) return false;
    if (from == to) return true;
    if (++grid_.search_ == 0) {
        for (AStarNode& node : grid_.nodes_) node.reached = 0;
        grid_.search_ = 1;
    }
    const bool isPlain = !grid_.searchesAsk_ && !grid_.isClosed_ && grid_.costs_.empty();
    const PathGrid::Question question(grid_);
    const OpenDeadEnd open(grid_, to);
    return isPlain ? Solve<true>(from, to, limit) : Solve<false>(from, to, limit);
}

/// A diagonal step needs all three cells that it touches.
bool AStarSearch::IsAllowed(GridCell from, const GridStep& step) const {
    if (step.x && step.z &&
        !(grid_.AllowsCell({from.x + step.x, from.z}) && grid_.AllowsCell({from.x, from.z + step.z})))
        return false;
    return grid_.AllowsCell({from.x + step.x, from.z + step.z});
}

template <bool kPlain>
bool AStarSearch::Solve(GridCell from, GridCell to, int limit) {
    AStarNode* const nodes = grid_.nodes_.data();
    const int stride = grid_.stride_;
    const std::uint8_t search = grid_.search_;
    const Ends ends{from.x + 1, from.z + 1, to.x + 1, to.z + 1};
    const AStarNode* const goal = &nodes[grid_.IndexOf(to)];
    nodes[grid_.IndexOf(from)].g = 0;
    open_.Begin({0, static_cast<std::uint16_t>(ends.startX), static_cast<std::uint16_t>(ends.startZ)});

    for (; !open_.IsEmpty() && limit > 0; --limit) {
        const AStarOpenList::Entry current = open_.Pop();
        AStarNode* const center = &nodes[current.z * stride + current.x];
        const AStarNode* const following = &nodes[open_.Top().z * stride + open_.Top().x];  // most likely
        for (const int row : {-stride, 0, stride}) __builtin_prefetch(following + row);
        float soFar = center->g;
        if constexpr (!kPlain) {
            const Vector2 place = grid_.PlaceOf({current.x - 1, current.z - 1});
            if (grid_.IsInClosedArea(place)) soFar += kClosedAreaCost;
        }
        unsigned steps = center->steps;
        constexpr float kSecondStep = 1.5f;  // before it, one can still go back to the start
        if (kPlain && soFar > kSecondStep) steps = kOnward[center->direction][steps];
        for (; steps; steps &= steps - 1) {
            const int direction = std::countr_zero(steps);
            const GridStep& step = kGridSteps[direction];
            if constexpr (!kPlain) {
                if (grid_.searchesAsk_ && !IsAllowed({current.x - 1, current.z - 1}, step)) continue;
            }
            AStarNode* const next = center + step.z * stride + step.x;
            float g = soFar + step.cost;
            if constexpr (!kPlain) {
                if (!grid_.costs_.empty()) g += grid_.costs_[next - nodes];
            }
            const bool isNew = next->reached != search;
            if (!isNew && !(g < next->g)) continue;
            next->g = g;
            next->direction = static_cast<std::uint8_t>(direction);
            if (!isNew) continue;
            next->reached = search;
            __builtin_prefetch(next + step.z * stride);  // it may well be the following one
            if (next == goal) return true;
            const int x = current.x + step.x, z = current.z + step.z;
            open_.Push({std::bit_cast<std::uint32_t>(ends.CostThrough(x, z, g, next->weight)),
                        static_cast<std::uint16_t>(x), static_cast<std::uint16_t>(z)});
        }
    }
    return false;
}

Vector2 AStarSearch::LineIntersection(Vector2 a, Vector2 b, Vector2 point, Vector2 direction) {
    const Vector2 across{a.y - b.y, b.x - a.x};
    const float approach = engine::Dot(across, direction);
    return approach == 0 ? point : point + direction * (engine::Dot(across, a - point) / approach);
}

}  // namespace scene
