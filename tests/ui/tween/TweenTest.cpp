/*
 * Checks tweens and springs by moving a clock by hand and looking at the node or widget after each
 * frame. Wait runs a single frame, however long the time it is given, so a tween sees that time as
 * one step. Begin puts a tween on a node or takes the one of its kind already there, which is why
 * rows that need a fresh one destroy the last. Where just the shape of a curve matters, Sample is
 * called directly and no time passes.
 */
#include "engine/scene/Time.h"
#include "ui/Interface.h"
#include "ui/tween/SpringPosition.h"
#include "ui/tween/TweenCallback.h"
#include "ui/tween/Tweens.h"

namespace ui {

ENGINE_DEFINE(Patch, UIWidget, "Test.Patch") {}

namespace {

using engine::Node;
using engine::Vector3;

class TweenTest : public Interface {
protected:
    TweenTest() {
        engine::Time::SetClock([this] { return clock; });
        // A first frame at time 0, so that the next one measures its step from there.
        engine::Frame::Run();
    }
    // The clock reads a field of this fixture and must not outlive it.
    ~TweenTest() override { engine::Time::SetClock(nullptr); }
    void Wait(double seconds) {
        clock += seconds;
        engine::Frame::Run();
    }
    /// The factor at each of these steps of a second, in tenths.
    std::string Follow(UITweener& tween, int steps, double seconds) {
        std::string factors;
        for (int i = 0; i < steps; ++i) {
            Wait(seconds);
            factors += std::to_string(std::lround(tween.tweenFactor() * 10)) + " ";
        }
        return factors;
    }

    double clock = 0;
    Node* node = AddNode("node", panel->GetTransform());
};

TEST_F(TweenTest, StylesDecideWhatComesAfterTheEnd) {
    // The factor begins at 0 in all rows and moves by 0.3 a step. Past the end, at 1.2, a loop
    // goes on from 0.2 and ping-pong comes back to 0.8. Backwards from 0, a loop enters at the
    // top, -0.3 becoming 0.7, while ping-pong is thrown back to 0.3 and so looks the same as
    // forward.
    const struct {
        TweenStyle style;
        bool forward;
        const char* factors;
    } cases[] = {
        {TweenStyle::eOnce, true, "3 6 9 10 10 "},    {TweenStyle::eLoop, true, "3 6 9 2 5 "},
        {TweenStyle::ePingPong, true, "3 6 9 8 5 "},  {TweenStyle::eLoop, false, "7 4 1 8 5 "},
        {TweenStyle::ePingPong, false, "3 6 9 8 5 "},
    };
    for (const auto& c : cases) {
        auto* tween = UITweener::Begin<TweenCallback>(*node, 1);
        tween->style = c.style;
        if (!c.forward) tween->PlayReverse();
        // Starts the tween without letting time pass, so the first step counts in full.
        Wait(0);
        EXPECT_EQ(Follow(*tween, 5, 0.3), c.factors) << static_cast<int>(c.style) << c.forward;
        engine::DestroyImmediate(tween);
    }
}

TEST_F(TweenTest, TellsItsEndOnce) {
    std::string heard;
    auto* tween = TweenPosition::Begin(*node, 1, {10, 0, 0});
    tween->delay = 1;
    tween->AddOnFinished(EventCallback([&](int) {
        heard += "end ";
        EXPECT_EQ(UITweener::current, tween);
        // "end " has four letters, so this holds at the first end only and the tween goes back
        // just once.
        if (heard.size() < 5) tween->PlayReverse();  // from within its own end
    }));
    tween->AddOnFinished(EventCallback([&](int) { heard += "once "; }), true);
    Wait(0.1);
    Wait(0.9);
    EXPECT_EQ(node->GetTransform().LocalPosition().x, 0) << "it waits";
    // The clock stood at 1.0; this frame of 0.5 counts in full and brings x half way.
    Wait(0.5);
    EXPECT_NEAR(node->GetTransform().LocalPosition().x, 5, 0.01f);
    Wait(1);
    EXPECT_EQ(node->GetTransform().LocalPosition().x, 10);
    EXPECT_EQ(heard, "end once ");
    // Started again by its own callback, it must not be switched off when that returns.
    EXPECT_TRUE(tween->IsEnabled());
    Wait(1.1);
    Wait(1.1);
    EXPECT_EQ(node->GetTransform().LocalPosition().x, 0);
    // The second end is heard by the lasting callback, but not by the one added for a single time.
    EXPECT_EQ(heard, "end once end ");
    EXPECT_FALSE(tween->IsEnabled());

    // Without a duration the value is set within Begin, before any frame runs, and the component
    // on the node is used again.
    EXPECT_FALSE(TweenPosition::Begin(*node, 0, {7, 0, 0})->IsEnabled());
    EXPECT_EQ(node->GetTransform().LocalPosition().x, 7) << "at once";
    EXPECT_EQ(node->GetComponents<TweenPosition>().size(), 1u);
}

TEST_F(TweenTest, EasingStartsAndEndsInPlace) {
    auto* tween = UITweener::Begin<TweenCallback>(*node, 1);
    float seen = -1;
    tween->onUpdate = [&](TweenCallback&, float factor, bool) { seen = factor; };
    // Without a curve on top, the method alone shapes the factor.
    tween->animationCurve = nullptr;
    // Easing in gives 1 - sin(45°) = 0.293 at half time, and the steeper form squares it to 0.086.
    // Easing out mirrors both: 0.707 and 0.914. Bounces are the same in either form.
    const struct {
        TweenMethod method;
        float half, steeperHalf;
    } cases[] = {
        {TweenMethod::eLinear, 0.5f, 0.5f},       {TweenMethod::eEaseIn, 0.293f, 0.086f},
        {TweenMethod::eEaseOut, 0.707f, 0.914f},  {TweenMethod::eEaseInOut, 0.5f, 0.5f},
        {TweenMethod::eBounceIn, 0.766f, 0.766f}, {TweenMethod::eBounceOut, 0.234f, 0.234f},
    };
    for (const auto& c : cases)
        for (bool steeper : {false, true}) {
            tween->method = c.method;
            tween->steeperCurves = steeper;
            for (auto [at, expected] :
                 {std::pair(0.0f, 0.0f), {0.5f, steeper ? c.steeperHalf : c.half}, {1.0f, 1.0f}}) {
                tween->Sample(at, false);
                EXPECT_NEAR(seen, expected, 0.001f) << static_cast<int>(c.method) << " at " << at;
            }
        }
}

TEST_F(TweenTest, EachKindMovesItsValue) {
    Patch* patch = AddPatch({.width = 20, .height = 20});
    Node& object = patch->GetNode();
    TweenAlpha::Begin(object, 1, 0);
    TweenColor::Begin(object, 2, kRed);
    TweenWidth::Begin(*patch, 1, 40);
    TweenScale::Begin(object, 1, {3, 3, 3});
    TweenRotation::Begin(object, 1, {0, 0, 90});
    Wait(0);
    Wait(0.5);
    // The color tween runs on the same widget, so the tolerance takes in an alpha of 0.5 as well
    // as one of 1.
    EXPECT_NEAR(patch->GetAlpha(), 0.75f, 0.26f);
    EXPECT_EQ(patch->width(), 30);
    EXPECT_NEAR(object.GetTransform().LocalScale().x, 2, 0.01f);
    EXPECT_NEAR(object.GetTransform().LocalEulerAngles().z, 45, 0.1f);

    auto* bezier = node->AddComponent<TweenBezier>();
    bezier->from = {0, 0, 0};
    bezier->controlPoint = {0, 10, 0};
    bezier->to = {10, 0, 0};
    bezier->animationCurve = nullptr;
    bezier->Sample(0.5f, false);
    // At half way the two ends weigh a quarter each and the control point a half: x = 10 / 4, y =
    // 10 / 2.
    EXPECT_EQ(node->GetTransform().LocalPosition(), (Vector3{2.5f, 5, 0}));
}

TEST_F(TweenTest, SpringsComeToRest) {
    int ends = 0;
    SpringPosition* spring = SpringPosition::Begin(*node, {100, 0, 0}, 10);
    spring->ignoreTimeScale = true;
    spring->onFinished = [&] {
        // The next way may begin at the end of this one.
        if (++ends == 1) SpringPosition::Begin(*node, {0, 50, 0}, 10)->ignoreTimeScale = true;
    };
    // Five seconds in all, enough for both ways.
    for (int i = 0; i < 100; ++i) Wait(0.05);
    EXPECT_EQ(node->GetTransform().LocalPosition(), (Vector3{0, 50, 0}));
    // The second way has ended too, but the callback of the first is not called for it.
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(spring->IsEnabled());
}

}  // namespace
}  // namespace ui
