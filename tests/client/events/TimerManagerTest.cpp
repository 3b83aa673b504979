#include <atomic>
#include <stdexcept>
#include <thread>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/events/TimerManager.h"
#include "client/global/GameGlobal.h"
#include "engine/scene/Time.h"

namespace client {
namespace {

using testing::ElementsAre;

class TimerManagerTest : public testing::Test {
protected:
    TimerManagerTest() {
        engine::Time::SetClock([this] { return now_; });
        GameGlobal::SystemTimer = std::make_shared<SystemTimerBridge>();
    }
    ~TimerManagerTest() override {
        GameGlobal::SystemTimer = nullptr;
        engine::Time::SetClock({});
    }
    void Update(int milliseconds = 0) {
        now_ += milliseconds / 1000.0;
        GameGlobal::SystemTimer->SingletonUpdate(0, 0);
        timers_.SingletonUpdate(0, 0);
        calls_.push_back('|');
    }
    TimerHandler Say(char c) {
        return [this, c] { calls_.push_back(c); };
    }

    double now_ = 1;
    TimerManager timers_;
    std::string calls_;
};

TEST_F(TimerManagerTest, TimersCountTheTimeBetweenUpdates) {
    EXPECT_EQ(timers_.AddTimer(Say('t'), 100, -1), 2);
    timers_.AddTimer(Say('o'), 0, 0);
    timers_.AddFrameTimer(Say('f'), 3, -1);
    timers_.AddTimerWithArg([this](const engine::Value& text) { calls_ += text.AsText(); }, 300, 1, "arg");
    timers_.CallNextFrame(Say('n'));
    Update(350);
    for (int i = 0; i < 3; ++i) Update();
    timers_.KillTimer(2);
    Update(1000);
    EXPECT_EQ(calls_, "toargn|t|tf|||");
}

TEST_F(TimerManagerTest, WhatHandlersAddWaitsForTheNextUpdate) {
    TimerHandler again = [this] {
        calls_.push_back('a');
        timers_.AddTimer(Say('t'), 0, 1);
        timers_.CallNextFrame(Say('n'));
        timers_.CallNextFrameFromThread(Say('c'));
        throw std::runtime_error("one failure is no one else's");
    };
    timers_.CallNextFrameFromThread(again);
    timers_.CallNextFrameFromThread(again);
    timers_.CallNextFrameFromThread(nullptr);
    timers_.CallNextFrameFromThread(Say('b'));
    const TimerHandler removed = Say('r');
    timers_.CallNextFrameFromThread(removed);
    timers_.RemoveFromThread(removed);
    for (int i = 0; i < 3; ++i) Update();
    EXPECT_EQ(calls_, "ab|tnc||");
}

TEST_F(TimerManagerTest, ThreadsPostWhileHandlersRun) {
    int sum = 0;
    std::atomic<int> running = 4;
    std::vector<std::thread> threads;
    for (int t = 0; t < 4; ++t)
        threads.emplace_back([&] {
            for (int i = 0; i < 500; ++i) timers_.CallNextFrameFromThread([&sum] { ++sum; });
            --running;
        });
    while (running > 0) Update();
    for (std::thread& thread : threads) thread.join();
    Update();
    EXPECT_EQ(sum, 2000);
}

}  // namespace
}  // namespace client
