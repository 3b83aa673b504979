/*
 * Puts scene components on nodes of a small stage and checks them by what is drawn and by where
 * their transforms end up. Settings go into a component before it becomes active, then a frame or
 * a draw lets it act, and the expectations read the result. Within a test the steps add up, as
 * maps that were added before stay on the stage.
 */
#include "engine/objects/Value.h"
#include "engine/render/Stage.h"
#include "scene/components/ArtistSettings.h"
#include "scene/components/SceneBehaviours.h"

namespace scene {
namespace {

using engine::Stage;

/// The settings of a map as its package gives them.
engine::Handle<engine::Node> AddMap(std::initializer_list<std::pair<const char*, int>> settings) {
    // The node sleeps while its settings are stored, so the component wakes with them and not with
    // its defaults.
    auto* node = engine::Create<engine::Node>("map");
    node->SetActive(false);
    auto* map = node->AddComponent<Scene3DObjSC>();
    for (const auto& [name, value] : settings)
        EXPECT_TRUE(engine::SetStored(map->GetType(), map, name, engine::Value(value))) << name;
    node->SetActive(true);
    return node;
}

// The square lies 25 away and is drawn as "w" until it is hidden. A map without Master changes
// nothing, nor does a master with enabledLayerCul at 0 or with CloseView at 40, as 25 is nearer.
// The last one keeps its default and hides the square. Once it is destroyed, the map with 40 rules
// again.
TEST_F(Stage, AMasterMapHidesSmallThingsThatAreFar) {
    AddSquare({0, 0, 25}, Paint(engine::kSolidPaint))->GetNode().layer = 26;
    AddMap({});
    AddMap({{"Master", 1}, {"enabledLayerCul", 0}});
    EXPECT_EQ(Draw(), "w");
    AddMap({{"Master", 1}, {"CloseView", 40}});
    EXPECT_EQ(Draw(), "w");
    const auto last = AddMap({{"Master", 1}});
    EXPECT_EQ(Draw(), "k");
    engine::DestroyImmediate(last);
    EXPECT_EQ(Draw(), "w") << "as before it";
}

TEST_F(Stage, ALockedCameraStandsBehindItsTarget) {
    const engine::Handle<engine::Node> target = engine::Create<engine::Node>("target"),
                                       camera = engine::Create<engine::Node>("camera");
    target->GetTransform().SetPosition({5, 0, 5});
    auto* lock = camera->AddComponent<CameraLock>();
    lock->SetTarget(target);
    // Turned by 90 degrees the camera looks along x, so 4 behind a target at x = 5 is x = 1.
    lock->Dis = 4;
    lock->RotateY = 90;
    engine::Frame::Run();
    EXPECT_LT(engine::Distance(camera->GetTransform().Position(), engine::Vector3{1, 0, 5}), 0.001f);
    EXPECT_GT(camera->GetTransform().Forward().x, 0.9f);
    EXPECT_GT(camera->GetTransform().Forward().y, 0.1f);
    engine::DestroyImmediate(target);
    engine::DestroyImmediate(camera);
}

TEST_F(Stage, ALightShowsItsWayToTheGround) {
    const engine::Handle<engine::Material> shadow = Paint(engine::kClearPaint);
    engine::MeshRenderer* square = AddSquare({1, 5, 0}, nullptr);
    auto* light = square->GetNode().AddComponent<ShadowGizmo>();
    light->Setup(-0.5f);
    light->SetTargets({}, {shadow});
    light->SetShadowColor(engine::kBlue);
    light->Draw();
    EXPECT_EQ(light->GetTransform().Position(), (engine::Vector3{1, -0.5f, 0}));
    EXPECT_EQ(shadow->MainColor(), engine::kBlue);
    EXPECT_EQ(shadow->GetVector("_Dir"), (engine::Vector4{0, 1, 0, 0}));
    // The last point drawn is the origin, beside the light's way, and it stays dark.
    EXPECT_EQ(Draw({{1, 0.5f}, {0, 0}}).back(), 'k');
    EXPECT_GT(See(1, 0.5f).r, 100) << "the way";
}

}  // namespace
}  // namespace scene
