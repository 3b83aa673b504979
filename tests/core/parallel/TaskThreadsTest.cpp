/*
 * Checks a pool in which a thread holds one task at a time, and the looping thread beneath it.
 * Submit() returns a record of the task or null when it can't be taken, and CollectFinished()
 * hands over the ids of ended tasks. Latches and atomic flags hold tasks at a known point, so that
 * the tests don't depend on timing.
 */
#include <atomic>
#include <latch>

#include <gmock/gmock.h>

#include "Waiting.h"
#include "core/parallel/TaskThreads.h"
#include "engine/log/Error.h"

namespace core {
namespace {

using engine::Value;
using enum TaskState;
using enum ExecCode;
using testing::ElementsAre;

ExecCode Nothing(const Value&, int) {
    return eEC_OK;
}

TEST(TaskThreadPool, RunsOneTaskAThreadAndLosesNone) {
    TaskThreadPool pool;
    EXPECT_FALSE(pool.Submit(&Nothing, 1));
    pool.StartThreads(3);
    EXPECT_FALSE(pool.Submit(nullptr, 1));
    std::atomic<int> sum = 0;
    int expected = 0;
    std::vector<int> ids;
    for (int id = 1; id <= 1000; ++id) {
        expected += id;
        auto add = [&sum](const Value& argument, int parameter) {
            sum += static_cast<int>(argument.AsInteger()) + parameter;
            return eEC_OK;
        };
        // While all three threads are busy Submit() returns null, so it is repeated. A task adds 1
        // + (id - 1), its own id, which makes a lost or doubled task show up in the sum.
        ASSERT_TRUE(Until([&] { return pool.Submit(add, id, id - 1, 1) != nullptr; }));
        for (int finished : pool.CollectFinished()) ids.push_back(finished);
    }
    ASSERT_TRUE(Until([&] { return !pool.HasBusy(); }));
    for (int finished : pool.CollectFinished()) ids.push_back(finished);
    EXPECT_EQ(sum, expected);
    EXPECT_EQ(ids.size(), 1000u);
}

TEST(TaskThreadPool, CancelsOnTheCallingThread) {
    TaskThreadPool pool;
    pool.StartThreads(12);
    std::atomic<int> cancelled = 0;
    auto gate = std::make_shared<std::latch>(1);
    std::vector<std::shared_ptr<TaskRecord>> tasks;
    auto work = [&, gate](const Value& argument, int parameter) {
        // Cancelling calls the same function once more with parameter -1 and no argument, on the
        // thread that cancels. This is how a task tells that call from its real one.
        if (parameter == -1 && argument.IsNone()) {
            ++cancelled;
            return eEC_Stop;
        }
        gate->wait();
        return eEC_Wait;
    };
    while (auto task = pool.Submit(work, 7, 5, "argument")) tasks.push_back(task);
    // Twelve threads were asked for, but ten is the limit.
    EXPECT_EQ(tasks.size(), 10u);
    ASSERT_TRUE(Until([&] { return tasks[0]->State() == eTS_Starting; }));
    tasks[0]->Cancel();
    EXPECT_EQ(cancelled, 1);
    EXPECT_EQ(tasks[0]->State(), eTS_Cancel);
    EXPECT_EQ(tasks[0]->Result(), eEC_Stop);
    EXPECT_FALSE(pool.Submit(work, 8)) << "its thread still runs it";
    gate->count_down();
    ASSERT_TRUE(Until([&] { return !pool.HasBusy(); }));
    EXPECT_EQ(tasks[0]->State(), eTS_Cancel);
    // When the held call finally returns, it overwrites the result but not the cancelled state.
    EXPECT_EQ(tasks[0]->Result(), eEC_Wait) << "the running call had the last word";
    EXPECT_EQ(tasks[1]->State(), eTS_Complete);
    EXPECT_EQ(pool.CollectFinished().size(), 10u);
}

TEST(TaskThreadPool, StopsWithTasksUnderWay) {
    LogLines lines;
    TaskThreadPool pool;
    pool.StartThreads(2);
    std::atomic<bool> stop = false;
    for (int id : {1, 2})
        pool.Submit(
            [&](const Value&, int parameter) -> ExecCode {
                // Both loops spin until a call brings -1, so the tasks end only when Stop()
                // cancels them.
                if (parameter == -1) stop = true;
                while (!stop) std::this_thread::yield();
                throw engine::Error("ended");
            },
            id);
    pool.Stop();
    // How many calls get to throw depends on timing, so the lines are checked but not counted.
    for (const std::string& line : lines.Take()) EXPECT_THAT(line, testing::MatchesRegex("Task [12]: ended"));
    EXPECT_THAT(pool.CollectFinished(), ElementsAre());
}

TEST(TaskThread, SleepsWhilePaused) {
    std::atomic<int> steps = 0;
    // The function is called again and again until it returns false, here on the third call.
    TaskThread thread("steps", [&] { return ++steps < 3; });
    ASSERT_TRUE(Until([&] { return steps == 3; }));

    TaskThread* self = nullptr;
    std::latch ready(1);
    TaskThread pausing("pausing", [&] {
        // The thread starts within the constructor, before self is set, so its first step has to
        // wait. Pausing from inside a step lets that step finish and sleeps before the next.
        ready.wait();
        ++steps;
        self->Pause();
        return true;
    });
    self = &pausing;
    ready.count_down();
    for (int expected : {4, 5}) {
        ASSERT_TRUE(Until([&] { return pausing.IsPaused(); }));
        EXPECT_EQ(steps, expected);
        pausing.Resume();
    }
}

}  // namespace
}  // namespace core
