/*
 * Drives the timers by hand instead of waiting for them. CallTimer gets its milliseconds as an
 * argument of SingletonUpdate, and the first fixture turns its callbacks into a list of update
 * numbers, which tells both when and how often a timer fired. DelayedCallTable is tested on the
 * shared CallTimer instance. PausableTimer follows the engine's clock, so the second fixture
 * replaces that clock, moves it and then runs a frame.
 */
#include <gmock/gmock.h>

#include "Waiting.h"
#include "core/parallel/CallTimer.h"
#include "core/parallel/PausableTimer.h"
#include "engine/log/Error.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Time.h"

namespace core {
namespace {

using engine::Value;
using testing::ElementsAre;

class CallTimers : public testing::Test {
protected:
    /// The updates, counted from 1, in which the timer fired.
    std::vector<int> Firings(int updates, double milliseconds) {
        std::vector<int> firings;
        for (int update = 1; update <= updates; ++update) {
            fired = 0;
            timer.SingletonUpdate(milliseconds);
            // An update in which the timer fired twice enters its number twice, so a double call
            // can't hide.
            firings.insert(firings.end(), fired, update);
        }
        return firings;
    }
    CallTimer timer;
    int fired = 0;
    TimerCallback count = [this] { ++fired; };
};

TEST_F(CallTimers, FireAfterTheirDelay) {
    struct Case {
        bool frames;
        int delay, repeat;
        std::vector<int> firings;  // the first update only promotes the timer
    };
    // Time left over is kept: in steps of 400 ms from update 2 on, a delay of 1000 is reached at
    // 1200, 2000 and 3200 ms, hence updates 4, 6 and 9. A delay of 100 still fires once an update.
    // A repeat of 0 gives one call, -1 gives calls without end.
    const Case cases[] = {
        {false, 1000, 3, {4, 6, 9}}, {false, 1000, 0, {4}},       {false, 0, -1, {2, 3, 4, 5, 6, 7, 8, 9, 10}},
        {false, 100, 2, {2, 3}},     {true, 2, -1, {3, 5, 7, 9}}, {true, 1, 2, {2, 3}}};
    int key = 2;
    for (const Case& c : cases) {
        EXPECT_EQ(c.frames ? timer.AddFrameTimer(count, c.delay, c.repeat) : timer.AddTimer(count, c.delay, c.repeat),
                  key);
        EXPECT_EQ(Firings(10, 400), c.firings) << c.delay;
        EXPECT_EQ(timer.GetRemainingTime(key) == -1, c.repeat != -1);
        timer.RemoveTimer(key++);
    }
}

TEST_F(CallTimers, HandOverTheirKeyAndArgument) {
    std::vector<std::pair<int, std::string>> calls;
    auto call = [&](int key, const Value& argument) {
        // Both timers repeat without end, so a removal that failed here would show as further
        // calls.
        timer.RemoveTimer(key);
        calls.emplace_back(key, argument.AsText());
    };
    int first = timer.AddTimerWithArg(call, 0, -1, "lamp"), second = timer.AddFrameTimerWithArg(call, 1, -1);
    EXPECT_EQ(timer.GetTimerArg(first), Value("lamp"));
    Firings(4, 10);
    EXPECT_THAT(calls, ElementsAre(std::pair(first, "lamp"), std::pair(second, "")));
}

TEST_F(CallTimers, MayBeAddedAndRemovedAtAnyTime) {
    int removed = timer.AddTimer(count, 0, -1);
    timer.RemoveTimer(removed);
    EXPECT_EQ(timer.GetRemainingTime(removed), -1);
    int later = 0;
    // Takes `later` by reference, as that key is known only after this timer was added. Both are
    // due in update 2, but this one runs first and removes the other; the timer added here fires
    // in update 3.
    timer.AddTimer(
        [&] {
            timer.RemoveTimer(later);
            timer.AddTimer(count, 0, 1);
        },
        0, 1);
    later = timer.AddTimer(count, 0, -1);
    EXPECT_THAT(Firings(5, 10), ElementsAre(3));
    for (int key : {0, -5, 1000}) timer.RemoveTimer(key);
}

TEST_F(CallTimers, CallNextFrameOnce) {
    timer.CallNextFrame(count);
    timer.CallNextFrame(count);
    TimerCallback again = [&] { timer.CallNextFrame(count); };
    timer.CallNextFrame(again);
    TimerCallback never = [] { ADD_FAILURE(); };
    timer.CallNextFrame(never);
    timer.Remove(never);
    EXPECT_THAT(Firings(4, 10), ElementsAre(1, 2)) << "a call that was asked for meanwhile follows in the next update";
}

TEST_F(CallTimers, GoOnAfterAFailure) {
    LogLines lines;
    auto fail = [] { throw engine::Error("no stick"); };
    // The failing callback stands before `count` in both queues, so `count` runs only if the
    // exception doesn't end the update.
    timer.AddTimer(fail, 0, 1);
    timer.AddTimer(count, 0, 1);
    timer.CallNextFrame(fail);
    timer.CallNextFrame(count);
    EXPECT_THAT(Firings(4, 10), ElementsAre(1, 2));
    EXPECT_THAT(lines.Take(), ElementsAre("CallTimer: no stick", "CallTimer: no stick"));
}

TEST(DelayedCallTable, StartsAnewWithEachRequest) {
    DelayedCallTable table;
    int fired = 0;
    TimerCallback count = [&] { ++fired; }, other = [&] { fired += 10; };
    CallTimer& timer = *CallTimer::Instance;
    table.CallAfterFrames(count, 3);
    table.Invoke(other, 1);
    timer.SingletonUpdate(0);
    timer.SingletonUpdate(98);
    EXPECT_EQ(fired, 10);
    // Three frames are counted as 99 ms. The new request drops the 98 ms already gathered: the
    // next update promotes it, the second brings 98 and the third the missing 1.
    table.CallAfterFrames(count, 3);
    timer.SingletonUpdate(98);
    timer.SingletonUpdate(98);
    EXPECT_EQ(fired, 10);
    timer.SingletonUpdate(1);
    EXPECT_EQ(fired, 11);
    table.Invoke(count, 0);
    table.Invoke(other, 0);
    // The callbacks refer to locals of this test, while the timer instance lives on after it.
    table.Stop(count);
    table.Clear();
    timer.SingletonUpdate(1);
    timer.SingletonUpdate(1);
    EXPECT_EQ(fired, 11);
}

class PausableTimers : public testing::Test {
protected:
    PausableTimers() {
        engine::Time::SetClock([this] { return seconds; });
        // Lets the engine take up the new clock, so that the jump to 100 isn't counted in a test's
        // first frame.
        Pass(0);
    }
    ~PausableTimers() override {
        engine::Time::SetTimeScale(1);
        engine::Time::SetClock(nullptr);
    }
    void Pass(double frame) {
        seconds += frame;
        engine::Frame::Run();
    }
    double seconds = 100;
    PausableTimer timer;
};

TEST_F(PausableTimers, CountGameTimeWhileTheyRun) {
    Pass(0.25);
    EXPECT_EQ(timer.GetTime(), 0);
    timer.StartClock();
    Pass(0.25);
    EXPECT_TRUE(timer.HasNewTime());
    EXPECT_NEAR(timer.GetTime(), 0.25, 1e-9);
    EXPECT_FALSE(timer.HasNewTime());
    timer.Pause();
    Pass(0.25);
    EXPECT_EQ(timer.StepDelta(), 0);
    timer.Resume();
    timer.SetSpeed(2);
    Pass(0.125);
    EXPECT_NEAR(timer.StepDelta(), 0.25, 1e-9);
    EXPECT_NEAR(timer.GetTime(), 0.5, 1e-9);
    timer.Reset(3);
    EXPECT_EQ(timer.StepDelta(), 0);
    engine::Time::SetTimeScale(0);
    Pass(0.125);
    EXPECT_EQ(timer.GetTime(), 3);
    EXPECT_EQ(timer.SmoothDelta(), 0);
}

TEST_F(PausableTimers, SmoothLongFrames) {
    timer.StartClock();
    for (int i = 0; i < 10; ++i) {
        Pass(0.016);
        EXPECT_NEAR(timer.SmoothDelta(), 0.016, 1e-6);
    }
    Pass(0.3);
    // The long frame enters the mean of ten as 0.0208, which is 1.3 times 0.016; a plain mean
    // would jump to 0.0444.
    EXPECT_NEAR(timer.SmoothDelta(), (9 * 0.016 + 0.0208) / 10, 1e-6);
}

TEST_F(PausableTimers, SmoothFromAFirstFrameWithoutLength) {
    timer.StartClock();
    EXPECT_EQ(timer.SmoothDelta(), 0);
    Pass(0.016);
    // The frame of length 0 is left out of the mean, which would be 0.008 with it.
    EXPECT_NEAR(timer.SmoothDelta(), 0.016, 1e-6);
}

}  // namespace
}  // namespace core
