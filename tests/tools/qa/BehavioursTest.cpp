/*
 * Tests two helpers that run as components in a scene: one that starts an engine for itself, and a
 * controller that zooms and turns the main camera by input. Both act only as frames run, so the
 * tests run frames by hand after each change before they look at the result. Nodes and singletons
 * are shared by the process, which is why each test clears them at its end.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/config/GameConfig.h"
#include "core/parallel/Waiting.h"
#include "engine/host/Host.h"
#include "engine/host/Input.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "object/registry/DisplayObjectService.h"
#include "render/camera/RenderSystemManager.h"
#include "tools/qa/DisplayCameraController.h"
#include "tools/qa/EngineStarters.h"

namespace tools {
namespace {

TEST(EngineStarter, StartsOneEngineAndEndsItWithItself) {
    core::LogLines log;
    auto* scene = engine::Create<engine::Node>("skills");
    auto* first = scene->AddComponent<EffectElementRunInGameMode>();
    for (int i = 0; i < 3; ++i) engine::Frame::Run();
    ASSERT_TRUE(first->GetEngine());
    EXPECT_TRUE(object::DisplayObjectService::Instance);
    // Empties the log, so that the message found below must come from the second starter.
    log.Take();
    auto* second = engine::Create<engine::Node>("figures")->AddComponent<Release>();
    engine::Frame::Run();
    // The second starter finds the first one's engine running, so it reports this and stays
    // without one.
    EXPECT_FALSE(second->GetEngine());
    EXPECT_THAT(log.Take(), testing::Contains("figures can't start a second engine beside the client's"));
    engine::DestroyImmediate(scene);
    // The service is looked at only after another frame has run, by which time the engine must
    // have ended with its starter.
    engine::Frame::Run();
    EXPECT_FALSE(object::DisplayObjectService::Instance);
    engine::Frame::Clear();
}

TEST(DisplayCamera, ZoomsWithinBoundsAndTurnsWhileTheLeftButtonIsDown) {
    using engine::InputEvent;
    engine::Host::Start();
    render::RenderSystemManager cameras;
    cameras.InitSingleton();
    engine::Camera& camera = *cameras.GetMainCamera();
    camera.orthographic = false;
    camera.fieldOfView = 60;
    engine::Create<engine::Node>("controller")->AddComponent<DisplayCameraController>();
    const auto play = [](InputEvent::Kind kind, int code, engine::Vector2 position) {
        engine::Input::Play({kind, code, position});
        engine::Frame::Run();
        engine::Frame::Run();
    };
    engine::Frame::Run();
    // One notch of -1 widens the view from 60 to 62 degrees, so a notch is worth 2. The huge
    // values then run into the bounds, 120 and 1.
    const std::pair<float, float> turns[] = {{-1, 62}, {-1000, 120}, {1000, 1}};
    for (const auto& [notches, expected] : turns) {
        play(InputEvent::Wheel, 0, {0, notches});
        EXPECT_FLOAT_EQ(camera.fieldOfView, expected);
    }

    const auto place = [&] { return camera.GetTransform().Position(); };
    constexpr int kLeft = engine::Key::Mouse0, kRight = kLeft + 1;
    const engine::Vector3 start = place();
    // Moving before any button was pressed must not turn the camera.
    play(InputEvent::MouseMove, 0, {100, 100});
    EXPECT_EQ(place(), start);
    // Pressing the right button starts the turning and releasing it changes nothing. Only after
    // the left button's release does the camera stay where it is.
    play(InputEvent::KeyDown, kRight, {});
    play(InputEvent::KeyUp, kRight, {});
    play(InputEvent::MouseMove, 0, {200, 100});
    EXPECT_NE(place(), start) << "the right button's release doesn't end it";
    // Turning moves the camera on a sphere: its distance from the point (0, 1, 0) stays 5.
    EXPECT_NEAR((place() - engine::Vector3{0, 1, 0}).Magnitude(), 5, 0.001);
    play(InputEvent::KeyDown, kLeft, {});
    play(InputEvent::KeyUp, kLeft, {});
    const engine::Vector3 end = place();
    play(InputEvent::MouseMove, 0, {300, 300});
    EXPECT_EQ(place(), end);
    // The manager is a local object, so it must be withdrawn as the singleton before the test's
    // end destroys it.
    cameras.UnInitSingleton();
    engine::Frame::Clear();
    engine::Host::Stop();
}

}  // namespace
}  // namespace tools
