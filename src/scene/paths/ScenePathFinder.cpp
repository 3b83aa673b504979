/*
 * Finds ways for figures, straight, round obstacles or along the roads, and answers questions
 * about single lines and places. FindWay frames each search for a way: it opens a
 * PathGrid::Question, starts way_ at `from`, moves the end to where one may stand, runs the given
 * search and appends the result to the caller's path without the start. The searches are built
 * from GoOn and GoByRoad, which lengthen the shared way_ from its last point.
 */
#include "scene/paths/ScenePathFinder.h"

#include <algorithm>
#include <utility>

#include "core/math/FloatUtil.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "scene/paths/RoadRouteSearch.h"

namespace scene {

using engine::Vector2;
using engine::Vector3;

namespace {

constexpr std::size_t kMostRoadPoints = 256;
constexpr float kRoadPointReach = 30;  ///< how far from a road point one may be to go there
constexpr float kNear = 2;             ///< what is nearer isn't worth a turn

bool IsSame(Vector2 a, Vector2 b) {
    return core::FloatUtil::Approximately(a.x, b.x) && core::FloatUtil::Approximately(a.y, b.y);
}

}  // namespace

ScenePathFinder::ScenePathFinder(PathGrid& grid, const std::vector<RoadPoint>& roadPoints,
                                 const BlockLevelMap* pointMap)
    : grid_(grid), points_(roadPoints), pointMap_(pointMap), search_(grid), walker_(grid) {
    if (roadPoints.size() > kMostRoadPoints) engine::Log::Error("The number of road signs exceeds the maximum limit!");
}

// ---- What the scene answers ----

bool ScenePathFinder::FindPath(Vector2 from, Vector2 to, PathPoints& path) {
    return IsNearEnd(to) && FindWay(from, to, path, [&](Vector2 target) {
               if (GoOn(target)) return true;
               // ahead_ is fresh here, as GoOn sets it before it can fail. The result is false,
               // yet the caller's path still gets the stretch up to the obstacle.
               if (!grid_.GetLayout().isFlat && ahead_ != grid_.CellAt(from))
                   way_.push_back(grid_.PointAt(grid_.PlaceOf(ahead_)));
               return false;
           });
}

bool ScenePathFinder::FindLimitedPath(Vector2 from, Vector2 to, int limit, PathPoints& path) {
    return IsNearEnd(to) && FindWay(from, to, path, [&](Vector2 target) { return GoOn(target, limit); });
}

bool ScenePathFinder::FindRoadPath(Vector2 from, Vector2 to, PathPoints& path) {
    return FindWay(from, to, path, [&](Vector2 target) {
        if (GoByRoad(target)) return true;
        // What the road gave is kept aside, and brought back if the direct way fails, too.
        const PathPoints asFarAsItGoes = std::exchange(way_, {grid_.PointAt(from)});
        if (GoOn(target)) return true;
        way_ = asFarAsItGoes;
        return false;
    });
}

bool ScenePathFinder::WalkStraight(Vector2 from, Vector2 to, Vector3& reached) {
    reached = grid_.PointAt(from);
    bool isClear = s_bGridPathSearch;
    engine::Guard("A line on the map", [&] {
        isClear = isClear || walker_.IsLineClear(from, to);
        // In the start's own cell `reached` stays at the exact start, instead of going back to
        // that cell's corner.
        if (!isClear && walker_.LastCell() != grid_.CellAt(from))
            reached = grid_.PointAt(grid_.PlaceOf(walker_.LastCell()));
    });
    if (isClear) reached = grid_.PointAt(to);
    return isClear;
}

Vector2 ScenePathFinder::FindNearestWalkable(Vector2 from, Vector2 to) {
    Vector2 found = from;
    engine::Guard("A place on the map", [&] { found = grid_.FindNearest(from, to); });
    return found;
}

bool ScenePathFinder::ConnectedWithBlockLevel(Vector2 from, Vector2 to, std::uint8_t level) {
    bool isClear = false;
    engine::Guard("A line on the map", [&] { isClear = walker_.ConnectedWithBlockLevel(from, to, level); });
    return isClear;
}

// ---- Ways ----

/// In 3D the map's edge itself can only be reached along the roads.
bool ScenePathFinder::IsNearEnd(Vector2 to) const {
    const PathGrid::Layout& layout = grid_.GetLayout();
    return layout.isFlat || (to.x >= 0 && to.y >= 0 && to.x < layout.mapSize.x && to.y < layout.mapSize.y);
}

/// `search` takes the end that one can reach, and leads way_ there from the start.
template <class Search>
bool ScenePathFinder::FindWay(Vector2 from, Vector2 to, PathPoints& path, Search search) {
    const Vector2 size = grid_.GetLayout().mapSize;
    // The negated comparison refuses NaN as well.
    if (IsSame(from, to) || !(to.x <= size.x && to.y <= size.y)) return false;
    if (s_bGridPathSearch) {
        path.push_back(grid_.PointAt(to));
        return true;
    }
    // A script that is being asked can't start another way, as way_ may be in use.
    if (grid_.IsInQuestion()) return false;
    const PathGrid::Question question(grid_);
    bool isFound = false;
    way_.assign(1, grid_.PointAt(from));
    const bool isSound = engine::Guard("A way on the map", [&] {
        const Vector2 target = grid_.FindNearest(from, to);
        // FindNearest gives `from` itself where it finds nothing nearer to the end; that counts as
        // found, with no points added.
        isFound = IsSame(from, target) || search(target);
        if (s_bSmoothPath) walker_.SmoothPath(way_);
    });
    // Partial ways are handed over, too; only where isSound is false does `path` stay as it was.
    if (isSound) path.insert(path.end(), way_.begin() + 1, way_.end());
    return isSound && isFound;
}

/// Leads way_ on from its last point, straight or round what stands there.
bool ScenePathFinder::GoOn(Vector2 to, int limit) {
    const Vector3 from = way_.back();
    if (!walker_.IsLineClear(grid_.PlaceAt(from), to)) {
        ahead_ = walker_.LastCell();
        const std::size_t start = way_.size();
        if (!search_.FindPath(grid_.PlaceAt(from), to, limit, way_)) return false;
        // If way_ is A and the search adds S, b, c, E, then A, b, c remain and `to` follows. A
        // successful search must therefore add at least two points.
        way_.erase(way_.begin() + start);  // the corners of the cells where it starts and ends
        way_.pop_back();
    }
    way_.push_back(grid_.PointAt(to));
    return true;
}

// ---- Roads ----

/// Leads way_ along the roads. False where something blocks them, with the way up to there.
bool ScenePathFinder::GoByRoad(Vector2 to) {
    const std::vector<Vector2> road = FindRoad(grid_.PlaceAt(way_.back()), to);
    if (road.empty() || !GoOn(road.front())) return false;
    for (std::size_t i = 1; i < road.size(); ++i) {
        // Between road points nothing is walked round: the first blocked stretch ends the way at
        // its last free cell.
        if (!walker_.IsLineClear(road[i - 1], road[i])) {
            if (walker_.LastCell() != grid_.CellAt(road[i - 1]))
                way_.push_back(grid_.PointAt(grid_.PlaceOf(walker_.LastCell())));
            return false;
        }
        way_.push_back(grid_.PointAt(road[i]));
    }
    return GoOn(to);
}

/// The places along the roads between two others. None where the roads don't help.
std::vector<Vector2> ScenePathFinder::FindRoad(Vector2 from, Vector2 to) {
    const int first = FindRoadPoint(from), last = FindRoadPoint(to);
    if (first < 0 || last < 0) return {};
    std::vector<int> route = FindRoadRoute(points_, first, last);
    if (pointMap_) {  // whose points lie anywhere near the ends, perhaps behind them
        // The route loses both ends, so {4, 7, 2, 9} runs from 7 to 2; of three points only one
        // would remain.
        if (route.size() <= 3) return {};
        return PlacesAlong({route.begin() + 1, route.end() - 1});
    }
    if (route.size() < 2) return {};
    std::vector<Vector2> road = PlacesAlong(route);
    // With two places, both ends would trim the same stretch; the midpoint gives each its own
    // half.
    if (road.size() == 2) road.insert(road.begin() + 1, engine::Lerp(road[0], road[1], 0.5f));
    EnterAhead(from, road);
    // EnterAhead works on the front, so the road is turned round for its other end.
    std::reverse(road.begin(), road.end());
    EnterAhead(to, road);
    std::reverse(road.begin(), road.end());
    return road;
}

/// The road point that serves a place; -1 for none.
int ScenePathFinder::FindRoadPoint(Vector2 place) {
    const int count = static_cast<int>(points_.size());
    const GridCell cell = grid_.StartAt(place);
    if (pointMap_) {
        const int point = pointMap_->Find(cell.x, cell.z);
        return point < count && point != BlockLevelMap::kNone ? point : -1;
    }
    std::vector<std::pair<int, int>> near;  // whole distances and points
    for (int i = 0; i < count; ++i) {
        const float away = engine::Distance(place, points_[i].place);
        // Points without links are passed over. Distances lose their fraction, so 12.2 and 12.9
        // tie and the lower index goes first.
        if (!points_[i].links.empty() && away < kRoadPointReach) near.emplace_back(static_cast<int>(away), i);
    }
    std::sort(near.begin(), near.end());
    // A point with a clear line to it goes before a nearer one that is merely connected.
    for (const auto& [away, point] : near)
        if (walker_.IsLineClear(place, points_[point].place)) return point;
    for (const auto& [away, point] : near)
        if (grid_.AreConnected(cell, grid_.CellAt(points_[point].place))) return point;
    return -1;
}

std::vector<Vector2> ScenePathFinder::PlacesAlong(const std::vector<int>& route) const {
    std::vector<Vector2> places{points_[route.front()].place};
    for (std::size_t i = 1; i < route.size(); ++i) {
        // The first link to the next point that has a path gives the places between, in reverse if
        // it runs backwards. Without one, the two points follow each other directly.
        for (const RoadLink& link : points_[route[i - 1]].links) {
            if (link.target != route[i] || !link.path) continue;
            const std::vector<Vector2>& between = link.path->points;
            if (link.forward)
                places.insert(places.end(), between.begin(), between.end());
            else
                places.insert(places.end(), between.rbegin(), between.rend());
            break;
        }
        places.push_back(points_[route[i]].place);
    }
    return places;
}

/// Leaves out the beginning of a road for somebody who stands beside it already, further on.
void ScenePathFinder::EnterAhead(Vector2 from, std::vector<Vector2>& road) {
    if (road.size() < 2) return;
    const Vector2 aside = from - road[0], ahead = road[1] - road[0];
    // Whoever stands behind the beginning, or level with it, takes the whole road.
    if (engine::Dot(aside, ahead) <= 0) return;
    const float passed = aside.Magnitude(), length = ahead.Magnitude();
    // On a road from (0, 0) to (10, 0), somebody at (3, 4) has passed 5; if the line to the second
    // place is blocked, the road now begins at (5, 0). At (9, 0) the first place is dropped, since
    // 10 <= 9 + 2. In the last branch `length` exceeds `passed`, so the division is sound and the
    // new beginning stays short of road[1].
    if (passed <= kNear || length <= passed + kNear || walker_.IsLineClear(from, road[1]))
        road.erase(road.begin());
    else
        road[0] += ahead * (passed / length);
}

}  // namespace scene
