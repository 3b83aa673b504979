#pragma once

#include <span>
#include <vector>

#include "scene/paths/RoadPoint.h"

namespace scene {

/// The cheapest way along the roads, both ends included, as places in the list. Empty where there is none. Links to
/// missing points lead nowhere.
std::vector<int> FindRoadRoute(std::span<const RoadPoint> points, int from, int to);

}  // namespace scene
