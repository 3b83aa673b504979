/*
 * Links two road points both ways over one shared path, which one end follows forward and the
 * other backwards.
 */
#include "scene/paths/RoadPoint.h"

#include <utility>

namespace scene {

bool JoinRoadPoints(std::vector<RoadPoint>& points, int from, int to, std::shared_ptr<const RoadPath> path) {
    const auto isThere = [&](int point) { return point >= 0 && std::cmp_less(point, points.size()); };
    if (!isThere(from) || !isThere(to)) return false;
    // Links cost whole numbers; the cast drops the fraction, so 12.9 becomes 12.
    const int length = static_cast<int>(path->length);
    points[from].links.push_back({.target = to, .length = length, .path = path, .forward = true});
    points[to].links.push_back({.target = from, .length = length, .path = path, .forward = false});
    return true;
}

}  // namespace scene
