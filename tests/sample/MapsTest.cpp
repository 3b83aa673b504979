#include <gmock/gmock.h>

#include "core/stream/QelmarStream.h"
#include "data/table/CsvFileUtil.h"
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
    resource::ResKindUtil::Init();
    const auto table = data::CsvFileUtil::LoadCsv(kGame + "/resources.csv");
    for (int row = 0; row < table->GetRowCount(); ++row)
        numbers
            .resources[{resource::ResKindUtil::GetKindByName(table->GetData(row, 3), true), table->GetData(row, 1)}] =
            table->GetIntData(row, 0);
    numbers.shaders = {{"Hidden/merge/static/diffuse", 1}, {"Hidden/merge/scenelight/shadow_branch_opaque", 2}};
    return numbers;
}

scene::MapInfo Row(int width, int height) {
    scene::MapInfo map;
    map.width = width;
    map.height = height;
    map.cellWidth = map.cellDepth = 0.5f;
    return map;
}

template <class File>
std::unique_ptr<File> Pack(const std::string& source, int resource, const scene::MapInfo& map) {
    const Sources sources(kGame);
    core::QelmarStream stream(MakeMap(sources, sources.ReadText(source), resource, GameNumbers()));
    auto file = std::make_unique<File>(map);
    EXPECT_TRUE(file->Initialize(stream));
    return file;
}

TEST(Maps, GullIslandHasSomethingOfEverything) {
    const auto island = Pack<scene::SceneDataFile3D>("art/island.map", kIsland, Row(64, 64));
    EXPECT_TRUE(island->blocked->IsBlocked(2, 2)) << "the sea";
    EXPECT_FALSE(island->blocked->IsBlocked(64, 10)) << "the pier";
    EXPECT_EQ(island->terrain->GetTerrainType(32, 5), scene::TerrainTypeId::eTT_Wood);
    EXPECT_EQ(island->areas->areaCount, 2);

    // Each place that one can reach is served by a road point.
    const scene::BlockLevelMap& owners = island->roadPointOfCell->table;
    island->roadPointOfCell->table.BuildIndex(island->blocked->width);
    EXPECT_EQ(owners.Find(64, 18), 0);
    EXPECT_EQ(owners.Find(2, 2), scene::BlockLevelMap::kNone);

    // What is merged names its mesh, and stands in the tree like all others.
    ASSERT_TRUE(island->merges->set);
    EXPECT_FALSE(island->merges->set->records.empty() || island->merges->set->litRecords.empty() ||
                 island->merges->set->placedMeshes.empty());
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
    EXPECT_EQ(chart->tree->root.entityIds.size(), chart->entities->objects.size());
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
        {"thing gate at=1,2 colour=red", "line 1: thing has no colour"},
        {"ground art/strait.png", "line 1: art/strait.png is 128 x 96 pixels large, and the map's grid 128 x 128"},
        {"ground art/island.png\npoint pier at=32,9", "line 2: nobody says what #9a7650 stands for"},
        {"area from=1,1 to=2,2\n  ghost hide", "line 2: there is no thing ghost above"},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(row.text);
        try {
            MakeMap(sources, row.text, kIsland, GameNumbers());
            ADD_FAILURE() << "nothing was wrong";
        } catch (const engine::DataError& error) {
            EXPECT_THAT(error.what(), testing::HasSubstr(row.message));
        }
    }
}

}  // namespace
}  // namespace sample
