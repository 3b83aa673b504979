/*
 * Checks the cheapest route over linked road points, and a map of block levels kept as runs.
 * Routes start at point 0 and name points by their index in the list. The level map is written to
 * a stream, read back and asked again, and its packed form is also compared value by value.
 */
#include <gtest/gtest.h>

#include "core/stream/QelmarStream.h"
#include "engine/log/Error.h"
#include "scene/paths/BlockLevelMap.h"
#include "scene/paths/RoadRouteSearch.h"

namespace scene {
namespace {

using Links = std::vector<RoadLink>;

RoadLink To(int target, int length) {
    RoadLink link;
    link.target = target;
    link.length = length;
    return link;
}

std::vector<RoadPoint> Points(const std::vector<Links>& links) {
    std::vector<RoadPoint> points(links.size());
    for (std::size_t i = 0; i < links.size(); ++i) points[i].links = links[i];
    return points;
}

TEST(FindRoadRoute, TakesTheCheapestRoads) {
    using Route = std::vector<int>;
    constexpr int kMost = 2147483647;
    // The first case costs 1 + 1 + 1 = 3 by way of 2, against 9 + 1 = 10. In the last, two lengths
    // of 2147483647 would wrap to -2 in a signed 32-bit sum and seem cheaper than 5 + 5.
    const struct {
        const char* what;
        std::vector<Links> links;
        int to;
        Route route;
    } cases[] = {
        {"more roads that cost less", {{To(1, 9), To(2, 1)}, {To(3, 1)}, {To(1, 1)}, {}}, 3, {0, 2, 1, 3}},
        {"the first of equal ones", {{To(1, 1), To(2, 1)}, {To(3, 1)}, {To(3, 1)}, {}}, 3, {0, 1, 3}},
        {"the start itself", {{To(0, 1)}}, 0, {0}},
        {"nowhere to go", {{}, {To(0, 1)}}, 1, {}},
        {"a link to a missing point", {{To(7, 1), To(-1, 1), To(1, 1)}, {}}, 1, {0, 1}},
        {"a ring of lengths below zero", {{To(1, -5)}, {To(0, -5), To(2, 1)}, {}}, 2, {0, 1, 2}},
        {"costs beyond 32 bits", {{To(1, kMost), To(3, 5)}, {To(2, kMost)}, {}, {To(2, 5)}}, 2, {0, 3, 2}},
    };
    for (const auto& row : cases) EXPECT_EQ(FindRoadRoute(Points(row.links), 0, row.to), row.route) << row.what;
}

/// A stream that reads what the other wrote.
core::QelmarStream Reread(core::QelmarStream& written) {
    return core::QelmarStream(written.DetachMemoryStream(), true);
}

TEST(BlockLevelMap, SurvivesBothOfItsStoredForms) {
    BlockLevelMap map;
    // Each run is a level, its first cell and the cell after its last. With a width of 8, (2, 1)
    // is cell 10 and so has level 5. The last run is 200,000 long, more than one 16-bit length can
    // hold, so the packed form has to split it.
    map.BuildFromRuns(std::vector<BlockLevelMap::Run>{{3, 0, 10}, {5, 10, 14}, {3, 14, 24}, {-1, 24, 200'024}});
    for (const bool isWide : {false, true}) {
        core::QelmarStream stream;
        isWide ? map.WriteWide(stream) : map.WritePacked(stream);
        core::QelmarStream stored = Reread(stream);
        BlockLevelMap read;
        isWide ? read.ReadWide(stored) : read.Read(stored);
        EXPECT_EQ(read.Find(1, 1), BlockLevelMap::kNone) << "nobody told its width yet";
        read.BuildIndex(8);
        EXPECT_EQ(read.Find(1, 1), 3);
        EXPECT_EQ(read.Find(2, 1), 5);
        EXPECT_EQ(read.Find(7, 2), 3);
        EXPECT_EQ(read.Find(0, 20'000), BlockLevelMap::kNone);
        EXPECT_EQ(read.Find(-1, 0), 3);
    }
}

TEST(BlockLevelMap, StoresItsRunsAsEver) {
    BlockLevelMap map;
    map.BuildFromRuns(std::vector<BlockLevelMap::Run>{{3, 0, 10}, {5, 10, 14}, {3, 14, 24}});
    core::QelmarStream stream;
    map.WritePacked(stream);
    core::QelmarStream stored = Reread(stream);
    EXPECT_EQ(stored.ReadInt(), 2);
    EXPECT_EQ(stored.ReadInt(), 3);
    // The two different lengths come first, then a value for each run with the level in the high
    // byte and the length's index in the low one: 0x0501 is level 5 with length 4.
    for (const int value : {10, 4, 0x0300, 0x0501, 0x0300}) EXPECT_EQ(stored.ReadUShort(), value);
    EXPECT_EQ(stored.GetRemaining(), 0u);
}

TEST(BlockLevelMap, RefusesDamagedRunsAndLevelsThatDontFit) {
    core::QelmarStream stream;
    stream.WriteInt(1);
    stream.WriteInt(1);
    stream.WriteUShort(10);
    stream.WriteUShort(0x0302);  // the third of one length
    core::QelmarStream stored = Reread(stream);
    BlockLevelMap map;
    EXPECT_THROW(map.Read(stored), engine::DataError);
    // Level 300 doesn't fit into the high byte of a packed run, so writing has to fail rather than
    // cut it.
    map.BuildFromRuns(std::vector<BlockLevelMap::Run>{{300, 0, 10}});
    core::QelmarStream packed;
    EXPECT_THROW(map.WritePacked(packed), engine::ArgumentError);
}

}  // namespace
}  // namespace scene
