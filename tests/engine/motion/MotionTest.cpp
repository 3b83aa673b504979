/*
 * Checks curves, gradients, animations, timelines and animators, from single values up to whole
 * nodes. The fixture builds a hero with a child called hand, and most clips move the hand's x
 * along a straight line, so that its position tells which clip plays, how far it is and with what
 * weight. Run moves a played clock on by an eighth of a second a frame; Badge records what the
 * motion code writes and calls by name. Expected numbers therefore follow from the count of
 * frames: 4 frames into a clip from 0 to 8 of one second give 4.
 */
#include <limits>

#include <gtest/gtest.h>

#include "engine/log/Log.h"
#include "engine/motion/Animation.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Gradient.h"
#include "engine/motion/Timeline.h"
#include "engine/motion/Types.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"

namespace engine {
namespace {

// As a tangent, infinity means a step: the value is held until the next key.
constexpr float kStep = std::numeric_limits<float>::infinity();

// With the slope as tangent on both sides the curve is a straight line, and a quarter of the way
// from 0 to 8 is exactly 2.
Curve Line(float from, float to, float seconds = 1) {
    float slope = (to - from) / seconds;
    return Curve({{0, from, slope, slope}, {seconds, to, slope, slope}});
}

TEST(CurveTest, GivesTheValueAtAnyTime) {
    // Keys may come in any order and are sorted by time; the one whose time isn't a number is
    // dropped.
    Curve smooth({{1, 1, 0, 0}, {0, 0, 0, 0}, {std::nanf(""), 9}});
    EXPECT_EQ(smooth.Keys().size(), 2u);
    // Flat tangents give 3t² - 2t³, and at 0.25 that is 0.1875 - 0.03125.
    EXPECT_FLOAT_EQ(smooth.Evaluate(0.25f), 0.15625f);
    EXPECT_FLOAT_EQ(smooth.Evaluate(-3), 0);
    EXPECT_FLOAT_EQ(smooth.Evaluate(3), 1);
    EXPECT_EQ(Curve().Evaluate(1), 0);
    // AddKey returns the place of the new key, or -1 if there is already one at that time.
    EXPECT_EQ(smooth.AddKey({0.5f, 4}), 1);
    EXPECT_EQ(smooth.AddKey({0.5f, 5}), -1);

    // Of two keys at the same time the later one in the list counts from that time on, so 1 jumps
    // to 7 and the 2 is never seen.
    Curve step({{0, 1, 0, kStep}, {1, 2, 0, 0}, {1, 7}});
    EXPECT_EQ(step.Evaluate(0.99f), 1);
    EXPECT_EQ(step.Evaluate(1), 7);

    // With a third of the way as weight a key is what it is without one.
    Keyframe a{2, 1, 0, 3, 0, 1.0f / 3, 2}, b{4, 5, -1, 0, 1.0f / 3, 0, 1};
    Keyframe plainA = a, plainB = b;
    // Mode 0 ignores the weights. In the pair above, mode 2 weighs the way out of a and mode 1 the
    // way into b, the two sides that shape the stretch between them.
    plainA.weightedMode = plainB.weightedMode = 0;
    EXPECT_NEAR(Curve({a, b}).Evaluate(2.7f), Curve({plainA, plainB}).Evaluate(2.7f), 1e-4f);
    // Without weight the tangents don't matter; a full one holds the start for longer.
    EXPECT_NEAR(Curve({{0, 0, 9, 9, 0, 0, 3}, {1, 1, 9, 9, 0, 0, 3}}).Evaluate(0.3f), 0.3f, 1e-4f);
    // The time is itself a curve here and has to be solved for first. Halfway along, the time is
    // 3/8 + 3/8 + 1/8 = 0.875 and the value 3/8 + 1/8 = 0.5.
    EXPECT_NEAR(Curve({{0, 0, 0, 0, 0, 1, 3}, {1, 1, 0, 0, 0, 0, 3}}).Evaluate(0.875f), 0.5f, 1e-4f);
}

TEST(CurveTest, GoesOnBeyondItsEndsAsItsModesSay) {
    // The value is ten times the time and a round takes 2 seconds. Loop moves both -0.5 and 3.5 to
    // 1.5, which gives 15. PingPong mirrors them at the nearer end, -0.5 at 1 and 3.5 at 3, and
    // both land on 2.5.
    Curve curve({{1, 10, 10, 10}, {3, 30, 10, 10}});
    struct {
        MotionWrap mode;
        float before, after;  // at -0.5 and 3.5
    } cases[] = {{MotionWrap::Default, 10, 30},
                 {MotionWrap::ClampForever, 10, 30},
                 {MotionWrap::Loop, 15, 15},
                 {MotionWrap::PingPong, 25, 25}};
    for (const auto& each : cases) {
        curve.preWrapMode = curve.postWrapMode = each.mode;
        EXPECT_NEAR(curve.Evaluate(-0.5f), each.before, 1e-4f) << int(each.mode);
        EXPECT_NEAR(curve.Evaluate(3.5f), each.after, 1e-4f) << int(each.mode);
    }
}

TEST(GradientTest, BlendsColourAndAlphaApart) {
    Gradient gradient;
    EXPECT_EQ(gradient.Evaluate(0.5f), kWhite);
    // The alpha within the colour keys isn't used; it comes from the second list, which has its
    // own times. At 0.25 the colour is a quarter of the way to blue and the alpha half of the way
    // to 0.
    gradient.SetKeys({{1, {0, 0, 1, 0}}, {0, {1, 0, 0, 0}}}, {{0, 1}, {0.5f, 0}});
    EXPECT_EQ(gradient.Evaluate(0.25f), (Color{0.75f, 0, 0.25f, 0.5f}));
    gradient.mode = Gradient::Mode::Fixed;
    // Fixed takes the next key instead of blending, blue from time 1 and alpha 0 from time 0.5.
    EXPECT_EQ(gradient.Evaluate(0.25f), (Color{0, 0, 1, 0}));
}

// Records what motion code does to a component. Only what is registered below can be found by
// name; the counters and the text are plain members, so they are neither animated nor copied as
// stored fields.
class Badge : public Component {
    ENGINE_TYPE(Badge);

public:
    Color tint{1, 1, 1, 1};
    int mWidth = 5;
    Handle<Node> shown;
    int changes = 0, heard = 0;
    std::string text;
    void MarkAsChanged() { ++changes; }
    void OnHit() { ++heard; }
    void OnSay(std::string said) { text += said; }
    void OnLeave() { DestroyImmediate(&GetNode()); }

    // What a renderer has for its material.
    std::string property;
    Vector4 numbers{1, 1, 1, 1};
    // A curve moves a single channel such as "_Color.g", so all four numbers are read, one is
    // replaced and all are written back.
    Vector4 MaterialNumbers(std::string) { return numbers; }
    void SetMaterialNumbers(std::string name, Vector4 value) {
        property = name;
        numbers = value;
    }
};
ENGINE_DEFINE(Badge, Component, "Test.Motion.Badge") {
    type.Stored("tint", &Badge::tint)
        .Stored("mWidth", &Badge::mWidth)
        .Stored("shown", &Badge::shown)
        .Method("MarkAsChanged", &Badge::MarkAsChanged)
        .Method("OnHit", &Badge::OnHit)
        .Method("OnSay", &Badge::OnSay)
        .Method("OnLeave", &Badge::OnLeave)
        .Method("MaterialNumbers", &Badge::MaterialNumbers)
        .Method("SetMaterialNumbers", &Badge::SetMaterialNumbers);
}

class MotionTest : public testing::Test {
protected:
    // Asking for Badge's type makes it known before clips look for it by name. The first frame
    // takes up the new clock, so that the first step of a test is an eighth of a second and not a
    // jump to 50.
    MotionTest() {
        RegisterMotionTypes();
        TypeOf<Badge>();
        Time::SetClock([this] { return now_; });
        Frame::Run();
        hero_ = Create<Node>("hero");
        hand_ = Create<Node>("hand");
        hand_->GetTransform().SetParent(&hero_->GetTransform(), false);
    }
    // The clock function holds this fixture and must be replaced before the fixture is gone.
    ~MotionTest() override {
        Frame::Clear();
        Time::SetClock(nullptr);
    }
    // An eighth is exact in binary, so the sums carry no rounding error and 8 frames are precisely
    // one second.
    void Run(int frames) {
        for (int i = 0; i < frames; ++i) {
            now_ += 0.125;
            Frame::Run();
        }
    }
    // The path "hand" is relative to the node that plays the clip, so the same clip also fits a
    // clone of the hero.
    AnimationClip* MakeClip(const char* name, float from, float to, float seconds = 1,
                            MotionWrap wrap = MotionWrap::Default) {
        AnimationClip* clip = Create<AnimationClip>();
        clip->name = name;
        clip->wrapMode = wrap;
        clip->SetCurve("hand", "transform", "m_LocalPosition.x", Line(from, to, seconds));
        return clip;
    }
    float HandX() const { return hand_->GetTransform().LocalPosition().x; }

    double now_ = 50;
    Node *hero_, *hand_;
};

TEST_F(MotionTest, CurvesReachPropertiesByPathTypeAndName) {
    Badge* badge = hand_->AddComponent<Badge>();
    Transform& hand = hand_->GetTransform();
    hand.SetLocalPosition({1, 2, 3});
    AnimationClip* clip = Create<AnimationClip>();
    Quaternion turn = Quaternion::Euler({0, 90, 0});
    struct {
        const char *path, *type, *property;
        float value;
    } curves[] = {{"hand", "Some.Engine.Transform", "localPosition.y", 8},
                  {"hand", "Transform", "m_LocalRotation.y", turn.y},
                  {"hand", "Transform", "m_LocalRotation.w", turn.w},
                  {"hand", "TRANSFORM", "localScale.z", 4},
                  {"", "Transform", "localEulerAngles.z", 30},
                  {"hand", "test.motion.badge", "tint.g", 0.5f},
                  {"hand", "Badge", "m_MWidth", 6.9f},
                  {"hand", "Badge", "material._Color.g", 0.25f},
                  {"hand", "Badge", "m_Enabled", 0},
                  {"", "Some.GameThing", "m_IsActive", 0},
                  {"hand", "Badge", "unknown.x", 1},
                  {"foot", "Transform", "localPosition.x", 1},
                  {"hand", "NoSuchType", "localPosition.x", 1}};
    // A type is found by its full name or its last part, in any case, and a property with or
    // without "m_". "m_IsActive" belongs to the node whatever type is named. The last three rows
    // lead nowhere and must not keep the others from being applied.
    for (const auto& each : curves) clip->SetCurve(each.path, each.type, each.property, Curve({{0, each.value}}));
    clip->SampleOn(*hero_, 0);
    // Only y has a curve, so x and z keep what they had; the same holds for the scale and the
    // tint.
    EXPECT_EQ(hand.LocalPosition(), (Vector3{1, 8, 3}));
    EXPECT_LT(Angle(hand.LocalRotation(), turn), 0.1f);
    EXPECT_EQ(hand.LocalScale(), (Vector3{1, 1, 4}));
    EXPECT_NEAR(hero_->GetTransform().LocalEulerAngles().z, 30, 1e-3f);
    EXPECT_EQ(badge->tint, (Color{1, 0.5f, 1, 1}));
    // A whole number is rounded, not cut: 6.9 becomes 7.
    EXPECT_EQ(badge->mWidth, 7);
    // One call for each of the two stored fields, tint and mWidth.
    EXPECT_EQ(badge->changes, 2);
    EXPECT_EQ(badge->property, "_Color");
    EXPECT_EQ(badge->numbers, (Vector4{1, 0.25f, 1, 1}));
    EXPECT_FALSE(badge->IsEnabled());
    EXPECT_FALSE(hero_->ActiveSelf());
}

TEST_F(MotionTest, ClipsChangeFromObjectToObject) {
    Badge* badge = hand_->AddComponent<Badge>();
    Node *first = Create<Node>(), *second = Create<Node>(), *other = Create<Node>();
    AnimationClip *steps = Create<AnimationClip>(), *still = Create<AnimationClip>();
    steps->frameRate = still->frameRate = 4;
    steps->wrapMode = still->wrapMode = MotionWrap::Loop;
    steps->name = "steps";
    still->name = "still";
    steps->SetObjects("hand", "Badge", "m_Shown", {{0.25f, second}, {0, first}});
    still->SetObjects("hand", "Badge", "shown", {{0, other}});
    // The last key is at 0.25 and is shown for one more frame of 1/4 s, which makes 0.5. Without
    // that it would never be seen in a loop.
    EXPECT_EQ(steps->Length(), 0.5f);

    Animation* animation = hero_->AddComponent<Animation>();
    animation->AddClip(*steps);
    animation->AddClip(*still);
    animation->Play("steps");
    std::vector<Handle<Node>> seen;
    // Five frames reach 0.125, 0.25, 0.375, 0.5 and 0.625 s: first, second twice, then first again
    // from the new round on.
    for (int i = 0; i < 5; ++i) {
        Run(1);
        if (seen.empty() || seen.back() != badge->shown) seen.push_back(badge->shown);
    }
    EXPECT_EQ(seen, (std::vector<Handle<Node>>{first, second, first}));
    EXPECT_EQ(badge->changes, 3) << "what stays is not told";

    // While two clips blend, the heavier one is seen.
    animation->CrossFade("still", 1);
    // Objects can't be mixed. After 3 of 8 frames the new clip weighs 0.375 and isn't shown yet,
    // after 7 it weighs 0.875.
    Run(3);
    EXPECT_NE(badge->shown, other);
    Run(4);
    EXPECT_EQ(badge->shown, other);
}

class Teller : public TimelineClip {
    ENGINE_TYPE(Teller);

public:
    Handle<Badge> badge;
    std::string word;

    std::unique_ptr<TimelineBehaviour> CreateBehaviour() const override {
        // Keeps a reference to its clip, so the clip has to live longer than the behaviour.
        struct Telling : TimelineBehaviour {
            explicit Telling(const Teller& clip) : clip(clip) {}
            void OnPlay() override { clip.badge->text += clip.word; }
            void OnPause() override {
                // The badge may be destroyed before the last pause comes, and the handle is false
                // then.
                if (clip.badge) clip.badge->text += ".";
            }
            void PrepareFrame() override { ++clip.badge->heard; }
            const Teller& clip;
        };
        return std::make_unique<Telling>(*this);
    }
};
ENGINE_DEFINE(Teller, TimelineClip, "Test.Motion.Teller") {
    type.Stored("badge", &Teller::badge).Stored("word", &Teller::word);
}

TEST_F(MotionTest, TimelinesPlayTheirClipsInTime) {
    Badge* badge = hand_->AddComponent<Badge>();
    Timeline* timeline = hero_->AddComponent<Timeline>();
    auto add = [&](float start, float duration, std::string word) {
        auto clip = std::make_shared<Teller>();
        clip->start = start;
        clip->duration = duration;
        clip->word = std::move(word);
        clip->badge = badge;
        timeline->clips.push_back(clip);
    };
    add(0, 0.5f, "a");
    add(0.25f, 0.5f, "b");
    // The timeline starts by itself, without a call to Play.
    Run(1);
    EXPECT_EQ(badge->text, "a");
    Run(4);
    // After 5 frames "a" and "b" have begun and "a" has ended with its dot, while "b" runs until
    // 0.75 s.
    EXPECT_EQ(badge->text, "ab.");
    timeline->Pause();
    Run(9);
    // Pausing the timeline also pauses the clip that is running, which adds the second dot. The 9
    // frames after it change nothing.
    EXPECT_EQ(badge->text, "ab..");
    timeline->Play();
    Run(9);
    // Playing on starts "b" again where it stopped, and at its end the timeline goes back to 0 and
    // stops.
    EXPECT_EQ(badge->text, "ab..b.");
    EXPECT_EQ(timeline->Time(), 0);
    EXPECT_FALSE(timeline->IsPlaying());

    // A copy tells its own badge.
    badge->text.clear();
    Node* copy = hero_->Clone();
    Run(1);
    // The badge handle of the cloned clip points to the clone's own hand. The original has
    // finished playing and stays silent.
    EXPECT_EQ(copy->GetTransform().Child(0)->GetNode().GetComponent<Badge>()->text, "a");
    EXPECT_EQ(badge->text, "");
}

TEST_F(MotionTest, ClipsPlayByNameAndEndAsTheySay) {
    Animation* animation = hero_->AddComponent<Animation>();
    animation->AddClip(*MakeClip("walk", 0, 8, 1, MotionWrap::Loop));
    auto hit = animation->AddClip(*MakeClip("hit", 100, 108));
    EXPECT_FALSE(animation->Play("fly"));
    EXPECT_TRUE(animation->Play("walk"));
    Run(10);
    // 10 frames are 1.25 s, a quarter into the second round. The normalized time goes on counting
    // rounds and isn't wrapped.
    EXPECT_FLOAT_EQ(HandX(), 2);
    EXPECT_FLOAT_EQ(animation->GetState("walk")->NormalizedTime(), 1.25f);

    hit->speed = 2;
    animation->Play("hit");
    EXPECT_FALSE(animation->IsPlaying("walk"));
    // At double speed 2 frames are half a second of the clip, so the hand is halfway from 100 to
    // 108.
    Run(2);
    EXPECT_FLOAT_EQ(HandX(), 104);
    Run(2);
    EXPECT_FLOAT_EQ(HandX(), 108);
    EXPECT_FALSE(animation->IsPlaying());
    // A clip that has ended goes back to its start but leaves the hand where it was.
    EXPECT_EQ(hit->time, 0);

    animation->SetEnabled(false);  // by hand, as for a paused game
    animation->Play("hit");
    hit->SetNormalizedTime(0.5f);
    // While the component is disabled frames don't move the time, and only Sample puts the pose on
    // the node.
    Run(3);
    animation->Sample();
    EXPECT_FLOAT_EQ(HandX(), 104);
    animation->RemoveClip("hit");
    EXPECT_FALSE(animation->Play("hit"));
}

TEST_F(MotionTest, FadesBlendAndQueuesWaitForTheEnd) {
    Animation* animation = hero_->AddComponent<Animation>();
    animation->AddClip(*MakeClip("low", 0, 0, 1, MotionWrap::Loop));
    animation->AddClip(*MakeClip("high", 10, 10));
    animation->AddClip(*MakeClip("top", 20, 20, 0.5f));
    animation->Play("low");
    Run(1);
    animation->CrossFade("high", 0.5f);
    Run(1);
    // One frame is a quarter of the fade, so 10 weighs 0.25 against 0.
    EXPECT_FLOAT_EQ(HandX(), 2.5f);
    Run(3);
    EXPECT_FLOAT_EQ(HandX(), 10);
    EXPECT_FALSE(animation->IsPlaying("low"));

    // "high" has played for half a second and needs 4 more frames to end. Only then does "top"
    // begin its own fade of two frames, with 15 halfway between 10 and 20.
    animation->PlayQueued("top", 0.25f);
    animation->PlayQueued("low");
    Run(4);
    EXPECT_FLOAT_EQ(HandX(), 10);
    EXPECT_TRUE(animation->IsPlaying("top"));
    Run(1);
    EXPECT_FLOAT_EQ(HandX(), 15);  // what ended is held while it fades
    Run(1);
    EXPECT_FLOAT_EQ(HandX(), 20);
    Run(3);
    EXPECT_FLOAT_EQ(HandX(), 0);
    animation->PlayQueued("top");
    // Stop empties the queue as well, or "top" would begin in the frames after it.
    animation->Stop();
    Run(2);
    EXPECT_FALSE(animation->IsPlaying());
}

TEST_F(MotionTest, HigherLayersCoverWhatTheyMove) {
    Animation* animation = hero_->AddComponent<Animation>();
    AnimationClip* base = MakeClip("base", 3, 3, 9);
    base->SetCurve("hand", "Transform", "localPosition.y", Line(5, 5, 9));
    animation->AddClip(*base);
    animation->AddClip(*MakeClip("wave", 7, 7, 9))->layer = 1;
    animation->Play("base");
    animation->CrossFade("wave", 0.25f);
    // Halfway through its fade the upper layer covers half: 3 + (7 - 3) / 2 = 5. Its clip has no
    // curve for y, so y stays with the layer below at any weight.
    Run(1);
    EXPECT_EQ(hand_->GetTransform().LocalPosition(), (Vector3{5, 5, 0}));
    Run(1);
    EXPECT_EQ(hand_->GetTransform().LocalPosition(), (Vector3{7, 5, 0}));
}

TEST_F(MotionTest, EventsCallTheNodeAndMayDestroyIt) {
    Badge* badge = hero_->AddComponent<Badge>();
    Animation* animation = hero_->AddComponent<Animation>();
    AnimationClip* clip = MakeClip("walk", 0, 1, 0.5f, MotionWrap::Loop);
    clip->events = {{0, "OnHit", {}}, {0.25f, "OnSay", "a"}, {0.5f, "OnSay", "b"}};
    animation->AddClip(*clip);
    animation->Play("walk");
    // 8 frames are two rounds of half a second. The event at 0.5, the very end of the clip, must
    // be called before the round starts again.
    Run(8);
    EXPECT_EQ(badge->text, "abab");
    EXPECT_EQ(badge->heard, 3);  // at the start and with each new round
    // This event destroys the node in the middle of its own animation's update, which must not
    // touch the node or the component afterwards.
    clip->events.push_back({0.125f, "OnLeave", {}});
    // The plain pointer can't tell that the node is gone, but the handle becomes false.
    Handle<Node> hero = hero_;
    Run(2);
    EXPECT_FALSE(hero);
}

TEST_F(MotionTest, ClonesPlayTheirDefaultClipOnTheirOwnParts) {
    // The original stays inactive, so only the clone plays, and its default clip starts without a
    // call to Play.
    hero_->SetActive(false);
    Animation* animation = hero_->AddComponent<Animation>();
    animation->clip = MakeClip("stand", 0, 8);
    animation->AddClip(*animation->clip);
    Node* copy = hero_->Clone();
    copy->SetActive(true);
    Run(4);
    EXPECT_FLOAT_EQ(copy->GetTransform().Find("hand")->LocalPosition().x, 4);
    EXPECT_FLOAT_EQ(HandX(), 0);
    EXPECT_EQ(animation->GetState("stand")->time, 0);
}

TEST_F(MotionTest, AnimatorsHoldOneStateForEachLayer) {
    AnimatorController* controller = Create<AnimatorController>();
    AnimationClip* walk = MakeClip("walkClip", 0, 8, 1, MotionWrap::Loop);
    // A layer has states and the ways between them. A way from "" can be taken from any state,
    // here to "walk" once playState is 2; the one from "empty" has no condition. The first state
    // listed is where the layer begins.
    controller->layers = {{"base",
                           {{"stand", MakeClip("standClip", 1, 1)}, {"walk", walk}, {"empty", {}}},
                           {{"", "walk", "playState", 2, 0}, {"empty", "stand", "", 0, 0}}}};
    Animator* animator = hero_->AddComponent<Animator>();
    // Without a controller there is nothing to play, and the call isn't remembered for later.
    animator->Play("walk");
    EXPECT_EQ(animator->CurrentState().name, "");
    animator->SetController(controller);
    EXPECT_TRUE(animator->IsInState("stand"));
    Run(20);
    EXPECT_FLOAT_EQ(HandX(), 1);
    EXPECT_GT(animator->CurrentState().normalizedTime, 1);

    animator->SetInteger("playState", 2);
    Run(1);
    EXPECT_EQ(animator->CurrentClipName(), "walkClip");
    // Set back so that the way from any state doesn't lead to "walk" again by itself.
    animator->SetInteger("playState", 0);
    animator->SetEnabled(false);
    animator->Play("walk", 0, 0.5f);
    // The animator is disabled, so this frame adds nothing; Step moves it by hand, and a step of 0
    // only shows the pose.
    Run(1);
    animator->Step(0);
    EXPECT_FLOAT_EQ(HandX(), 4);
    animator->Step(-0.25f);
    EXPECT_FLOAT_EQ(HandX(), 2);
    // Playing the state it is already in, with no time given, doesn't start it again: from 0.25 a
    // step of 0.25 at speed 2 leads to 0.75, which is 6.
    animator->Play("walk");
    animator->speed = 2;
    animator->Step(0.25f);
    EXPECT_FLOAT_EQ(HandX(), 6);
    // An empty name stands for the current state, here sent back to its start.
    animator->Play("", 0, 0);
    EXPECT_EQ(animator->CurrentState().normalizedTime, 0);

    AnimatorOverrideController* other = Create<AnimatorOverrideController>(controller);
    // The override replaces the clip for "walk" and leaves the states and ways of the controller
    // as they are.
    other->SetClip("walk", MakeClip("runClip", 50, 50));
    animator->SetController(other);
    animator->Play("walk");
    animator->Step(0);
    EXPECT_FLOAT_EQ(HandX(), 50);
    // Two and not three, because the state "empty" has no clip.
    EXPECT_EQ(other->Clips().size(), 2u);

    animator->Play("empty", 0, 0);
    // With no clip to wait for and no condition, a single step leads on to "stand".
    animator->Step(0.125f);
    EXPECT_TRUE(animator->IsInState("stand"));
}

TEST_F(MotionTest, AnimatorsShowWhatTheyRecorded) {
    AnimatorController* controller = Create<AnimatorController>();
    controller->layers = {{"base", {{"walk", MakeClip("walk", 0, 8)}}, {}}};
    Animator* animator = hero_->AddComponent<Animator>();
    animator->SetEnabled(false);
    animator->SetController(controller);
    animator->StartRecording();
    // 8 steps of an eighth record exactly one second.
    for (int i = 0; i < 8; ++i) animator->Step(0.125f);
    animator->StopRecording();
    EXPECT_FLOAT_EQ(animator->RecordedLength(), 1);
    animator->StartPlayback();
    // In playback the time comes from here and not from the step, so a step of 0 shows the pose
    // recorded at half a second.
    animator->playbackTime = 0.5f;
    animator->Step(0);
    EXPECT_FLOAT_EQ(HandX(), 4);
}

}  // namespace
}  // namespace engine
