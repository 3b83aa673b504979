/*
 * Checks straight lines across the grid and the smoothing of paths that builds on them. Single
 * lines are compared with known end cells. Smoothing is compared with SmoothSlowly, a direct form
 * of the same rule, on ways that AStarSearch finds in random maps.
 */
#include <gtest/gtest.h>

#include "scene/paths/AStarSearch.h"
#include "scene/paths/GridLineWalker.h"
#include "scene/paths/Ground.h"

namespace scene {
namespace {

using engine::Vector2;

TEST(GridLineWalker, GoesStraightUntilSomethingIsInTheWay) {
    const std::vector<std::string> rows{
        "......",  //
        "..#...",  //
        "......",  //
        "....a.",
    };
    constexpr float kFar = 3e38f;
    // A blocked line reports the last cell before the obstacle, but one that starts in a wall
    // reports its own cell, and one from outside a cell just past the edge. "past its corner"
    // enters row 1 only at x of about 3.58, beyond the wall that ends at 3.
    const struct {
        const char* what;
        Vector2 from, to;
        bool isClear;
        GridCell last;
    } cases[] = {
        {"within a cell", {0.1f, 0.1f}, {0.9f, 0.9f}, true, {0, 0}},
        {"along a row", {0.5f, 0.5f}, {5.5f, 0.5f}, true, {5, 0}},
        {"up a column", {3.5f, 3.5f}, {3.5f, 0.5f}, true, {3, 0}},
        {"against the wall", {0.5f, 1.5f}, {5.5f, 1.5f}, false, {1, 1}},
        {"backwards against it", {5.5f, 1.5f}, {0.5f, 1.5f}, false, {3, 1}},
        {"past its corner", {0.5f, 0.2f}, {5.5f, 1.5f}, true, {5, 1}},
        {"across it", {1.5f, 0.5f}, {3.5f, 2.5f}, false, {2, 0}},
        {"out of the wall", {2.5f, 1.5f}, {2.5f, 0.5f}, false, {2, 1}},
        {"off the map", {0.5f, 0.5f}, {kFar, 0.5f}, false, {5, 0}},
        {"off the map aslant", {5.5f, 3.5f}, {-4.5f, -6.5f}, false, {2, 0}},
        {"from outside", {-kFar, 0.5f}, {2.5f, 0.5f}, false, {-1, 0}},
    };
    Ground ground(rows);
    ground.grid.UseDynamicBlock(0);
    GridLineWalker walker(ground.grid);
    for (const auto& row : cases) {
        EXPECT_EQ(walker.IsLineClear(row.from, row.to), row.isClear) << row.what;
        EXPECT_EQ(walker.LastCell(), row.last) << row.what;
    }
    EXPECT_TRUE(walker.ConnectedWithBlockLevel({0.5f, 3.5f}, {5.5f, 3.5f}, AStarNode::kWall));
    EXPECT_FALSE(walker.ConnectedWithBlockLevel({0.5f, 3.5f}, {5.5f, 3.5f}, AStarNode::kClosed));
}

/// As the rule has it: each point goes on to the last one that it has in a clear line.
PathPoints SmoothSlowly(const PathGrid& grid, const PathPoints& path) {
    GridLineWalker walker(grid);
    PathPoints smooth;
    for (std::size_t at = 0; at < path.size();) {
        smooth.push_back(path[at]);
        // Tries the farthest point first. The next point is taken without a test, so neighbours
        // stay joined even where no line between them is clear. At the last point, at + 1 ends the
        // loop.
        std::size_t next = path.size() - 1;
        while (next > at + 1 && !walker.IsLineClear(grid.PlaceAt(path[at]), grid.PlaceAt(path[next]))) --next;
        at = std::max(next, at + 1);
    }
    return smooth;
}

TEST(GridLineWalker, LeavesOutWhatOneCanPassBy) {
    std::mt19937 random(3);
    int left = 0;
    for (int map = 0; map < 60; ++map) {
        Ground ground(RandomRows(random, 60, 60, map % 4 * 12));
        AStarSearch search(ground.grid);
        PathPoints path;
        if (!search.FindPath({0, static_cast<float>(random() % 60)}, {59, 59}, search.kNoLimit, path)) continue;
        const PathPoints expected = SmoothSlowly(ground.grid, path);
        left += static_cast<int>(path.size() - expected.size());
        GridLineWalker(ground.grid).SmoothPath(path);
        EXPECT_EQ(path, expected) << "map " << map;
    }
    EXPECT_GT(left, 100);
}

TEST(GridLineWalker, KeepsToPointsInClosedAreas) {
    Ground ground({"....."});
    ground.grid.SetClosedAreas([](float x, float) { return x == 2; });
    // Lines that touch x = 2 aren't clear. So 0 gets only as far as 1, then 1 goes on to 2 and 2
    // to 3 merely as neighbours, and no point can be dropped.
    PathPoints path{{0, 0, 0}, {1, 0, 0}, {2, 0, 0}, {3, 0, 0}, {4, 0, 0}};
    GridLineWalker(ground.grid).SmoothPath(path);
    EXPECT_EQ(path, (PathPoints{{0, 0, 0}, {1, 0, 0}, {2, 0, 0}, {3, 0, 0}, {4, 0, 0}}));
}

}  // namespace
}  // namespace scene
