/*
 * Checks path search against drawn maps with known answers, and on random maps against a plain
 * flood fill. FindPath gives only the points where a way turns; FindCellPath gives the cells
 * between them too, so ExpectWalkable can test single steps. The random test keeps its searches
 * while gates change, so nothing remembered from earlier calls may affect a later way.
 */
#include <algorithm>

#include <gtest/gtest.h>

#include "scene/paths/AStarSearch.h"
#include "scene/paths/Ground.h"

namespace scene {
namespace {

TEST(AStarSearch, GivesThePlacesWhereAWayTurns) {
    const std::vector<std::string> rows{
        "......",  //
        ".###..",  //
        ".#.#..",  //
        ".###.#",  //
        "......",
    };
    // A found path holds both start and goal, even if they are equal. A start in a wall is
    // allowed, and x = -9 counts as column 0, but a goal at x = 6 on this map of six columns gives
    // no path. A limit of 1 reaches only the next cell.
    const struct {
        const char* what;
        GridCell from, to;
        int limit;
        PathPoints way;
    } cases[] = {
        {"straight", {0, 0}, {5, 0}, AStarSearch::kNoLimit, {{0, 0, 0}, {5, 0, 0}}},
        {"no corner is cut", {2, 0}, {0, 2}, AStarSearch::kNoLimit, {{2, 0, 0}, {0, 0, 0}, {0, 0, 2}}},
        {"diagonal where both sides are free", {4, 0}, {5, 1}, AStarSearch::kNoLimit, {{4, 0, 0}, {5, 0, 1}}},
        {"out of a wall", {1, 1}, {1, 0}, AStarSearch::kNoLimit, {{1, 0, 1}, {1, 0, 0}}},
        {"from outside, where the map is nearest", {-9, 4}, {1, 4}, AStarSearch::kNoLimit, {{0, 0, 4}, {1, 0, 4}}},
        {"to where it starts", {0, 0}, {0, 0}, AStarSearch::kNoLimit, {{0, 0, 0}, {0, 0, 0}}},
        {"next to the start", {0, 0}, {1, 0}, 1, {{0, 0, 0}, {1, 0, 0}}},
        {"too far for the limit", {0, 0}, {2, 0}, 1, {}},
        {"into a wall", {0, 0}, {1, 1}, AStarSearch::kNoLimit, {}},
        {"into a closed room", {0, 0}, {2, 2}, AStarSearch::kNoLimit, {}},
        {"outside", {0, 0}, {6, 0}, AStarSearch::kNoLimit, {}},
        {"below zero", {0, 0}, {0, -1}, AStarSearch::kNoLimit, {}},
    };
    Ground ground(rows);
    AStarSearch search(ground.grid);
    for (const auto& row : cases) {
        PathPoints way;
        const auto place = [](GridCell cell) {
            return engine::Vector2{static_cast<float>(cell.x), static_cast<float>(cell.z)};
        };
        EXPECT_EQ(search.FindPath(place(row.from), place(row.to), row.limit, way), !row.way.empty()) << row.what;
        EXPECT_EQ(way, row.way) << row.what;
    }
}

/// Steps of length 1 or 1.4 between free cells, from the start to the goal.
void ExpectWalkable(const PathGrid& grid, const std::vector<GridCell>& cells, GridCell from, GridCell to) {
    ASSERT_EQ(cells.front(), from);
    ASSERT_EQ(cells.back(), to);
    for (std::size_t i = 1; i < cells.size(); ++i) {
        const GridCell last = cells[i - 1], next = cells[i];
        ASSERT_LE(std::max(std::abs(next.x - last.x), std::abs(next.z - last.z)), 1);
        // From (0, 0) to (1, 1) this tests (1, 1), (1, 0) and (0, 1), so cutting a wall's corner
        // fails. The last cell is exempt because a way may start in a wall.
        for (const GridCell cell : {next, GridCell{next.x, last.z}, GridCell{last.x, next.z}})
            ASSERT_TRUE(cell == last || !grid.ObstacleAt(cell)) << last << " to " << next;
    }
}

// Straight steps are enough here: a diagonal needs both side cells free, so two straight steps can
// replace it. A blocked goal gives false even if it is the start.
bool AreJoined(const PathGrid& grid, GridCell from, GridCell to) {
    std::vector<GridCell> reached{from};
    if (grid.ObstacleAt(to)) return false;
    // The list is both queue and record of cells seen, so the loop ends once nothing new turns up.
    // ObstacleAt must report cells outside the map as blocked, or the list would keep growing.
    for (std::size_t i = 0; i < reached.size(); ++i) {
        if (reached[i] == to) return true;
        const auto [x, z] = reached[i];
        for (const GridCell next : {GridCell{x, z - 1}, {x, z + 1}, {x - 1, z}, {x + 1, z}})
            if (!grid.ObstacleAt(next) && std::find(reached.begin(), reached.end(), next) == reached.end())
                reached.push_back(next);
    }
    return false;
}

TEST(AStarSearch, FindsAWayWhereverThereIsOneWhileGatesCloseAndOpen) {
    std::mt19937 random(5);
    const auto below = [&](int end) { return static_cast<int>(random() % end); };
    for (int map = 0; map < 150; ++map) {
        const int width = 1 + below(12), depth = 1 + below(12);
        std::vector<std::string> rows = RandomRows(random, width, depth, 20 + 15 * (map % 4));
        for (int i = 0; i < 6; ++i) rows[below(depth)][below(width)] = static_cast<char>('a' + i % 3);
        Ground ground(rows), asking(rows);
        asking.grid.SetLogicCheck([](float, float) { return true; }, true);
        AStarSearch search(ground.grid), askingSearch(asking.grid);
        for (int i = 0; i < 300; ++i) {
            // Values 0 to 2 close a record, 3 opens them all, and the other eight leave the gates
            // alone. Both grids change alike, so their ways stay comparable.
            const int gate = below(12);
            for (PathGrid* grid : {&ground.grid, &asking.grid}) {
                if (gate < 3 && grid->FindDynamicBlock(gate)) grid->UseDynamicBlock(gate);
                if (gate == 3) grid->ClearDynamicBlock();
            }
            const GridCell from{below(width), below(depth)}, to{below(width), below(depth)};
            std::vector<GridCell> cells, askedFor;
            ASSERT_EQ(search.FindCellPath(from, to, cells), AreJoined(ground.grid, from, to)) << from << " to " << to;
            askingSearch.FindCellPath(from, to, askedFor);
            ASSERT_EQ(cells, askedFor) << "scripts that allow everything change the way";
            if (cells.empty()) continue;
            ASSERT_NO_FATAL_FAILURE(ExpectWalkable(ground.grid, cells, from, to));
        }
    }
}

TEST(AStarSearch, GoesRoundWhatScriptsForbidAndWhatCostsMore) {
    const std::vector<std::string> rows(5, ".....");
    const auto isMiddle = [](float x, float z) { return x == 2 && z < 4; };
    std::vector<GridCell> cells;
    const auto crosses = [&](auto prepare) {
        Ground ground(rows);
        prepare(ground.grid);
        AStarSearch search(ground.grid);
        EXPECT_TRUE(search.FindCellPath({0, 0}, {4, 0}, cells));
        return std::any_of(cells.begin(), cells.end(), [&](GridCell cell) { return isMiddle(cell.x, cell.z); });
    };
    int asked = 0;
    const auto forbid = [&](float x, float z) { return ++asked, !isMiddle(x, z); };
    EXPECT_TRUE(crosses([](PathGrid&) {}));
    EXPECT_FALSE(crosses([&](PathGrid& grid) { grid.SetLogicCheck(forbid, true); }));
    EXPECT_LE(asked, 25) << "a cell was asked about twice";
    // Stepping from (1, 3) to (2, 4) would pass the forbidden (2, 3), so the only gap has to be
    // entered from (1, 4).
    EXPECT_TRUE(std::ranges::count(cells, GridCell{1, 4})) << "no corner is cut";
    EXPECT_TRUE(crosses([&](PathGrid& grid) { grid.SetLogicCheck(forbid, false); }));
    EXPECT_FALSE(crosses([&](PathGrid& grid) { grid.SetClosedAreas(isMiddle); }));
    EXPECT_FALSE(crosses([&](PathGrid& grid) {
        std::vector<float> costs(25, 0);
        // The detour through (2, 4) is about 10.8 long against 4 for the straight way, so the
        // extra cost has to outweigh 6.8.
        for (int z = 0; z < 4; ++z) costs[z * 5 + 2] = 20;
        grid.SetCellCosts(costs);
    }));
}

TEST(AStarSearch, KnowsWhereLinesMeet) {
    const auto meet = [](engine::Vector2 direction) {
        return AStarSearch::LineIntersection({0, 2}, {2, 4}, {3, 1}, direction);
    };
    // The first line has z = x + 2, which is 5 at x = 3. The direction (2, 2) is parallel to it,
    // and then the third argument comes back.
    EXPECT_EQ(meet({0, -5}), (engine::Vector2{3, 5}));
    EXPECT_EQ(meet({2, 2}), (engine::Vector2{3, 1})) << "never";
}

}  // namespace
}  // namespace scene
