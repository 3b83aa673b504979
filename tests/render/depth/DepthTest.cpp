/*
 * Draws small scenes of coloured squares through the stage's camera with a picture effect on it,
 * then reads colours back at chosen places. See gives the colour at one place, and Draw one letter
 * for each place, k being black. Afterwards the effect is switched off or destroyed, and the plain
 * picture or the earlier state of the engine has to come back. The fog test also hands its effect
 * the map data through a small MapAreas of its own.
 */
#include "core/enums/WorldTypes.h"
#include "engine/render/Stage.h"
#include "render/depth/CustomDepthTexture.h"
#include "render/depth/DepthDistortion.h"
#include "render/depth/Glow.h"
#include "render/depth/MapMask.h"

namespace render {
namespace {

using engine::Color32;
using engine::RenderTexture;
using engine::Texture2D;

class DepthTest : public engine::Stage {
protected:
    template <class T>
    T* Add() {
        return camera->GetNode().AddComponent<T>();
    }
};

TEST_F(DepthTest, OnlyWhatGlowsGivesLightAndWallsHideIt) {
    AddSquare({-1, 0, 0}, Paint(engine::kSolidPaint, {0, 0, 1, 1}));
    AddSquare({-1, 0, 1}, Paint("tessark/3d/normal/glow", engine::kRed));
    AddSquare({0, 0, 1}, Paint(engine::kSolidPaint, engine::kWhite));
    engine::MeshRenderer* lamp = AddSquare({1, 0, 1}, Paint("tessark/3d/normal/glow", engine::kGreen));
    // Counted before Glow is added, so the same number after its destruction shows that no helper
    // node is left behind.
    const std::size_t objects = engine::FindObjects<engine::Node>().size();
    Glow* glow = Add<Glow>();
    glow->threshold = 0;
    glow->exposure = 1;
    camera->Render();
    EXPECT_GT(See(1.8f).g, 20);  // beside the lamp
    EXPECT_EQ(See(-1.8f).r, 0);  // the other one stands behind a wall
    EXPECT_EQ(See(-1.8f).b, 0);
    EXPECT_EQ(Name(See(-1)), "b");

    // With the picture's own light, the white square gives some, too.
    glow->SetEnable(false);
    camera->Render();
    EXPECT_EQ(See(1.8f).g, 0);
    DestroyImmediate(glow);
    EXPECT_EQ(engine::FindObjects<engine::Node>().size(), objects);
    // Without the lamp, green at 0.8 can come from the white square alone, as the blue and red
    // ones have none to give.
    engine::DestroyImmediate(&lamp->GetNode());
    Bloom* bloom = Add<Bloom>();
    bloom->exposure = 1;
    camera->Render();
    EXPECT_GT(See(0.8f).g, 20);
}

TEST_F(DepthTest, HazeShiftsWhatLiesBehindIt) {
    camera->cullingMask = 1;
    AddSquare({-1, 0, 2}, Paint(engine::kSolidPaint, engine::kRed));
    AddSquare({1, 0, 2}, Paint(engine::kSolidPaint, engine::kRed));
    AddSquare({1, 0, 0}, Paint(engine::kSolidPaint, engine::kGreen));
    engine::MeshRenderer* haze = AddSquare({0, 0, 1}, Paint(engine::kSolidPaint, {1, 0.5f, 0, 1}));
    // The culling mask of 1 admits layer 0, so the camera itself leaves the haze out and the first
    // Draw sees black at 0.
    haze->GetNode().layer = static_cast<int>(core::LayerId::eCL_PreCameraWorld);
    haze->GetTransform().SetLocalScale({4, 2, 1});
    EXPECT_EQ(Draw({{-1, 0}, {0, 0}, {1, 0}}), "rkg");
    DepthDistortionEffect* effect = Add<DepthDistortionEffect>();
    effect->strength = 0.25f / 30;  // a quarter of the picture
    for (const char* paint : {engine::kSolidPaint, engine::kClearPaint}) {
        haze->SetSharedMaterial(Paint(paint, {1, 0.5f, 0, 1}));
        // The picture is four units wide, so a place under the haze shows what lies one unit to
        // its right: -1.8 shows the red square at -0.8, -1 the empty 0, and 0 the green square.
        // That square stands before the haze, so at 1 it stays in place.
        EXPECT_EQ(Draw({{-1, 0}, {-2 + 0.2f, 0}, {0, 0}, {1, 0}}), "krgg") << paint;
    }
    effect->SetEnable(false);
    EXPECT_EQ(Draw({{-1, 0}, {0, 0}, {1, 0}}), "rkg");
}

TEST_F(DepthTest, TheScreensSizeRemakesTheBuffers) {
    AddSquare({0, 0, 0}, Paint(engine::kSolidPaint, engine::kRed));
    CustomDepthTexture* buffers = Add<CustomDepthTexture>();
    RenderTexture* told = nullptr;
    buffers->onColorRTChanged.Add([&](RenderTexture* color) { told = color; });
    EXPECT_EQ(Draw(), "r");
    engine::Frame::Run();
    EXPECT_EQ(engine::Shader::Globals().GetTexture("_LastDepthTexture"), buffers->DepthRT());
    EXPECT_EQ(told, nullptr);
    engine::Window::SetSize(128, 64);
    engine::Frame::Run();
    EXPECT_EQ(told, buffers->ColorRT());
    EXPECT_EQ(buffers->DepthRT()->Width(), 128);
    EXPECT_EQ(engine::Shader::Globals().GetTexture("_LastDepthTexture"), buffers->DepthRT());
    DestroyImmediate(buffers);
    EXPECT_EQ(camera->TargetTexture(), nullptr);
    // Counts the render textures still alive, so the buffers of the old size must be gone as well
    // as the new ones.
    EXPECT_EQ(engine::FindObjects<RenderTexture>().size(), 0u);
}

struct Areas final : MapAreas {
    Textures GetTextures() const override { return textures; }
    MapMaskParams GetParams() const override { return params; }
    engine::Vector2 GetMapSize() const override { return size; }
    bool HasTransparentTerrain() const override { return false; }
    Textures textures;
    MapMaskParams params;
    engine::Vector2 size{4, 4};
};

TEST_F(DepthTest, FogLiesOverWhatTheMaskCovers) {
    // Looks down on a map of four units; its right half is covered.
    camera->orthographic = false;
    camera->fieldOfView = 53.13f;  // one unit up at a distance of two
    camera->GetTransform().SetPosition({2, 2, 2});
    camera->GetTransform().SetEulerAngles({90, 0, 0});
    engine::MeshRenderer* ground = AddSquare({2, 0, 2}, Paint(engine::kSolidPaint, engine::kRed));
    ground->GetTransform().SetEulerAngles({90, 0, 0});
    ground->GetTransform().SetLocalScale({4, 4, 1});
    Areas areas;
    Texture2D* mask = Filled({0, 0, 0, 255}, 2, 1);
    mask->SetPixel(1, 0, {255, 0, 0, 255});
    mask->Apply();
    // Linear filtering would blend the two texels and blur the edge of the fog at x = 2.
    mask->filterMode = engine::FilterMode::Point;
    areas.textures = {mask, Filled({128, 128, 128, 255}), Filled({0, 0, 0, 0}), Filled({0, 0, 0, 0})};
    areas.params.fogColor = engine::kBlue;
    areas.params.fogEnd = -1;  // before its start
    // Declared after the areas, so it ends before they do.
    const core::Provided<MapAreas> provided(areas);

    MapMask* fog = Add<MapMask>();
    EXPECT_EQ(fog->fogEnd, fog->fogStart);
    fog->fogEnd = 5;
    fog->ApplyShaderParams();
    camera->Render();
    // See counts from the middle of the picture: -1 is x = 1 on the map, under the black texel,
    // and 1 is x = 3, under the red one.
    EXPECT_EQ(Name(See(-1)), "r");
    EXPECT_GT(See(1).b, 100);

    fog->SetEnable(false);
    EXPECT_EQ(Draw({{1, 0}}), "r");
    fog->SetEnable(true);
    // SetEnable is on again by now, so it is SetEnabled alone that keeps the material away.
    fog->SetEnabled(false);
    fog->OnApplicationFocus(true);  // nothing comes back while it is disabled
    EXPECT_EQ(fog->GetMaterial(), nullptr);
    areas.size = {};  // no map is there yet
    fog->SetEnabled(true);
    // An empty map gives an all-zero mapInfo, and the ground is then drawn without fog.
    EXPECT_EQ(fog->GetMaterial()->GetVector("mapInfo"), engine::Vector4());
    EXPECT_EQ(Draw({{1, 0}}), "r");
}

}  // namespace
}  // namespace render
