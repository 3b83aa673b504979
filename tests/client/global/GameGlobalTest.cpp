/*
 * Runs queued tasks and the game's timer under a clock that moves only when a test changes `now`,
 * which makes time budgets and elapsed times exact. The fixture installs that clock and takes it
 * away again, since its lambda reads a member of the fixture. What ran, or what reached the
 * scripts, is noted in `log` and compared after engine::Frame::Run or a timer update.
 */
#include <vector>

#include <gmock/gmock.h>

#include "client/Fakes.h"
#include "client/global/CPUUseManager.h"
#include "client/global/GameGlobal.h"
#include "client/global/GlobalEvent.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"

namespace client {
namespace {

using testing::ElementsAre;

class GameGlobalTest : public testing::Test {
protected:
    GameGlobalTest() {
        engine::Time::SetClock([this] { return now; });
    }
    ~GameGlobalTest() override {
        engine::Frame::Clear();
        engine::Time::SetClock({});
    }

    double now = 100;
    std::vector<int> log;
};

TEST_F(GameGlobalTest, HeavyTasksSpreadOverFrames) {
    auto* tasks = engine::Create<engine::Node>("Root")->AddComponent<CPUUseManager>();
    ASSERT_EQ(CPUUseManager::Instance.Get(), tasks);
    CPUUseManager::Task always = [this] { log.push_back(0); };
    tasks->AddTask(always, false);
    tasks->AddTask(
        [this, tasks] {
            log.push_back(1);
            // A task added while the tasks run goes behind those waiting, so 4 comes after 3 in
            // the next frame.
            tasks->AddTask([this] { log.push_back(4); }, true);
            // The exception must not end the frame: task 2 still runs after it.
            throw std::runtime_error("a task");
        },
        true);
    // Moving the clock by 1.5 uses up the second a frame may spend, so task 3 has to wait.
    tasks->AddTask([this] { log.push_back(2), now += 1.5; }, true);
    tasks->AddTask([this] { log.push_back(3); }, true);
    engine::Frame::Run();
    EXPECT_THAT(log, ElementsAre());
    tasks->StartRun();
    engine::Frame::Run();
    EXPECT_THAT(log, ElementsAre(0, 1, 2)) << "a second is spent";
    engine::Frame::Run();
    // The task added with false runs again in each frame until it is removed; those added with
    // true run once.
    EXPECT_THAT(log, ElementsAre(0, 1, 2, 0, 3, 4));
    // Removing a task that was never added does no harm.
    tasks->RemoveTask([] {});
    tasks->RemoveTask(always);
    engine::Frame::Run();
    EXPECT_EQ(log.size(), 6u);
}

TEST_F(GameGlobalTest, InitMakesTheEventsAndTheClock) {
    FakeScripts scripts;
    scripts.onTimers = [this](float time, float deltaTime) {
        log = {static_cast<int>(time), static_cast<int>(deltaTime)};
    };
    GameGlobal::Init();
    EXPECT_TRUE(GlobalEventManager::Instance);

    SystemTimerBridge& timer = *GameGlobal::SystemTimer;
    EXPECT_EQ(timer.getDistanceTime(), 0);
    for (double step : {0.25, 0.5}) {
        now += step;
        timer.SingletonUpdate(7, 3);
        // The distance comes from the clock, in milliseconds (0.25 gives 250), not from the
        // arguments 7 and 3, which only travel on to the scripts.
        EXPECT_EQ(timer.getDistanceTime(), step * 1000);
    }
    now += 0.0625;
    EXPECT_EQ(timer.getTotalTime(), 750);
    // The total stands still at the last update, 750, while the run time reads the clock now:
    // 812.5 is cut to 812.
    EXPECT_EQ(timer.getRunTime(), 812);
    EXPECT_THAT(log, ElementsAre(7, 3)) << "the numbers of the update";
    EXPECT_EQ(GameGlobal::RunTime(), 0.8125);
    GameGlobal::Exit();
    EXPECT_EQ(GameGlobal::RunTime(), 0);
}

}  // namespace
}  // namespace client
