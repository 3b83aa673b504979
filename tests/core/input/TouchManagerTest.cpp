/*
 * Plays finger events frame by frame and compares what TouchManager reports, kept as a list of
 * short notes. Down, Move and Up build the events; Frame passes them through the engine and the
 * manager and hands back what was heard. The first number of a script note is the id of the
 * handler, that of a state note the touch case. Two small tests of the fake touches and the key
 * names stand at the end.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/input/FakeTouchInput.h"
#include "core/input/KeyState.h"
#include "core/input/TouchManager.h"
#include "core/log/Errors.h"
#include "engine/host/Host.h"
#include "engine/host/Input.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Time.h"

using namespace core;
using engine::InputEvent;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

namespace {

InputEvent Down(float x, int finger = 0) {
    return {.kind = InputEvent::FingerDown, .code = finger, .position = {x, 50}};
}
InputEvent Move(float x, int finger = 0) {
    return {.kind = InputEvent::FingerMove, .code = finger, .position = {x, 50}};
}
// Carries no position, so the x reported with the end is the last place where the finger was seen.
InputEvent Up(int finger = 0) {
    return {.kind = InputEvent::FingerUp, .code = finger};
}

/// Real input, frame by frame. States and script callbacks note what they hear.
class Touches : public testing::Test, TouchCallbacks {
protected:
    using Heard = std::vector<std::string>;

    // Time moves only through now_. Handler 1 is added twice, yet the tests hear each press once,
    // so repeating an id adds nothing. The ids 1 to 5 tell the script callbacks for press, move,
    // rest, one finger's end and the gesture's end apart.
    Touches() {
        engine::Time::SetClock([this] { return now_; });
        engine::Host::Start();
        manager_.InitSingleton();
        for (int touchCase = eTC_Began; touchCase <= eTC_DoubleClick; ++touchCase) Listen(touchCase);

        manager_.AddMutilTouchHandler(1);
        manager_.AddMutilTouchHandler(1);
        manager_.AddMutilTouchMoveHandler(2);
        manager_.AddMutilTouchStationaryHandler(3);
        manager_.AddMutilTouchOneEndHandler(4);
        manager_.AddMutilTouchEndHandler(5);
    }
    // The clock function holds this, so it has to be dropped before the fixture goes.
    ~Touches() override {
        engine::Host::Stop();
        engine::Time::SetClock(nullptr);
    }

    void AddTouchDown(int id, int finger, float x, float) override { Note("script", id, finger, x); }
    void AddTouchPoint(int id, int finger, float x, float) override { Note("script", id, finger, x); }
    void AddTouchMove(int id, int finger, float fromX, float, float x, float) override {
        Note("script", id, finger, fromX, x);
    }
    void AddTouchOneEnd(int id, int finger) override { Note("script", id, finger); }
    void AddTouchEnd(int id, int fingerCount) override { Note("script", id, fingerCount); }
    Provided<TouchCallbacks> provided{*this};

    // Returns the id under which the state was registered. With a filter of -1 it hears every
    // finger, otherwise just the one given.
    std::uint32_t Listen(int touchCase, int filter = -1, std::string name = "state") {
        auto state = std::make_shared<TouchState>();
        state->touchCase = static_cast<TouchCase>(touchCase);
        state->fingerFilter = filter;
        state->callback = [this](TouchState& heard, engine::Vector3, engine::Vector3 position, float, float) {
            Note(heard.name.c_str(), heard.touchCase, heard.fingerId, position.x);
        };
        return manager_.AutoRegTouchState(name, state);
    }
    template <class... Numbers>
    void Note(std::string what, Numbers... numbers) {
        ((what += " " + std::to_string(static_cast<int>(numbers))), ...);
        heard_.push_back(what);
    }
    // The clock moves before the events are played, so they arrive the given seconds after the
    // last frame. heard_ is emptied on return, so notes of a frame whose result is ignored do not
    // show up in later expectations.
    Heard Frame(double seconds, std::vector<InputEvent> events = {}) {
        now_ += seconds;
        for (const InputEvent& event : events) engine::Input::Play(event);
        engine::Frame::Run();
        manager_.SingletonUpdate(0, 0);
        return std::exchange(heard_, {});
    }

    double now_ = 100;
    TouchManager manager_;
    Heard heard_;
};

}  // namespace

TEST_F(Touches, TapIsAClick) {
    EXPECT_THAT(Frame(0, {Down(10)}), ElementsAre("script 1 0 10", "state 1 0 10"));
    EXPECT_TRUE(manager_.IsFingerDown(0));
    EXPECT_THAT(Frame(0.2, {Up()}), ElementsAre("script 4 0", "script 5 1", "state 2 0 10", "state 3 0 10"));
    EXPECT_EQ(manager_.ClickPosition(), (engine::Vector3{10, 50, 0}));
    EXPECT_FALSE(manager_.IsAnyTouchDown());
    EXPECT_THAT(Frame(0.1), IsEmpty());
}

TEST_F(Touches, SlowFramesLoseNoClick) {
    Frame(0, {Down(10)});
    // A lift in the frame right after the press is a click even though that frame took 2 s. Below,
    // a frame at 0.35 s still finds the finger down, so the lift at 0.36 s is none.
    EXPECT_THAT(Frame(2, {Up()}), Contains("state 3 0 10"));
    Frame(0, {Down(10)});
    Frame(0.35);
    EXPECT_THAT(Frame(0.01, {Up()}), Not(Contains("state 3 0 10"))) << "a person who holds it";
}

TEST_F(Touches, FarMoveIsADrag) {
    Frame(0, {Down(10)});
    EXPECT_THAT(Frame(0.01, {Move(11)}), IsEmpty());
    // Starts from 10, not from 11: the move by one pixel was not reported, so this report covers
    // it too.
    EXPECT_THAT(Frame(0.01, {Move(25)}), ElementsAre("script 2 0 10 25")) << "15 pixels are no drag yet";
    EXPECT_THAT(Frame(0.01, {Move(35)}), ElementsAre("script 2 0 25 35", "state 4 0 35"));
    // Only 2 pixels from the start again, yet a press that has become a drag stays one.
    EXPECT_THAT(Frame(0.01, {Move(12)}), ElementsAre("script 2 0 35 12", "state 4 0 12"));
    EXPECT_EQ(manager_.GetFingerDelta(0).x, -23);
    EXPECT_EQ(manager_.GetFingerTotalDelta(0).x, 2);
    EXPECT_THAT(Frame(1), IsEmpty()) << "no long press in a drag";
    EXPECT_THAT(Frame(0.01, {Up()}), ElementsAre("script 4 0", "script 5 1", "state 2 0 12")) << "and no click";
    // The press and the moves to 11, 25, 35 and 12: the path also keeps the move that was too
    // small to report.
    EXPECT_EQ(manager_.GetFingerIDkPathPots(0)->size(), 5u);
}

TEST_F(Touches, RestIsALongPressOnce) {
    Frame(0, {Down(10)});
    EXPECT_THAT(Frame(0.4), IsEmpty());
    // Nothing at 0.4 s, a long press at 0.6 s and no second one at 0.8 s. After it, the lift is no
    // click.
    EXPECT_THAT(Frame(0.2), ElementsAre("script 3 0 10", "state 5 0 10"));
    EXPECT_THAT(Frame(0.2), IsEmpty());
    EXPECT_THAT(Frame(0.01, {Up()}), ElementsAre("script 4 0", "script 5 1", "state 2 0 10"));
}

TEST_F(Touches, GestureEndsWithItsLastFinger) {
    Listen(eTC_Began, 1, "only one");
    Frame(0, {Down(10)});
    EXPECT_THAT(Frame(0.5, {Down(90, 1)}),
                ElementsAre("script 3 0 10", "state 5 0 10", "script 1 1 90", "state 1 1 90", "only one 1 1 90"));
    // Holds finger 1 for 0.4 s, too long for a click and too short for a long press, so its lift
    // brings nothing but its end.
    Frame(0.4);
    EXPECT_THAT(Frame(0.01, {Up(1)}), ElementsAre("script 4 1", "state 2 1 90"));
    // Handler 5 is called only with the last finger and gets 2, the number of fingers in the whole
    // gesture.
    EXPECT_THAT(Frame(0.1, {Up(0)}), ElementsAre("script 4 0", "script 5 2", "state 2 0 10"));
}

TEST_F(Touches, LiftedWhilePausedStillEnds) {
    Frame(0, {Down(10)});
    manager_.SetTouchPaused(true);
    EXPECT_THAT(Frame(0.1, {Up(), Down(30, 2)}), IsEmpty());
    // Still paused, but the end of a press that was reported earlier is delivered one frame late,
    // so no listener waits for it forever.
    EXPECT_THAT(Frame(0.1), ElementsAre("script 4 0", "script 5 1", "state 2 0 10"));
    manager_.SetTouchPaused(false);
    EXPECT_THAT(Frame(0.1, {Move(90, 2)}), IsEmpty()) << "its press was not heard of";
    Frame(0.1, {Up(2)});
}

TEST_F(Touches, OnlyTenFingersCount) {
    // 10 and -1 lie just outside the valid ids 0 to 9. Their events are ignored, and asking for
    // them gives false, null or a zero vector.
    EXPECT_THAT(Frame(0, {Down(10, 10), Down(10, -1)}), IsEmpty());
    for (int id : {-1, 10}) {
        EXPECT_FALSE(manager_.IsFingerDown(id));
        EXPECT_EQ(manager_.GetFinger(id), nullptr);
        EXPECT_EQ(manager_.GetFingerIDkPathPots(id), nullptr);
        EXPECT_EQ(manager_.GetFingerPosition(id), engine::Vector2());
    }
    Frame(0, {Up(10), Up(-1)});
}

TEST_F(Touches, StatesMayChangeTheListAndFail) {
    auto failing = std::make_shared<TouchState>();
    failing->touchCase = eTC_Began;
    failing->callback = [&](TouchState& self, auto, auto, float, float) {
        // Takes itself off the list while the manager is calling the states, then throws; the
        // state registered after it must still be called.
        manager_.UnRegTouchState(self.id);
        throw AbstractMethodError();
    };
    const std::uint32_t id = manager_.AutoRegTouchState("failing", failing);
    EXPECT_EQ(Listen(eTC_Began, 0, "after it"), id + 1);
    EXPECT_THAT(Frame(0, {Down(10)}), testing::Contains("after it 1 0 10"));
    Frame(0, {Up()});

    EXPECT_EQ(manager_.AutoRegTouchState("none", nullptr), 0u);
    EXPECT_THROW(Listen(7), OutOfRangeError);
}

TEST(FakeTouchInput, HoldsThreeTouches) {
    // GetTouch gives access to a shared touch, not to a copy, so the reset and the check below
    // reach the same one.
    FakeTouchInput::GetTouch(2).deltaPosition = {1, 2};
    FakeTouchInput::ResetDelta(FakeTouchInput::GetTouch(2));
    EXPECT_EQ(FakeTouchInput::GetTouch(2).deltaPosition, engine::Vector2());
    FakeTouchInput::Init();
    EXPECT_EQ(FakeTouchInput::GetTouch(2).fingerId, 2);
    EXPECT_THROW(FakeTouchInput::GetTouch(3), std::out_of_range);
}

TEST(KeyState, Names) {
    EXPECT_EQ(KeyStateUtil::ToName(KeyState::eKS_Hold), "Hold");
    EXPECT_EQ(MouseStateUtil::ToName(MouseState::eMS_Up), "Up");
    EXPECT_THROW(MouseStateUtil::ToName(MouseState{0}), OutOfRangeError);
}
