/*
 * Checks the parts that time, repeat, scatter and colour an effect, with a clock that the tests
 * move by hand. EffectControl collects the parts below its node and passes its speed on to them,
 * so many expected times are the set ones divided by the speed. Step cuts long spans into short
 * frames, because the components do their work frame by frame. The material tests read values back
 * from the renderer's current material, and the last one reads the graded picture itself.
 */
#include <cmath>

#include <gmock/gmock.h>

#include "core/parallel/Waiting.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/render/Stage.h"
#include "render/effectparts/CurveAnimation.h"
#include "render/effectparts/MaterialParts.h"
#include "render/effectparts/Spread.h"
#include "render/effectparts/TimedParts.h"

namespace render {
namespace {

using engine::Keyframe;
using engine::Material;
using engine::Node;
using engine::Vector3;
using engine::Vector4;
using testing::ElementsAre;

class EffectPartsTest : public engine::Stage {
protected:
    EffectPartsTest() {
        engine::Time::SetClock([this] { return now; });
        engine::Frame::Run();
    }
    ~EffectPartsTest() override { engine::Time::SetClock(nullptr); }
    /// In frames of a tenth of a second at most.
    void Step(double seconds = 0.1) {
        // Step(0.4) runs three frames here and the fourth below. The limit is slightly above 0.1
        // because repeated subtraction leaves rounding errors, which could otherwise add a frame
        // of almost no length.
        for (; seconds > 0.101; seconds -= 0.1) Step();
        now += seconds;
        engine::Frame::Run();
    }
    static Node& AddNode(const char* name, Node* parent = nullptr) {
        Node* node = engine::Create<Node>(name);
        if (parent) node->GetTransform().SetParent(&parent->GetTransform());
        return *node;
    }
    double now = 0;
};

// ---- Timing ----

TEST_F(EffectPartsTest, APartShowsForItsTimeAtTheSpeedOfTheEffect) {
    Node& root = AddNode("effect");
    auto* part = AddNode("part", &root).AddComponent<DelayEffect>();
    part->v_ShowTime = 1;
    part->v_ShowTimeLen = 2;
    auto* control = root.AddComponent<EffectControl>();
    control->CollectEffects();
    Step();
    control->SetSpeed(2);
    control->Restart();
    // At speed 2, a start of 1 and a length of 2 become 0.5 and 1 second, so the part is seen from
    // 0.5 to 1.5. The looks fall at 0.4, 0.6, 1.4 and 1.6, just beside these two limits.
    for (auto [seconds, shown] : {std::pair{0.4, false}, {0.2, true}, {0.8, true}, {0.2, false}}) {
        Step(seconds);
        EXPECT_EQ(part->GetNode().ActiveSelf(), shown) << now;
    }
    engine::DestroyImmediate(&part->GetNode());
    Step();
    // The list may still hold an entry for the destroyed part; this call clears it out.
    control->RemoveMissing();
    EXPECT_TRUE(control->v_EffectList.empty());
}

TEST_F(EffectPartsTest, ParticlesBeginWhenTheSpeedOfTheEffectSays) {
    Node& root = AddNode("effect");
    root.SetActive(false);
    auto* system = AddNode("smoke", &root).AddComponent<engine::ParticleSystem>();
    system->main.startDelay = 1;
    system->emission.rateOverTime = 100;
    auto* control = root.AddComponent<EffectControl>();
    control->m_fSpeed = 2;
    control->CollectEffects();
    root.SetActive(true);
    // A delay of 1 second at speed 2 is over after 0.5, which lies between the looks at 0.4 and
    // 0.7.
    Step(0.4);
    EXPECT_TRUE(system->Particles().empty());
    Step(0.3);
    EXPECT_FALSE(system->Particles().empty());
}

TEST_F(EffectPartsTest, ParticlesAndClipsKeepTheirOwnSpeedThroughEveryChange) {
    Node& root = AddNode("effect");
    auto* particles = AddNode("smoke", &root).AddComponent<engine::ParticleSystem>();
    particles->main.startLifetime = 4;
    particles->main.startSpeed = 3;
    auto* animation = AddNode("ring", &root).AddComponent<engine::Animation>();
    engine::AnimationClip* clip = engine::Create<engine::AnimationClip>();
    clip->name = "turn";
    clip->SetCurve("", "Transform", "localPosition.x",
                   engine::Curve({{.time = 0, .value = 0}, {.time = 4, .value = 4}}));
    animation->clip = clip;
    animation->AddClip(*clip);
    auto* control = root.AddComponent<EffectControl>();
    control->CollectEffects();
    control->SetSpeed(2);
    // Collecting again at speed 2 must neither list a part twice nor take the scaled values for
    // the original ones. Scaling them once more would give a lifetime of 1 and a speed of 12
    // instead of 2 and 6.
    control->CollectEffects();
    EXPECT_EQ(control->v_EffectList.size(), 2U);
    EXPECT_EQ(particles->main.startLifetime.constantMax, 2);
    EXPECT_EQ(particles->main.startSpeed.constantMax, 6);
    control->Restart();
    Step(1);
    // One second at speed 2 brings the clip to time 2, the middle of its curve, where x is 2.
    EXPECT_NEAR(animation->GetTransform().LocalPosition().x, 2, 0.01f);
    control->SetSpeed(0);
    Step(1);
    EXPECT_NEAR(animation->GetTransform().LocalPosition().x, 2, 0.01f);

    // Cloned while the speed is 0, so the lifetime of 4 has to come from the stored original and
    // cannot be worked out from the scaled one.
    auto* copy = root.Clone()->GetComponent<EffectControl>();
    copy->SetSpeed(1);
    const auto* copied = copy->GetNode().GetComponentInChildren<engine::ParticleSystem>();
    EXPECT_NEAR(copied->main.startLifetime.constantMax, 4, 0.001f);
    core::LogLines log;
    control->SetSpeed(std::nanf(""));
    EXPECT_THAT(log.Take(), testing::Contains(testing::HasSubstr("fZoom is NaN")));
}

TEST_F(EffectPartsTest, CopiesComeUntilThereAreEnoughAndEndOneByOne) {
    Node& original = AddNode("spark");
    Node& place = AddNode("place");
    place.GetTransform().SetPosition({10, 0, 0});
    auto* random = place.AddComponent<RandTransform>();
    random->v_ObjList = {&original};
    random->v_xWidth = 2;
    random->m_fDestroyTime = 0.5f;
    auto count = [] { return engine::FindObjects<Node>().size(); };
    const std::size_t before = count();
    for (int i = 0; i < 20; ++i) Step(0.2);
    EXPECT_EQ(count(), before + 3);
    // A width of 2 spreads the copies by 1 to either side of the place at 10.
    for (const engine::Transform* copy : place.GetTransform().Children()) EXPECT_NEAR(copy->Position().x, 10, 1);
    // From here on new copies are no longer children of the place. The four seconds that follow
    // let the earlier ones, which still are, come to their end.
    random->v_bHangCurObj = false;
    random->v_bRandIndexAlways = true;
    for (int i = 0; i < 20; ++i) Step(0.2);
    EXPECT_EQ(count(), before + 3);
    EXPECT_EQ(place.GetTransform().ChildCount(), 0);
    place.SetActive(false);
    for (int i = 0; i < 20; ++i) Step(0.2);
    EXPECT_EQ(count(), before) << "they go with it";
    place.SetActive(true);
    for (int i = 0; i < 20; ++i) Step(0.2);
    EXPECT_EQ(count(), before + 3) << "and come again";
    // The copies do not hang on the place now, so they outlive it and end by their own time of 0.5
    // seconds.
    engine::Destroy(&place);
    std::vector<std::size_t> left;
    // The step of 0 runs a frame without moving time, in which the place itself goes.
    for (double seconds : {0.0, 0.3, 0.3, 0.5}) {
        Step(seconds);
        // The place was part of the earlier count and is gone now; the 1 makes up for it.
        left.push_back(count() + 1 - before);
    }
    EXPECT_THAT(left, ElementsAre(2, 2, 1, 0));
}

TEST_F(EffectPartsTest, APartCanBeUsedTwice) {
    Node &root = AddNode("effect"), &original = AddNode("wing");
    original.AddComponent<DelayEffect>();
    original.AddComponent<engine::Animation>();
    original.AddComponent<AniEffect>();
    auto* control = root.AddComponent<EffectControl>();
    Node& place = AddNode("place", &root);
    // Kept inactive until the original is set, because the copy is made when the place wakes.
    place.SetActive(false);
    auto* repeat = place.AddComponent<RepeatEffect>();
    repeat->m_CopyEffect = &original;
    place.SetActive(true);
    EXPECT_EQ(place.GetTransform().ChildCount(), 1);
    EXPECT_EQ(repeat->m_Effect->name, "wing");
    EXPECT_FALSE(repeat->m_Effect->GetComponent<DelayEffect>());
    // CollectEffects is not called in this test, so the copy has found its way into the list of
    // the control above it by itself.
    EXPECT_EQ(control->v_EffectList.size(), 1U);
    place.AddComponent<OnTimeDestroy>()->v_DestroyTime = 1;
    Step();
    EXPECT_EQ(root.GetTransform().ChildCount(), 1);
    Step(1);
    // One more frame past the time limit, so that the destruction has been carried out before the
    // children are counted.
    Step(0.1);
    EXPECT_EQ(root.GetTransform().ChildCount(), 0);
}

// ---- Curves into materials ----

std::vector<float> ValuesOf(const CurveAni& curve) {
    std::vector<float> values;
    for (const Keyframe& key : curve.v_Curve->Keys()) values.push_back(key.value);
    return values;
}

TEST_F(EffectPartsTest, CurvesAreStretchedAndTurnedOver) {
    CurveAni curve;
    curve.SetKeys({{.time = 0, .value = 1}, {.time = 1, .value = 3}, {.time = 2, .value = 5}});
    curve.v_ValueLen = 2;
    // The values span 4 and are pressed into a length of 2 while the first one stays: 1, then 1 +
    // 2 / 2 = 2, then 1 + 4 / 2 = 3.
    curve.NormalizeValues();
    EXPECT_THAT(ValuesOf(curve), ElementsAre(1, 2, 3));
    curve.SetKeys({{.time = 0, .value = 4}, {.time = 1, .value = 4}});
    // A flat curve has a span of 0 to divide by. Its values are raised by the whole length
    // instead, from 4 to 6.
    curve.NormalizeValues();
    EXPECT_THAT(ValuesOf(curve), ElementsAre(6, 6));
    curve.SetKeys({{.time = 0, .value = 0}, {.time = 1, .value = 1}, {.time = 2, .value = 3}});
    // Each value is taken from the highest: 3 - 0, 3 - 1 and 3 - 3. The times stay in order.
    curve.InvertValues();
    EXPECT_THAT(ValuesOf(curve), ElementsAre(3, 2, 0));
}

TEST_F(EffectPartsTest, ACurveMovesOneNumberOfAMaterial) {
    engine::MeshRenderer* square = AddSquare({}, Paint(engine::kClearPaint));
    square->SharedMaterial()->SetVector("_Parameter", {1, 1, 1, 1});
    auto* range = square->GetNode().AddComponent<CurveRangeAni>();
    range->SetCurveEnable(true);
    range->SetCurveKeys({{.time = 0.5f, .value = 0}, {.time = 1.5f, .value = 0.5f}});
    range->SetRangeName("_Parameter");
    // The index counts from 1, so 2 is the second number of the vector.
    range->SetRangeIndex(2);
    range->SetLoop(false);
    auto* mesh = square->GetNode().AddComponent<MeshEffect>();
    mesh->v_CurveRangeAniList = {range};
    Step();
    EXPECT_EQ(square->SharedMaterial()->GetVector("_Parameter").y, 1) << "it waits";
    mesh->PlayAll();
    auto value = [&] { return square->SharedMaterial()->GetVector("_Parameter"); };
    for (int i = 0; i < 5; ++i) Step();
    // Playing starts at the time of the first key, 0.5. Half a second later the curve stands at
    // 1.0, midway between 0 and 0.5.
    EXPECT_NEAR(value().y, 0.25f, 0.1f);
    for (int i = 0; i < 8; ++i) Step();
    // The curve lasts one second and 1.3 have gone by. The number then rests at 0 and not at the
    // last key's 0.5, and its three neighbours are untouched.
    EXPECT_EQ(value(), (Vector4{1, 0, 1, 1})) << "over";
    mesh->SetStopAll(false);
    Step();
    Step();
    EXPECT_EQ(value(), (Vector4{1, 0, 1, 1})) << "it begins anew with PlayAll alone";

    range->SetCurveKeys({});
    mesh->SetupDefaultAll();
    // Without keys of its own, the curve gets a default one of three keys, and the property name
    // is replaced along with it.
    EXPECT_EQ(range->v_CurveRange->v_Curve->Keys().size(), 3U);
    EXPECT_EQ(range->v_RangeName, "_RimValue");
}

TEST_F(EffectPartsTest, PartsSetUpTheirMaterials) {
    engine::MeshRenderer* square = AddSquare({}, Paint("tessark/effect/color_mask_add"));
    // Remembered before any part is added: the parts give the renderer a material of its own, and
    // this one must keep its white.
    Material* shared = square->SharedMaterial();
    auto* mask = square->GetNode().AddComponent<ColorMaskAdd_o>();
    mask->m_color = engine::kRed;
    square->GetNode().AddComponent<MaterialUv>()->v_UVOffset = {0.5f, 0.25f};
    square->GetNode().AddComponent<MaterialColor>()->v_ColorName = "";
    Step();
    EXPECT_EQ(Draw(), "r");
    EXPECT_EQ(shared->MainColor(), engine::kWhite) << "the others keep theirs";
    auto* color = square->GetNode().AddComponent<MaterialColor>();
    color->v_Color = engine::kBlue;
    Step();
    square->GetNode().SetActive(false);
    square->SharedMaterial()->CopyPropertiesFrom(*shared);  // as a node that is kept to be used again
    // The colour was just overwritten, and no frame runs before the check, so the part has to set
    // it again as soon as its node is switched on.
    square->GetNode().SetActive(true);
    EXPECT_EQ(square->SharedMaterial()->GetColor("_TintColor"), engine::kBlue);
    // Layers below 1000 are counted from 3000 on, so 999 becomes 3999. From 1000 on the number is
    // the queue itself.
    for (auto [given, queue] : {std::pair{10, 3010}, {999, 3999}, {1000, 1000}, {2450, 2450}}) {
        auto* layer = square->GetNode().AddComponent<RenderLayerShare>();
        layer->v_CurLayer = given;
        Step();
        EXPECT_EQ(square->SharedMaterial()->RenderQueue(), queue);
    }
}

TEST_F(EffectPartsTest, SpreadGradesThePicture) {
    AddSquare({}, Paint(engine::kSolidPaint, {0.5f, 0.5f, 0.5f, 1}))->GetTransform().SetLocalScale({9, 9, 1});
    auto* spread = camera->GetNode().AddComponent<Spread>();
    spread->shader = engine::Shader::Find("tessark/imageeffect/spread");
    spread->greenCoeff = 0.25f;
    spread->brightness = -20;
    camera->Render();
    // Red falls to four fifths of its 128, which is 102, and the lower green coefficient halves
    // that again to 51.
    EXPECT_NEAR(See().r, 102, 3);
    EXPECT_NEAR(See().g, 51, 3);
    spread->SetEnabled(false);
    camera->Render();
    EXPECT_NEAR(See().g, 128, 1);
}

}  // namespace
}  // namespace render
