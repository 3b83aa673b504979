/*
 * Drives the on-screen stick through its static calls, with a finger's number and a place in
 * pixels, and checks thumb, direction, rate and ring. ClickBegin ties the stick to one finger,
 * TouchDragProcess follows that finger and ResetIfRelease lets it go. The calls work on a single
 * shared instance, which the fixture builds before each test. Time comes from the field now, so
 * minutes pass without waiting.
 */
#include <gtest/gtest.h>

#include "client/events/TimerManager.h"
#include "client/global/GameGlobal.h"
#include "engine/render/Camera.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Time.h"
#include "platform/phone/ScreenAdapter.h"
#include "ui/input/UICamera.h"
#include "ui/joystick/Joystick.h"
#include "ui/sprite/UISprite.h"

namespace ui {
namespace {

using engine::Node;
using engine::Vector2;
using engine::Vector3;

/// A stick whose units are the screen's pixels, which count from its middle.
class JoystickTest : public testing::Test {
protected:
    JoystickTest() {
        engine::Time::SetClock([this] { return now; });
        auto* eye = engine::Create<Node>("eye")->AddComponent<engine::Camera>();
        eye->orthographic = true;
        // Half the height of a screen of 720 pixels, so one unit is one pixel and the touch at
        // (640, 360) is the middle.
        eye->orthographicSize = 360;
        eye->nearClipPlane = -10;
        eye->GetNode().AddComponent<UICamera>();
        stick = engine::Create<Node>("stick")->AddComponent<Joystick>();
        // Add hangs its node below the stick, so the stick has to exist first.
        stick->texTouch = Add("thumb");
        stick->texArea = Add("ring");
        // The area starts at x = 100, so a touch at 50 lies outside.
        platform::ScreenAdapter::safeArea = {100, 0, 1180, 720};
        engine::Frame::Run();
    }
    ~JoystickTest() override {
        engine::Frame::Clear();
        // The clock's function refers to this object and must not outlive it.
        engine::Time::SetClock({});
    }
    UISprite* Add(const char* name) {
        auto* node = engine::Create<Node>(name);
        node->GetTransform().SetParent(&stick->GetTransform());
        return node->AddComponent<UISprite>();
    }
    static float Ring() { return Joystick::inst->texArea->GetTransform().LocalEulerAngles().z; }

    double now = 0;
    Joystick* stick;
};

TEST_F(JoystickTest, FollowsTheFingerThatBroughtItUp) {
    Joystick::ClickBegin({640, 360, 0}, 2);
    Joystick::TouchDragProcess({50, 360, 0}, 2);  // outside the safe area
    EXPECT_FALSE(Joystick::IsDragging());
    // The finger is 80 pixels to the right of the start, but the thumb stops at 40, which is the
    // full rate of 1.
    Joystick::TouchDragProcess({720, 360, 0}, 2);
    EXPECT_TRUE(Joystick::IsDragging());
    EXPECT_NEAR(Joystick::GetThumbX(), 40, 0.01);
    EXPECT_NEAR(Joystick::GetMoveRate(), 1, 0.001);
    EXPECT_NEAR(Ring(), 270, 0.01);

    // Another finger's number does not move the stick, so the thumb stays at 40.
    Joystick::TouchDragProcess({640, 380, 0}, 3);
    EXPECT_NEAR(Joystick::GetThumbX(), 40, 0.01);
    // Now it is 20 pixels to the left, half of the thumb's 40: the rate is 0.5, while the
    // direction keeps its full length.
    Joystick::TouchDragProcess({620, 360, 0}, 2);
    EXPECT_NEAR(Joystick::GetDirXY().x, -1, 0.001);
    EXPECT_NEAR(Joystick::GetMoveRate(), 0.5, 0.001);

    Joystick::ResetIfRelease(2);
    EXPECT_EQ(Joystick::GetCurFingerId(), -1);
    EXPECT_EQ(Joystick::GetDirXY(), Vector2());
    // The release clears the finger and the direction but leaves the last rate, so the rate alone
    // does not tell whether the stick is in use.
    EXPECT_NEAR(Joystick::GetMoveRate(), 0.5, 0.001);
    // Resting, the stick is parked far above the screen, whose upper edge is at 360.
    EXPECT_EQ(stick->GetTransform().LocalPosition(), Vector3(0, 5000, 0));
}

TEST_F(JoystickTest, SleepsAfterThreeMinutesUntilItIsTouched) {
    client::GameGlobal::SystemTimer = std::make_shared<client::SystemTimerBridge>();
    const auto pass = [&](double seconds) {
        now += seconds;
        // The clock is moved first, then both timers are run by hand, since no frame runs here.
        client::GameGlobal::SystemTimer->SingletonUpdate(0, 0);
        client::TimerManager::Instance->SingletonUpdate(0, 0);
    };
    Joystick::ClickBegin({640, 360, 0}, 1);
    Joystick::SetPos();
    Joystick::ResetIfRelease(1);
    pass(1);
    // Together 171 seconds, still short of the 180; the next step makes it 191.
    pass(170);
    EXPECT_TRUE(stick->GetNode().ActiveSelf());
    pass(20);
    EXPECT_FALSE(stick->GetNode().ActiveSelf());
    Joystick::ClickBegin({640, 360, 0}, 1);
    Joystick::TouchDragProcess({640, 380, 0}, 1);
    EXPECT_TRUE(stick->GetNode().ActiveSelf());
    // The timer is global and was made for this test, so it is taken away again.
    client::GameGlobal::SystemTimer = nullptr;

    // The static calls must cope without an instance: they neither start a drag nor report a
    // direction.
    engine::DestroyImmediate(stick);
    Joystick::TouchDragProcess({640, 380, 0}, 1);
    EXPECT_FALSE(Joystick::IsDragging());
    EXPECT_EQ(Joystick::GetMoveDir(), Vector3());
}

}  // namespace
}  // namespace ui
