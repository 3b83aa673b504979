#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <span>
#include <vector>

#include "engine/maths/Vector.h"
#include "engine/objects/Delegate.h"
#include "scene/paths/AStarNode.h"
#include "scene/paths/CellRegions.h"

namespace scene {

/// A way, from its start to its end.
using PathPoints = std::vector<engine::Vector3>;

/// Asks the scripts whether a figure may stand at a place. They may change the check meanwhile.
using LogicCheckHandler = engine::Delegate<bool(float x, float z)>;

struct GridCell {
    int x = 0, z = 0;
    friend bool operator==(GridCell, GridCell) = default;
};

/// Something that scripts close and open, such as a gate: runs of cells, which are counted row by row.
struct DynamicBlockRecord {
    struct Run {
        int first = 0, last = 0;  ///< both belong to it
    };
    int blockId = -1;
    std::vector<Run> runs;
};

/// Where figures can walk on one map: its walls, what scripts close, and what they forbid.
///
/// The open map owns it, and the ScenePathFinder that finds ways on it:
///
///     PathGrid grid({.mapId = 7, .width = 128, .depth = 128, .cellSize = {0.5f, 0.5f}}, cells, gates);
///     grid.SetLogicCheck(handler, engine.useLogicCheck);
///
/// Places are x and z in the world, on upright maps x and y. A cell's place is its corner next to zero. What lies
/// outside is blocked. Main thread only.
class PathGrid {
public:
    static constexpr std::uint8_t kWall = 255;

    struct Layout {
        int mapId = 0;             ///< for logs
        int width = 0, depth = 0;  ///< cells
        engine::Vector2 cellSize{0.25f, 0.25f};
        engine::Vector2 mapSize{};  ///< where it is more than the cells cover; their whole size by default
        bool isFlat = false;
        bool isUpright = false;  ///< points are x and y
    };

    /// A byte for each cell, row by row: kWall, or how much ways shun it, from 0 to 254. Throws DataError where that
    /// doesn't fit the layout.
    PathGrid(const Layout& layout, std::span<const std::uint8_t> cells, std::vector<DynamicBlockRecord> blocks = {});
    PathGrid(const PathGrid&) = delete;

    /// None allows everything. Places always ask it. `useLogicCheck` lets lines and searches ask it, too, for each
    /// cell; on flat maps all lines ask and no search does.
    void SetLogicCheck(LogicCheckHandler check, bool useLogicCheck);
    /// True for places that are closed for now. Ways lead through them only where the way around is long. Leave it
    /// out on maps without such areas.
    void SetClosedAreas(std::function<bool(float x, float z)> isClosed);
    /// What a step onto each cell costs beside the step itself, which is 1. Row by row.
    void SetCellCosts(std::span<const float> costs);

    /// Closes the record of that id beside those that are closed already. On flat maps the number is the record's
    /// place in the list, and replaces the last one. A number below 0 opens all. What scripts change while a search
    /// asks them counts after it.
    void UseDynamicBlock(int id);
    void ClearDynamicBlock();
    const std::vector<DynamicBlockRecord>& DynamicBlocks() const { return blocks_; }
    const DynamicBlockRecord* FindDynamicBlock(int id) const;
    /// Those that are closed, in the order in which they were.
    const std::vector<const DynamicBlockRecord*>& ActiveDynamicBlocks() const { return active_; }

    /// A figure may stand there. Places beyond the map's edge count as those at the edge.
    bool IsWalkable(engine::Vector2 place) const;
    /// The same for a whole cell; outside of a flat map all are free.
    bool IsCellWalkable(GridCell cell) const;
    /// By a wall, something closed or, where lines ask them, by the scripts.
    bool IsBlocked(GridCell cell) const { return IsBlockedMasked(cell, AStarNode::kWall | AStarNode::kClosed); }
    /// The same with a choice of 1 for walls and 2 for what is closed.
    bool IsBlockedMasked(GridCell cell, std::uint8_t mask) const {
        return (ObstacleAt(cell) & mask) || (linesAsk_ && !AllowsCell(cell));
    }
    /// 0 for a free cell, else AStarNode::kWall or kClosed.
    std::uint8_t ObstacleAt(GridCell cell) const {
        return IsInside(cell) ? nodes_[IndexOf(cell)].blocked : AStarNode::kWall;
    }
    bool IsInClosedArea(engine::Vector2 place) const { return isClosed_ && isClosed_(place.x, place.y); }
    /// False where there can't be a way, whatever the scripts say. As quick as a look-up.
    bool AreConnected(GridCell from, GridCell to);
    /// The end itself where one may stand there, else the place next to it that one can walk to.
    engine::Vector2 FindNearest(engine::Vector2 from, engine::Vector2 to);

    /// While one lives, the scripts are asked only once about each cell.
    class Question {
    public:
        explicit Question(PathGrid& grid);
        ~Question();
        Question(const Question&) = delete;

    private:
        PathGrid& grid_;
    };
    bool IsInQuestion() const { return questions_ > 0; }

    const Layout& GetLayout() const { return layout_; }
    bool IsInside(GridCell cell) const {
        return cell.x >= 0 && cell.z >= 0 && cell.x < layout_.width && cell.z < layout_.depth;
    }
    /// Any number will do; what is far outside gives the next cell outside.
    GridCell CellAt(engine::Vector2 place) const;
    /// The same for a figure that sets out: outside, the next cell inside.
    GridCell StartAt(engine::Vector2 place) const;
    engine::Vector2 PlaceOf(GridCell cell) const;
    engine::Vector3 PointAt(engine::Vector2 place) const;
    engine::Vector2 PlaceAt(engine::Vector3 point) const;

private:
    friend class AStarSearch;
    int IndexOf(GridCell cell) const { return (cell.z + 1) * stride_ + cell.x + 1; }
    bool Allows(engine::Vector2 place) const { return !check_ || check_(place.x, place.y); }
    bool AllowsCell(GridCell cell) const;
    void SetClosed(const DynamicBlockRecord& record, bool isClosed);
    std::array<int, 5> RegionsAt(GridCell cell);
    AStarNode* Neighbour(AStarNode* node, int direction) const;
    void FindSteps(AStarNode* node);
    void LeaveDeadEnd(AStarNode* node);
    void ForgetDeadEnd(GridCell cell);
    void ToggleDeadEnd(GridCell cell);

    Layout layout_;
    engine::Vector2 cellsInUnit_;
    int stride_ = 0;                ///< cells in a row, with those of the border
    std::vector<AStarNode> nodes_;  ///< within a border that is blocked
    std::vector<float> costs_;      ///< like the nodes, or empty
    std::uint8_t search_ = 0;       ///< the number of the last one
    std::vector<DynamicBlockRecord> blocks_;
    std::vector<const DynamicBlockRecord*> active_;
    std::vector<int> waiting_;  ///< for UseDynamicBlock, until the question ends

    LogicCheckHandler check_;
    bool linesAsk_ = false, searchesAsk_ = false;
    int questions_ = 0;  ///< that live, one within the other
    std::uint8_t question_ = 0;
    struct Answer {
        std::uint8_t question = 0;
        bool isAllowed = false;
    };
    mutable std::vector<Answer> answers_;  ///< like the nodes, or empty

    std::function<bool(float x, float z)> isClosed_;
    CellRegions regions_;
    int changedRow_ = 0, changedEnd_ = 0;  ///< rows that the regions don't know yet
    std::vector<AStarNode*> changed_;      ///< where steps have to be found again
};

}  // namespace scene
