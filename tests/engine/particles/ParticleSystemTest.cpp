/*
 * Tests particle systems against a clock that moves only when a test moves it. The fixture puts
 * its own clock into Time, Make builds a quiet system, and Pass advances the clock while running
 * frames, so that counts, places and speeds can be worked out beforehand. Tests then read
 * Particles() or compare the letters that Draw returns, one for the color at each given point,
 * with k for black. Settings are changed on the live system, between frames.
 */
#include <algorithm>

#include "engine/particles/ParticleSystem.h"
#include "engine/particles/ParticleSystemRenderer.h"
#include "engine/render/Stage.h"

namespace engine {
namespace {

class ParticleTest : public Stage {
protected:
    ParticleTest() {
        // The frame that follows runs on the new clock before there is a system, so a jump between
        // the two clocks can't fall into a test's first step.
        Time::SetClock([this] { return clock; });
        Frame::Run();
    }
    // The clock function holds this, so it must be taken out before the fixture goes.
    ~ParticleTest() override { Time::SetClock(nullptr); }

    /// One that lets nothing go by itself and whose particles stand still for a minute.
    ParticleSystem* Make() {
        auto* system = Create<Node>("effect")->AddComponent<ParticleSystem>();
        system->emission.rateOverTime = 0;
        system->shape.enabled = false;
        system->main.startSpeed = 0;
        system->main.startLifetime = 60;
        return system;
    }
    void Pass(double seconds) {
        for (int i = 0; i < 8; ++i) {
            // Eight steps a call keep the sums exact: an eighth of 0.5, 1, 2.5 or 5 seconds has an
            // exact binary form, so no rounding moves a particle across a whole second.
            clock += seconds / 8;
            Frame::Run();
        }
    }
    double clock = 0;
};

// The particles live for 60 seconds unless a case says otherwise, so a count is the sum of what
// was let go. At a rate of 0.5, for example, 0.5, 1, 1.5 and 2 are due after each second, and
// whole particles make that 0, 1, 1, 2. Prewarmed with rate 4 and lifetime 2, the system starts
// with its steady 4 * 2 = 8.
TEST_F(ParticleTest, LetsGoWhatWasAskedFor) {
    // How many there are after each of four seconds.
    const struct {
        const char* what;
        void (*set)(ParticleSystem&);
        std::vector<std::size_t> counts;
    } cases[] = {
        {"rate", [](ParticleSystem& s) { s.emission.rateOverTime = 4; }, {4, 8, 12, 16}},
        {"rate below one", [](ParticleSystem& s) { s.emission.rateOverTime = 0.5f; }, {0, 1, 1, 2}},
        {"delay", [](ParticleSystem& s) { s.emission.rateOverTime = 4, s.main.startDelay = 2; }, {0, 0, 4, 8}},
        {"prewarmed",
         [](ParticleSystem& s) { s.emission.rateOverTime = 4, s.main.startLifetime = 2, s.main.prewarm = true; },
         {8, 8, 8, 8}},
        {"prewarmed burst",
         [](ParticleSystem& s) {
             // At each whole second the particle of the round just ended is 1 second old and the
             // one before it would be 2. With a lifetime of 1.5, one is left.
             s.main.duration = 1, s.main.startLifetime = 1.5f, s.main.prewarm = true;
             s.emission.bursts = {{0, 1, 1, 1, 1}};
         },
         {1, 1, 1, 1}},
        {"speed", [](ParticleSystem& s) { s.emission.rateOverTime = 4, s.main.simulationSpeed = 2; }, {8, 16, 24, 32}},
        {"lifetime", [](ParticleSystem& s) { s.emission.rateOverTime = 4, s.main.startLifetime = 2; }, {4, 8, 8, 8}},
        {"limit", [](ParticleSystem& s) { s.emission.rateOverTime = 4, s.main.maxParticles = 5; }, {4, 5, 5, 5}},
        {"one round",
         [](ParticleSystem& s) { s.emission.rateOverTime = 4, s.main.duration = 2, s.main.loop = false; },
         {4, 8, 8, 8}},
        {"bursts",
         [](ParticleSystem& s) {
             s.main.duration = 2;
             // A fourth number of 0 repeats the burst until the round ends, at the gap given by
             // the fifth. The first round gives 3 at 0 and one each at 0.5 and 1.5, so 4 and then
             // 5; the second round adds the same for 9 and 10. The burst due exactly at second 2
             // is not yet in the count taken there.
             s.emission.bursts = {{0, 3, 3, 1, 0}, {0.5f, 1, 1, 0, 1}};
         },
         {4, 5, 9, 10}},
        {"broken numbers",
         [](ParticleSystem& s) {
             // All the broken settings together may let go one particle, so a NaN must not flood
             // the system, and an endless repeat that starts at 1e30 must not hang it.
             s.emission.rateOverTime = NAN;
             s.emission.bursts = {{NAN, 1, 1, 1, NAN}, {1e30f, 1, 1, 0, 1}};
         },
         {1, 1, 1, 1}},
        {"no duration", [](ParticleSystem& s) { s.emission.rateOverTime = 4, s.main.duration = NAN; }, {4, 8, 12, 16}},
    };
    for (const auto& c : cases) {
        ParticleSystem* system = Make();
        c.set(*system);
        // Begins again after the settings are in place, since delay and prewarming matter at the
        // start of play.
        system->Stop();
        system->Play();
        std::vector<std::size_t> counts;
        for (int i = 0; i < 4; ++i) {
            Pass(1);
            counts.push_back(system->Particles().size());
        }
        EXPECT_EQ(counts, c.counts) << c.what;
    }
}

TEST_F(ParticleTest, PlaysPausesAndBeginsAnew) {
    ParticleSystem* system = Make();
    system->emission.rateOverTime = 4;
    system->main.duration = 1;
    system->main.loop = false;
    auto countAfter = [&](double seconds) {
        Pass(seconds);
        return system->Particles().size();
    };
    EXPECT_TRUE(system->IsPlaying());
    EXPECT_EQ(countAfter(0.5), 2u);
    system->Pause();
    EXPECT_EQ(countAfter(5), 2u);
    EXPECT_FALSE(system->IsPlaying());
    system->Play();
    // Play after Pause goes on with the same round: two were let go in its first half second, and
    // the other half adds two more.
    EXPECT_EQ(countAfter(5), 4u);
    system->Play();
    // Play after the round has ended begins a new one and keeps the four that still live, hence 8.
    EXPECT_EQ(countAfter(5), 8u);
    system->Stop(true);
    EXPECT_FALSE(system->IsPlaying());
    system->GetNode().SetActive(false);
    system->GetNode().SetActive(true);
    // Four and not twelve: Stop(true) took the old eight away, and switching the node on started a
    // new round.
    EXPECT_EQ(countAfter(5), 4u);
    system->GetNode().SetActive(false);
    system->main.playOnAwake = false;
    system->GetNode().SetActive(true);
    // Zero also shows that the four from before don't survive switching the node off and on.
    EXPECT_EQ(countAfter(5), 0u);
}

TEST_F(ParticleTest, MovesInItsSpace) {
    for (bool inWorld : {false, true}) {
        ParticleSystem* system = Make();
        system->main.simulationSpace = inWorld;
        system->main.startSpeed = 2;
        // Keeps to one particle, so that index 0 below is the same one throughout, even if the
        // burst comes round again.
        system->main.maxParticles = 1;
        system->emission.bursts = {{0, 1, 1, 1, 1}};
        system->GetTransform().SetLocalEulerAngles({0, 90, 0});  // forward is to the right
        // Lets the particle go while the node is still at the origin; the node moves only
        // afterwards. One second at speed 2 then gives x = 2 in both spaces, but y follows the
        // node to 5 only when the particle lives in the node's space.
        clock += 0.125;
        Frame::Run();
        system->GetTransform().SetPosition({0, 5, 0});
        Pass(1);
        Vector3 place = system->Particles()[0].position;
        if (!inWorld) place = system->GetTransform().TransformPoint(place);
        EXPECT_LT(Distance(place, {2, inWorld ? 0.0f : 5.0f, 0}), 0.001f) << inWorld;

        system->main.gravityModifier = 1;
        // Tilts the node so that its own down differs from the world's. Gravity must still pull
        // along the world's y in both spaces, by 9.81 in one second.
        system->GetTransform().SetLocalEulerAngles({90, 0, 0});
        Vector3 before = system->Particles()[0].velocity;
        Pass(1);
        Vector3 gained = system->Particles()[0].velocity - before;
        if (!inWorld) gained = system->GetTransform().TransformDirection(gained);
        EXPECT_LT(Distance(gained, {0, -9.81f, 0}), 0.001f) << inWorld;
    }
}

TEST_F(ParticleTest, ChangesOverItsLifetime) {
    ParticleSystem* system = Make();
    system->GetTransform().SetLocalEulerAngles({0, 90, 0});  // forward is to the right
    system->main.startSpeed = 9;
    system->main.startLifetime = 3.6f;
    system->emission.bursts = {{0, 1, 1, 1, 1}};
    system->limitVelocityOverLifetime.enabled = true;
    system->limitVelocityOverLifetime.limit = 2;
    system->rotationOverLifetime.enabled = true;
    system->rotationOverLifetime.rotationZ = 3;
    system->velocityOverLifetime.enabled = true;
    system->velocityOverLifetime.velocitySpace = 1;
    system->velocityOverLifetime.velocityY = 1;
    SheetModule& sheet = system->textureSheetAnimation;
    sheet.enabled = true;
    sheet.numTilesX = 4, sheet.numTilesY = 2;
    sheet.frameOverTime.mode = CurveValue::OneCurve;
    // A slope of 1 at both ends makes the curve a straight line, so the share of frames shown
    // equals the share of the lifetime passed.
    sheet.frameOverTime.curveMax.SetKeys(
        {{.time = 0, .value = 0, .outTangent = 1}, {.time = 1, .value = 1, .inTangent = 1}});
    clock += 0.125;
    Frame::Run();
    const Particle& particle = system->Particles().at(0);
    EXPECT_EQ(system->CurrentFrame(particle), (Vector4{0, 0.5f, 0.25f, 0.5f})) << "the upper left one is the first";
    Pass(2.5);
    // The limit cuts the speed from 9 to 2, so 2.5 seconds give x = 5. The added velocity of 1
    // acts along the world's y despite the turned node and gives 2.5.
    EXPECT_LT(Distance(system->GetTransform().TransformPoint(particle.position), {5, 2.5f, 0}), 0.001f);
    EXPECT_NEAR(particle.rotation.z, 7.5f, 0.001f);
    // 2.5 of 3.6 seconds is about 0.69 of the life, and 0.69 * 8 tiles gives frame 5: second
    // column, lower row. The first two numbers are the tile's offset, counted from the lower left,
    // and the last two its size.
    EXPECT_EQ(system->CurrentFrame(particle), (Vector4{0.25f, 0, 0.25f, 0.5f}));
    sheet.sheetAnimation = 1;
    sheet.useRandomRow = false;
    // Now the curve runs over a single row of four, the upper one here: 0.69 * 4 gives column 2,
    // so the offset is 0.5.
    EXPECT_EQ(system->CurrentFrame(particle), (Vector4{0.5f, 0.5f, 0.25f, 0.5f}));
}

TEST_F(ParticleTest, LeavesATrackInTheWorld) {
    ParticleSystem* system = Make();
    system->emission.rateOverDistance = 2;
    system->main.simulationSpace = 1;
    system->GetTransform().SetPosition({50, 0, 0});
    Pass(1);
    EXPECT_EQ(system->Particles().size(), 0u) << "it begins here";
    // A way of 3 at 2 per unit gives 6 particles. The first jump to 50 gave none, because it came
    // before the system's first frame.
    system->GetTransform().SetPosition({53, 0, 0});
    Pass(1);
    EXPECT_EQ(system->Particles().size(), 6u);
    const auto [first, last] =
        std::ranges::minmax(system->Particles(), {}, [](const Particle& p) { return p.position.x; });
    EXPECT_GT(last.position.x - first.position.x, 0.1f) << "all along its way";
    system->Pause();
    // 37 units moved while paused would be worth 74 particles, and none of them may be made up for
    // after Play.
    system->GetTransform().SetPosition({90, 0, 0});
    Pass(1);
    system->Play();
    Pass(1);
    EXPECT_EQ(system->Particles().size(), 6u);
}

TEST_F(ParticleTest, StartsWithinItsShape) {
    ShapeModule shape;
    shape.radius = 2;
    // Only the box kinds follow this scale, reaching half of it to each side: 1, 2 and 3. The
    // round kinds and the edge go by the radius of 2.
    shape.shapeScale = {2, 4, 6};
    shape.length = 3;
    const struct {
        int type;
        Vector3 min, max;  ///< what 500 starts fill
    } cases[] = {
        {ShapeModule::Sphere, {-2, -2, -2}, {2, 2, 2}},  {ShapeModule::Hemisphere, {-2, -2, 0}, {2, 2, 2}},
        {ShapeModule::Cone, {-2, -2, 0}, {2, 2, 0}},     {ShapeModule::Box, {-1, -2, -3}, {1, 2, 3}},
        {ShapeModule::Circle, {-2, -2, 0}, {2, 2, 0}},   {ShapeModule::Edge, {-2, 0, 0}, {2, 0, 0}},
        {ShapeModule::BoxEdge, {-1, -2, -3}, {1, 2, 3}}, {99, {0, 0, 0}, {0, 0, 0}},
    };
    for (const auto& c : cases) {
        shape.shapeType = c.type;
        Bounds seen;
        for (int i = 0; i < 500; ++i) {
            ShapeModule::Start start = shape.Pick();
            EXPECT_NEAR(start.direction.Magnitude(), 1, 0.001);
            seen.Encapsulate(start.position);
        }
        // Random starts seldom hit the very corners, so the bounds may fall short by up to 0.8.
        // The checks below them are strict the other way: nothing may lie outside by more than
        // rounding.
        EXPECT_LT(Distance(seen.Min(), c.min), 0.8f) << c.type;
        EXPECT_LT(Distance(seen.Max(), c.max), 0.8f) << c.type;
        EXPECT_TRUE((Bounds::FromMinMax(c.min - kOne * 0.001f, c.max + kOne * 0.001f).Contains(seen.Min())));
        EXPECT_TRUE((Bounds::FromMinMax(c.min - kOne * 0.001f, c.max + kOne * 0.001f).Contains(seen.Max())));
    }
}

TEST_F(ParticleTest, StartsWhereAndHowItsShapeWants) {
    ShapeModule shape;
    shape.shapeType = ShapeModule::Circle;
    shape.radiusThickness = 0;
    shape.arcMode = ShapeModule::Loop;
    shape.arcSpeed = 0.5f;
    // Half a second at 0.5 turns a second is a quarter turn, which is straight up on the unit
    // circle. A thickness of 0 keeps the start on the rim.
    EXPECT_LT(Distance(shape.Pick(0.5f).position, {0, 1, 0}), 0.001f);
    shape.arcMode = ShapeModule::PingPong;
    // 3.5 * 0.5 = 1.75 turns: one turn forth and 0.75 back, which ends at the same quarter.
    EXPECT_LT(Distance(shape.Pick(3.5f).position, {0, 1, 0}), 0.001f) << "on the way back";
    shape.arcMode = ShapeModule::Evenly;
    EXPECT_LT(Distance(shape.Pick(0, 0.5f).position, {-1, 0, 0}), 0.001f);
    shape.shapeType = ShapeModule::BoxShell;
    shape.sphericalDirectionAmount = 1;
    for (int i = 0; i < 20; ++i) {
        const auto [position, direction] = shape.Pick();
        // On the shell of a unit box at least one coordinate lies on a face, at exactly 0.5 from
        // the middle.
        EXPECT_EQ(std::max({std::abs(position.x), std::abs(position.y), std::abs(position.z)}), 0.5f);
        EXPECT_LT(Distance(direction, position.Normalized()), 0.001f);
    }
}

TEST_F(ParticleTest, GrowsWithWhatItsScalingSays) {
    ParticleSystem* system = Make();
    Node* parent = Create<Node>("figure");
    parent->GetTransform().SetLocalScale(kOne * 0.25f);
    system->GetTransform().SetParent(&parent->GetTransform(), false);
    system->GetTransform().SetLocalScale(kOne * 2);
    system->GetRenderer().SetSharedMaterial(Paint("tessark/particle/particle_alpha_color", kGreen));
    system->emission.bursts = {{0, 1, 1, 1, 1}};
    system->main.startSize = 0.8f;
    Pass(1);
    // In the world they are 0.4, 1.6 and 0.8 large. None looks larger than half of the view.
    for (const auto& [scaling, seen] :
         {std::pair(MainModule::ByAll, "gkkk"), {MainModule::ByNode, "gggk"}, {MainModule::ByNone, "ggkk"}}) {
        system->main.scalingMode = scaling;
        // Half the size decides which points are covered. 0.2 reaches only the middle and 0.4 also
        // reaches 0.3. 0.8 would reach 0.6 as well, but the limit of half the view stops it
        // between 0.45 and 0.6.
        EXPECT_EQ(Draw({{0, 0}, {0.3f, 0}, {0.45f, 0}, {0.6f, 0}}), seen) << scaling;
    }
}

TEST_F(ParticleTest, ShowsSquaresThatFaceTheCamera) {
    ParticleSystem* system = Make();
    system->GetRenderer().SetSharedMaterial(Paint("tessark/particle/particle_alpha_color"));
    system->emission.bursts = {{0, 2, 2, 1, 1}};
    system->main.startColor = kGreen;
    Pass(1);
    system->Particles()[0].position = {-1, 0, 0};
    system->Particles()[1].position = {1, 0, 0};
    EXPECT_EQ(Draw({{-1, 0}, {1, 0.4f}, {0, 0}, {1, 0.8f}}), "ggkk");
    // Looks up from below, where squares that kept their old facing would be seen edge on. The
    // same letters show that they have turned with the camera.
    camera->GetTransform().SetPosition({0, -10, 0});
    camera->GetTransform().SetEulerAngles({270, 0, 0});
    EXPECT_EQ(Draw({{-1, 0}, {1, 0.4f}, {0, 0}, {1, 0.8f}}), "ggkk");
    Frame::Run();
    EXPECT_EQ(Frame::Costs().drawCalls, 1);

    system->colorOverLifetime.enabled = true;
    system->colorOverLifetime.color = ColorValue({1, 0, 1, 1});
    // The color over the lifetime multiplies the start color, and green times {1, 0, 1} is black.
    EXPECT_EQ(Draw({{-1, 0}}), "k");
    system->colorOverLifetime.enabled = false;
    system->sizeOverLifetime.enabled = true;
    system->sizeOverLifetime.size.mode = CurveValue::OneCurve;
    // A single key makes the curve constant, so the square shrinks to a tenth: its middle stays
    // lit while 0.4 above it goes dark.
    system->sizeOverLifetime.size.curveMax.SetKeys({{.time = 0, .value = 0.1f}});
    EXPECT_EQ(Draw({{-1, 0}, {1, 0.4f}}), "gk");
    system->GetRenderer().renderMode = ParticleSystemRenderer::kDrawsNothing;
    EXPECT_EQ(Draw({{-1, 0}}), "k");
}

TEST_F(ParticleTest, ShowsWhatItsRendererSays) {
    ParticleSystem* system = Make();
    ParticleSystemRenderer& look = system->GetRenderer();
    look.SetSharedMaterial(Paint("tessark/particle/particle_alpha_color"));
    system->emission.bursts = {{0, 1, 1, 1, 1}};
    Pass(1);
    Particle& particle = system->Particles()[0];
    particle.startColor = kGreen;
    using Look = ParticleSystemRenderer;
    const struct {
        const char* what;
        void (*set)(Look& look, Particle& particle);
        const char* seen;  ///< in the middle, in a corner, far to the left, above
    } cases[] = {
        {"card", [](Look&, Particle&) {}, "ggkk"},
        {"turned card", [](Look&, Particle& p) { p.rotation.z = kPi / 4; }, "gkkg"},
        {"card that leans back", [](Look&, Particle& p) { p.rotation.x = 1.4f; }, "gkkk"},
        {"moved by its pivot",
         [](Look& l, Particle&) {
             l.pivot = {-1.2f, 0, 0};
         },
         "kkgk"},
        {"lying", [](Look& l, Particle&) { l.renderMode = Look::kLying; }, "kkkk"},
        {"upright", [](Look& l, Particle&) { l.renderMode = Look::kUpright; }, "ggkk"},
        {"along its flight",
         [](Look& l, Particle& p) {
             l.alignment = Look::kFlight, p.velocity = {0, 0.001f, 0};
         },
         "kkkk"},
        {"stretched",
         [](Look& l, Particle& p) {
             // The length is 1 + 500 * 0.001 = 1.5. It trails behind the particle at 0.2 back to
             // -1.3, so it covers -1.1 but not the corner at 0.42.
             l.renderMode = Look::kStretched, l.lengthScale = 1, l.velocityScale = 500, p.velocity = {0.001f, 0, 0};
             p.position = {0.2f, 0, 0};
         },
         "gkgk"},
        {"mesh", [](Look& l, Particle&) { l.renderMode = Look::kMeshes, l.mesh = SharedPrimitive(Primitive::Sphere); },
         "gkkk"},
        {"no mesh", [](Look& l, Particle&) { l.renderMode = Look::kMeshes, l.mesh = nullptr; }, "kkkk"},
    };
    const Particle before = particle;
    for (const auto& c : cases) {
        // Resets just the settings held in the ParticleLook base, so the material set above stays.
        // With the particle put back as well, no case inherits from the one before.
        static_cast<ParticleLook&>(look) = {};
        particle = before;
        c.set(look, particle);
        EXPECT_EQ(Draw({{0, 0}, {0.42f, 0.42f}, {-1.1f, 0}, {0, 0.6f}}), c.seen) << c.what;
    }
}

TEST_F(ParticleTest, CoversWhatItsFudgeAndOrderSay) {
    ParticleSystem* systems[] = {Make(), Make()};
    for (ParticleSystem* system : systems) {
        system->GetRenderer().SetSharedMaterial(Paint("tessark/particle/particle_alpha_color"));
        system->emission.bursts = {{0, 2, 2, 1, 1}};
    }
    Pass(1);
    auto set = [&](int system, int particle, Color color, float z) {
        systems[system]->Particles()[static_cast<std::size_t>(particle)].startColor = color;
        systems[system]->Particles()[static_cast<std::size_t>(particle)].position.z = z;
    };
    set(0, 0, kRed, 1), set(0, 1, kGreen, 2), set(1, 0, kBlue, 3), set(1, 1, kBlue, 3);
    for (bool isFlat : {true, false}) {
        camera->orthographic = isFlat;
        systems[0]->GetRenderer().sortingFudge = 0;
        // Relies on both systems having kNoOrder and no fudge, which is why the end of the loop
        // puts these back for the second kind of camera.
        EXPECT_EQ(Draw(), "g") << "nearer, and the youngest last";
        systems[0]->GetRenderer().sortMode = ParticleLook::kNearInFront;
        EXPECT_EQ(Draw(), "r");
        systems[0]->GetRenderer().sortMode = ParticleLook::kYoungInFront;
        EXPECT_EQ(Draw(), "g");
        systems[0]->GetRenderer().sortMode = ParticleLook::kOldInFront;
        EXPECT_EQ(Draw(), "r");
        // A larger fudge moves the whole system back, so even its nearest particle falls behind
        // the blue ones. Giving the other system 60 turns this round again.
        systems[0]->GetRenderer().sortingFudge = 50;
        EXPECT_EQ(Draw(), "b");
        systems[1]->GetRenderer().sortingFudge = 60;
        EXPECT_EQ(Draw(), "r");
        systems[1]->GetRenderer().sortingFudge = 0;
        systems[0]->GetRenderer().sortMode = ParticleLook::kNoOrder;
    }
}

TEST_F(ParticleTest, DrawsItsMeshesInOneCallAndEachInItsColor) {
    ParticleSystem* system = Make();
    ParticleSystemRenderer& look = system->GetRenderer();
    look.SetSharedMaterial(Paint("tessark/particle/particle_alpha_color"));
    look.renderMode = look.kMeshes;
    look.mesh = SharedPrimitive(Primitive::Cube);
    system->emission.bursts = {{0, 2, 2, 1, 1}};
    Pass(1);
    system->Particles()[0].position = {-1, 0, 0};
    system->Particles()[0].startColor = kRed;
    system->Particles()[1].position = {1, 0, 0};
    system->Particles()[1].startColor = kGreen;
    EXPECT_EQ(Draw({{-1, 0}, {1, 0}, {0, 0}}), "rgk");
    Frame::Run();
    EXPECT_EQ(Frame::Costs().drawCalls, 1);
    // With one particle less, the green cube must go at once instead of lingering from the
    // previous draw.
    system->Particles().pop_back();
    EXPECT_EQ(Draw({{-1, 0}, {1, 0}}), "rk");
}

TEST_F(ParticleTest, ClonesKeepAllSettings) {
    ParticleSystem* system = Make();
    system->textureSheetAnimation.numTilesX = 7;
    system->rotationOverLifetime.rotationZ.curveMin.SetKeys({{.time = 0.5f, .value = 3}});
    system->GetRenderer().lengthScale = 9;
    Node* copy = system->GetNode().Clone();
    // The system comes with a renderer of its own, so a clone must fill that one and not gain a
    // second.
    ASSERT_EQ(copy->GetComponents<Renderer>().size(), 1u);
    EXPECT_EQ(copy->GetComponent<ParticleSystemRenderer>()->lengthScale, 9);
    auto* copied = copy->GetComponent<ParticleSystem>();
    EXPECT_EQ(copied->textureSheetAnimation.numTilesX, 7);
    // The single key at 0.5 also holds before its time, so the curve gives 3 at 0 if the key was
    // copied.
    EXPECT_EQ(copied->rotationOverLifetime.rotationZ.curveMin.Evaluate(0), 3);
}

}  // namespace
}  // namespace engine
