/*
 * Keeps one map's cells in a bordered array of nodes and answers where figures may stand, what is
 * connected, and which free place lies nearest to a blocked one. The constructor sets walls, then
 * steps, dead ends and regions. Closing or opening cells mends steps and dead ends at once, but
 * leaves the regions to the next query that needs them. While a Question lives, AllowsCell
 * remembers the scripts' answers, and changes of dynamic blocks wait until the outermost one ends.
 */
#include "scene/paths/PathGrid.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <limits>
#include <string>
#include <utility>

#include "engine/log/Error.h"
#include "engine/log/Log.h"

namespace scene {

using engine::Vector2;
using engine::Vector3;

namespace {

constexpr int kMostCells = 65533;  ///< in a row or column, so that numbers within the border fit 16 bits

/// A cell's number in one direction. Whatever lies outside is -1 or `count`.
int NumberOf(float place, int count) {
    // Compared before the cast, so huge values can't overflow int. The cast drops the fraction, so
    // -0.5 still gives cell 0. NaN fails the first comparison and gives -1.
    if (place > -1) return place < static_cast<float>(count) ? static_cast<int>(place) : count;
    return -1;
}

void CheckLayout(const PathGrid::Layout& layout, std::size_t cells) {
    const auto isSize = [](int size) { return size > 0 && size <= kMostCells; };
    if (!isSize(layout.width) || !isSize(layout.depth) || cells != std::size_t(layout.width) * layout.depth)
        throw engine::DataError("the grid of map " + std::to_string(layout.mapId) + " has " + std::to_string(cells) +
                                " cells, not " + std::to_string(layout.width) + " x " + std::to_string(layout.depth));
    // Written as a negation so that NaN is refused, too.
    if (!(layout.cellSize.x > 0 && layout.cellSize.y > 0))
        throw engine::DataError("the cells of map " + std::to_string(layout.mapId) + " have no size");
}

}  // namespace

PathGrid::PathGrid(const Layout& layout, std::span<const std::uint8_t> cells, std::vector<DynamicBlockRecord> blocks)
    : layout_(layout), blocks_(std::move(blocks)) {
    CheckLayout(layout, cells.size());
    const Vector2 covered{layout.width * layout.cellSize.x, layout.depth * layout.cellSize.y};
    layout_.mapSize = {std::max(layout.mapSize.x, covered.x), std::max(layout.mapSize.y, covered.y)};
    constexpr float kUp = 1 + 4 * std::numeric_limits<float>::epsilon();  // a cell's own place isn't rounded out of it
    cellsInUnit_ = {kUp / layout.cellSize.x, kUp / layout.cellSize.y};
    // One border cell on each side: a width of 128 gives a stride of 130, and cell (0, 0) has
    // index 131. Neighbours can then be read without checking bounds.
    stride_ = layout.width + 2;
    nodes_.assign(std::size_t(stride_) * (layout.depth + 2), {.blocked = AStarNode::kWall, .weight = kWall});
    for (int z = 0, cell = 0; z < layout.depth; ++z) {
        for (int x = 0; x < layout.width; ++x, ++cell) {
            AStarNode& node = nodes_[IndexOf({x, z})];
            node.weight = cells[cell];
            node.blocked = cells[cell] == kWall ? AStarNode::kWall : 0;
        }
    }
    AStarNode* const first = &nodes_[IndexOf({0, 0})];
    AStarNode* const end = &nodes_[IndexOf({layout.width, layout.depth - 1})];
    // The range also runs over the border cells between rows, which LeaveDeadEnd skips as blocked.
    // It follows steps from cell to cell, so all of them are found first.
    for (AStarNode* node = first; node != end; ++node) FindSteps(node);
    for (AStarNode* node = first; node != end; ++node) LeaveDeadEnd(node);
    regions_.Number(nodes_, stride_, 0, layout.depth + 2);
}

void PathGrid::SetLogicCheck(LogicCheckHandler check, bool useLogicCheck) {
    check_ = std::move(check);
    linesAsk_ = check_ && (useLogicCheck || layout_.isFlat);
    searchesAsk_ = check_ && useLogicCheck && !layout_.isFlat;
    if (linesAsk_) answers_.assign(nodes_.size(), {});  // and kept after that: a search may be waiting for an answer
}

PathGrid::Question::Question(PathGrid& grid) : grid_(grid) {
    // A nested question shares the outer one's number. A new number makes older answers stale
    // without touching them; only when the 8-bit counter wraps to 0 are they cleared. 0 itself
    // marks an answer never given.
    if (grid.questions_++ || ++grid.question_) return;
    std::fill(grid.answers_.begin(), grid.answers_.end(), Answer{});
    grid.question_ = 1;
}

PathGrid::Question::~Question() {
    if (--grid_.questions_ > 0) return;
    // questions_ is 0 by now, so these calls take effect instead of queueing again, in the order
    // in which they came. -1 stands for ClearDynamicBlock.
    for (int id : std::exchange(grid_.waiting_, {})) grid_.UseDynamicBlock(id);
}

bool PathGrid::AllowsCell(GridCell cell) const {
    if (!questions_ || !IsInside(cell)) return Allows(PlaceOf(cell));
    Answer& answer = answers_[IndexOf(cell)];
    if (answer.question != question_) {
        const bool isAllowed = Allows(PlaceOf(cell));  // which may ask something itself
        // Indexed afresh, as the scripts may have called SetLogicCheck and refilled answers_
        // meanwhile.
        answers_[IndexOf(cell)] = {question_, isAllowed};
        return isAllowed;
    }
    return answer.isAllowed;
}

void PathGrid::SetClosedAreas(std::function<bool(float x, float z)> isClosed) {
    isClosed_ = std::move(isClosed);
}

void PathGrid::SetCellCosts(std::span<const float> costs) {
    costs_.assign(nodes_.size(), 0);
    const int count = std::min(static_cast<int>(costs.size()), layout_.width * layout_.depth);
    for (int i = 0; i < count; ++i) costs_[IndexOf({i % layout_.width, i / layout_.width})] = std::max(costs[i], 0.0f);
}

// ---- What scripts close ----

void PathGrid::SetClosed(const DynamicBlockRecord& record, bool isClosed) {
    const int width = layout_.width, count = width * layout_.depth;
    for (const DynamicBlockRecord::Run& run : record.runs) {
        // Runs count cells without the border: at a width of 128, number 130 is cell (2, 1). Parts
        // outside the grid are cut off.
        const int first = std::max(run.first, 0), last = std::min(run.last, count - 1);
        for (int i = first; i <= last; ++i) {
            const GridCell cell{i % width, i / width};
            for (int z = std::max(cell.z - 1, 0); z <= std::min(cell.z + 1, layout_.depth - 1); ++z)
                for (int x = std::max(cell.x - 1, 0); x <= std::min(cell.x + 1, width - 1); ++x) ForgetDeadEnd({x, z});
            AStarNode& node = nodes_[IndexOf(cell)];
            // Opening a cell that is a wall by weight brings the wall back. Records may overlap,
            // as ClearDynamicBlock opens all of them together.
            node.blocked = isClosed ? AStarNode::kClosed : node.weight == kWall ? AStarNode::kWall : 0;
        }
        if (first > last) continue;
        // Rows count the border, and the end is exclusive: at a width of 128, cells 130 to 300 lie
        // in rows 1 and 2, which gives 2 and 4. A changedEnd_ of 0 means nothing is pending.
        changedRow_ = std::min(changedEnd_ ? changedRow_ : count, first / width + 1);
        changedEnd_ = std::max(changedEnd_, last / width + 2);
    }
    // Both passes wait until all runs are applied. Cells that are listed twice do no harm, as
    // repeating a pass changes nothing.
    for (AStarNode* node : changed_) FindSteps(node);
    for (AStarNode* node : changed_) LeaveDeadEnd(node);
    changed_.clear();
}

const DynamicBlockRecord* PathGrid::FindDynamicBlock(int id) const {
    if (layout_.isFlat) return id >= 0 && id < static_cast<int>(blocks_.size()) ? &blocks_[id] : nullptr;
    const auto found =
        std::find_if(blocks_.rbegin(), blocks_.rend(), [id](auto& block) { return block.blockId == id; });
    return found == blocks_.rend() ? nullptr : &*found;
}

void PathGrid::UseDynamicBlock(int id) {
    if (IsInQuestion()) return waiting_.push_back(id);
    if (layout_.isFlat || id < 0) ClearDynamicBlock();
    const DynamicBlockRecord* record = id < 0 ? nullptr : FindDynamicBlock(id);
    if (record) {
        // active_ points into blocks_, which therefore must not change after construction.
        active_.push_back(record);
        SetClosed(*record, true);
    } else if (id >= 0 && !layout_.isFlat) {
        engine::Log::Error("地图 " + std::to_string(layout_.mapId) + " 找不到id为" + std::to_string(id) + "的动态阻挡");
    }
}

void PathGrid::ClearDynamicBlock() {
    if (IsInQuestion()) return waiting_.push_back(-1);
    for (const DynamicBlockRecord* record : active_) SetClosed(*record, false);
    active_.clear();
}

// ---- Dead ends ----
//
// They would take most of a search's time, and no way leads through them. So no step leads into them, except while a
// search looks for a goal in there.

AStarNode* PathGrid::Neighbour(AStarNode* node, int direction) const {
    return node + kGridSteps[direction].z * stride_ + kGridSteps[direction].x;
}

void PathGrid::FindSteps(AStarNode* node) {
    // Also refuses a neighbour whose exit leads back here, so dead ends that a change didn't
    // dissolve stay shut. For diagonals only `blocked` counts: exits are 1 to 4, but they compare
    // with 5 to 8.
    const auto isOpen = [&](int direction) {
        const AStarNode* const next = Neighbour(node, direction);
        return unsigned{!next->blocked && next->exit != (direction ^ 1) + 1};
    };
    // A diagonal step needs both cells beside it free.
    const unsigned before = isOpen(0), after = isOpen(1), left = isOpen(2), right = isOpen(3);
    node->steps = static_cast<std::uint8_t>(before | after << 1 | left << 2 | right << 3 |
                                            (left & before & isOpen(4)) << 4 | (left & after & isOpen(5)) << 5 |
                                            (right & before & isOpen(6)) << 6 | (right & after & isOpen(7)) << 7);
}

/// Where only one step is left, none leads there any more.
void PathGrid::LeaveDeadEnd(AStarNode* node) {
    // The last step left is a straight one, because a diagonal needs both straight ones beside it;
    // so direction ^ 1 is its opposite. With only direction 3 left, a cell gets exit 4 and the
    // next cell loses direction 2. If that leaves it a single step, it joins the dead end.
    while (!node->blocked && !node->exit && std::has_single_bit(node->steps)) {
        const int direction = std::countr_zero(node->steps);
        node->exit = direction + 1;
        node = Neighbour(node, direction);
        node->steps &= ~(1 << (direction ^ 1));
    }
}

/// Before an obstacle changes beside a cell: the whole way out may turn into something else.
void PathGrid::ForgetDeadEnd(GridCell cell) {
    AStarNode* node = &nodes_[IndexOf(cell)];
    changed_.push_back(node);
    // The cell where the way out ends is listed as well, since it had lost its step into the dead
    // end.
    while (node->exit) {
        const int direction = node->exit - 1;
        node->exit = 0;
        node = Neighbour(node, direction);
        changed_.push_back(node);
    }
}

void PathGrid::ToggleDeadEnd(GridCell cell) {
    // Flips the step back in at each cell along the way out, so a second call undoes the first.
    // Exits must not change in between.
    for (AStarNode* node = &nodes_[IndexOf(cell)]; node->exit;) {
        const int direction = node->exit - 1;
        node = Neighbour(node, direction);
        node->steps ^= 1 << (direction ^ 1);
    }
}

// ---- Questions ----

bool PathGrid::IsWalkable(Vector2 place) const {
    // Only the look-up uses the clamped place; the scripts get the real one. With 128 cells of 0.5
    // and no larger mapSize, x = 70 becomes 64, which is cell 128 and outside: blocked, but free
    // on flat maps.
    const GridCell cell =
        CellAt({std::clamp(place.x, 0.0f, layout_.mapSize.x), std::clamp(place.y, 0.0f, layout_.mapSize.y)});
    return ((layout_.isFlat && !IsInside(cell)) || !ObstacleAt(cell)) && Allows(place);
}

bool PathGrid::IsCellWalkable(GridCell cell) const {
    return layout_.isFlat && !IsInside(cell) ? Allows(PlaceOf(cell)) : !IsBlocked(cell);
}

/// Where one can go from there. Who stands in an obstacle can step out to each side.
std::array<int, 5> PathGrid::RegionsAt(GridCell cell) {
    // Regions are renumbered on demand, so several changes in a row cost one pass over the span of
    // rows they touched.
    if (changedEnd_) regions_.Number(nodes_, stride_, changedRow_, changedEnd_);
    changedEnd_ = 0;
    const int x = cell.x + 1, z = cell.z + 1;
    const int own = regions_.Find(x, z);
    if (own != CellRegions::kNone) return {own, own, own, own, own};
    return {own, regions_.Find(x, z - 1), regions_.Find(x, z + 1), regions_.Find(x - 1, z), regions_.Find(x + 1, z)};
}

bool PathGrid::AreConnected(GridCell from, GridCell to) {
    // Refusing a blocked `to` also keeps CellRegions::kNone from matching, which RegionsAt lists
    // for a start in an obstacle.
    if (!IsInside(from) || ObstacleAt(to)) return false;
    const std::array<int, 5> regions = RegionsAt(from);
    return std::ranges::count(regions, regions_.Find(to.x + 1, to.z + 1)) > 0;
}

/// Looks along each row from the end on, at the cells alone that one can reach.
Vector2 PathGrid::FindNearest(Vector2 from, Vector2 to) {
    // Reachability isn't tested here: a free place is returned even where no way leads to it.
    if (IsWalkable(to)) return to;
    const Question question(*this);  // nothing closes while the scripts are asked
    const std::array<int, 5> regions = RegionsAt(StartAt(from));
    const GridCell end = StartAt(to);
    Vector2 found = from;
    const float most = engine::Distance(from, to);
    float nearest = 0;
    /// True where those behind it can't be nearer.
    const auto take = [&](int x, int z) {
        const Vector2 place = PlaceOf({x, z});
        const float away = engine::Distance(place, to);
        if (away >= nearest) return true;
        if (!IsWalkable(place)) return false;  // the scripts say so
        found = place;
        nearest = away;
        return true;
    };
    const auto look = [&](int z) {
        for (const CellRegions::Run& run : regions_.RunsOf(z + 1)) {
            if (!std::ranges::count(regions, run.region)) continue;
            // Runs count the border and exclude their end: first 3 and end 6 stand for cells 2 to
            // 4.
            const int first = run.first - 1, last = run.end - 2;
            // Distances grow outwards from `to`, so each loop may stop at the first place taken or
            // too far away.
            for (int x = std::min(end.x, last); x >= first && !take(x, z);) --x;
            for (int x = std::max(end.x + 1, first); x <= last && !take(x, z);) ++x;
        }
    };
    const auto isNear = [&](int z) { return std::abs(PlaceOf({0, z}).y - to.y) < nearest; };
    // Ever further, so that the scripts aren't asked about whole rows.
    for (float reach = 8 * layout_.cellSize.x; nearest < most && found == from; reach *= 2) {
        // Only places nearer than this limit count, and it never exceeds the distance from `from`,
        // which is returned if none turns up. With cells of 0.25 and a distance of 5, the limits
        // are 2, 4 and 5.
        nearest = std::min(reach, most);
        for (int z = end.z; z >= 0 && isNear(z); --z) look(z);
        for (int z = end.z + 1; z < layout_.depth && isNear(z); ++z) look(z);
    }
    return found;
}

GridCell PathGrid::CellAt(Vector2 place) const {
    return {NumberOf(place.x * cellsInUnit_.x, layout_.width), NumberOf(place.y * cellsInUnit_.y, layout_.depth)};
}

GridCell PathGrid::StartAt(Vector2 place) const {
    const GridCell cell = CellAt(place);
    return {std::clamp(cell.x, 0, layout_.width - 1), std::clamp(cell.z, 0, layout_.depth - 1)};
}

Vector2 PathGrid::PlaceOf(GridCell cell) const {
    return {cell.x * layout_.cellSize.x, cell.z * layout_.cellSize.y};
}

Vector3 PathGrid::PointAt(Vector2 place) const {
    return layout_.isUpright ? Vector3{place.x, place.y, 0} : Vector3{place.x, 0, place.y};
}

Vector2 PathGrid::PlaceAt(Vector3 point) const {
    return {point.x, layout_.isUpright ? point.y : point.z};
}

}  // namespace scene
