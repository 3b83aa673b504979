#include "engine/graphics/Primitives.h"
#include "engine/motion/AnimationClip.h"
#include "engine/render/MeshRenderer.h"
#include "platform/phone/ScreenAdapter.h"
#include "render/picking/Collider2DQuick.h"
#include "ui/Fingers.h"
#include "ui/bars/MyUISlider.h"
#include "ui/draw/UIDrawCall.h"
#include "ui/sprite/UISprite.h"
#include "ui/sprite/UITexture.h"
#include "ui/triggers/ActiveAnimation.h"
#include "ui/triggers/AutoLayout.h"
#include "ui/triggers/CameraEffects.h"
#include "ui/triggers/PanelEffects.h"
#include "ui/triggers/SpriteEffects.h"
#include "ui/triggers/UIAnimationGroup.h"
#include "ui/triggers/UIPlayAnimation.h"
#include "ui/triggers/UIPlayTween.h"
#include "ui/triggers/UIToggle.h"
#include "ui/tween/Tweens.h"

namespace ui {

ENGINE_DEFINE(Patch, UIWidget, "Test.Patch") {}

namespace {

using engine::Node;

class TriggerTest : public Fingers {
protected:
    TriggerTest() { frame = 0.1; }
    /// A clip of a second that moves the node from x 0 to 10.
    static engine::AnimationClip* MakeClip() {
        auto* clip = engine::Create<engine::AnimationClip>();
        clip->name = "slide";
        clip->SetCurve(
            "", "Transform", "localPosition.x",
            engine::Curve({{.time = 0, .value = 0, .outTangent = 10}, {.time = 1, .value = 10, .inTangent = 10}}));
        return clip;
    }
    static float X(const Node& node) { return node.GetTransform().LocalPosition().x; }
    static constexpr Vector2 kA{-20, 0}, kB{20, 0};
};

// ---- Toggles ----

TEST_F(TriggerTest, OneToggleOfAGroupIsOn) {
    std::string told;
    auto add = [&](Vector2 place, const char* name, bool startsActive) {
        Node& node = AddTouchable({.x = place.x, .y = place.y})->GetNode();
        node.SetActive(false);
        auto* toggle = node.AddComponent<UIToggle>();
        toggle->group = 3;
        toggle->startsActive = startsActive;
        toggle->activeSprite = AddPatch({.x = place.x, .y = 20, .width = 10, .height = 10, .color = kGreen});
        EventDelegate::AddCallback(toggle->onChange, [&told, name](int) {
            told += name + std::string(UIToggle::current->value() ? "+ " : "- ");
        });
        node.SetActive(true);
        return toggle;
    };
    UIToggle *a = add(kA, "a", true), *b = add(kB, "b", false);
    Wait();
    EXPECT_EQ(std::exchange(told, ""), "a+ b- ") << "each tells how it starts";
    EXPECT_EQ(See({{-20, 20}, {20, 20}}), "g.");
    Tap(kB);
    Wait(3);
    EXPECT_EQ(std::exchange(told, ""), "a- b+ ");
    EXPECT_EQ(See({{-20, 20}, {20, 20}}), ".g");
    EXPECT_EQ(UIToggle::GetActiveToggle(3), b);
    Tap(kB);
    EXPECT_TRUE(b->value()) << "a click can't leave none";
    b->optionCanBeNone = true;
    Tap(kB);
    EXPECT_FALSE(b->value());
    a->validator = [](bool state) { return !state; };
    Tap(kA);
    EXPECT_FALSE(a->value());

    // Whoever hears of it may end any of them.
    a->validator = nullptr;
    b->SetValue(true);
    EventDelegate::AddCallback(b->onChange, [a](int) { engine::DestroyImmediate(&a->GetNode()); });
    Tap(kA);
    EXPECT_EQ(logged, "");
}

// ---- Tweens and animations ----

TEST_F(TriggerTest, AClickPlaysTweensAndTellsOnceAllAreThere) {
    Patch* patch = AddTouchable({.x = kA.x});
    auto* play = patch->GetNode().AddComponent<UIPlayTween>();
    play->tweenTarget = AddNode("window", panel->GetTransform());
    play->includeChildren = true;
    int told = 0;
    EventDelegate::AddCallback(play->onFinished, [&](int) { ++told; });
    for (float duration : {0.0f, 0.3f, 9.0f}) {
        auto* tween = AddNode("part", play->tweenTarget->GetTransform())->AddComponent<TweenPosition>();
        tween->duration = duration;
        tween->to = {5, 0, 0};
        tween->tweenGroup = duration > 1 ? 1 : 0;
        tween->SetEnabled(false);
    }
    Wait();
    Tap(kA);
    EXPECT_TRUE(play->IsPlaying());
    EXPECT_EQ(told, 0);
    Wait(6);
    EXPECT_FALSE(play->IsPlaying());
    EXPECT_EQ(told, 1);

    play->disableWhenFinished = DisableCondition::eDisableAfterReverse;
    play->Play(false);
    Wait(6);
    EXPECT_FALSE(play->tweenTarget->ActiveSelf());
    play->Play(true);
    EXPECT_FALSE(play->tweenTarget->ActiveSelf());
    play->ifDisabledOnPlay = EnableCondition::eEnableThenPlay;
    play->Play(true);
    EXPECT_TRUE(play->tweenTarget->ActiveSelf());
    Wait(6);
}

TEST_F(TriggerTest, AnimationsPlayBothWaysWhileTheGameStands) {
    engine::Time::SetTimeScale(0);
    Node& clips = *AddNode("clips", panel->GetTransform());
    auto* animation = clips.AddComponent<engine::Animation>();
    animation->clip = MakeClip();
    animation->AddClip(*animation->clip);
    Node& states = *AddNode("states", panel->GetTransform());
    auto* animator = states.AddComponent<engine::Animator>();
    auto* controller = engine::Create<engine::AnimatorController>();
    controller->layers = {{"base", {{"slide", MakeClip()}}, {}}};
    animator->SetController(controller);

    for (Node* node : {&clips, &states}) {
        auto* play = node->AddComponent<UIPlayAnimation>();
        int told = 0;
        EventDelegate::AddCallback(play->onFinished, [&](int) { ++told; });
        Wait();
        play->Sample(0.3f);
        EXPECT_NEAR(X(*node), 3, 0.01f) << node->name;
        play->resetOnPlay = true;
        play->Play(true, false);
        play->resetOnPlay = false;
        Wait(5);
        EXPECT_NEAR(X(*node), 5, 1.01f) << node->name;
        play->Play(false, false);
        Wait(2);
        EXPECT_NEAR(X(*node), 3, 1.01f) << node->name << " turns round";
        Wait(6);
        EXPECT_NEAR(X(*node), 0, 0.01f) << node->name;
        EXPECT_EQ(told, 1) << node->name;
        play->disableWhenFinished = DisableCondition::eDisableAfterForward;
        play->Play(true, false);
        Wait(12);
        EXPECT_FALSE(node->ActiveSelf()) << node->name;
        EXPECT_NEAR(X(*node), 10, 0.01f) << node->name;
    }
}

TEST_F(TriggerTest, TimelinesAndSpritesMoveWithoutScripts) {
    auto* tween = AddNode("moved", panel->GetTransform())->AddComponent<TweenPosition>();
    tween->to = {8, 0, 0};
    tween->duration = 0.2f;
    tween->SetEnabled(false);
    auto clip = std::make_shared<TweenPosAsset>();
    clip->tp = tween;
    clip->start = 0.3f;
    AddNode("timeline", panel->GetTransform())->AddComponent<engine::Timeline>()->clips = {clip};

    Node& node = *AddNode("sprite", panel->GetTransform());
    node.SetActive(false);
    auto* sprite = node.AddComponent<UISprite>();
    sprite->mType = SpriteType::eFilled;
    auto* fill = node.AddComponent<SpriteFill>();
    fill->V_StartAmount = 0.2f;
    fill->V_EndAmount = 0.5f;
    fill->V_ChangeSpeed = -0.08f;
    node.SetActive(true);
    Wait(2);
    EXPECT_EQ(X(tween->GetNode()), 0);
    EXPECT_FLOAT_EQ(sprite->mFillAmount, 0.36f);
    Wait(6);
    EXPECT_EQ(X(tween->GetNode()), 8);
    EXPECT_EQ(sprite->mFillAmount, 0.5f);
}

TEST_F(TriggerTest, ATimelineFillsABarAgainAndAgain) {
    for (SpriteType kind : {SpriteType::eFilled, SpriteType::eSliced}) {
        auto* sprite = AddNode("sprite", panel->GetTransform())->AddComponent<UISprite>();
        sprite->mType = kind;
        sprite->SetDimensions(40, 10);
        const auto share = [&] {
            return kind == SpriteType::eFilled ? sprite->mFillAmount : static_cast<float>(sprite->width()) / 40;
        };
        auto clip = std::make_shared<MyUISliderAsset>();
        clip->tp = AddNode("slider", panel->GetTransform())->AddComponent<MyUISlider>();
        clip->tp->m_FG = sprite;
        clip->tp->m_GrowTime = 0.4f;
        clip->duration = 1.05f;
        AddNode("timeline", panel->GetTransform())->AddComponent<engine::Timeline>()->clips = {clip};
        int starts = 0;
        float before = 1;
        for (int i = 0; i < 10; ++i) {
            Wait();
            if (share() < before) ++starts;
            before = share();
        }
        EXPECT_EQ(starts, 3);
        EXPECT_LT(before, 0.9f);
        Wait(3);
        EXPECT_EQ(share(), 1) << "full after the clip";
    }
}

std::string Show(const engine::Curve& curve) {
    std::string text;
    for (const engine::Keyframe& key : curve.Keys())
        text += std::to_string(std::lround(key.time * 10)) + ":" + std::to_string(std::lround(key.value * 10)) + " ";
    return text;
}

TEST_F(TriggerTest, ScriptsStretchCurves) {
    const struct {
        const char* what;
        MyUIAnimationItemScaleData scale;
        float end;  ///< of the curve, which begins with 0
        const char* built;
    } cases[] = {{"to other values", {}, 1, "0:100 100:200 200:300 "},
                 {"in the same time", {}, 1, "0:100 5:200 10:300 "},
                 {"a flat one by factors", {}, 0, "0:0 10:10 20:0 "}};
    int row = 0;
    for (const auto& [what, unused, end, built] : cases) {
        MyUIAnimationItemStruct item;
        item.isFix = false;
        item.isAllScale = true;
        item.scaleData = std::make_shared<MyUIAnimationItemScaleData>();
        item.scaleData->valFrom = 10;
        item.scaleData->valTo = 30;
        item.scaleData->isFixTime = row == 1;
        item.scaleData->timeScale = 2;
        item.scaleData->speedScale = 2;
        item.curves = std::make_shared<engine::Curve>(
            std::vector<engine::Keyframe>{{.time = 0}, {.time = 0.5f, .value = 0.5f}, {.time = 1, .value = end}});
        item.BuildTargetCurve(nullptr);
        EXPECT_EQ(Show(*item.targetCurve), built) << what;
        ++row;
    }
}

TEST_F(TriggerTest, OtherPropertiesFollowTheOneThatKeepsItsSpeed) {
    auto make = [](bool isStandard, std::vector<engine::Keyframe> keys) {
        auto item = std::make_shared<MyUIAnimationItemStruct>();
        item->isFix = false;
        item->isPartExtend = true;
        item->partExtendData = std::make_shared<MyAnimationItemPartExtendData>();
        item->partExtendData->isStandard = isStandard;
        auto section = std::make_shared<MyUIAnimationSectionStruct>();
        section->extendKey = 1;
        section->valTo = 3;
        section->isFixSpeed = isStandard;
        item->partExtendData->sections = {section};
        item->curves = std::make_shared<engine::Curve>(std::move(keys));
        return item;
    };
    const auto leader = make(true, {{.time = 0}, {.time = 1, .value = 1}, {.time = 2, .value = 2}});
    const auto standard = leader->BuildStandardCurve();
    EXPECT_EQ(Show(*standard), "0:0 30:30 40:40 ") << "three times the way takes three times as long";
    const auto follower = make(false, {{.time = 0}, {.time = 1}, {.time = 2}, {.time = 3, .value = 1}});
    follower->BuildTargetCurve(standard);
    EXPECT_EQ(Show(*follower->targetCurve), "0:0 30:30 40:30 50:40 ") << "it has a key more";
    const auto flat = make(true, {{.time = 0}, {.time = 1}});
    EXPECT_EQ(Show(*flat->BuildStandardCurve()), "0:0 10:30 ") << "without a way there is no speed";
}

// ---- Layout ----

TEST_F(TriggerTest, BackgroundsFitTheScreen) {
    root->manualWidth = 1280;
    root->manualHeight = 720;
    const struct {
        float width, height;
        int blocker, background, own;
    } cases[] = {{1920, 1080, 1280, 1285, 1005}, {2160, 1080, 1440, 1445, 1130}};
    auto* blocker = AddNode("blocker", panel->GetTransform())->AddComponent<AutoBoxCollider>();
    auto* own = AddPatch({.width = 1000, .height = 500})->GetNode().AddComponent<AutoFullScreenBG>();
    auto* whole = AddPatch({.width = 1000, .height = 500})->GetNode().AddComponent<AutoFullScreenBG>();
    own->isForceFullScreen = false;
    const engine::Rect before = platform::ScreenAdapter::safeArea;
    for (const auto& row : cases) {
        platform::ScreenAdapter::safeArea = {0, 0, row.width, row.height};
        blocker->Refresh();
        own->Refresh();
        whole->Refresh();
        EXPECT_EQ(blocker->GetNode().GetComponent<render::BoxCollider2DQuick>()->size.x, row.blocker);
        EXPECT_EQ(whole->GetNode().GetComponent<UIWidget>()->width(), row.background);
        EXPECT_EQ(own->GetNode().GetComponent<UIWidget>()->width(), row.own);
    }
    platform::ScreenAdapter::safeArea = before;
}

TEST_F(TriggerTest, PlacesAndSizesStay) {
    engine::Transform& parent = AddNode("parent", panel->GetTransform())->GetTransform();
    auto* place = AddNode("place", parent, {5, 0, 0})->AddComponent<AutoUpdatePosition>();
    auto* size = AddNode("size", parent)->AddComponent<AutoUpdateScale>();
    size->fixScale = {2, 2, 2};
    place->SetIsFixedPos(true);
    const engine::Vector3 before = place->GetTransform().Position();
    parent.SetLocalPosition({20, 0, 0});
    parent.SetLocalScale({4, 4, 4});
    Wait();
    EXPECT_NEAR(place->GetTransform().Position().x, before.x, 0.0001f);
    EXPECT_FLOAT_EQ(size->GetTransform().LocalScale().x, 0.5f);
    parent.SetLocalScale({0, 0, 0});
    Wait();
    EXPECT_FLOAT_EQ(size->GetTransform().LocalScale().x, 0.5f);
    EXPECT_EQ(logged, "");
}

// ---- Effects among widgets ----

TEST_F(TriggerTest, EffectsKeepToTheirPanel) {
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
    const float unit = root->GetTransform().LossyScale().x;
    const engine::Vector4 clip = material->GetVector("_ClipRange0");
    EXPECT_NEAR(clip.x / unit, -15, 0.01f);
    EXPECT_NEAR(clip.y / unit, 10, 0.01f);
    EXPECT_NEAR(clip.z / unit, 25, 0.01f);
    EXPECT_NEAR(clip.w / unit, -10, 0.01f);
    EXPECT_EQ(renderer->sortingOrder, 2);
    panel->SetSortingOrder(10);
    panel->SetClipOffset({10, 0});
    Wait(2);
    EXPECT_EQ(renderer->sortingOrder, 12);
    EXPECT_NEAR(material->GetVector("_ClipRange0").x / unit, -5, 0.01f) << "the list has scrolled";

    // A glow in the list ends at the list's edge.
    panel->SetClipOffset({});
    renderer->SetMaterial(
        engine::Create<engine::Material>(engine::Shader::Find("tessark/particle/particle_alpha_color")));
    renderer->GetMaterial()->SetColor("_TintColor", {0.5f, 0, 0, 0.5f});
    effect.AddComponent<engine::MeshFilter>()->SetSharedMesh(engine::SharedPrimitive(engine::Primitive::Quad));
    effect.GetTransform().SetLocalScale({70, 50, 1});
    effect.GetComponent<UIEffectClip>()->CollectMaterials();
    Wait();
    Save("clip");
    EXPECT_GT(SeeColor({20, 0}).r, 200);
    EXPECT_EQ(SeeColor({30, 0}).r, 0);
    EXPECT_EQ(SeeColor({5, 15}).r, 0);

    auto* none = AddNode("none", panel->GetTransform())->AddComponent<UIMaterial>();
    none->SetFloat("_Alpha", 1);
    EXPECT_EQ(none->GetFloat("_Alpha"), 0);
}

TEST_F(TriggerTest, MeshesLieInFrontOfTheSpriteAboveThem) {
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
    EXPECT_EQ(renderer->GetMaterial()->RenderQueue(), sprite->drawCall->finalRenderQueue() + 1);
    EXPECT_GT(told, 0) << "whoever listened before still does";
    engine::DestroyImmediate(layer);
    told = 0;
    Wait();
    EXPECT_GT(told, 0);
}

TEST_F(TriggerTest, AWindowShowsABlurredPictureOfTheScreen) {
    AddPatch({.x = -20, .width = 40, .height = 60, .color = kRed});
    Wait();
    auto* blur = AddNode("window", panel->GetTransform())->AddComponent<TextureBlurEffect>();
    blur->RenderBlurredSnapshot(0.05f, &camera->GetNode(), nullptr, true);
    ASSERT_TRUE(blur->resultTexture);
    EXPECT_EQ(blur->resultTexture->Width(), 64);
    auto* widget = blur->GetNode().GetComponent<UIWidget>();
    EXPECT_EQ(widget->width(), 1290);
    widget->SetDimensions(80, 60);
    widget->SetDepth(5);
    const auto left = SeeColor({-30, 0}), middle = SeeColor({0, 0}), right = SeeColor({30, 0});
    Save("blur");
    EXPECT_GT(left.r, 240);
    EXPECT_LT(right.r, 15);
    EXPECT_TRUE(middle.r > 20 && middle.r < 235) << int(middle.r);
}

}  // namespace
}  // namespace ui
