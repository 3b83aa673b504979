/*
 * Checks what lies on a scene's ground, from blades of grass to areas that notice who walks in.
 * The grass and height tests build their data by hand and ask one class directly, without a scene.
 * The tests on the OnAMap fixture put things, areas or items into its file and then feed in
 * positions or rays; where things are needed, they first open the map and wait until those are
 * ready. Results are read where they arrive: in the events that a Gull notes, the animation that a
 * model plays or the items in a pick result.
 */
#include <gmock/gmock.h>

#include "object/motion/AnimObjectWrapper.h"
#include "scene/blocks/GroundBlocks.h"
#include "scene/ground/EventTriggerProcess.h"
#include "scene/ground/GrassSower.h"
#include "scene/ground/InteractivePicker.h"
#include "scene/ground/TerrainHeights.h"
#include "scene/things/OnAMap.h"
#include "scene/things/SceneObject3D.h"
#include "script/calls/PickResultVo.h"

namespace scene {
namespace {

using engine::Vector3;
using testing::ElementsAre;

// ---- Grass ----

TerrainDetailData Meadow(int blades) {
    // Row 0 of the grass map is empty and row 1 holds the blades, so the meshes also show that a
    // row is placed by its index. On ground of 4 by 4 with rows along x, row 1 covers x from 2 to
    // 4, which one blade of width 2 fills.
    TerrainDetailData meadow;
    meadow.isCentered = true;
    meadow.direction = {1, 0};
    meadow.terrain.layers.resize(1);
    meadow.terrain.layers[0].minWidth = meadow.terrain.layers[0].maxWidth = 2;
    meadow.terrain.layers[0].InitData();
    meadow.maps = {{.rows = 2, .columns = 1, .blades = {0, blades}}};
    return meadow;
}

TEST(Grass, BladesStandOnTheSlopeInMeshesOfLimitedSize) {
    // One blade more than a mesh takes: the first call gives a full mesh, the second a mesh with
    // the single blade left over, and the third has nothing to give.
    TerrainDetailData meadow = Meadow(GrassSower::kMostBlades + 1);
    meadow.baseHeight = 10;
    for (int i = 0; i < 16; ++i) meadow.samples.push_back({static_cast<float>(i % 4), {0, -1, 0}});  // rises along x
    GrassSower sower(meadow, 0, {4, 4});
    engine::Mesh* full = sower.MakeMesh();
    engine::Mesh* rest = sower.MakeMesh();
    EXPECT_EQ(sower.MakeMesh(), nullptr);
    // The second row's middle is (3, 2). Its height is that of its corner, as are the ends of the blade.
    const engine::Bounds blade = rest->bounds;
    EXPECT_EQ(blade.center.x, 3);
    EXPECT_EQ(blade.center.z, 2);
    // 10 of base height, 2 from the sample at x = 2 and half of the blade's height of 1 make 12.5.
    EXPECT_NEAR(blade.center.y, 12.5f, 0.01f);
    // An upright blade has extents of 1 along x and 0.5 along y. Tilted with the slope it gets
    // narrower and taller, hence the two limits.
    EXPECT_LT(blade.extents.x, 0.95f) << "it leans";
    EXPECT_GT(blade.extents.y, 0.6f);
    EXPECT_EQ(full->VertexCount(), 4 * GrassSower::kMostBlades);
    EXPECT_EQ(rest->VertexCount(), 4);
    for (engine::Mesh* mesh : {full, rest}) engine::Destroy(mesh);
}

TEST(Grass, WithoutHeightsTheGroundIsFlat) {
    const TerrainDetailData meadow = Meadow(1);
    engine::Mesh* mesh = GrassSower(meadow, 0, {4, 4}).MakeMesh();
    EXPECT_EQ(mesh->bounds.Min(), (Vector3{2, 0, 2}));
    EXPECT_EQ(mesh->bounds.Max(), (Vector3{4, 1, 2}));
    engine::Destroy(mesh);
    EXPECT_EQ(GrassSower(Meadow(0), 0, {4, 4}).MakeMesh(), nullptr);
}

// ---- Heights ----

TEST(Heights, ARayFindsTheFirstColumn) {
    HeightsData ground({1, "Heights"});
    ground.Resize(5, 3);
    ground.SetHeight(3, 1, 4);
    const TerrainBoxTree tree(ground);
    // The tall column begins at x = 3, so a ray from x = 0.5 travels 2.5. From y = 9 downwards it
    // is 9 - 4 = 5 to the column's top and 9 to a flat cell. The last ray starts at x = 6.5,
    // beyond the five columns, and -1 means that nothing was hit.
    EXPECT_FLOAT_EQ(tree.Enter({{0.5f, 2, 1.5f}, {1, 0, 0}}), 2.5f) << "from inside of the larger boxes";
    EXPECT_FLOAT_EQ(tree.Enter({{3.5f, 9, 1.5f}, {0, -1, 0}}), 5);
    EXPECT_FLOAT_EQ(tree.Enter({{4.5f, 9, 2.5f}, {0, -1, 0}}), 9);
    EXPECT_EQ(tree.Enter({{6.5f, 9, 1.5f}, {0, -1, 0}}), -1);

    const TerrainHeightSampler slope(3, 0, std::vector<float>{0, 2, 4, 0, 2, 4, 0, 2, 4});
    EXPECT_FLOAT_EQ(slope.GetHeight(1.5f, 1.5f), 1);
    EXPECT_GT(slope.GetNormal(1.5f, 1.5f).Normalized().y, 0.4f);
}

// ---- What happens on it ----

/// Notes the events that it gets.
class Gull : public SceneObject3D {
public:
    using SceneObject3D::SceneObject3D;
    // Static because the factory makes the objects and the test never holds one. It outlives them
    // too, so a test has to clear it first.
    static inline std::vector<int> s_events;
    void PassEvent(std::shared_ptr<object::AnimEventData> event) override {
        s_events.insert(s_events.end(), {event->EventId, event->IntParam, static_cast<int>(event->Param.AsInteger())});
    }
};

class Gulls : public SceneObject3DFactory {
    std::shared_ptr<object::DisplayElement> NewObject(std::uint32_t id, std::shared_ptr<render::DisplayInfo> info,
                                                      const object::DisplayCreateCallback& onCreated) override {
        return std::make_shared<Gull>(id, std::move(info), onCreated);
    }
};

TEST_F(OnAMap, ThingsKnowWhoComesAndGoes) {
    objects->SetFactory(core::ObjectType::eSceneObject3D, std::make_shared<Gulls>());
    Gull::s_events.clear();
    AddNear(kLantern);
    AddNear(kLantern);
    file.farEntities->objects = {MakeThing(kLantern, 0)};
    file.staticInfo->far.resize(1);
    // The three actions are a near thing that gets events, a far thing that is only hidden, and
    // one that names no thing, which has to do no harm.
    TriggerArea area{.corners = {{{0, 0}, {4, 0}, {0, 4}, {4, 4}}}, .actions = {{.nearIndex = 0}, {.farIndex = 0}, {}}};
    area.actions[0].hasEvent = true;
    area.actions[0].event = {.enterEvent = 1,
                             .enterValue = 2,
                             .enterParameter = 3,
                             .leaveEvent = 4,
                             .leaveValue = 5,
                             .leaveParameter = 6,
                             .hasCarpet = true,
                             .carpetEnterParameter = 30,
                             .carpetLeaveParameter = 60};
    area.actions[1].visibility = TriggerAction::Visibility::eHideInside;
    area.FitCorners();
    file.triggers->areas = {area};
    file.terrain->SetTerrainType(1, 1, TerrainTypeId::eTT_Carpet);
    Open();
    EventTriggerProcess triggers(file, *things);
    // This point is inside the area, but the things aren't ready. The entry must not count as
    // done, since the next update inside still has to send the enter event.
    triggers.Update(1, 3);
    EXPECT_TRUE(Gull::s_events.empty()) << "nobody is there yet";
    ASSERT_TRUE(FramesUntil([&] { return things->IsReady(); }));

    triggers.Update(0, 4);  // a corner
    triggers.Update(3.5f, 2);
    EXPECT_FALSE(things->GetFar(0).GetDisplayFlag());
    triggers.Update(5, 5);
    EXPECT_TRUE(things->GetFar(0).GetDisplayFlag());
    // Cell (1, 1) is carpet, so 30 and 60 take the place of 3 and 6. The leave event carries 60
    // although the step out ends at (5, 5), away from the carpet.
    triggers.Update(1.5f, 1.5f);
    triggers.Update(5, 5);
    EXPECT_THAT(Gull::s_events, ElementsAre(1, 2, 3, 4, 5, 6, 1, 2, 30, 4, 5, 60));
}

TEST_F(OnAMap, ModelsPlayWhatAnAreaSends) {
    enum Event { eRest = 1, eStartle = 2 };
    object::AnimEventFile events;
    events.states = {"any"};
    object::AnimEventLeaf& root = events.trees.emplace_back().StateLeaves.emplace_back();
    root.EventId = eRest;
    // Each event gets a leaf under the root and a definition with its animation, so eRest leads to
    // standing and eStartle to walking.
    for (auto [id, animation] : {std::pair{eRest, kStand}, {eStartle, kWalk}}) {
        root.Children.emplace_back().EventId = id;
        events.definitions.emplace_back().Id = id;
        events.definitions.back().AnimIds = {animation};
    }
    std::move(events).Install();

    AddNear(401);
    // Made as a model object, the thing has an AnimObjectWrapper as its element, which the cast
    // below needs.
    file.entities->objects[0]->m_eObjectType = core::ObjectType::eModelObject;
    TriggerArea area{.corners = {{{0, 0}, {4, 0}, {0, 4}, {4, 4}}}, .actions = {{.nearIndex = 0, .hasEvent = true}}};
    area.actions[0].event = {.enterEvent = eStartle, .leaveEvent = eRest};
    area.FitCorners();
    file.triggers->areas = {area};
    ASSERT_TRUE(OpenAndWait());
    EventTriggerProcess triggers(file, *things);
    const auto gull = std::dynamic_pointer_cast<object::AnimObjectWrapper>(things->GetNear(0).GetElement());
    ASSERT_TRUE(gull);
    // 9 is outside of the area and 2 inside. The model stands before anything was entered, walks
    // on eStartle and stands again on eRest.
    for (auto [place, animation] : {std::pair{9.0f, kStand}, {2.0f, kWalk}, {9.0f, kStand}}) {
        triggers.Update(place, 2);
        EXPECT_TRUE(StepUntil([&] { return gull->IsPlayingAnim(animation); })) << animation;
    }
    objects->ReleaseAll();
    object::AnimEventFile::Uninstall();
}

TEST_F(OnAMap, ItemsAreTappedWithoutBeingSeen) {
    // The ray runs from the origin along z. It meets the first two boxes and misses the third,
    // which is 3 to the side. The second wins by its weight of 7 against 5, although its box is
    // farther away.
    file.items->items = {{.itemId = 8, .boxCenter = {0, 0, 5}, .pickWeight = 5},
                         {.itemId = 9, .position = {1, 2, 3}, .boxCenter = {0, 0, 9}, .pickWeight = 7},
                         {.itemId = 10, .boxCenter = {3, 0, 9}}};
    const auto tap = [](core::WorldType world) {
        object::PickResult pick;
        pick.Reset(world, {{0, 0, 0}, {0, 0, 1}});
        object::DisplayObjectService::s_extendPickResult.Tell("", pick);
        return pick;
    };
    {
        // The picker answers only while it lives, so it has a scope of its own, and the tap after
        // that scope must find nothing.
        const InteractivePicker picker(*file.items);
        EXPECT_EQ(tap(core::WorldType::eTrueWorld).m_items.size(), 2u);
        const auto best = std::dynamic_pointer_cast<script::PickResultVo>(
            tap(core::WorldType::eTrueWorld).m_best->PickResultObj.AsRecord());
        ASSERT_TRUE(best);
        EXPECT_EQ(best->sortValue, 9);
        EXPECT_EQ(best->index, 1);
        EXPECT_EQ(best->pos, (Vector3{1, 2, 3}));
        EXPECT_TRUE(tap(core::WorldType::eCutSceneWorld).m_items.empty());
    }
    EXPECT_TRUE(tap(core::WorldType::eTrueWorld).m_items.empty());
}

}  // namespace
}  // namespace scene
