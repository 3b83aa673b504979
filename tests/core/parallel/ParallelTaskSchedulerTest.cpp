/*
 * Checks that tasks are started on worker threads in one update phase and completed on the calling
 * thread in the other. UpdateForDestroy() starts waiting tasks while there is a place, and
 * UpdateForCreate() runs the done callbacks and frees places. The tests play the part of the frame
 * loop by calling both in turn.
 */
#include <atomic>

#include <gmock/gmock.h>

#include "Waiting.h"
#include "core/parallel/ParallelTaskScheduler.h"
#include "engine/log/Error.h"

namespace core {
namespace {

using engine::Value;
using testing::ElementsAre;

TEST(ParallelTaskScheduler, KeepsAPlaceUntilATaskReports) {
    EXPECT_EQ(ParallelTaskScheduler(8).MaxRunning(), 8);
    ParallelTaskScheduler scheduler(1);
    scheduler.InitSingleton();
    std::atomic<int> started = 0;
    std::vector<int> done;
    for (int i = 1; i <= 3; ++i)
        EXPECT_EQ(scheduler.AddTask([&](const Value&) { ++started; }, [&](int id) { done.push_back(id); }), i);
    for (int frame = 0; frame < 3; ++frame) {
        scheduler.UpdateForDestroy(0, 0);
        scheduler.UpdateForCreate(0, 0);
    }
    ASSERT_TRUE(Until([&] { return started == 2; }));
    // A task holds its place after its function has returned, until its id is reported. The second
    // report of the same id has no further effect.
    ParallelTaskScheduler::TaskFinished(2);
    ParallelTaskScheduler::TaskFinished(2);
    scheduler.UpdateForDestroy(0, 0);
    EXPECT_EQ(started, 2);
    scheduler.UpdateForCreate(0, 0);
    EXPECT_THAT(done, ElementsAre(2));
    scheduler.UpdateForDestroy(0, 0);
    EXPECT_TRUE(Until([&] { return started == 3; }));

    LogLines lines;
    scheduler.UnInitSingleton();
    EXPECT_THAT(lines.Take(), ElementsAre("2个并行任务没有执行完成"));
    // Workers may outlive the scheduler, and the task functions refer to locals of this test, so
    // they have to end first.
    WorkerGroup::JoinAbandoned(10);
}

TEST(ParallelTaskScheduler, CountsFailedTasksAsDone) {
    LogLines lines;
    ParallelTaskScheduler scheduler(2);
    scheduler.InitSingleton();
    int done = 0;
    for (int i = 0; i < 4; ++i)
        scheduler.AddTask([](const Value&) { throw engine::Error("no mesh"); },
                          [&](int) {
                              ++done;
                              throw engine::Error("no node");
                          });
    EXPECT_TRUE(Until([&] {
        scheduler.UpdateForDestroy(0, 0);
        scheduler.UpdateForCreate(0, 0);
        return done == 4;
    }));
    scheduler.UnInitSingleton();
    WorkerGroup::JoinAbandoned(10);
    // Each of the four tasks logs two errors, one from its function and one from its done
    // callback.
    EXPECT_EQ(lines.Take().size(), 8u);
}

}  // namespace
}  // namespace core
