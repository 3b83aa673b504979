/*
 * Checks the camera's arithmetic and what cameras leave in the window or in textures. Tests on the
 * Stage build a scene, draw it and compare one letter for each point looked at, with k for black.
 * SetActive chooses the texture that See reads, and null brings it back to the window. Hooked,
 * OwnBuffers and Overlay sit beside a camera and step into its drawing: before culling, after the
 * picture, or as image steps that get the picture as source and hand it on to destination.
 */
#include "engine/render/Stage.h"

namespace engine {
namespace {

void ExpectNear(Vector3 a, Vector3 b) {
    EXPECT_LT(Distance(a, b), 0.01f) << a.x << ' ' << a.y << ' ' << a.z << " is not " << b.x << ' ' << b.y << ' '
                                     << b.z;
}

TEST_F(Stage, PointsGoToTheScreenAndBack) {
    for (bool flat : {true, false}) {
        camera->orthographic = flat;
        // At a depth of 10 a view of 90 degrees reaches 10 up and down, just like the orthographic
        // size, so one set of numbers serves both projections.
        camera->fieldOfView = 90;
        camera->orthographicSize = 10;
        camera->GetTransform().SetPosition({1, 2, 3});
        // Looks along +x: +z is on its left.
        camera->GetTransform().SetEulerAngles({0, 90, 0});
        ExpectNear(camera->WorldToScreenPoint({11, 2, 3}), {32, 16, 10});
        // 5 up and 5 to the right at 1.6 pixels per unit are 8 pixels each from the middle (32,
        // 16).
        ExpectNear(camera->WorldToScreenPoint({11, 7, -2}), {40, 24, 10});
        ExpectNear(camera->ScreenToWorldPoint({40, 24, 10}), {11, 7, -2});
        Ray ray = camera->ScreenPointToRay({40, 24, 0});
        // The origin need not be the same for both projections, so the test goes along the ray by
        // the point's distance from it.
        ExpectNear(ray.GetPoint((Vector3{11, 7, -2} - ray.origin).Magnitude()), {11, 7, -2});
        // Camera space looks along -z.
        ExpectNear(camera->WorldToCameraMatrix().MultiplyPoint({11, 7, -2}), {5, 5, -10});
        Vector4 back = camera->CameraToWorldMatrix().Column(2);
        ExpectNear({back.x, back.y, back.z}, {-1, 0, 0});
        for (const Plane& plane : camera->FrustumPlanes()) {
            // The normals point inward: a point in view has a positive distance to each plane.
            EXPECT_GT(plane.GetDistanceToPoint({20, 2, 3}), 0);
            EXPECT_NEAR(plane.normal.Magnitude(), 1, 0.001f);
        }
    }
    camera->rect = {0.5f, 0, 0.5f, 1};
    // The right half of the window runs from pixel 32 to 64, so its middle is 48, and 32 by 32
    // gives the aspect 1.
    ExpectNear(camera->ViewportToScreenPoint({0.5f, 0.5f, 1}), {48, 16, 1});
    EXPECT_EQ(camera->Aspect(), 1);
}

TEST_F(Stage, WhatIsRightAndInFrontIsDrawnThere) {
    AddSquare({1, 0, 5}, Paint(kSolidPaint, kRed));
    AddSquare({1, 0, 2}, Paint(kSolidPaint, kGreen));  // nearer
    AddSquare({-1, 0.5f, 0}, Paint(kSolidPaint, kBlue));
    EXPECT_EQ(Draw({{1, 0}, {-1, 0.6f}, {-1, -0.4f}, {0, 0}}), "gbkk");
    camera->GetTransform().SetPosition({0, 0, 10});
    camera->GetTransform().SetEulerAngles({0, 180, 0});  // from behind, where the squares have no front
    EXPECT_EQ(Draw({{1, 0}, {-1, 0}}), "kk");
}

TEST_F(Stage, SomeLayersAreSeenLessFar) {
    for (int layer : {26, 27})
        AddSquare({layer == 26 ? -1.0f : 1.0f, 0, 5}, Paint(kSolidPaint))->GetNode().layer = layer;
    const Vector2 left{-1, 0}, right{1, 0};
    EXPECT_EQ(Draw({left, right}), "ww");
    camera->layerCullDistances.resize(32);
    // The other entries are 0, which sets no limit: layer 26 still shows at 15.
    camera->layerCullDistances[27] = 14;  // they stand at 15
    EXPECT_EQ(Draw({left, right}), "wk");
    camera->GetTransform().SetPosition({0, 0, -8});
    EXPECT_EQ(Draw({left, right}), "ww");
}

TEST_F(Stage, CamerasDrawByDepthMaskAndRectangle) {
    AddSquare({-1, 0, 0}, Paint(kSolidPaint, kRed));
    AddSquare({1, 0, 0}, Paint(kSolidPaint, kGreen))->GetNode().layer = 5;
    camera->cullingMask = 1;
    Camera* second = Create<Node>("second")->AddComponent<Camera>();
    second->CopyFrom(*camera);
    second->cullingMask = 1 << 5;
    // It clears no colour, so the red that the first camera drew before it stays.
    second->clearFlags = ClearFlags::Depth;
    second->depth = 1;
    std::string seen;
    int step = Frame::AddStep(Phase::EndOfFrame, [&] { seen = Name(See(-1)) + Name(See(1)); });
    Frame::Run();
    EXPECT_EQ(seen, "rg");
    second->depth = -1;  // now the first one clears it away
    Frame::Run();
    EXPECT_EQ(seen, "rk");
    second->depth = 1;
    // The clear keeps to the rectangle, so red stays on the left. The second view is now centred
    // on pixel 48, where it sees x 0 beside the green square, hence blue.
    second->rect = {0.5f, 0, 0.5f, 1};
    second->clearFlags = ClearFlags::SolidColor;
    second->background = kBlue;
    Frame::Run();
    EXPECT_EQ(seen, "rb");
    Frame::RemoveStep(step);
    EXPECT_EQ(Camera::Main(), camera);
    camera->SetEnabled(false);
    // The second camera is still enabled but doesn't take over as the main one.
    EXPECT_EQ(Camera::Main(), nullptr);
}

TEST_F(Stage, ATextureTakesWhatACameraDraws) {
    AddSquare({-1, 0, 0}, Paint(kSolidPaint, kRed));
    AddSquare({-1, 0, 1}, Paint(kSolidPaint, kGreen));
    RenderTexture* target = nullptr;
    for (int depthBits : {0, 24}) {
        // The nearer red must win also when no depth bits are asked for. The last texture, with 24
        // bits, lends its depth further down.
        target = Create<RenderTexture>(64, 32, depthBits);
        camera->SetTargetTexture(target);
        camera->Render();
        RenderTexture::SetActive(target);
        EXPECT_EQ(Name(See(-1)) + Name(See(1)), "rk");
        RenderTexture::SetActive(nullptr);
    }

    // The picture of the first on a square of another.
    camera->SetTargetTexture(nullptr);
    Material* screen = Paint("tessark/other/after_image");
    screen->SetMainTexture(target);
    AddSquare({1, 0, -1}, screen);
    // The square shows the whole texture from x 0.5 to 1.5. So 0.7 is a fifth of the way across,
    // near pixel 13, which is red, and 1.3 falls near 51, which is black.
    EXPECT_EQ(Draw({{0.7f, 0}, {1.3f, 0}}), "rk");

    // Colour into one texture, hidden by what another one holds.
    RenderTexture* glow = Create<RenderTexture>(64, 32);
    AddSquare({-1, 0, 1}, Paint(kSolidPaint, kGreen))->GetNode().layer = 3;
    AddSquare({0, 0, 1}, Paint(kSolidPaint, kGreen))->GetNode().layer = 3;
    camera->SetTargetBuffers(glow, target);
    camera->cullingMask = 1 << 3;
    // Clearing would wipe the depth of the red square, which has to hide the green one behind it
    // at x -1.
    camera->clearFlags = ClearFlags::Nothing;
    camera->Render();
    RenderTexture::SetActive(glow);
    EXPECT_EQ(Name(See(-1)) + Name(See(0)), "kg");
}

// Writes down the order of its calls. As an image step it can draw with another camera, fail
// before the picture is passed on, or paint it; without a material the blit is a plain copy.
class Hooked : public Component, public CameraListener, public ImageEffect {
    ENGINE_TYPE(Hooked);

public:
    void OnPreCull() override { calls += 'c'; }
    void OnPostRender() override { calls += 'p'; }
    void OnRenderImage(RenderTexture* source, RenderTexture* destination) override {
        calls += 'i';
        if (inner) inner->Render();
        if (fails) throw Error("no picture");
        Graphics::Blit(source, destination, paint.Get());
    }
    std::string calls;
    Handle<Camera> inner;
    Handle<Material> paint;
    bool fails = false;
};
ENGINE_DEFINE(Hooked, Component, "Test.Hooked") {}

TEST_F(Stage, HooksSeeAndChangeThePicture) {
    AddSquare({0, 0, 0}, Paint(kSolidPaint, kRed));
    Hooked* first = camera->GetNode().AddComponent<Hooked>();
    Hooked* second = camera->GetNode().AddComponent<Hooked>();
    first->paint = Create<Material>(Shader::Find("tessark/imageeffect/screen_gray"));
    camera->Render();
    // Image steps run after OnPostRender.
    EXPECT_EQ(first->calls, "cpi");
    EXPECT_NEAR(See().g, 76, 2);  // 0.299 of 255
    first->SetEnabled(false);
    EXPECT_EQ(Draw(), "r");
    EXPECT_EQ(first->calls, "cpi");

    // Another camera draws in the middle of it, into a texture of its own.
    Camera* inner = Create<Node>("inner")->AddComponent<Camera>();
    // Disabled, it draws when the step asks for it and not as a camera of the frame.
    inner->SetEnabled(false);
    inner->CopyFrom(*camera);
    inner->SetTargetTexture(Create<RenderTexture>(16, 16, 24));
    inner->background = kBlue;
    second->inner = inner;
    EXPECT_EQ(Draw({{0, 0}, {1, 0}}), "rk");
    second->fails = true;
    // The throw comes before the blit, yet the picture stays and the error reaches the log.
    EXPECT_EQ(Draw({{0, 0}, {1, 0}}), "rk");
    EXPECT_NE(logged.find("no picture"), std::string::npos);

    // What was there stays behind a camera that clears nothing.
    camera->clearFlags = ClearFlags::Nothing;
    second->fails = false;
    AddSquare({1, 0, 0}, Paint(kSolidPaint, kGreen));
    // With no layer seen, the red must come from the frame before, and the new green must not
    // appear.
    camera->cullingMask = 0;
    EXPECT_EQ(Draw({{0, 0}, {1, 0}}), "rk");
}

/// Lets its camera draw into buffers of its own, and shows them.
class OwnBuffers : public Component, public CameraListener {
    ENGINE_TYPE(OwnBuffers);

public:
    // The targets have to be set before the camera draws. It then leaves the window alone, which
    // gets its copy from the blit to null in OnPostRender.
    void OnPreCull() override { GetNode().GetComponent<Camera>()->SetTargetBuffers(color, depth); }
    void OnPostRender() override { Graphics::Blit(color.Get(), nullptr); }
    Handle<RenderTexture> color = Create<RenderTexture>(64, 32);
    Handle<RenderTexture> depth = Create<RenderTexture>(64, 32, 24, RenderTextureFormat::Depth);
};
ENGINE_DEFINE(OwnBuffers, Component, "Test.OwnBuffers") {}

TEST_F(Stage, ImageStepsFollowBuffersOfTheCamerasOwn) {
    MeshRenderer* square = AddSquare({0, 0, 0}, Paint(kSolidPaint, kRed));
    OwnBuffers* buffers = camera->GetNode().AddComponent<OwnBuffers>();
    EXPECT_EQ(Draw({{0, 0}, {1, 0}}), "rk");
    Hooked* grey = camera->GetNode().AddComponent<Hooked>();
    grey->paint = Create<Material>(Shader::Find("tessark/imageeffect/screen_gray"));
    camera->Render();
    EXPECT_NEAR(See().g, 76, 2);  // ended in the window
    // The grey went to the window; the camera's own buffer keeps the red.
    RenderTexture::SetActive(buffers->color.Get());
    EXPECT_EQ(Name(See()), "r");
    RenderTexture::SetActive(nullptr);

    // A capture takes the same, and the next picture moves again.
    RenderTexture* capture = Create<RenderTexture>(64, 32);
    square->GetTransform().SetPosition({1, 0, 0});
    camera->RenderTo(*capture);
    EXPECT_NEAR(See().g, 76, 2);  // the window is as it was
    RenderTexture::SetActive(capture);
    EXPECT_NEAR(See(1).g, 76, 2);
    EXPECT_EQ(Name(See()), "k");
    RenderTexture::SetActive(nullptr);
    EXPECT_EQ(camera->TargetTexture(), buffers->color.Get());
    camera->Render();
    EXPECT_EQ(Name(See()), "k");

    // Without such buffers too.
    DestroyImmediate(buffers);
    camera->SetTargetTexture(nullptr);
    grey->SetEnabled(false);
    camera->RenderTo(*capture);
    EXPECT_EQ(camera->TargetTexture(), nullptr);
    RenderTexture::SetActive(capture);
    EXPECT_EQ(Name(See(1)), "r");
    RenderTexture::SetActive(nullptr);
}

/// Draws what another camera sees against the depth of the picture, into a texture of its own.
class Overlay : public Component, public ImageEffect {
    ENGINE_TYPE(Overlay);

public:
    void OnRenderImage(RenderTexture* source, RenderTexture* destination) override {
        // Colour goes to seen, while the source's depth decides what is hidden. The source must
        // therefore carry the scene's depth even when an earlier step has blitted it.
        camera->SetTargetBuffers(Handle<RenderTexture>(seen), Handle<RenderTexture>(source));
        camera->Render();
        Graphics::Blit(depth ? Shader::Globals().GetTexture("_CameraDepthTexture") : source, destination);
    }
    Camera* camera = nullptr;
    RenderTexture* seen = nullptr;
    bool depth = false;
};
ENGINE_DEFINE(Overlay, Component, "Test.Overlay") {}

TEST_F(Stage, EveryImageStepKnowsTheScenesDepth) {
    AddSquare({-1, 0, 0}, Paint(kSolidPaint, kRed));
    Material* glowing = Paint("tessark/3d/normal/glow", kGreen);
    AddSquare({-1, 0, 1}, glowing);
    AddSquare({1, 0, 1}, glowing);
    Camera* inner = Create<Node>("inner")->AddComponent<Camera>();
    inner->CopyFrom(*camera);
    inner->SetEnabled(false);
    inner->clearFlags = ClearFlags::Nothing;
    inner->SetReplacementShader(Shader::Find("Hidden/tessark/3d/normal/glow_sample"), "RenderType");
    for (int step = 0; step < 2; ++step) {  // also the second one
        Overlay* overlay = camera->GetNode().AddComponent<Overlay>();
        overlay->camera = inner;
        overlay->seen = Create<RenderTexture>(64, 32);
        camera->Render();
        RenderTexture::SetActive(overlay->seen);
        // At -1 the red square in front hides the glow, at 1 nothing does, and at 0 there is none.
        EXPECT_EQ(Name(See(-1)) + Name(See(1)) + Name(See(0)), "kgk") << step;
        RenderTexture::SetActive(nullptr);
        // Set after the render above, this takes effect in the last one: the first step passes the
        // picture on and the second shows the depth.
        overlay->depth = step == 1;
    }
    camera->nearClipPlane = 5;
    camera->farClipPlane = 15;
    camera->Render();
    // The red square is 10 from the camera and the green one 11. Between the planes that is (10 -
    // 5) / 10 = 0.5 and (11 - 5) / 10 = 0.6, and 0.6 * 255 = 153. Where nothing stands the depth
    // is 1.
    EXPECT_NEAR(See(-1).r, 128, 2);  // halfway
    EXPECT_NEAR(See(1).r, 153, 2);
    EXPECT_EQ(See(0).r, 255);
}

TEST_F(Stage, LinesShowForOneFrameAndRenderersKnowThatTheyWereSeen) {
    MeshRenderer* square = AddSquare({-1, 0, 0}, Paint(kSolidPaint, kRed));
    MeshRenderer* beside = AddSquare({9, 0, 0}, Paint(kSolidPaint, kRed));
    EXPECT_FALSE(square->IsVisible());
    std::string seen;
    int step = Frame::AddStep(Phase::EndOfFrame, [&] { seen = Name(See(-1)) + Name(See(1)); });
    // Though behind the square, at z 5, the line shows over it. Its height of 0.03 is half a
    // pixel, which falls in the row that is read.
    Graphics::DrawLine({-2, 0.03f, 5}, {2, 0.03f, 5}, kGreen);
    Frame::Run();
    EXPECT_EQ(seen, "gg");
    EXPECT_TRUE(square->IsVisible());
    EXPECT_FALSE(beside->IsVisible());
    square->GetNode().layer = 3;
    camera->cullingMask = 1;
    // The line was asked for once, so this frame has none, and the mask hides the square.
    Frame::Run();
    EXPECT_EQ(seen, "kk");
    Frame::Run();
    EXPECT_FALSE(square->IsVisible());
    Frame::RemoveStep(step);
}

TEST(Camera, WorksWithoutAWindow) {
    Camera* camera = Create<Node>()->AddComponent<Camera>();
    // Without a window the camera reckons with a picture 1280 wide in the shape 16:9, so what is
    // straight ahead lies at x 640.
    EXPECT_NEAR(camera->Aspect(), 16 / 9.0f, 0.01f);
    EXPECT_EQ(camera->WorldToScreenPoint(kForward * 5).x, 640);
    Graphics::Start();
    // These calls must return without a window too, and the capture is then opaque black.
    Graphics::DrawMesh(SharedPrimitive(Primitive::Cube), {}, Create<Material>());
    Frame::Run();
    Graphics::Blit(nullptr, nullptr);
    EXPECT_EQ(Graphics::Capture()->GetPixel(0, 0), Color32(0, 0, 0, 255));
    Graphics::Stop();
    Frame::Clear();
}

}  // namespace
}  // namespace engine
