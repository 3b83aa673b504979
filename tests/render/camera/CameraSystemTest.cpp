/*
 * Checks RenderSystemManager and the pipelines it holds for the worlds: where the main camera
 * stands, how it glides, shakes and draws, and what counts as visible. Placement is computed from
 * a target, a bias and the static ScreenConfig; blends advance through SingletonUpdate, and shakes
 * through SeekShake on a pipeline. Results are read from the camera's transform, from drawn pixels
 * or from recorded calls. The fixture starts the system before each test and ends it afterwards,
 * and pipelines for worlds besides the main one are opened by the tests that need them.
 */
#include <gmock/gmock.h>

#include "core/config/ScreenConfig.h"
#include "core/enums/TableTypes.h"
#include "core/log/Errors.h"
#include "core/parallel/Waiting.h"
#include "core/questions/SceneProxy.h"
#include "data/table/CsvTableRegistry.h"
#include "data/table/ShaderIndexTable.h"
#include "engine/render/Stage.h"
#include "render/camera/LightSparkHelper.h"
#include "render/camera/RenderSystemManager.h"
#include "render/camera/ViewTests.h"
#include "render/graph/GraphManager.h"
#include "render/graph/RenderPass.h"

namespace render {
namespace {

using core::ScreenConfig;
using core::WorldType;
using engine::Camera, engine::kSolidPaint;
using engine::Node;
using engine::Vector3;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

MATCHER_P(Near, point, "") {
    return Distance(arg, point) < 1e-4f;
}

class CameraSystemTest : public engine::Stage {
protected:
    CameraSystemTest() {
        // The camera of Stage is switched off, so that the system's main camera is the one in use.
        // Some tests still use it as a plain orthographic view.
        camera->SetEnabled(false);
        system.InitSingleton();
        system.OnEngineInitedAndProLoadResLoaded();
        main = system.GetMainCamera();
    }
    // ScreenConfig and RenderOpen are static. Tests change them directly or through the system, so
    // the usual values are put back here.
    ~CameraSystemTest() override {
        system.UnInitSingleton();
        ScreenConfig::CameraDepth = 15;
        ScreenConfig::CameraAngle = 45;
        RenderSystemManager::RenderOpen = true;
    }
    Vector3 Place() const { return main->GetTransform().Position(); }

    RenderSystemManager system;
    engine::Handle<Camera> main;
};

TEST_F(CameraSystemTest, TheCameraLooksAtItsTargetFromTheSetDistance) {
    ScreenConfig::CameraDepth = 10;
    ScreenConfig::CameraAngle = 0;
    // The bias is set twice to show that it replaces the old value: the height below is 2, not 4.
    system.SetLookAtHeightBias(2);
    system.SetLookAtHeightBias(2);
    system.SetLookAtTarget({5, 0, 5});
    int placed = 0;
    system.SetCameraUpdatedCallback([&] { ++placed; });
    system.UpdateCameraPlacement();
    // With angle 0 the camera stands level behind its target: z is 5 - 10 = -5, and the bias lifts
    // it to 2.
    EXPECT_THAT(Place(), Near(Vector3{5, 2, -5}));
    EXPECT_THAT(main->GetTransform().Forward(), Near(engine::kForward));
    EXPECT_THAT(system.FocusPosOffset(), Near(Vector3{5, 2, 5}));
    EXPECT_EQ(placed, 1);
    // The offset moves the point looked at to (15, 2, 5). Seen from (5, 2, -5) that lies halfway
    // between +x and +z, so Forward().x becomes about 0.71 while the place stays.
    system.SetLookAtOffset({10, 0, 0});
    system.UpdateCameraPlacement();
    EXPECT_THAT(Place(), Near(Vector3{5, 2, -5})) << "it only turns";
    EXPECT_GT(main->GetTransform().Forward().x, 0.5f);
}

TEST_F(CameraSystemTest, TheCameraGlidesToAnotherView) {
    ScreenConfig::CameraDepth = 10;
    // The way is 4 units at speed 2 and takes two seconds. After one second the values are
    // halfway: depth (10 + 20) / 2 = 15 and bias 2. The second update goes past the end and must
    // stop at the target angle.
    system.BlendToView({.position = {4, 0, 0}, .distance = 20, .angle = 30, .speed = 2});
    system.SingletonUpdate(0, 1);
    EXPECT_FLOAT_EQ(ScreenConfig::CameraDepth, 15);
    EXPECT_EQ(system.GetCameraBias().x, 2);
    system.SingletonUpdate(0, 1.5f);
    EXPECT_EQ(ScreenConfig::CameraAngle, 30);
    // The bias is already at 4, so there is neither a way nor a speed to compute a duration from.
    // The new values have to be applied without dividing one by the other.
    system.BlendToView({.position = {4, 0, 0}, .distance = 7, .angle = 45, .speed = 0});
    EXPECT_EQ(ScreenConfig::CameraDepth, 7) << "no way to go, so at once";
    system.TweenOrthographicSize(3, 0);
    // A tween without duration is finished by the next update, even if no time has passed.
    system.SingletonUpdate(0, 0);
    EXPECT_EQ(main->orthographicSize, 3);
    ScreenConfig::Orthographic = true;
    system.ApplyCameraConfig();
    EXPECT_EQ(main->orthographicSize, 3) << "whoever changes the view else";
    // The fixture's destructor does not cover this flag, so the test puts it back itself.
    ScreenConfig::Orthographic = false;
}

TEST_F(CameraSystemTest, AClosedSceneIsNotDrawn) {
    Node& wall = AddSquare({0, 0, 0}, Paint(kSolidPaint, {1, 0, 0, 1}))->GetNode();
    // Large enough to fill the view, so the pixel in the middle is red whenever the scene is
    // drawn.
    wall.GetTransform().SetLocalScale({50, 50, 1});
    main->GetTransform().SetPosition({0, 0, -10});
    // The comma runs the drawing first and then returns the name of the colour found in the
    // picture.
    auto look = [&] { return main->Render(), Name(See()); };
    EXPECT_EQ(look(), "r");
    system.CloseRender();
    EXPECT_EQ(look(), "k");
    system.OpenRender();
    EXPECT_EQ(look(), "r");
    // Rendering is open again at this point, so the black picture comes from the culling mask,
    // which leaves out the wall's layer.
    system.SetMinimalCullingMask();
    EXPECT_EQ(look(), "k");
}

TEST_F(CameraSystemTest, ACaptureLeavesTheCameraAsItWas) {
    AddSquare({0, 0, 0}, Paint(kSolidPaint, {0, 1, 0, 1}))->GetTransform().SetLocalScale({50, 50, 1});
    main->GetTransform().SetPosition({0, 0, -10});
    auto* target = engine::Create<engine::RenderTexture>(64, 32, 24);
    // The camera has a target of its own before the capture. This lets the test see that the
    // target is put back and that the captured texture takes over its width.
    main->SetTargetTexture(target);
    engine::RenderTexture* captured = system.CaptureWorld(WorldType::eTrueWorld);
    EXPECT_EQ(main->TargetTexture(), target);
    // See reads from the active texture, so the capture must be made active before its colour can
    // be checked.
    engine::RenderTexture::SetActive(captured);
    EXPECT_EQ(Name(See()), "g");
    EXPECT_EQ(captured->Width(), 64);
    engine::RenderTexture::SetActive(nullptr);
    main->SetTargetTexture(nullptr);
    core::LogLines log;
    // No camera exists for the cut scene world, so the result is null and the reason goes to the
    // log.
    EXPECT_FALSE(system.CaptureWorld(WorldType::eCutSceneWorld));
    EXPECT_THAT(log.Take(), Contains(HasSubstr("找不到目标cameraWorld")));
}

TEST_F(CameraSystemTest, ABlurSpreadsOverTheTexture) {
    data::CsvTableRegistry tables;
    auto table = std::make_shared<data::ShaderIndexTable>();
    table->AddRecord({"tessark/imageeffect/blur", 12026, 0, ""});
    // The table must be in place before BuildShaderMaps below, which relies on it to find the blur
    // shader.
    tables.SetHolder(static_cast<int>(core::CsvKind::eShaderIndex), table);
    GraphManager graph;
    graph.BuildShaderMaps();

    auto* texture = engine::Create<engine::RenderTexture>(64, 32);
    // Two pixels, black on the left and white on the right, are stretched over 64 columns. Point
    // filtering keeps the edge between them hard; a smooth filter would already look like a blur.
    auto paint = [&] {
        engine::Texture2D* halves = Filled({0, 0, 0, 255}, 2, 1);
        halves->SetPixel(1, 0, {255, 255, 255, 255});
        halves->Apply();
        halves->filterMode = engine::FilterMode::Point;
        engine::Graphics::Blit(halves, texture);
        engine::RenderTexture::SetActive(texture);
    };
    /// How far the white half reaches into the black one, in pixels.
    auto reach = [] {
        // The view is 4 units wide for 64 columns, so one column is 1/16 of a unit. Counting goes
        // left from the middle until red has fallen to 2 or less, which ignores faint remains.
        int pixels = 0;
        while (See(-(pixels + 1) / 16.0f).r > 2) ++pixels;
        return pixels;
    };
    paint();
    system.BlurTexture(*texture, 0);
    EXPECT_EQ(reach(), 0);
    system.BlurTexture(*texture, 1);
    const int once = reach();
    EXPECT_GT(once, 0);
    // This blur works on the texture that was blurred before, so the reach has to grow.
    system.BlurTexture(*texture, 4);
    EXPECT_GT(reach(), once);
    // The edge is painted afresh, because the next result is compared with a single blur of a
    // clean picture.
    paint();
    core::LogLines log;
    system.BlurTexture(*texture, 6);
    // A count above the limit of 5 is not cut down to 5: the texture is blurred as by a count of
    // 1, and the log names the limit.
    EXPECT_EQ(reach(), once);
    EXPECT_THAT(log.Take(), Contains(HasSubstr("模糊次数kq上限为5次")));
    engine::RenderTexture::SetActive(nullptr);
}

TEST_F(CameraSystemTest, OtherWorldsAreOptional) {
    // A world that may have a camera but has none gives null, whereas the number behind the last
    // world is an error and throws.
    EXPECT_EQ(system.GetWorldCamera(WorldType::eCutSceneWorld), nullptr);
    EXPECT_THROW(system.GetPipeline(WorldType::eMaxWorld), core::OutOfRangeError);
    const auto pipeline = CameraPipeline::Open<CameraPipeline>(WorldType::eCutSceneWorld);
    system.SetPipeline(pipeline);
    EXPECT_EQ(system.GetWorldCamera(WorldType::eCutSceneWorld)->cullingMask, 0x20110);
    // A far plane in front of the near one would leave no space to draw, so 0.05 is raised to the
    // near distance plus 1.
    pipeline->SetFarClip(0.05f);
    EXPECT_FLOAT_EQ(pipeline->GetFarClip(), pipeline->GetCamera()->nearClipPlane + 1);
    pipeline->Destroy();
    // Destroying the pipeline is followed by taking it out of the system, after which the world
    // counts as empty again.
    system.RemovePipeline(*pipeline);
    EXPECT_FALSE(system.GetPipeline(WorldType::eCutSceneWorld));
    EXPECT_THROW(CameraPipeline::Open<CameraPipeline>(WorldType::eUIWorld3D), core::OutOfRangeError);
    // The fixture's destructor ends the system once more, so ending it twice has to be possible.
    system.UnInitSingleton();
    EXPECT_FALSE(system.GetMainCamera()) << "services that end later may still ask";
    EXPECT_TRUE(MainCameraFrustum::TestBox({0, 0, -1e6f}, {1, 1, 1})) << "without a camera, all is in view";
}

// ---- Shaking ----

TEST_F(CameraSystemTest, AShakenCameraComesToRestWhereItWas) {
    const auto pipeline = system.GetPipeline(WorldType::eTrueWorld);
    main->GetTransform().SetPosition({1, 2, 3});
    pipeline->StartShake({.duration = 1, .decayX = 0.1f});
    // In manual mode the shake advances through SeekShake, which lets the test choose its moments:
    // 0.33 is in the middle of it, 1.1 is past the duration of 1.
    pipeline->SetShakeManual();
    pipeline->SeekShake(0.33f);
    // Compared before the end, because a shake that never moved the camera would also pass the
    // check for coming to rest.
    EXPECT_NE(Place(), (Vector3{1, 2, 3}));
    EXPECT_NE(system.GetShakeOffset(), Vector3());
    pipeline->SeekShake(0.5f);
    EXPECT_TRUE(pipeline->IsShaking());
    pipeline->SeekShake(1.1f);
    EXPECT_FALSE(pipeline->IsShaking());
    EXPECT_THAT(Place(), Near(Vector3{1, 2, 3}));
    EXPECT_EQ(system.GetShakeOffset(), Vector3());

    const int older = pipeline->StartShake({.duration = 1}), newer = pipeline->StartShake({.duration = 1});
    // StartShake returns an id, and stopping the older shake must leave the newer one running.
    // Whoever ends an outdated shake thereby cannot cut off its successor.
    pipeline->StopShake(older);
    EXPECT_TRUE(pipeline->IsShaking()) << "the end of one is none of the other's business";
    pipeline->StopShake(newer);
    EXPECT_FALSE(pipeline->IsShaking());

    const auto cutScene = CameraPipeline::Open<CameraPipeline>(WorldType::eCutSceneWorld);
    cutScene->StartShake({.duration = 1});
    cutScene->SeekShake(0.33f);
    // The camera is destroyed before its pipeline on purpose. Destroy can no longer put a camera
    // back, but it still has to clear the offset that the system reports.
    engine::DestroyImmediate(cutScene->GetCameraObject());
    cutScene->Destroy();
    EXPECT_EQ(system.GetShakeOffset(), Vector3()) << "also where its camera ended first";
}

TEST_F(CameraSystemTest, ItAlsoRestsWhereNobodyPlacesTheCameraAnyMore) {
    const auto pipeline = system.GetPipeline(WorldType::eTrueWorld);
    const engine::Transform& camera = main->GetTransform();
    system.SetLookAtTarget({});
    // With directOffset the shake moves the direction of the view, without it the place. Both have
    // to be undone by StopShake.
    for (bool isView : {true, false}) {
        system.UpdateCameraPlacement();
        const Vector3 place = camera.Position(), view = camera.Forward();
        pipeline->StartShake({.directOffset = isView, .duration = 1});
        pipeline->SeekShake(0.33f);
        // Placing the camera during a shake must keep the shake and must not take the shaken pose
        // for the resting one.
        system.UpdateCameraPlacement();
        EXPECT_NE(isView ? camera.Forward() : camera.Position(), isView ? view : place);
        // No placement follows, so the values checked next have to be restored by the stop itself.
        pipeline->StopShake();
        EXPECT_THAT(camera.Position(), Near(place));
        EXPECT_THAT(camera.Forward(), Near(view));
    }
}

TEST_F(CameraSystemTest, AShakeOfTheViewReachesTheScene) {
    struct Scene : core::NoScene {
        void SetCameraShakeOffset(float x, float, float) override { offset = x; }
        float offset = 0;
    } scene;
    // Offers the scene to whoever asks for a SceneProxy, for as long as this object lives.
    core::Provided<core::SceneProxy> provided(scene);
    const auto pipeline = system.GetPipeline(WorldType::eTrueWorld);
    pipeline->StartShake({.directOffset = true}, 2);
    pipeline->SetShakeManual();
    pipeline->SeekShake(0.1f);
    EXPECT_NE(scene.offset, 0);
    // Scene and camera must get the same offset, or the two would drift apart while the view
    // shakes.
    EXPECT_EQ(system.GetLookAtOffset().x, scene.offset);
    pipeline->StopShake();
    // Stopping has to send a final zero, because the scene keeps the last offset it was given.
    EXPECT_EQ(scene.offset, 0);
}

// ---- What cameras see ----

TEST_F(CameraSystemTest, WhatLiesOutsideOfTheViewIsFound) {
    // At 90 degrees the view is as high above its middle as it is far away: at distance 50 it ends
    // at height 50. That puts 60 outside and 50.5 on the border.
    main->GetTransform().SetPosition({});
    main->fieldOfView = 90;
    main->nearClipPlane = 1;
    main->farClipPlane = 100;
    // The planes are stored, so a change to the camera has no effect on the tests below until they
    // are computed again.
    MainCameraFrustum::Recompute();
    struct {
        Vector3 center;
        // A box counts as soon as a part of it is in view, while the ball has to be inside
        // completely. Rows that cross a border, such as 0.5 before the near plane at 1, therefore
        // differ.
        bool box, ball;
    } const cases[] = {{{0, 0, 50}, true, true},    {{0, 0, -2}, false, false},    {{0, 0, 0.5f}, true, false},
                       {{0, 60, 50}, false, false}, {{0, 50.5f, 50}, true, false}, {{0, 0, 102}, false, false}};
    for (const auto& row : cases) {
        EXPECT_EQ(MainCameraFrustum::TestBox(row.center, engine::kOne), row.box) << row.center.y << " " << row.center.z;
        EXPECT_EQ(MainCameraFrustum::TestSphereInside(row.center, engine::kOne), row.ball) << row.center.z;
    }

    // The visible part runs from 8 to 12 in x and from -1 to 1 in y. A circle of radius 1 at 12.5
    // begins at 11.5 and crosses the border; at 13.5 it begins at 12.5 and misses it.
    camera->GetTransform().SetPosition({10, 0, -10});  // it shows 4 by 2
    using enum ViewTestResult;
    EXPECT_EQ(OrthoViewTest::TestPoint(*camera, 11.9f, 0.9f), Full);
    EXPECT_EQ(OrthoViewTest::TestRect(*camera, {10, 0}, {2, 1}), Full);
    EXPECT_EQ(OrthoViewTest::TestRect(*camera, {13, 0}, {1, 1}), None);
    EXPECT_EQ(OrthoViewTest::TestRect(*camera, {12, 0}, {1, 1}), Intersect);
    EXPECT_EQ(OrthoViewTest::TestCircle(*camera, {10, 0}, 0), Full);
    EXPECT_EQ(OrthoViewTest::TestCircle(*camera, {12.5f, 0}, 1), Intersect);
    EXPECT_EQ(OrthoViewTest::TestCircle(*camera, {13.5f, 0}, 1), None);
    EXPECT_EQ(ToViewTestResult(2), Full);
    // A number without a matching result is treated as not visible.
    EXPECT_EQ(ToViewTestResult(7), None);
}

TEST_F(CameraSystemTest, PassesGetWhatTheirContextChose) {
    // Static, because the methods of the local classes below could not use an ordinary local
    // variable.
    static std::vector<std::string> s_calls;
    struct Context : CullContext {
        Context() : CullContext(nullptr, "") {}
        void Collect(Node& root, std::vector<Node*>&) override { s_calls.push_back("collect " + root.name); }
        void Clear() override { s_calls.push_back("forget"); }
    };
    struct Pass : RenderPass {
        Pass() : RenderPass("") {}
        bool OpenCull() const override { return true; }
        void Prepare(CullContext&) override { s_calls.push_back("prepare"); }
    };
    const std::shared_ptr<CameraPipeline> pipeline = system.GetPipeline(WorldType::eTrueWorld);
    // The first pass comes without a context and the second with one. A single "prepare" is
    // expected, so a pass without context is skipped even though its OpenCull returns true.
    pipeline->AddDrawQueue(std::make_shared<Pass>());
    pipeline->AddDrawQueue(std::make_shared<Pass>(), std::make_shared<Context>());
    system.PrepareRender();
    // The order matters: nodes are collected before the pass uses them and forgotten after it, so
    // none are carried into the next frame.
    EXPECT_THAT(s_calls, ElementsAre("collect trueworld", "prepare", "forget"));
    // The plain Pass does not override what adding a node requires, so the base class throws.
    // Removing from a world without a pipeline is harmless and returns false.
    EXPECT_THROW(system.AddToWorldQueue(WorldType::eTrueWorld, 0, main->GetNode()), core::AbstractMethodError);
    EXPECT_FALSE(system.RemoveFromWorldQueue(WorldType::eCutSceneWorld, 0, main->GetNode()));
}

TEST_F(CameraSystemTest, MaterialsHearWhereTheirLightStands) {
    engine::Material* material = Paint(kSolidPaint);
    auto* spark = AddSquare({1, 0, 0}, material)->GetNode().AddComponent<LightSparkHelper>();
    spark->LightObj = engine::Create<Node>();
    spark->LightObj->GetTransform().SetPosition({1, 5, 0});
    // With UseFront off the direction is measured from the object to the light: (1, 5, 0) - (1, 0,
    // 0) = (0, 5, 0). It keeps its length of 5 and gets 1 as fourth component.
    spark->UseFront = false;
    engine::Frame::Run();
    EXPECT_EQ(material->GetVector("_LightDir"), (engine::Vector4{0, 5, 0, 1}));
}

}  // namespace
}  // namespace render
