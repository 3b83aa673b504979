#pragma once

#include <memory>
#include <vector>

#include "engine/maths/Vector.h"

/// The roads of a map, which lead across all of it. Its author lays them out; the map's package brings them.
namespace scene {

/// What lies between two road points.
struct RoadPath {
    float length = 0;
    std::vector<engine::Vector2> points;
};

struct RoadLink {
    int id = 0, value = 0;  ///< as stored
    int target = 0;         ///< the place of a road point in its list
    int length = 0;         ///< what it costs to go there; below 0 counts as 0
    /// None where one goes straight. Such links come from a RoadPath and aren't stored.
    std::shared_ptr<const RoadPath> path;
    bool forward = true;  ///< along the path's points as they stand, not backwards
};

struct RoadPoint {
    int id = 0, value = 0;  ///< as stored
    engine::Vector2 place;  ///< x and z, on flat maps x and y
    std::vector<RoadLink> links;
};

/// Joins two points both ways. False where there is no such point.
bool JoinRoadPoints(std::vector<RoadPoint>& points, int from, int to, std::shared_ptr<const RoadPath> path);

}  // namespace scene
