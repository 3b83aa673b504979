/*
 * Tests that SceneDataFile3D and SceneConfig2D read back what they write, accept older block
 * versions and refuse broken input. Bytes come either from Written over the filled maps or from
 * File and File3D, which lay out a file with a single block by hand; Read then hands them to a map
 * made with SmallMap. Several tests read into one map object repeatedly and count on the latest
 * Read alone. The rest checks SceneCfgResource, trigger areas, item rays and the block tree.
 */
#include <bit>
#include <random>

#include <gmock/gmock.h>

#include "core/parallel/Waiting.h"
#include "data/table/Bytes.h"
#include "scene/package/FilledMaps.h"
#include "scene/package/SceneCfgResource.h"

namespace scene {
namespace {

using data::Bytes;
using data::Int;
using data::Text;
using data::operator+;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

// Keeps the float's own 32 bits; converting the value to an integer would turn 0.5 into 0.
core::Bytes Float(float value) {
    return Int(std::bit_cast<std::uint32_t>(value));
}

/// A file with one block: `slot` is its place among the kinds of its file.
core::Bytes File(const std::string& name, std::uint32_t slot, const std::string& kind, std::uint32_t version,
                 const core::Bytes& body) {
    // The count is slot + 1, and each slot in front gets a zero byte for a missing block: DLight
    // in slot 1 has count 2, one zero byte, then the mark 1. The body's size stands before the
    // body, which gives the block an end of its own.
    return Int(1001) + Text(name) + Int(2) + Int(slot + 1) + Int(0) + core::Bytes(slot) +
           (Bytes({1}) + Int(slot) + Text(kind) + Int(version) + Int(static_cast<std::uint32_t>(body.size())) + body);
}
core::Bytes File3D(std::uint32_t slot, const std::string& kind, std::uint32_t version, const core::Bytes& body) {
    return File("SceneConfig", slot, kind, version, body);
}

bool Read(SceneDataFile& file, core::Bytes bytes) {
    core::QelmarStream stream(std::move(bytes));
    return file.Initialize(stream);
}

TEST(SceneDataFile, WhatWasWrittenIsReadAgain) {
    const core::Bytes bytes3D = Written(*Filled3D()), flatBytes = Written(*FilledFlat());
    SceneDataFile3D map(SmallMap());
    ASSERT_TRUE(Read(map, bytes3D));
    // Equal bytes cover what is stored; the checks below also look at what is derived on reading,
    // such as the children of a node.
    EXPECT_EQ(Written(map), bytes3D);
    SceneConfig2D flat(SmallMap());
    ASSERT_TRUE(Read(flat, flatBytes));
    EXPECT_EQ(Written(flat), flatBytes);

    EXPECT_EQ(map.entities->objects[1]->m_strName, "tree");
    EXPECT_THAT(map.entities->GetLightMapInfo(1)->nodes[0].children, ElementsAre(2, 1));
    EXPECT_EQ(map.entities->GetLightMapInfo(0), nullptr);
    EXPECT_EQ(map.areas->GetTerrainType(1, 1), TerrainTypeId::eTT_Stone);
    EXPECT_EQ(map.areas->GetTerrainExtendType(1, 1), 5);
    // The extended type 5 is 101 in binary: flags 0 and 2 are set, 1 isn't.
    for (int flag : {0, 1, 2}) EXPECT_EQ(map.areas->GetTerrainFlag(1, 1, flag), flag != 1);
    EXPECT_EQ(map.areas->GetTerrainAreaIndex(1, 1), 58);
    EXPECT_TRUE(map.blocked->IsBlocked(11, 9));
    EXPECT_FALSE(map.blocked->IsBlocked(12, 9));
    EXPECT_EQ(map.merges->set->litRecords[0].Size() - map.merges->set->records[0].Size(), 2 * 448);

    // A road joins its ends both ways, and is still one road when the file is written again.
    const std::vector<RoadPoint>& points = map.roads->points;
    ASSERT_EQ(points[0].links.size(), 1u);
    ASSERT_EQ(points[1].links.size(), 2u);
    // The road's length of 7.9 is cut to a whole number in the link.
    EXPECT_EQ(points[0].links[0].length, 7);
    // Both links share one path object; point 1 follows it backwards, and its own link from before
    // stays in place 0.
    EXPECT_EQ(points[0].links[0].path, points[1].links[1].path);
    EXPECT_FALSE(points[1].links[1].forward);
    EXPECT_EQ(flat.roads->points[0].links.size(), 1u);
    EXPECT_EQ(flat.GetResourceNames(), std::vector<std::string>{"paper_res"});
}

TEST(SceneDataFile, BlocksThatAFileLacksKeepTheirDefaults) {
    const auto file = Filled3D();
    // Slot 5 is the camera, for which Filled3D has set 40; without the block the default of 45
    // must remain.
    file->RemoveBlock(5);
    SceneDataFile3D map(SmallMap());
    ASSERT_TRUE(Read(map, Written(*file)));
    EXPECT_FALSE(map.camera->IsStored());
    EXPECT_EQ(map.camera->fieldOfView, 45);
    EXPECT_TRUE(map.rendering->IsStored());
}

/// The forms that older tools have left, laid out by hand.
TEST(SceneDataFile, ReadsOldVersions) {
    core::LogLines log;
    SceneDataFile3D map(SmallMap());
    // The colour has alpha in its top byte, then red, green and blue: 0x33 is 51, and 51 / 255 =
    // 0.2.
    const core::Bytes light =
        Int(0xFF336699) + Float(2) + Int(5) + Int(1) + Int(1) + Int(1) + Float(1) + Float(2) + Float(3);
    ASSERT_TRUE(Read(map, File3D(1, "DLight", 1, light)));
    EXPECT_EQ(map.figureLight->light.color, (engine::Color{0.2f, 0.4f, 0.6f, 1}));
    EXPECT_EQ(map.figureLight->light.cullingMask, 0);
    ASSERT_TRUE(Read(map, File3D(1, "DLight", 7, light + Float(4) + Float(5) + Float(6))));
    EXPECT_EQ(map.figureLight->direction, (engine::Vector3{4, 5, 6}));

    ASSERT_TRUE(Read(map, File3D(24, "SkyBox", 1, Text("dusk") + Int(2))));
    EXPECT_EQ(map.sky->name, "dusk");
    EXPECT_EQ(map.sky->resourceId, 0);
    EXPECT_THAT(log.Take(), Contains(HasSubstr("场景数据包太旧 请重新导出场景")));
    ASSERT_TRUE(Read(map, File3D(14, "Quaddtree", 1, Int(1) + Int(2))));
    EXPECT_THAT(log.Take(), Contains("读取了过旧版本的场景数据, 请重新导出当前地图"));

    // The stored 9 gives way to 3, the baseHeight of SmallMap.
    ASSERT_TRUE(Read(map, File3D(29, "ShadowSetting", 1, Float(0.5f) + Float(-1) + Float(0.2f) + Float(9))));
    EXPECT_EQ(map.shadow->direction, (engine::Vector4{0.5f, -1, 0.2f, 3})) << "the height is the map's";

    // The far clip 70 is stored before the near clip 1.
    ASSERT_TRUE(Read(map, File3D(5, "CameraData", 1, Float(40) + Float(70) + Float(1) + core::Bytes(74))));
    EXPECT_EQ(std::pair(map.camera->nearClip, map.camera->farClip), std::pair(1.0f, 70.0f));
    ASSERT_TRUE(Read(map, File3D(32, "HeightMap", 1, Int(12) + Float(2) + Text("relief") + core::Bytes(16))));
    EXPECT_EQ(map.heightMap->textureResourceId, 12);
    const core::Bytes merged = Bytes({1, 1}) + Int(9) + Bytes({2, 0}) + Int(1);
    EXPECT_TRUE(Read(map, File3D(26, "EntityStaticInfo", 4, Int(1) + merged + Int(0)))) << "things had no vectors";

    // Links of versions 1 and 2 tell the place to which they lead.
    const core::Bytes roads = Int(2) + Int(70) + Int(100) + Int(200) + Int(0) + Int(1) +
                              (Int(5) + Int(1234) + Int(50) + Int(9) + Int(0)) + Int(71) + Int(1234) + Int(50) +
                              Int(0) + Int(0);
    ASSERT_TRUE(Read(map, File3D(18, "RoadPoint", 1, roads)));
    EXPECT_EQ(map.roads->points[0].links[0].target, 1);
    EXPECT_EQ(map.roads->points[0].links[0].length, 9);
    EXPECT_EQ(map.roads->points[1].place, (engine::Vector2{12.34f, 0.5f}));

    SceneConfig2D flat(SmallMap());
    // One bit for each cell, the lowest first: 0x03 blocks columns 0 and 1.
    ASSERT_TRUE(Read(flat, File("SceneConfig2D", 1, "Block", 1, Int(10) + Int(1) + Bytes({0x03}))));
    EXPECT_TRUE(flat.blocked->IsBlocked(0, 0) && flat.blocked->IsBlocked(1, 0));
    EXPECT_FALSE(flat.blocked->IsBlocked(7, 0) || flat.blocked->IsBlocked(8, 0));
    // Points of this flat form have no id in front, unlike 70 and 71 above.
    const core::Bytes point = Int(100) + Int(200) + Int(0) + Int(0);
    ASSERT_TRUE(Read(flat, File("SceneConfig2D", 8, "RoadPoint", 1, Int(1) + point + Int(0) + Int(0))));
    EXPECT_EQ(flat.roads->points.at(0).place, (engine::Vector2{1, 2}));
}

TEST(SceneDataFile, MayHoldMoreThanTheMapNeeds) {
    SceneDataFile3D map(SmallMap());
    // With one byte per cell and 12 to a row, 132 bytes are 11 whole rows, while 130 can't be
    // split into rows of 12.
    EXPECT_TRUE(Read(map, File3D(10, "Block", 2, core::Bytes(12 * 11)))) << "another row of cells";
    EXPECT_FALSE(Read(map, File3D(10, "Block", 2, core::Bytes(13 * 10)))) << "longer rows, which would be shifted";
    // No points, one road and an empty list of ends: the road is dropped and reading goes on. Ends
    // without a road are an error, as the next test shows.
    EXPECT_TRUE(Read(map, File3D(18, "RoadPoint", 3, Int(0) + Int(1) + Float(1) + Int(0) + Int(0))));
    EXPECT_TRUE(map.roads->roads.empty()) << "one without ends";
}

TEST(SceneDataFile, WhatIsBrokenIsNamed) {
    const struct {
        const char* what;
        core::Bytes bytes;
        const char* message;
    } cases[] = {
        {"another kind of map", Written(*FilledFlat()), ""},
        {"an old list of things", File3D(6, "EntityList", 2, Int(0) + Int(0)), "EntityList"},
        {"too many things", File3D(6, "EntityList", 3, Int(1u << 30) + Int(0)), "EntityList"},
        {"a grid for another map", File3D(10, "Block", 2, core::Bytes(50)), "12 x 10"},
        {"a grid larger than its data", File3D(11, "TerrainType", 1, Int(60000) + Int(60000)), "TerrainType"},
        {"data behind its end", File3D(5, "CameraData", 1, Float(1)) + core::Bytes(200), "CameraData"},
        {"a block in a slot of another", File3D(6, "EntityList", 3, {}) + core::Bytes(9), "EntityList"},
        {"the ends of no road", File3D(18, "RoadPoint", 3, Int(0) + Int(0) + Int(1) + Int(0) + Int(0)), "RoadPoint"},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(row.what);
        core::LogLines log;
        SceneDataFile3D map(SmallMap());
        EXPECT_FALSE(Read(map, row.bytes));
        EXPECT_TRUE(map.LoadFailed());
        const std::vector<std::string> lines = log.Take();
        EXPECT_TRUE(!*row.message || testing::Matches(Contains(HasSubstr(row.message)))(lines))
            << testing::PrintToString(lines);
        EXPECT_TRUE(Read(map, Written(*Filled3D()))) << "the same file can be read again";
        EXPECT_FALSE(map.LoadFailed());
    }
}

TEST(SceneDataFile, ThingsThatDontExistAreTakenOut) {
    const auto file = Filled3D();
    file->entities->objects.pop_back();
    file->farEntities->objects.clear();
    core::LogLines log;
    SceneDataFile3D map(SmallMap());
    ASSERT_TRUE(Read(map, Written(*file)));
    // The tree was near thing 1 and the hill far thing 0. Their indices vanish from the block tree
    // but become -1 in the actions, which themselves stay.
    EXPECT_THAT(map.tree->root.entityIndices, ElementsAre(0));
    EXPECT_EQ(map.triggers->areas[0].actions[0].nearIndex, -1);
    EXPECT_EQ(map.triggers->areas[0].actions[1].farIndex, -1);
    EXPECT_EQ(map.staticInfo->near.size(), 1u);
    EXPECT_THAT(log.Take(), Contains(HasSubstr("there is no thing 1")));

    const auto sea = FilledFlat();
    // The other way round: the cloud is still there, so reading has to add a default record for
    // it.
    sea->staticInfo->far.clear();
    SceneConfig2D flat(SmallMap());
    ASSERT_TRUE(Read(flat, Written(*sea)));
    EXPECT_EQ(flat.staticInfo->far.size(), 1u) << "a thing of which nothing more is said";
}

TEST(SceneCfgResource, GivesItsPackageUntilItEnds) {
    const auto resource = std::make_shared<SceneCfgResource>(std::make_shared<resource::ResInfo>("island"));
    SceneDataFile3D map(SmallMap());
    resource->SkipCompressOnSetStream = true;
    resource->SetStream(std::make_shared<core::QelmarStream>(core::Bytes()));
    EXPECT_FALSE(resource->Parse() || resource->IsLoaded());

    resource->SkipCompressOnSetStream = true;
    resource->SetStream(std::make_shared<core::QelmarStream>(Written(*Filled3D())));
    EXPECT_TRUE(resource->Parse() && resource->IsLoaded());
    resource->ReadSceneFile(map);
    EXPECT_FALSE(map.LoadFailed());
    EXPECT_EQ(map.entities->objects.size(), 2u);

    resource->Destroy();
    EXPECT_FALSE(resource->IsLoaded());
    // Reading from a destroyed resource marks the map as failed, although it was filled just
    // before.
    resource->ReadSceneFile(map);
    EXPECT_TRUE(map.LoadFailed());
}

/// Whatever lies in a file, reading it ends, well or not.
TEST(SceneDataFile, DamageNeverCrashes) {
    // The fixed seed repeats the same damage in each run, so a crash can be reproduced.
    std::mt19937 random(7);
    const auto damage = [&](const core::Bytes& whole, auto makeFile) {
        for (int round = 0; round < 1500; ++round) {
            core::Bytes bytes = whole;
            // The new length may be 0, which is why the loop below checks for empty bytes before
            // taking a remainder by their size.
            if (round % 3 == 0) bytes.resize(random() % bytes.size());
            for (int change = round % 4; change > 0 && !bytes.empty(); --change) {
                const std::uint8_t values[] = {0, 1, 0x7F, 0x80, 0xFF, static_cast<std::uint8_t>(random())};
                bytes[random() % bytes.size()] = values[random() % std::size(values)];
            }
            Read(*makeFile(), std::move(bytes));
        }
    };
    damage(Written(*Filled3D()), [] { return std::make_unique<SceneDataFile3D>(SmallMap()); });
    damage(Written(*FilledFlat()), [] { return std::make_unique<SceneConfig2D>(SmallMap()); });
}

TEST(SceneDataFile, StoredHundredthsStayTheSame) {
    const auto file = Filled3D();
    file->heights->Resize(256, 256);
    // The 65536 heights run from -327.68 to 327.67, one for each value of a signed 16-bit count of
    // hundredths.
    for (int i = 0; i < 65536; ++i) file->heights->heights[i] = static_cast<float>(i - 32768) * 0.01f;
    file->heights->SetHeight(0, 0, 1.239f);
    SceneDataFile3D map(SmallMap());
    ASSERT_TRUE(Read(map, Written(*file)));
    // 1.239 is cut, not rounded, to 1.23. The multiples of 0.01f above aren't all exact, yet none
    // may lose a hundredth by that cut.
    EXPECT_FLOAT_EQ(map.heights->GetHeight(0, 0), 1.23f);
    file->heights->SetHeight(0, 0, 1.23f);
    EXPECT_EQ(map.heights->heights, file->heights->heights);
    // Column 256 is one past the last and gives 0.
    EXPECT_EQ(map.heights->GetHeight(256, 0), 0);
}

TEST(TriggerArea, EndsAtItsEdges) {
    // The corners go row by row, not around the edge; FitCorners is called once they are set and
    // before Contains is asked.
    TriggerArea area{.corners = {{{0, 0}, {4, 0}, {0, 4}, {4, 4}}}};
    area.FitCorners();
    EXPECT_TRUE(area.Contains(0, 0) && area.Contains(4, 4) && area.Contains(2, 2) && area.Contains(3, 1));
    EXPECT_FALSE(area.Contains(4.01f, 2) || area.Contains(2, -0.01f));
}

TEST(InteractiveData, ARayFindsTheFirstItemOfTheList) {
    SceneDataFile3D map(SmallMap());
    map.items->items = {{.itemId = 1, .boxCenter = {9, 0, 0}},
                        {.itemId = 2, .boxCenter = {0, 0, 9}},
                        {.itemId = 3, .boxCenter = {0, 0, 4}}};
    // Items 2 and 3 both lie on this ray. Item 3 is nearer, at 4 against 9, but 2 comes first in
    // the list; item 1 is off to the side.
    ASSERT_NE(map.items->RaycastItem({{0, 0, 0}, {0, 0, 1}}), nullptr);
    EXPECT_EQ(map.items->RaycastItem({{0, 0, 0}, {0, 0, 1}})->itemId, 2);
    EXPECT_EQ(map.items->RaycastItem({{0, 0, 0}, {0, 1, 0}}), nullptr);
}

TEST(BlockTreeNode, EachThingStandsInOneLeafThatHoldsIt) {
    std::vector<engine::Bounds> things;
    for (int i = 0; i < 2000; ++i)
        things.push_back({{static_cast<float>(i % 50), 0, static_cast<float>(i / 50)}, {1, 1, 1}});
    std::vector<int> seen(things.size());
    int most = 0;
    const std::function<void(const BlockTreeNode&)> visit = [&](const BlockTreeNode& node) {
        for (std::uint16_t index : node.entityIndices) {
            ++seen[index];
            // Only the centre has to lie in the node; the thing's box may stick out.
            EXPECT_TRUE((engine::Bounds{node.center, node.halfSize}).Contains(things[index].center));
        }
        most = std::max(most, static_cast<int>(node.entityIndices.size()));
        for (const BlockTreeNode& child : node.children) visit(child);
    };
    visit(BlockTreeNode::Build(things));
    // A thing on the line between two nodes must go to just one of them, and none may get lost:
    // either mistake makes a count other than 1.
    EXPECT_THAT(seen, testing::Each(1));
    EXPECT_LE(most, 16);
}

}  // namespace
}  // namespace scene
