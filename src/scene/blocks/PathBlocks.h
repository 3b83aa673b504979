#pragma once

#include "scene/blocks/SceneDataBlock.h"
#include "scene/paths/BlockLevelMap.h"
#include "scene/paths/PathGrid.h"
#include "scene/paths/RoadPoint.h"

/// What scene/paths/ needs of a map beside its BlockData.
namespace scene {

enum class MapForm { e3D, eFlat };

/// The roads of a map. The two kinds of maps store them a little differently.
class RoadPointData : public SceneDataBlock {
public:
    RoadPointData(data::DataBlockId id, MapForm form);

    struct Road {
        int from = 0, to = 0;  ///< places of its ends in `points`
        std::shared_ptr<RoadPath> path{};
    };
    /// After reading, these have the links that the roads add.
    std::vector<RoadPoint> points;
    std::vector<Road> roads;

    /// All but the points and roads, with the flag.
    void CopyTo(core::TrackedObject* target, bool copyFlag) const override;

private:
    /// Old files tell where a link leads, not to which point.
    using TargetPlaces = std::vector<engine::Vector2>;

    void Transfer(core::QelmarStream& stream, int version) override;
    void TransferPoint(core::QelmarStream& stream, RoadPoint& point, TargetPlaces* places);
    void FindTargets(const TargetPlaces& places);
    void RemoveLostLinks();
    void TransferRoads(core::QelmarStream& stream);

    bool isFlat_;
};

/// Which road point serves each cell of the map's BlockData.
class PathPointMap : public SceneDataBlock {
public:
    PathPointMap(data::DataBlockId id, MapForm form);

    bool hasTable = false;
    BlockLevelMap table;  ///< BuildIndex is still to be called

private:
    void Transfer(core::QelmarStream& stream, int version) override;

    bool isFlat_;
};

/// Obstacles that come and go, like a gate.
class DynamicBlock : public SceneDataBlock {
public:
    explicit DynamicBlock(data::DataBlockId id) : SceneDataBlock(std::move(id), {}) {}

    std::vector<DynamicBlockRecord> records;

private:
    void Transfer(core::QelmarStream& stream, int version) override;
};

}  // namespace scene
