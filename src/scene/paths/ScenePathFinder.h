#pragma once

#include "scene/paths/AStarSearch.h"
#include "scene/paths/BlockLevelMap.h"
#include "scene/paths/GridLineWalker.h"
#include "scene/paths/RoadPoint.h"

namespace scene {

/// Every way on the open map, in 3D or flat.
///
///     ScenePathFinder finder(grid, roadPoints, pathPointMap);
///     if (finder.FindPath({x, z}, {toX, toZ}, path)) figure.Go(path);
///
/// Points are appended to the caller's list. A way leads to its exact end, and begins with the first place to go to,
/// not with the start. Where the end is blocked, it leads as near as one can get. A failing script ends the query,
/// with an error in the log; one that is asked about a place and itself asks for a way gets none. Main thread only.
class ScenePathFinder {
public:
    /// On, every way is the straight one, through whatever stands there.
    static inline bool s_bGridPathSearch = false;
    static inline bool s_bSmoothPath = true;

    /// All must outlive it. The map tells which road point serves a cell; without one, the nearest does.
    ScenePathFinder(PathGrid& grid, const std::vector<RoadPoint>& roadPoints, const BlockLevelMap* pointMap = nullptr);

    // ---- What the scene answers ----

    /// For near ends: straight, or round what stands there. In 3D, where there is no way, the path gets the farthest
    /// point that one reaches straight ahead.
    bool FindPath(engine::Vector2 from, engine::Vector2 to, PathPoints& path);
    /// The same with no more work than going on from `limit` cells; the path gets nothing where there is no way.
    bool FindLimitedPath(engine::Vector2 from, engine::Vector2 to, int limit, PathPoints& path);
    /// For far ends: along the roads, or round what blocks them. Where there is no way, the path gets that along the
    /// roads as far as it goes.
    bool FindRoadPath(engine::Vector2 from, engine::Vector2 to, PathPoints& path);
    /// True where nothing is in the way; `reached` is how far one gets.
    bool WalkStraight(engine::Vector2 from, engine::Vector2 to, engine::Vector3& reached);
    /// The end itself where one may stand there, else the place next to it that one can walk to.
    engine::Vector2 FindNearestWalkable(engine::Vector2 from, engine::Vector2 to);
    /// For scripts, as GridLineWalker tells.
    bool ConnectedWithBlockLevel(engine::Vector2 from, engine::Vector2 to, std::uint8_t level);
    GridCell LastCell() const { return walker_.LastCell(); }

private:
    bool IsNearEnd(engine::Vector2 to) const;
    template <class Search>
    bool FindWay(engine::Vector2 from, engine::Vector2 to, PathPoints& path, Search search);
    bool GoOn(engine::Vector2 to, int limit = AStarSearch::kNoLimit);
    bool GoByRoad(engine::Vector2 to);

    std::vector<engine::Vector2> FindRoad(engine::Vector2 from, engine::Vector2 to);
    int FindRoadPoint(engine::Vector2 place);
    std::vector<engine::Vector2> PlacesAlong(const std::vector<int>& route) const;
    void EnterAhead(engine::Vector2 from, std::vector<engine::Vector2>& road);

    PathGrid& grid_;
    const std::vector<RoadPoint>& points_;
    const BlockLevelMap* pointMap_;
    AStarSearch search_;
    GridLineWalker walker_;
    PathPoints way_;  ///< of the running query, from its start on
    GridCell ahead_;  ///< how far the latest blocked line of it got
};

}  // namespace scene
