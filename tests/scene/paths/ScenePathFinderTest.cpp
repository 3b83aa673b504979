/*
 * Sends a path finder over small maps drawn as text, where a row is z, a column is x, '#' blocks
 * and letters are gates that UseDynamicBlock closes by number. The tests without roads look at
 * where a way ends, at gates, and at scripts that are asked about cells during a search. Those
 * with Roads close its gates one after the other, so a way first follows the road, then leaves it,
 * and at last ends at the wall. On a flat map the ground's z is kept in a point's y.
 */
#include <stdexcept>
#include <utility>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/parallel/Waiting.h"
#include "scene/paths/Ground.h"
#include "scene/paths/ScenePathFinder.h"

namespace scene {
namespace {

using engine::Vector2;
using engine::Vector3;

const std::vector<RoadPoint> kNoRoads;

/// A pond, an island in it, and a wall with a gate.
const std::vector<std::string> kShore{
    "........",  //
    ".####.##",  //
    ".#..#...",  //
    ".#..#...",  //
    ".####a##",  //
    "........",
};

TEST(ScenePathFinder, LeadsToTheExactEndOrAsNearAsOneCanGet) {
    // A way leaves out its start. The wet end {2.4, 1.2} lies in cell (2, 1), which is blocked, so
    // the way ends at the corner of the cell beside it, {2, 0, 0}, and still counts as found.
    // Towards the island the very next cell is blocked, so not even part of a way is left.
    const struct {
        const char* what;
        Vector2 from, to;
        bool isFound, isFoundOnFlatMaps;
        PathPoints way;
    } cases[] = {
        {"straight", {0.5f, 0.5f}, {6.25f, 0.75f}, true, true, {{6.25f, 0, 0.75f}}},
        {"round a corner", {0.5f, 3.5f}, {3.5f, 0.5f}, true, true, {{0, 0, 0}, {3.5f, 0, 0.5f}}},
        {"onto the water", {0.5f, 0.5f}, {2.4f, 1.2f}, true, true, {{2, 0, 0}}},
        {"nowhere", {0.5f, 0.5f}, {0.5f, 0.5f}, false, false, {}},
        {"off the map", {0.5f, 0.5f}, {9, 0.5f}, false, false, {}},
        {"to the island", {0.5f, 2.5f}, {2.5f, 2.5f}, false, false, {}},
    };
    for (const bool isFlat : {false, true}) {
        Ground ground(kShore, isFlat);
        ScenePathFinder finder(ground.grid, kNoRoads);
        for (const auto& row : cases) {
            PathPoints way, expected = row.way;
            if (isFlat)
                for (Vector3& point : expected) point = {point.x, point.z, 0};
            EXPECT_EQ(finder.FindPath(row.from, row.to, way), row.isFound) << row.what;
            EXPECT_EQ(way, expected) << row.what;
        }
    }
}

TEST(ScenePathFinder, GoesRoundAGateThatCloses) {
    Ground ground(kShore);
    ScenePathFinder finder(ground.grid, kNoRoads);
    PathPoints open, closed, limited;
    EXPECT_TRUE(finder.FindPath({5.5f, 3.5f}, {5.5f, 5.5f}, open));
    // With the gate in cell (5, 4) closed, the start can be left by (5, 1) alone, and the way
    // leads round the pond's left side: more than 10 units instead of 2.
    ground.grid.UseDynamicBlock(0);
    EXPECT_TRUE(finder.FindPath({5.5f, 3.5f}, {5.5f, 5.5f}, closed));
    EXPECT_EQ(open, (PathPoints{{5.5f, 0, 5.5f}}));
    EXPECT_GT(LengthOf(closed), 10);
    EXPECT_FALSE(finder.FindLimitedPath({5.5f, 3.5f}, {5.5f, 5.5f}, 5, limited));
    EXPECT_TRUE(limited.empty());
}

TEST(ScenePathFinder, AGateThatClosesMeanwhileStopsTheNextOne) {
    Ground ground(kShore);
    ScenePathFinder finder(ground.grid, kNoRoads);
    // The check closes the gate while a search is running, yet lets the cell pass. The first
    // search must still go straight through, which gives a single point; the second finds the gate
    // closed.
    ground.grid.SetLogicCheck([&](float, float) { return ground.grid.UseDynamicBlock(0), true; }, true);
    for (const bool isOpen : {true, false}) {
        PathPoints way;
        EXPECT_TRUE(finder.FindPath({5.5f, 3.5f}, {5.5f, 5.5f}, way));
        EXPECT_EQ(way.size() == 1, isOpen);
    }
}

TEST(ScenePathFinder, GoesAsFarAsItCanWhereThereIsNoWay) {
    PathPoints onGround, onFlatMap;
    Ground ground({"...#."}), flat({"...#."}, true);
    // The walk gets as far as cell 2 before the wall in cell 3. The ground hands over that part of
    // the way although the result is false, while a flat map hands over nothing.
    EXPECT_FALSE(ScenePathFinder(ground.grid, kNoRoads).FindPath({0.5f, 0.5f}, {4.5f, 0.5f}, onGround));
    EXPECT_EQ(onGround, (PathPoints{{2, 0, 0}}));
    EXPECT_FALSE(ScenePathFinder(flat.grid, kNoRoads).FindPath({0.5f, 0.5f}, {4.5f, 0.5f}, onFlatMap));
    EXPECT_TRUE(onFlatMap.empty());
}

TEST(ScenePathFinder, OutlivesScriptsThatFailOrAskForWaysThemselves) {
    Ground ground(kShore);
    ScenePathFinder finder(ground.grid, kNoRoads);
    PathPoints way;
    int asked = 0;
    ground.grid.SetLogicCheck(
        [&](float, float) -> bool {
            // The ninth question throws in the middle of a search, which must end without a
            // half-made way and with one line in the log.
            if (++asked == 9) throw std::runtime_error("the script is broken");
            return true;
        },
        true);
    core::LogLines lines;
    EXPECT_FALSE(finder.FindPath({0.5f, 3.5f}, {3.5f, 0.5f}, way));
    EXPECT_TRUE(way.empty());
    EXPECT_THAT(lines.Take(), testing::ElementsAre(testing::HasSubstr("the script is broken")));
    ground.grid.SetLogicCheck(
        [&](float x, float z) {
            PathPoints own;
            // The inner call has to be refused. If it found a way, this would return false and
            // block the cell, and the outer search could not succeed.
            return !finder.FindPath({x, z}, {0.5f, 0.5f}, own);
        },
        true);
    EXPECT_TRUE(finder.FindPath({0.5f, 3.5f}, {3.5f, 0.5f}, way));

    // One may ask for a line, too, and that changes nothing for whoever asks it.
    bool isAsking = false;
    ground.grid.SetLogicCheck(
        [&](float x, float) {
            Vector3 own;
            // Questions that come from the inner walk find the flag set and start no further walk,
            // which ends the recursion.
            if (!std::exchange(isAsking, true)) {
                finder.WalkStraight({6.5f, 0.5f}, {6.5f, 0.5f}, own);
                isAsking = false;
            }
            // Row 5 has no walls, so this check alone stops the walk: cell 1 passes, cell 2
            // doesn't, and {1, 0, 5} is the last one reached.
            return x < 2 || x > 5;
        },
        true);
    Vector3 reached;
    EXPECT_FALSE(finder.WalkStraight({0.5f, 5.5f}, {7.5f, 5.5f}, reached));
    EXPECT_EQ(reached, Vector3(1, 0, 5));
    way.clear();
    EXPECT_FALSE(finder.FindPath({0.5f, 5.5f}, {7.5f, 5.5f}, way));
    EXPECT_EQ(way, PathPoints{Vector3(1, 0, 5)});

    asked = 0;
    ground.grid.SetLogicCheck([&](float, float) { return ++asked, true; }, true);
    EXPECT_TRUE(finder.FindPath({0.5f, 3.5f}, {7.5f, 5.5f}, way));
    // The map has 8 x 6 = 48 cells, so the bound allows one question more than one for each cell.
    EXPECT_LE(asked, 49) << "a cell was asked about twice";
}

/// A road that winds through a wide plain, 60 units long, with a gate on it, and others where one can go round that.
struct Roads {
    explicit Roads(bool isFlat = false) : ground(Rows(), isFlat) {
        for (const float x : {5, 20, 40, 55}) {
            RoadPoint& point = points.emplace_back();
            point.place = {x, 10};
        }
        for (int i = 0; i < 3; ++i) {
            const auto bend = std::make_shared<RoadPath>();
            bend->length = 20;
            // The middle road bends at {25, 2} and {28, 2}. The line from there to {40, 10}
            // crosses column 30 at about z 3.3, inside gate 'a'.
            bend->points = {{points[i].place.x + 5, 2}, {points[i].place.x + 8, 2}};
            EXPECT_TRUE(JoinRoadPoints(points, i, i + 1, bend));
        }
        EXPECT_FALSE(JoinRoadPoints(points, 0, 9, std::make_shared<RoadPath>()));
    }
    static std::vector<std::string> Rows() {
        std::vector<std::string> rows(20, std::string(61, '.'));
        // Gate 'a' fills rows 1 to 4 of the wall, where the road passes, and 'b' the rows 0 and
        // 19, where one can go round. With both closed nothing joins the two halves.
        for (int z = 1; z < 5; ++z) rows[z][30] = 'a';
        for (int z = 5; z < 19; ++z) rows[z][30] = '#';
        rows[0][30] = rows[19][30] = 'b';
        return rows;
    }

    Ground ground;
    std::vector<RoadPoint> points;
};

TEST(ScenePathFinder, KeepsToTheRoadsWhileTheyAreFree) {
    // The bends must stay in the way to be found below. The switch is static, so its old value is
    // put back afterwards.
    const auto smooth = std::exchange(ScenePathFinder::s_bSmoothPath, false);
    for (const bool isFlat : {false, true}) {
        Roads roads(isFlat);
        ScenePathFinder finder(roads.ground.grid, roads.points);
        const auto find = [&](Vector2 from, Vector2 to) {
            PathPoints way;
            EXPECT_TRUE(finder.FindRoadPath(from, to, way));
            std::vector<std::pair<float, float>> places;
            for (const Vector3 point : way) {
                const Vector2 place = roads.ground.grid.PlaceAt(point);
                places.emplace_back(place.x, place.y);
            }
            return places;
        };
        const auto there = find({3, 12}, {57, 12}), back = find({57, 12}, {3, 12});
        const std::pair<float, float> bends[] = {{25, 2}, {28, 2}};
        EXPECT_NE(std::search(there.begin(), there.end(), std::begin(bends), std::end(bends)), there.end());
        // The road was joined once, from the lower point to the higher, but must serve the way
        // back too, with its bends in reverse.
        EXPECT_NE(std::search(back.begin(), back.end(), std::rbegin(bends), std::rend(bends)), back.end());
        EXPECT_EQ(there.back(), std::pair(57.0f, 12.0f));

        roads.ground.grid.UseDynamicBlock(0);
        const auto round = find({3, 12}, {57, 12});
        EXPECT_EQ(std::search(round.begin(), round.end(), std::begin(bends), std::end(bends)), round.end());
        EXPECT_EQ(round.back(), std::pair(57.0f, 12.0f));

        // A flat map gives no part of a way that isn't found, so there would be nothing to check
        // below.
        if (isFlat) continue;
        roads.ground.grid.UseDynamicBlock(1);
        PathPoints rest;
        EXPECT_FALSE(finder.FindRoadPath({3, 12}, {57, 12}, rest));
        ASSERT_FALSE(rest.empty());
        EXPECT_EQ(rest.back().x, 29) << "as far as the road is free";
    }
    ScenePathFinder::s_bSmoothPath = smooth;
}

TEST(ScenePathFinder, AsksTheMapWhichRoadPointServesACell) {
    Roads roads;
    BlockLevelMap served;
    // Cells are numbered row by row, 61 to a row, and a run goes from its second number up to its
    // third. So {3, 3}, cell 186, gets point 0, and {57, 12}, cell 789, gets point 3.
    served.BuildFromRuns(std::vector<BlockLevelMap::Run>{{0, 0, 61 * 10}, {3, 61 * 10, 61 * 20}});
    served.BuildIndex(61);
    ScenePathFinder finder(roads.ground.grid, roads.points, &served);
    const auto smooth = std::exchange(ScenePathFinder::s_bSmoothPath, false);
    PathPoints way;
    EXPECT_TRUE(finder.FindRoadPath({3, 3}, {57, 12}, way));
    ScenePathFinder::s_bSmoothPath = smooth;
    EXPECT_EQ(way.front(), (Vector3{20, 0, 10})) << "the two points at the ends may lie behind one";
    EXPECT_THAT(way, testing::Contains(Vector3{28, 0, 2}));
    EXPECT_THAT(way, testing::Not(testing::Contains(Vector3{55, 0, 10})));
}

}  // namespace
}  // namespace scene
