/*
 * Checks on a small stage how the settings of a map decide what is drawn, and how a light's gizmo
 * reaches the ground. Each map that is added stays, so the order of the calls matters: a later
 * master takes over from an earlier one.
 */
#include "engine/objects/Value.h"
#include "engine/render/Stage.h"
#include "scene/environment/ArtistSettings.h"
#include "scene/environment/SceneBehaviours.h"

namespace scene {
namespace {

using engine::Stage;

/// The settings of a map as its package gives them.
void AddMap(std::initializer_list<std::pair<const char*, int>> settings) {
    auto* node = engine::Create<engine::Node>("map");
    // Stored while the node is inactive, so that the settings are in place when it is switched on.
    node->SetActive(false);
    auto* map = node->AddComponent<Scene3DObjSC>();
    for (const auto& [name, value] : settings)
        EXPECT_TRUE(engine::SetStored(map->GetType(), map, name, engine::Value(value))) << name;
    node->SetActive(true);
}

TEST_F(Stage, AMasterMapHidesSmallThingsThatAreFar) {
    AddSquare({0, 0, 25}, Paint(engine::kSolidPaint))->GetNode().layer = 26;
    AddMap({});
    AddMap({{"Master", 1}, {"enabledLayerCul", 0}});
    EXPECT_EQ(Draw(), "w");
    // CloseView 40 reaches past the square at 25, so it is still drawn; the default of the next
    // map doesn't reach that far.
    AddMap({{"Master", 1}, {"CloseView", 40}});
    EXPECT_EQ(Draw(), "w");
    AddMap({{"Master", 1}});
    EXPECT_EQ(Draw(), "k");
}

TEST_F(Stage, ALightShowsItsWayToTheGround) {
    const engine::Handle<engine::Material> shadow = Paint(engine::kClearPaint);
    engine::MeshRenderer* square = AddSquare({1, 5, 0}, nullptr);
    auto* light = square->GetNode().AddComponent<ShadowGizmo>();
    light->Setup(-0.5f);
    light->SetTargets({}, {shadow});
    light->SetShadowColor(engine::kBlue);
    // Moves the light's own node from y = 5 down to the height given to Setup, with x and z as
    // they were.
    light->Draw();
    EXPECT_EQ(light->GetTransform().Position(), (engine::Vector3{1, -0.5f, 0}));
    EXPECT_EQ(shadow->MainColor(), engine::kBlue);
    EXPECT_EQ(shadow->GetVector("_Dir"), (engine::Vector4{0, 1, 0, 0}));
    EXPECT_EQ(Draw({{1, 0.5f}, {0, 0}}).back(), 'k');
    EXPECT_GT(See(1, 0.5f).r, 100) << "the way";
}

}  // namespace
}  // namespace scene
