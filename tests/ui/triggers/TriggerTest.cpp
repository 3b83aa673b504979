/*
 * Checks the components that start tweens or animations, either on a click or by a direct call to
 * Play. The fixture adds to Fingers a fixed frame of 0.1 seconds, so Wait(6) lets 0.6 seconds
 * pass, and a clip whose x shows how far it has played. Both tests follow a run forward and back,
 * count how often its end is told and see whether the target is switched off afterwards.
 */
#include "engine/motion/AnimationClip.h"
#include "ui/Fingers.h"
#include "ui/triggers/UIPlayAnimation.h"
#include "ui/triggers/UIPlayTween.h"
#include "ui/tween/ActiveAnimation.h"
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
        // Both tangents equal the slope of 10 per second, which makes the curve a straight line:
        // at 0.3 seconds x is 3.
        clip->SetCurve(
            "", "Transform", "localPosition.x",
            engine::Curve({{.time = 0, .value = 0, .outTangent = 10}, {.time = 1, .value = 10, .inTangent = 10}}));
        return clip;
    }
    static float X(const Node& node) { return node.GetTransform().LocalPosition().x; }
    static constexpr Vector2 kA{-20, 0}, kB{20, 0};
};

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
        // The tween of 9 seconds is in another group. Were it played as well, the 0.6 seconds
        // waited below would not be enough.
        tween->tweenGroup = duration > 1 ? 1 : 0;
        // Switched off, so that nothing moves before the tap.
        tween->SetEnabled(false);
    }
    Wait();
    Tap(kA);
    EXPECT_TRUE(play->IsPlaying());
    EXPECT_EQ(told, 0);
    Wait(6);
    EXPECT_FALSE(play->IsPlaying());
    // Two tweens have ended, but the end is told once, after the longer of them.
    EXPECT_EQ(told, 1);

    play->disableWhenFinished = DisableCondition::eDisableAfterReverse;
    play->Play(false);
    Wait(6);
    EXPECT_FALSE(play->tweenTarget->ActiveSelf());
    play->Play(true);
    // Playing alone doesn't wake a target that is switched off; that takes the condition set next.
    EXPECT_FALSE(play->tweenTarget->ActiveSelf());
    play->ifDisabledOnPlay = EnableCondition::eEnableThenPlay;
    play->Play(true);
    EXPECT_TRUE(play->tweenTarget->ActiveSelf());
    Wait(6);
}

TEST_F(TriggerTest, AnimationsPlayBothWaysWhileTheGameStands) {
    // Scaled time stands still from here on, so whatever moves below goes by real time.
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
        // The run must begin at 0 and not at the sampled 3, or x would be near 8 after half a
        // second. The way back is played without a reset and goes on from where the node is.
        play->resetOnPlay = true;
        play->Play(true, false);
        play->resetOnPlay = false;
        Wait(5);
        // One frame moves x by 1, so the tolerance allows for one frame more or less.
        EXPECT_NEAR(X(*node), 5, 1.01f) << node->name;
        play->Play(false, false);
        Wait(2);
        EXPECT_NEAR(X(*node), 3, 1.01f) << node->name << " turns round";
        Wait(6);
        EXPECT_NEAR(X(*node), 0, 0.01f) << node->name;
        // The way forward was turned round before its end and told nothing; only the way back did.
        EXPECT_EQ(told, 1) << node->name;
        play->disableWhenFinished = DisableCondition::eDisableAfterForward;
        play->Play(true, false);
        Wait(12);
        EXPECT_FALSE(node->ActiveSelf()) << node->name;
        EXPECT_NEAR(X(*node), 10, 0.01f) << node->name;
    }
}

}  // namespace
}  // namespace ui
