/*
 * Checks how the grid closes and opens cells, turns places into cells and back, and finds places
 * to stand. Most maps are drawn with Ground, whose letters become records that UseDynamicBlock
 * closes by number. FindNearest is compared with a search over all cells of random maps.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/parallel/Waiting.h"
#include "engine/log/Error.h"
#include "scene/paths/Ground.h"
#include "scene/paths/PathGrid.h"

namespace scene {
namespace {

/// The closed cells of the only row.
std::string Closed(const PathGrid& grid) {
    std::string row;
    // ObstacleAt picks the sign: 0 is free, 1 a wall and 2 closed by a script.
    for (int x = 0; x < grid.GetLayout().width; ++x) row += "-#+"[grid.ObstacleAt({x, 0})];
    return row;
}

TEST(PathGrid, ClosesWhatScriptsNameAndOpensItAgain) {
    Ground ground({"aab.#B"});
    PathGrid& grid = ground.grid;
    grid.UseDynamicBlock(0);
    grid.UseDynamicBlock(1);
    grid.UseDynamicBlock(1);
    EXPECT_EQ(Closed(grid), "+++-#+");
    core::LogLines lines;
    grid.UseDynamicBlock(5);
    EXPECT_THAT(lines.Take(), testing::ElementsAre(testing::HasSubstr("地图 7 找不到id为5的动态阻挡")));
    grid.UseDynamicBlock(-4);
    // A negative id opens everything; the wall behind the capital B then shows again.
    EXPECT_EQ(Closed(grid), "----##");
}

TEST(PathGrid, ClosesOneThingAtATimeOnFlatMaps) {
    // On a flat map, closing b opens a again, and even the unknown id 9 opens what was closed.
    Ground ground({"aab.#"}, true);
    ground.grid.UseDynamicBlock(0);
    ground.grid.UseDynamicBlock(1);
    EXPECT_EQ(Closed(ground.grid), "--+-#");
    ground.grid.UseDynamicBlock(9);
    EXPECT_EQ(Closed(ground.grid), "----#");
}

TEST(PathGrid, KeepsRunsOfDamagedPackagesInsideTheMap) {
    const std::vector<std::uint8_t> cells(6);
    // Runs include both ends and count cells row by row. Cut to the six cells, the first leaves
    // cell 0 and the second cell 5, which is (2, 1); the third ends before it begins.
    PathGrid grid({.width = 3, .depth = 2}, cells, {{1, {{-5, 0}, {5, 2'000'000'000}, {4, 3}}}});
    grid.UseDynamicBlock(1);
    EXPECT_EQ(Closed(grid), "+--");
    EXPECT_TRUE(grid.IsBlocked({2, 1}));
    EXPECT_THROW(PathGrid({.width = 4, .depth = 2}, cells), engine::DataError);
    EXPECT_THROW(PathGrid({.width = 3, .depth = 2, .cellSize = {0, 1}}, cells), engine::DataError);
}

TEST(PathGrid, ACellsPlaceLiesInItWhateverItsSize) {
    const std::vector<std::uint8_t> cells(2000);
    // 0.32 and 0.7 have no exact binary form, so multiplying and dividing again could land just
    // below a cell's edge and give the cell before.
    for (const float size : {0.25f, 0.32f, 0.7f}) {
        const PathGrid grid({.width = 2000, .depth = 1, .cellSize = {size, 1}}, cells);
        for (GridCell cell; cell.x < 2000; ++cell.x) ASSERT_EQ(grid.CellAt(grid.PlaceOf(cell)), cell) << size;
    }
}

TEST(PathGrid, KnowsWhereAFigureMayStand) {
    const auto mayStand = [](bool isFlat, engine::Vector2 place) {
        Ground ground({".#", ".."}, isFlat);
        // The limit lies inside row 1: 1.7 is refused only if the check gets the place itself, not
        // its cell's corner at 1.
        ground.grid.SetLogicCheck([](float, float z) { return z < 1.5f; }, false);
        return ground.grid.IsWalkable(place);
    };
    for (const bool isFlat : {false, true}) {
        EXPECT_TRUE(mayStand(isFlat, {0.5f, 0.5f}));
        EXPECT_FALSE(mayStand(isFlat, {1.5f, 0.5f})) << "a wall";
        EXPECT_FALSE(mayStand(isFlat, {0.5f, 1.7f})) << "forbidden by the scripts";
        EXPECT_TRUE(mayStand(isFlat, {-3, 0.5f})) << "counts as the edge";
        EXPECT_EQ(mayStand(isFlat, {2, 0.5f}), isFlat) << "beyond the last cell";
    }
}

TEST(PathGrid, FindsThePlaceNextToAnEndThatOneCanReach) {
    std::mt19937 random(7);
    constexpr int kWidth = 30, kDepth = 20;
    for (int round = 0; round < 300; ++round) {
        Ground ground(RandomRows(random, kWidth, kDepth, 45));
        PathGrid& grid = ground.grid;
        grid.SetLogicCheck([](float x, float) { return x < 5 || x > 8; }, false);
        const GridCell start{static_cast<int>(random() % kWidth), static_cast<int>(random() % kDepth)};
        const engine::Vector2 from = grid.PlaceOf(start) + engine::Vector2{0.5f, 0.5f},
                              to{static_cast<float>(random() % 300) / 10, static_cast<float>(random() % 200) / 10};
        // An end where one may stand is its own answer, even if it can't be reached. Otherwise
        // staying at the start is the fallback. Distances are compared, not places, because
        // several cells can be equally near.
        float nearest = grid.IsWalkable(to) ? 0 : engine::Distance(from, to);
        for (GridCell cell; cell.z < kDepth; ++cell.z)
            for (cell.x = 0; cell.x < kWidth; ++cell.x)
                if (grid.AreConnected(start, cell) && grid.IsWalkable(grid.PlaceOf(cell)))
                    nearest = std::min(nearest, engine::Distance(grid.PlaceOf(cell), to));
        EXPECT_EQ(engine::Distance(grid.FindNearest(from, to), to), nearest) << round;
    }
}

}  // namespace
}  // namespace scene
