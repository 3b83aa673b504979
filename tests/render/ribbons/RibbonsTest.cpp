/*
 * Drives trails, bolts, links and dissolving particles through simulated frames and checks the
 * picture, mesh or log that results. Add prepares an effect on an inactive node and then activates
 * it, Step moves the clock and runs a frame, and Draw gives one letter per sampled point. Shown
 * trails are counted per class, and disabling a bolt forgets its points, so the order of enabling,
 * setting and stepping matters.
 */
#include <gmock/gmock.h>

#include "core/config/GameConfig.h"
#include "core/parallel/Waiting.h"
#include "core/service/QualityLevel.h"
#include "engine/objects/Value.h"
#include "engine/particles/ParticleSystemRenderer.h"
#include "engine/render/Stage.h"
#include "render/option/GameObjectOption.h"
#include "render/ribbons/LinkLines.h"
#include "render/ribbons/ParticleDissolutionBehaviour.h"
#include "render/ribbons/TrailBehaviour.h"

namespace render {
namespace {

using engine::Material;
using engine::Mesh;
using engine::Node;
using engine::Vector3;
using testing::Contains;
using testing::HasSubstr;

class RibbonsTest : public engine::Stage {
protected:
    RibbonsTest() {
        engine::Time::SetClock([this] { return now; });
        Step();
    }
    // The clock lambda holds a pointer to this fixture and would read a dead object if it stayed
    // set.
    ~RibbonsTest() override { engine::Time::SetClock(nullptr); }

    void Step(double seconds = 0.02) {
        now += seconds;
        core::GameConfig::UpdateFrameClock();
        engine::Frame::Run();
    }
    /// Moves the node to the right, a step at a time.
    void Move(Node& node, float to, float step = 0.2f) {
        // Stopping within half a step keeps rounding from changing the number of steps: from -1.5
        // to 1.5 by 0.2 it is 15, though the summed floats needn't land on 1.5 exactly.
        while (node.GetTransform().Position().x < to - step / 2) {
            node.GetTransform().Translate({step, 0, 0});
            Step();
        }
    }
    template <class T>
    static T* Add(const char* shader, Vector3 place = {}) {
        Node* node = engine::Create<Node>("effect");
        // The node is off while the component is added and its material set, so the effect finds
        // the material there when it is first enabled.
        node->SetActive(false);
        node->GetTransform().SetPosition(place);
        T* effect = node->AddComponent<T>();
        effect->material = Paint(shader);
        node->SetActive(true);
        return effect;
    }
    static Mesh* MeshOf(const engine::Component& effect) {
        return effect.GetNode().GetComponent<engine::MeshFilter>()->SharedMesh();
    }
    static std::size_t Count() { return engine::FindObjects<Mesh>().size() + engine::FindObjects<Material>().size(); }

    double now = 100;
};

constexpr const char* kTrail = "tessark/other/trail_add";
constexpr const char* kBolt = "tessark/other/lightning_bolt";

// ---- Trails ----

TEST_F(RibbonsTest, ATrailLiesWhereItsNodeWasAndIsForgotten) {
    auto* trail = Add<TrailBehaviour>(kTrail, {-1.5f, 0, 0});
    trail->Time = 1;
    // Fifteen steps of 0.02 s take 0.3 s, well inside the second a trail lasts, so the whole way
    // is still drawn.
    Move(trail->GetNode(), 1.5f);
    EXPECT_EQ(Draw({{0, 0}, {1.2f, 0}, {0, 0.8f}, {-1.9f, 0}, {1.9f, 0}}), "wwkkk");
    Step(2);
    Step();
    EXPECT_EQ(Draw({{0, 0}, {1.2f, 0}}), "kk");
    Move(trail->GetNode(), 1.9f);
    // The node goes from about 1.9 to -1.5 in one frame. If the old joints were kept, a streak
    // would cross 0.5, which must stay black below.
    trail->GetTransform().SetPosition({-1.5f, 0, 0});
    Step();
    EXPECT_FALSE(trail->IsShown()) << "a jump begins a new trail";
    Move(trail->GetNode(), -0.5f);
    EXPECT_EQ(Draw({{-0.9f, 0}, {0.5f, 0}}), "wk");
}

TEST_F(RibbonsTest, OnlySoManyTrailsAreSeen) {
    struct {
        std::function<RibbonBehaviour*()> add;
        int most;
        const char* message;
    } const cases[] = {{[] { return Add<TrailBehaviour>(kTrail); }, core::QualityLevel::MaxTrailBehaviour.current,
                        "条带拖kq尾超过使用上限！！45"},
                       {[] { return Add<SmokeTrailBehaviour>(kTrail); }, 5, "Smoke条带拖尾超过kq使用上限！！5"}};
    // The trails of the first row still exist during the second, with their limit used up, so the
    // two kinds must be counted apart.
    for (const auto& row : cases) {
        core::LogLines log;
        std::vector<RibbonBehaviour*> trails;
        for (int i = 0; i <= row.most; ++i) trails.push_back(row.add());
        EXPECT_TRUE(trails[0]->IsShown());
        EXPECT_FALSE(trails.back()->IsShown());
        EXPECT_THAT(log.Take(), Contains(HasSubstr(row.message)));
        trails.back()->SetEnabled(false);
        trails.back()->SetEnabled(true);
        EXPECT_FALSE(trails.back()->IsShown()) << "it gave nothing back";
        trails[0]->SetEnabled(false);
        trails.back()->SetEnabled(false);
        trails.back()->SetEnabled(true);
        EXPECT_TRUE(trails.back()->IsShown());
    }
}

TEST_F(RibbonsTest, SettingsOutOfRangeAreMended) {
    // Pairs of what is set and what is used: 100 is cut to 40 and -5 raised to 1, while 0 is let
    // through.
    for (auto [given, used] : {std::pair{100, 40}, {-5, 1}, {0, 0}, {10, 10}}) {
        auto* trail = Add<TrailBehaviour>(kTrail);
        trail->segementNum = given;
        trail->Reset();
        Step();
        EXPECT_EQ(trail->segementNum, used);
        // Two vertices for each joint, and one joint more than segments: 10 segments give 22
        // vertices, and 0 still give 2.
        EXPECT_EQ(MeshOf(*trail)->VertexCount(), used * 2 + 2);
        for (engine::Vector2 uv : MeshOf(*trail)->UV()) EXPECT_LE(uv.x, 1);
    }
    auto* trail = Add<TrailBehaviour>(kTrail);
    trail->AutoDestruct = true;
    engine::Handle<TrailBehaviour> handle = trail;
    Step(0.6);
    EXPECT_FALSE(handle);
}

TEST_F(RibbonsTest, SmokeSwaysAndFades) {
    auto* smoke = Add<SmokeTrailBehaviour>("tessark/other/smoke_trail", {-1.8f, 0, 0});
    smoke->Time = 10;
    smoke->segementNum = 20;
    smoke->billBoard = true;
    smoke->WidthShakeStrong = 0.3f;
    smoke->SegmentAlphaDecline = 1;
    Move(smoke->GetNode(), 1);
    float lowest = 0, highest = 0;
    // The normals carry the sideways shift of the smoke here, not a direction; over the whole
    // trail it must come close to 0.3 on both sides.
    for (Vector3 place : MeshOf(*smoke)->Normals()) {
        lowest = std::min(lowest, place.y);
        highest = std::max(highest, place.y);
    }
    EXPECT_NEAR(lowest, -0.3f, 0.01f);
    EXPECT_NEAR(highest, 0.3f, 0.01f);
    const std::vector<engine::Color>& colors = MeshOf(*smoke)->Colors();
    EXPECT_LT(colors[0].a, colors[16].a);
    EXPECT_GT(colors[0].a, 0.5f);
    smoke->WidthDecline = 100;
    Move(smoke->GetNode(), 1.5f);
    EXPECT_EQ(MeshOf(*smoke)->Tangents()[4].w, 0);
}

// ---- Lines ----

TEST_F(RibbonsTest, ABoltGoesFromOnePointToTheOther) {
    auto* bolt = Add<LightingBoltBehaviour>(kBolt);
    EXPECT_EQ(Draw(), "k") << "it waits for its points";
    bolt->segementNum = {4, 25};
    bolt->randomWidth = {{0.5f, 0.5f}};  // the second line has none
    // Off and on again makes the bolt take up the new counts and widths. It comes before the
    // points are set, since disabling forgets them.
    bolt->SetEnabled(false);
    bolt->SetEnabled(true);
    bolt->srcPos = {-1, 0, 0};
    bolt->destPos = {1, 0, 0};
    Step();
    EXPECT_EQ(Draw({{0, 0}, {-0.9f, 0}, {0.9f, 0}, {-1.2f, 0}, {1.2f, 0}, {0, 0.5f}}), "wwwkkk");
    // Four segments have 5 joints, and 25, cut to 20, have 21; with two vertices at each joint
    // that makes 52.
    EXPECT_EQ(MeshOf(*bolt)->VertexCount(), 2 * (5 + 21));
    EXPECT_EQ(bolt->segementNum[1], 20);

    // Where the joints jump, every picture is another one.
    bolt->randomY = {0.4f};
    // The array is returned as a copy, so the second call can't overwrite the first result.
    // Whichever argument is worked out first, 0.05 s lie between the two.
    auto look = [&] {
        Step(0.05);
        return bolt->GetNode().GetComponent<engine::MeshRenderer>()->SharedMaterial()->GetVectorArray("_LineRandY");
    };
    EXPECT_NE(look(), look());
    bolt->SetEnabled(false);
    EXPECT_EQ(Draw(), "k");
    bolt->SetEnabled(true);
    EXPECT_EQ(Draw(), "k") << "they must be told anew";

    // Those of a template are there again in each life.
    Node* stored = engine::Create<Node>("stored");
    stored->SetActive(false);
    bolt->srcPos = {-1, 0, 0};
    bolt->destPos = {1, 0, 0};
    bolt->randomY = {};
    static_cast<LightingBoltBehaviour*>(stored->AddComponent(bolt->GetType()))->material = bolt->material;
    // CloneTo also hands over the two points, which the copy keeps when it is switched off, unlike
    // a bolt whose points were set from outside.
    bolt->CloneTo(stored->GetComponent<LightingBoltBehaviour>());
    bolt->GetNode().SetActive(false);
    for (const char* seen : {"w", "w"}) {
        stored->SetActive(true);
        Step();
        EXPECT_EQ(Draw(), seen);
        stored->SetActive(false);
    }
}

TEST_F(RibbonsTest, ALinkKeepsItsSettingsInACopy) {
    auto* link = Add<LinkTargetBehaviour>("tessark/other/link_line");
    link->segementNum = {25};
    // Both ends of each range are equal, which leaves nothing to chance: the link rises by 0.7 at
    // half its length, which is the point (0, 0.7).
    link->randomWidth = {{0.4f, 0.4f}};
    link->randomHeight = {{0.7f, 0.7f}};
    link->randomCenterPos = {{0.5f, 0.5f}};
    link->srcPos = {-1.5f, 0, 0};
    link->destPos = {1.5f, 0, 0};
    for (bool byNode : {true, false}) {
        LinkTargetBehaviour* copy = nullptr;
        if (byNode) {
            copy = link->GetNode().Clone()->GetComponent<LinkTargetBehaviour>();
        } else {
            copy = Add<LinkTargetBehaviour>("tessark/other/link_line");
            link->CloneTo(copy);
            EXPECT_TRUE(copy->bClone);
            copy->Init();
        }
        // The original is hidden, or it would be seen in place of the copy.
        link->GetNode().SetActive(false);
        Step();
        EXPECT_EQ(Draw({{0, 0.7f}, {0, 0}, {-1.4f, 0.1f}}), "wkw") << "it rises in its middle";
        copy->GetNode().SetActive(false);
        link->GetNode().SetActive(true);
        link->srcPos = {-1.5f, 0, 0};
        link->destPos = {1.5f, 0, 0};
    }
}

TEST_F(RibbonsTest, AHiddenObjectHidesWhatItsEffectsMade) {
    Node* ship = engine::Create<Node>("ship");
    auto* bolt = Add<LightingBoltBehaviour>(kBolt);
    bolt->GetTransform().SetParent(&ship->GetTransform());
    bolt->segementNum = {4};
    bolt->randomWidth = {{0.5f, 0.5f}};
    auto* option = ship->AddComponent<GameObjectOption>();
    auto strike = [&] {
        bolt->SetEnabled(false);
        bolt->SetEnabled(true);
        bolt->srcPos = {-1, 0, 0};
        bolt->destPos = {1, 0, 0};
        Step();
        return Draw();
    };
    EXPECT_EQ(strike(), "w");
    option->SetVisible(false);
    EXPECT_EQ(Draw(), "k");
    EXPECT_EQ(strike(), "k");
    option->SetVisible(true);
    EXPECT_EQ(Draw(), "w");
}

TEST_F(RibbonsTest, EffectsLeaveNothingBehind) {
    Material* paint = Paint(kTrail);
    Step();
    const std::size_t count = Count();
    for (int i = 0; i < 20; ++i) {
        for (const char* name :
             {"TrailBehaviour", "SmokeTrailBehaviour", "LightingBoltBehaviour", "LinkTargetBehaviour"}) {
            Node* node = engine::Create<Node>("effect");
            auto* effect = static_cast<EffectMaterilBehaviour*>(node->AddComponent(*engine::Type::FindLoosely(name)));
            effect->material = paint;
            Step();
            // Even rounds destroy an inactive node and odd rounds an active one, as an effect must
            // give its things back in either state.
            node->SetActive(i % 2);
            engine::Destroy(node);
        }
    }
    // The last nodes were destroyed after the final frame of the loop; one more frame lets them go
    // before the count.
    Step();
    EXPECT_EQ(Count(), count);
}

// ---- Particles ----

TEST_F(RibbonsTest, ParticlesDissolveAsTheyGrowOldOrFade) {
    using Mode = ParticleDissolutionBehaviour::DissolveMode;
    auto* system = engine::Create<Node>("particles")->AddComponent<engine::ParticleSystem>();
    system->GetRenderer().SetSharedMaterial(Paint("tessark/particle/particle_dissolve"));
    auto* dissolution = system->GetNode().AddComponent<ParticleDissolutionBehaviour>();
    system->main.startLifetime = 1;
    system->main.startColor = engine::Color{1, 1, 1, 0.5f};
    system->main.startSpeed = 0;
    system->emission.rateOverTime = 0;
    Step();
    engine::Particle half;
    half.remainingLifetime = 0.52f;
    half.startLifetime = 1;
    half.startColor = {1, 1, 1, 0.5f};
    system->Particles().push_back(half);
    // Each round also ages the particle by 0.02 s. In the first 0.50 of its life is left, so 0.5
    // is gone; alpha 0.5 gives the same; in the third 0.46 is left, and 1 - 0.46 * 0.5 = 0.77. The
    // tolerance is just over one step, so it doesn't matter whether the value is taken before or
    // after the ageing.
    for (auto [mode, gone] :
         {std::pair{Mode::eLifeTime, 0.5f}, {Mode::eAlpha, 0.5f}, {Mode::eLifeTimeMultiAlpha, 0.77f}}) {
        dissolution->mConrtolMode = mode;
        Step();
        EXPECT_NEAR(system->Particles().at(0).customData[0].x, gone, 0.021f) << static_cast<int>(mode);
    }
    core::LogLines log;
    engine::Create<Node>("none")->AddComponent<ParticleDissolutionBehaviour>();
    Step();
    EXPECT_THAT(log.Take(), Contains(HasSubstr("找不到 ParticleSystem")));
}

}  // namespace
}  // namespace render
