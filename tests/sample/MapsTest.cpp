/*
 * Packs maps from their text and reads them back: MakeMap turns a source into bytes, a stream over
 * them goes to Initialize of a scene file, and the tests look at the cells, things, areas and
 * merged meshes that come out. Pack goes this whole way and adds further lines to the game's own
 * map, so that a test changes only what it is about. GameNumbers supplies the ids behind the names
 * that a map uses. Mistakes are looked for in the DataError that MakeMap throws.
 */
#include <gmock/gmock.h>

#include "core/stream/QelmarStream.h"
#include "data/table/CsvFileUtil.h"
#include "engine/files/File.h"
#include "engine/log/Error.h"
#include "engine/strings/Convert.h"
#include "host/Game.h"
#include "packer/Maps.h"
#include "render/info/DisplayInfo.h"
#include "scene/package/SceneConfig2D.h"
#include "scene/package/SceneDataFile3D.h"
#include "scene/tables/MapTable.h"

namespace sample {
namespace {

const std::string kGame = std::string(Game::kSources) + "/game";
constexpr int kIsland = 620, kStrait = 621;

/// What the game's table of resources says, and the shaders that maps name.
Numbers GameNumbers() {
    Numbers numbers;
    // Comes first, as the rows below look their kinds up by name.
    resource::ResKindUtil::Init();
    const auto table = data::CsvFileUtil::LoadCsv(kGame + "/resources.csv");
    // Columns 3 and 1, the kind and the name, make the key, and column 0 is the id. If two rows
    // share a key, the later one counts.
    for (int row = 0; row < table->GetRowCount(); ++row)
        numbers
            .resources[{resource::ResKindUtil::GetKindByName(table->GetData(row, 3), true), table->GetData(row, 1)}] =
            table->GetIntData(row, 0);
    numbers.events = {"1", "2", "3"};
    numbers.shaders = {{"Hidden/merge/static/diffuse", 1}, {"Hidden/merge/scenelight/shadow_branch_opaque", 2}};
    return numbers;
}

scene::MapInfo Row(int width, int height) {
    scene::MapInfo map;
    map.width = width;
    map.height = height;
    // Half a unit for each cell, so a width of 64 makes the 128 columns that the tests count with.
    map.cellWidth = map.cellDepth = 0.5f;
    return map;
}

/// With files of the test's own, and further lines.
template <class File>
std::unique_ptr<File> Pack(const std::string& source, int resource, const scene::MapInfo& map,
                           const std::string& more = {}) {
    // The folder own stands beside the game's sources: what a test writes to own/art/oak.obj is
    // found as art/oak.obj.
    const Sources sources(kGame, "own");
    // The further lines are joined on as they are, so the source has to end with a line break.
    // Standing last, they can speak of things that the map has above.
    core::QelmarStream stream(MakeMap(sources, sources.ReadText(source) + more, resource, GameNumbers()));
    auto file = std::make_unique<File>(map);
    // ASSERT_TRUE needs a function that returns nothing. A failure is noted here, and the file
    // goes back to the test all the same.
    EXPECT_TRUE(file->Initialize(stream));
    return file;
}

TEST(Maps, GullIslandHasSomethingOfEverything) {
    const auto island = Pack<scene::SceneDataFile3D>("art/island.map", kIsland, Row(64, 64));
    // Cells are counted here, not units.
    EXPECT_TRUE(island->blocked->IsBlocked(2, 2)) << "the sea";
    EXPECT_FALSE(island->blocked->IsBlocked(64, 10)) << "the pier";
    // 32, 5 is the pier's cell 64, 10 from above at half a unit for each: one can walk there, and
    // it is of wood.
    EXPECT_EQ(island->terrain->GetTerrainType(32, 5), scene::TerrainTypeId::eTT_Wood);
    EXPECT_EQ(island->areas->areaCount, 2);

    // Each place that one can reach is served by a road point.
    const scene::BlockLevelMap& owners = island->roadPointOfCell->table;
    // Find needs this index, and the index needs the width of the grid. owners refers to the same
    // table, so it is served as well.
    island->roadPointOfCell->table.BuildIndex(island->blocked->width);
    EXPECT_EQ(owners.Find(64, 18), 0);
    EXPECT_EQ(owners.Find(2, 2), scene::BlockLevelMap::kNone);

    // What is merged names its mesh, and stands in the tree like all others.
    ASSERT_TRUE(island->merges->set);
    EXPECT_FALSE(island->merges->set->records.empty() || island->merges->set->litRecords.empty() ||
                 island->merges->set->placedMeshes.empty());
    // The two lists run side by side: the record of a thing has the same position as the thing,
    // which is why their sizes must agree and the last of one belongs to the last of the other.
    const auto& [things, records] = std::pair(island->entities->objects, island->staticInfo->near);
    ASSERT_EQ(things.size(), records.size());
    EXPECT_TRUE(records.back().hasMerge);
    EXPECT_EQ(things.back()->m_eResType, resource::ResType::eTex);
    EXPECT_FALSE(island->items->items.empty() || island->triggers->areas.empty() ||
                 island->dynamicBlocks->records.empty() || island->plants->detail.maps.empty());
    EXPECT_TRUE(island->sky->IsStored());
    EXPECT_FALSE(island->camera->IsStored()) << "the client's own stays";
}

TEST(Maps, TheStraitIsFlat) {
    const auto chart = Pack<scene::SceneConfig2D>("art/strait.chart", kStrait, Row(64, 48));
    EXPECT_EQ(chart->GetResourceNames(), std::vector<std::string>{"chart_paper"});
    EXPECT_TRUE(chart->blocked->IsBlocked(28, 24)) << "an island";
    EXPECT_EQ(chart->staticInfo->near[0].layerKind, core::SceneLayer2DKind::eTerrain);
    // The root by itself holds as many ids as there are things, so the flat map needs no deeper
    // levels.
    EXPECT_EQ(chart->tree->root.entityIds.size(), chart->entities->objects.size());
}

/// What a map shows and hides by where one is depends on it.
TEST(Maps, TurnedThingsKnowTheirRoom) {
    const auto find = [](const auto& file, std::string_view name) {
        // What is found is read at once, so the name must be one that the file has.
        return *std::ranges::find(file->entities->objects, name, &render::DisplayInfo::m_strName);
    };
    const auto island = Pack<scene::SceneDataFile3D>("art/island.map", kIsland, Row(64, 64),
                                                     "thing old_wall as=quay at=20,1,30 turn=90 size=2 box=11,1,0.5");
    // The box 11, 1, 0.5 at size 2 is 22, 2, 1 large, and a quarter turn swaps the first and the
    // last to 1, 2, 22. It stands on a height of 1 and is 2 high, so its middle is at 2.
    EXPECT_LT(engine::Distance(find(island, "quay")->m_boundsCenter, {20, 2, 30}), 1e-3f);
    EXPECT_LT(engine::Distance(find(island, "quay")->m_boundsSize, {1, 2, 22}), 1e-3f);
    const auto chart = Pack<scene::SceneConfig2D>("art/strait.chart", kStrait, Row(64, 48),
                                                  "thing chart_isle as=quay at=20,10 turn=90 box=6,2,0");
    // The box of 6 by 2 has its middle 3, 1 away from the corner. A quarter turn makes that -1, 3,
    // and from 20, 10 one gets to 19, 13; the size becomes 2 by 6.
    EXPECT_LT(engine::Distance(find(chart, "quay")->m_boundsCenter, {19, 13, 0}), 1e-3f) << "it hangs on a corner";
    EXPECT_LT(engine::Distance(find(chart, "quay")->m_boundsSize, {2, 6, 0}), 1e-3f);
}

TEST(Maps, WhatAnAreaShowsIsHiddenBefore) {
    // The moon is given as far, so it has to be looked for in a list of its own, where it stands
    // last.
    const auto island = Pack<scene::SceneDataFile3D>(
        "art/island.map", kIsland, Row(64, 64),
        "thing island as=moon at=0,0 far\narea from=1,1 to=2,2\n  moon show\n  beacon show\n  gate hide");
    EXPECT_FALSE(island->farEntities->objects.back()->m_bVisible);
    // The area shows the beacon, which therefore starts hidden, but it hides the gate, which has
    // to be visible until then. So among these things the beacon alone is hidden.
    for (const auto& thing : island->entities->objects) EXPECT_EQ(thing->m_bVisible, thing->m_strName != "beacon");
}

TEST(Maps, AGateMayBeGivenFromEitherEnd) {
    const auto chart = Pack<scene::SceneConfig2D>("art/strait.chart", kStrait, Row(64, 48),
                                                  "gate 2 from=10,20 to=12,22\ngate 3 from=12,22 to=10,20");
    const auto& gates = chart->dynamicBlocks->records;
    // Both gates come from the added lines and stand at the end of the list, so the last but one
    // is gate 2.
    const auto& runs = gates[gates.size() - 2].runs;
    // From 20 to 22 are 2 units, which is 4 cells, and both ends belong to the gate: 5 rows with
    // one run each.
    EXPECT_EQ(runs.size(), 5u);
    EXPECT_TRUE(std::ranges::equal(runs, gates.back().runs, [](const auto& one, const auto& other) {
        return one.first == other.first && one.last == other.last;
    }));
}

TEST(Maps, NobodyStandsInATree) {
    const auto countWalls = [](const std::string& more) {
        const auto island = Pack<scene::SceneDataFile3D>("art/island.map", kIsland, Row(64, 64), more);
        int walls = 0;
        // Goes through all cells of the grid, with the remainder as column and the quotient as
        // row: i = 130 is column 2 in row 1. Each blocked cell adds 1.
        for (int i = 0; i < 128 * 128; ++i) walls += island->blocked->IsBlocked(i % 128, i / 128);
        return walls;
    };
    const std::string giant = "wood art/pine.obj texture=island_things on=grass count=1 size=3,3 wall";
    // The map has walls already, so it is counted without the tree as well; a single large tree
    // has to add more than 50 cells.
    EXPECT_GT(countWalls(giant), countWalls("") + 50);
}

TEST(Maps, AWoodMayHaveLargeTrees) {
    const auto writeTree = [](int triangles) {
        // The same face is written again and again, as only the number of triangles matters here
        // and not the shape.
        std::string tree = "v 0 0 0\nv 1 0 0\nv 0 1 0\n";
        while (triangles-- > 0) tree += "f 1 2 3\n";
        engine::File::Write("own/art/oak.obj", tree);
    };
    const std::string wood = "wood art/oak.obj texture=island_things on=leaf from=48,32 to=54,41 count=14 gap=0.1";
    writeTree(1800);
    const auto island = Pack<scene::SceneDataFile3D>("art/island.map", kIsland, Row(64, 64), wood);
    std::vector<std::size_t> copies;
    // The map has merged things of its own. Those with fewer indices than one of these trees, 1800
    // * 3 = 5400, are left out.
    for (const scene::MergeRecord& record : island->merges->set->records)
        if (record.counts.indices >= 1800 * 3) copies.push_back(record.groups[0].instances.size());
    // A mesh can hold 21845 triangles, which are 65535 indices. Twelve trees have 21600 triangles
    // and a thirteenth would make it 23400, so 14 trees become meshes of 12 and 2.
    EXPECT_EQ(copies, (std::vector<std::size_t>{12, 2}));

    // One tree of 22000 is above the limit by itself, so no division into several meshes helps,
    // neither for a wood nor for a single thing.
    writeTree(22000);
    for (const std::string& line : {wood, std::string("single art/oak.obj texture=island_things at=1,1")}) {
        try {
            Pack<scene::SceneDataFile3D>("art/island.map", kIsland, Row(64, 64), line);
            ADD_FAILURE() << line;
        } catch (const engine::DataError& error) {
            // The tree's line comes behind those of the map, so its number changes with the map
            // and is left open here.
            EXPECT_THAT(error.what(), testing::MatchesRegex("line [0-9]+: art/oak.obj has 22000 triangles.*21845"));
        }
    }
}

TEST(Maps, AMistakeIsToldWithItsLine) {
    const Sources sources(kGame);
    const struct {
        const char *text, *message;
    } cases[] = {
        {"castle at=1,2", "line 1: maps have no castle"},
        {"// first\n\nthing boulder at=1,2", "line 3: there is no model boulder"},
        {"thing gate", "line 1: thing needs at="},
        {"thing gate at=1", "line 1: at wants 2 numbers: 1"},
        {"thing gate at=1,2 colour=red", "line 1: thing has no colour, only as, at"},
        {"ground art/strait.png", "line 1: art/strait.png is 128 x 96 pixels large, and the map's grid 128 x 128"},
        {"ground art/island.png\npoint pier at=32,9", "line 2: nobody says what #9a7650 stands for"},
        {"thing gate at=1,2\nthing gate at=3,4\narea from=1,1 to=2,2\n  gate hide",
         "line 4: there are several things gate"},
        {"area from=1,1 to=2,2\n  ghost hide", "line 2: there is no thing ghost above"},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(row.text);
        try {
            // The text stands alone here and not behind the game's map, so its lines count from 1.
            MakeMap(sources, row.text, kIsland, GameNumbers());
            ADD_FAILURE() << "nothing was wrong";
        } catch (const engine::DataError& error) {
            // Only a part is compared, as a message may go on: after "only as, at" come the other
            // settings that a thing can have.
            EXPECT_THAT(error.what(), testing::HasSubstr(row.message));
        }
    }
}

}  // namespace
}  // namespace sample
