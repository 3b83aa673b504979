/*
 * Runs tweens, timelines, clipping, blur and the guide's hole in a small scene and checks either
 * their numbers or the colours on the screen. Each test builds its nodes under the fixture's panel
 * or root, lets a counted number of frames pass and then compares. Since a frame stands for a
 * tenth of a second, the expected values follow from the number of frames waited. Tests that read
 * colours place their probes on both sides of an edge.
 */
#include "engine/graphics/Primitives.h"
#include "engine/render/MeshRenderer.h"
#include "ui/Fingers.h"
#include "ui/bars/MyUISlider.h"
#include "ui/effects/CameraEffects.h"
#include "ui/effects/FilterScript.h"
#include "ui/effects/PanelEffects.h"
#include "ui/effects/SpriteEffects.h"
#include "ui/panel/UIDrawCall.h"
#include "ui/sprite/UISprite.h"
#include "ui/sprite/UITexture.h"
#include "ui/tween/Tweens.h"

namespace ui {

ENGINE_DEFINE(Patch, UIWidget, "Test.Patch") {}

namespace {

using engine::Node;

class EffectsTest : public Fingers {
protected:
    EffectsTest() { frame = 0.1; }
    static float X(const Node& node) { return node.GetTransform().LocalPosition().x; }
};

TEST_F(EffectsTest, TimelinesAndSpritesMoveWithoutScripts) {
    auto* tween = AddNode("moved", panel->GetTransform())->AddComponent<TweenPosition>();
    tween->to = {8, 0, 0};
    tween->duration = 0.2f;
    // With the tween itself disabled, only the clip can move the node.
    tween->SetEnabled(false);
    auto clip = std::make_shared<TweenPosAsset>();
    clip->tp = tween;
    // After two frames, at 0.2 seconds, the clip hasn't begun and x is still 0. After eight it
    // has, and the 0.2 seconds of the tween are over as well.
    clip->start = 0.3f;
    AddNode("timeline", panel->GetTransform())->AddComponent<engine::Timeline>()->clips = {clip};

    Node& node = *AddNode("sprite", panel->GetTransform());
    node.SetActive(false);
    auto* sprite = node.AddComponent<UISprite>();
    sprite->SetSpriteType(SpriteType::eFilled);
    auto* fill = node.AddComponent<SpriteFill>();
    fill->V_StartAmount = 0.2f;
    fill->V_EndAmount = 0.5f;
    // The sign of the speed doesn't matter, and it counts per frame: two frames give 0.2 + 2 *
    // 0.08 = 0.36. Six more would pass 0.5, where the fill stops.
    fill->V_ChangeSpeed = -0.08f;
    node.SetActive(true);
    Wait(2);
    EXPECT_EQ(X(tween->GetNode()), 0);
    EXPECT_FLOAT_EQ(sprite->fillAmount(), 0.36f);
    Wait(6);
    EXPECT_EQ(X(tween->GetNode()), 8);
    EXPECT_EQ(sprite->fillAmount(), 0.5f);
}

TEST_F(EffectsTest, ATimelineFillsABarAgainAndAgain) {
    for (SpriteType kind : {SpriteType::eFilled, SpriteType::eSliced}) {
        auto* sprite = AddNode("sprite", panel->GetTransform())->AddComponent<UISprite>();
        sprite->SetSpriteType(kind);
        sprite->SetDimensions(40, 10);
        // A filled sprite grows by its fill amount and a sliced one by its width, so both are
        // brought to a share between 0 and 1, with 40 as the full width.
        const auto share = [&] {
            return kind == SpriteType::eFilled ? sprite->fillAmount() : static_cast<float>(sprite->width()) / 40;
        };
        auto clip = std::make_shared<MyUISliderAsset>();
        clip->tp = AddNode("slider", panel->GetTransform())->AddComponent<MyUISlider>();
        clip->tp->m_FG = sprite;
        clip->tp->m_GrowTime = 0.4f;
        clip->duration = 1.05f;
        AddNode("timeline", panel->GetTransform())->AddComponent<engine::Timeline>()->clips = {clip};
        int starts = 0;
        // Starting from 1 makes the first frame count as a start, since the bar is below full by
        // then.
        float before = 1;
        for (int i = 0; i < 10; ++i) {
            Wait();
            if (share() < before) ++starts;
            before = share();
        }
        // Ten frames cover about one second. With 0.4 seconds for each growth, the bar begins at
        // 0, 0.4 and 0.8, and the last growth is still under way when the loop ends.
        EXPECT_EQ(starts, 3);
        EXPECT_LT(before, 0.9f);
        Wait(3);
        EXPECT_EQ(share(), 1) << "full after the clip";
    }
}

TEST_F(EffectsTest, EffectsKeepToTheirPanel) {
    panel->SetClipping(ClipMode::eSoftClip);
    panel->SetBaseClipRegion({0, 0, 40, 20});
    panel->GetTransform().SetLocalPosition({5, 0, 0});
    Node& effect = *AddNode("effect", panel->GetTransform());
    auto* renderer = effect.AddComponent<engine::MeshRenderer>();
    renderer->SetMaterial(engine::Create<engine::Material>());
    effect.AddComponent<UIEffectClip>();
    auto* order = effect.AddComponent<UIEffectSortOrderBind>();
    order->orderOffset = 2;
    auto* material = effect.AddComponent<UIMaterial>();
    Wait(2);
    // The material holds world units. Dividing by the root's scale brings them back to the units
    // of the interface.
    const float unit = root->GetTransform().LossyScale().x;
    const engine::Vector4 clip = material->GetVector("_ClipRange0");
    // The four numbers are left, top, right and bottom. The region is 40 by 20 around the panel at
    // x = 5, which gives 5 - 20 = -15, 10, 5 + 20 = 25 and -10.
    EXPECT_NEAR(clip.x / unit, -15, 0.01f);
    EXPECT_NEAR(clip.y / unit, 10, 0.01f);
    EXPECT_NEAR(clip.z / unit, 25, 0.01f);
    EXPECT_NEAR(clip.w / unit, -10, 0.01f);
    EXPECT_EQ(renderer->sortingOrder, 2);
    panel->SetSortingOrder(10);
    panel->SetClipOffset({10, 0});
    Wait(2);
    // The offset is added to the panel's order: 10 + 2.
    EXPECT_EQ(renderer->sortingOrder, 12);
    EXPECT_NEAR(material->GetVector("_ClipRange0").x / unit, -5, 0.01f) << "the list has scrolled";

    // A glow in the list ends at the list's edge.
    panel->SetClipOffset({});
    renderer->SetMaterial(
        engine::Create<engine::Material>(engine::Shader::Find("tessark/particle/particle_alpha_color")));
    renderer->GetMaterial()->SetColor("_TintColor", {0.5f, 0, 0, 0.5f});
    effect.AddComponent<engine::MeshFilter>()->SetSharedMesh(engine::SharedPrimitive(engine::Primitive::Quad));
    // The glow is far larger than the region, so it would also cover the probes at x = 30 and y =
    // 15 if nothing cut it off at 25 and 10.
    effect.GetTransform().SetLocalScale({70, 50, 1});
    // The renderer has been given another material since the effect was set up, so the clip has to
    // gather its materials again before the next frame.
    effect.GetComponent<UIEffectClip>()->CollectMaterials();
    Wait();
    Save("clip");
    EXPECT_GT(SeeColor({20, 0}).r, 200);
    EXPECT_EQ(SeeColor({30, 0}).r, 0);
    EXPECT_EQ(SeeColor({5, 15}).r, 0);

    auto* none = AddNode("none", panel->GetTransform())->AddComponent<UIMaterial>();
    none->SetFloat("_Alpha", 1);
    // This node has no renderer beside the component, so the value just set is dropped and reading
    // gives 0.
    EXPECT_EQ(none->GetFloat("_Alpha"), 0);
}

TEST_F(EffectsTest, MeshesLieInFrontOfTheSpriteAboveThem) {
    auto* sprite = AddNode("sprite", panel->GetTransform())->AddComponent<UITexture>();
    sprite->SetMainTexture(Filled({255, 0, 0, 255}));
    Node& mesh = *AddNode("mesh", sprite->GetTransform());
    auto* renderer = mesh.AddComponent<engine::MeshRenderer>();
    renderer->SetMaterial(engine::Create<engine::Material>());
    int told = 0;
    sprite->SetOnRender([&](engine::Material*) { ++told; });
    auto* layer = mesh.AddComponent<UILayer>();
    Wait(2);
    ASSERT_TRUE(sprite->drawCall);
    // One more than the sprite's queue draws the mesh right after the sprite.
    EXPECT_EQ(renderer->GetMaterial()->RenderQueue(), sprite->drawCall->finalRenderQueue() + 1);
    EXPECT_GT(told, 0) << "whoever listened before still does";
    engine::DestroyImmediate(layer);
    // The count starts anew once the layer is gone, so only calls that come without it can raise
    // it.
    told = 0;
    Wait();
    EXPECT_GT(told, 0);
    sprite->SetOnRender({});  // the sprite outlives what counts
}

TEST_F(EffectsTest, AWindowShowsABlurredPictureOfTheScreen) {
    // The patch reaches from x = -40 to 0, so the left half of the screen is red and the edge runs
    // through the middle.
    AddPatch({.x = -20, .width = 40, .height = 60, .color = kRed});
    Wait();
    auto* blur = AddNode("window", panel->GetTransform())->AddComponent<TextureBlurEffect>();
    blur->RenderBlurredSnapshot(0.05f, &camera->GetNode(), nullptr, true);
    ASSERT_TRUE(blur->resultTexture);
    EXPECT_EQ(blur->resultTexture->Width(), 64);
    auto* widget = blur->GetNode().GetComponent<UIWidget>();
    EXPECT_EQ(widget->width(), 1290);
    // The widget now covers the whole screen above the patch, so the probes read the blurred
    // picture. Those 30 away from the edge keep nearly pure colours, while the one on the edge
    // must be a mixture.
    widget->SetDimensions(80, 60);
    widget->SetDepth(5);
    const auto left = SeeColor({-30, 0}), middle = SeeColor({0, 0}), right = SeeColor({30, 0});
    Save("blur");
    EXPECT_GT(left.r, 240);
    EXPECT_LT(right.r, 15);
    EXPECT_TRUE(middle.r > 20 && middle.r < 235) << int(middle.r);
}

TEST_F(EffectsTest, TheGuideLeavesAHoleAroundItsWidget) {
    auto* guide = AddNode("guide", root->GetTransform())->AddComponent<FilterScript>();
    // Neither the texture nor the widget is set yet. The empty log at the end covers this call,
    // too.
    guide->UpdateFilter();
    guide->m_Texutre = AddNode("dark", panel->GetTransform())->AddComponent<UITexture>();
    guide->m_Filter = AddPatch({.x = 10, .y = 5, .width = 20, .height = 10});
    guide->SetScaleVal(1);
    // Positions count from the middle of the screen, so the widget at (10, 5) lies at pixel 40 +
    // 10 = 50 across and 30 + 5 = 35 up. The picture's coordinates at that point have to be 0.5
    // each.
    const engine::Rect shown = guide->m_Texutre->uvRect();
    // The screen has 80 by 60 pixels. The widget's place shows the middle, and its size the hole's.
    EXPECT_NEAR(shown.x + shown.width * 50 / 80, 0.5, 0.001);
    EXPECT_NEAR(shown.y + shown.height * 35 / 60, 0.5, 0.001);
    EXPECT_NEAR(shown.width * 20 / 80, 115.0 / 128, 0.001);
    EXPECT_EQ(logged, "");
}

}  // namespace
}  // namespace ui
