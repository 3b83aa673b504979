/*
 * Spreads the lowest costs from one road point along the links, queueing a point again whenever a
 * cheaper way to it turns up, then follows the remembered predecessors back from the goal.
 */
#include "scene/paths/RoadRouteSearch.h"

#include <algorithm>
#include <cstdint>
#include <limits>
#include <utility>

namespace scene {

// `from` and `to` must be places in the list; equal ones give a route of one point.
std::vector<int> FindRoadRoute(std::span<const RoadPoint> points, int from, int to) {
    constexpr std::int64_t kUnknown = std::numeric_limits<std::int64_t>::max();
    struct Found {
        std::int64_t cost = kUnknown;
        int before = -1;
    };
    std::vector<Found> found(points.size());
    std::vector<int> queue{from};
    found[from].cost = 0;
    for (std::size_t i = 0; i < queue.size(); ++i) {
        const int at = queue[i];
        for (const RoadLink& link : points[at].links) {
            if (link.target < 0 || std::cmp_greater_equal(link.target, points.size())) continue;
            // Costs never fall along a link, so no loop gets ever cheaper and the queue runs out.
            const std::int64_t cost = found[at].cost + std::max(link.length, 0);
            if (cost >= found[link.target].cost) continue;
            found[link.target] = {cost, at};
            queue.push_back(link.target);
        }
    }
    std::vector<int> route;
    if (found[to].cost == kUnknown) return route;
    for (int at = to; at != -1; at = found[at].before) route.push_back(at);
    std::reverse(route.begin(), route.end());
    return route;
}

}  // namespace scene
