/*
 * Checks the pool that runs jobs in a logic and an IO group of threads and completes them on the
 * main thread. QueueWork() hands a job to a group, and UpdateForCreate() later runs the done
 * callbacks of ended jobs. Stopping the pool doesn't wait for running jobs: their threads are left
 * behind, and WorkerGroup::JoinAbandoned() collects them. Most tests use a shared fixture, whose
 * Settle() makes the moment when jobs have ended predictable.
 */
#include <latch>

#include <gmock/gmock.h>
#include <pthread.h>
#include <sys/resource.h>

#include "Waiting.h"
#include "core/parallel/ThreadPool.h"
#include "engine/log/Error.h"

namespace core {
namespace {

using engine::Value;
using testing::ElementsAre;
using testing::UnorderedElementsAre;
using Texts = std::vector<std::string>;

std::string ThreadName() {
    // Linux limits thread names to 16 bytes with the closing zero.
    char name[16] = {};
    pthread_getname_np(pthread_self(), name, sizeof name);
    return name;
}

/// Something that a callback captured: says when it is released, and whether on the main thread.
struct Captured {
    // Has to be built on the main thread, because the id of the building thread is what the
    // destructor compares with.
    explicit Captured(Texts& log) : log(log) {}
    ~Captured() { log.push_back(std::this_thread::get_id() == mainThread ? "released" : "released by a worker"); }
    Texts& log;
    std::thread::id mainThread = std::this_thread::get_id();
};

/// Two threads in each group.
class ThreadPool : public testing::Test {
protected:
    ThreadPool() { pool.InitSingleton(); }
    // Also runs after tests that have stopped the pool themselves, so stopping twice must do no
    // harm. Joining here, before the members go, keeps left-over jobs from touching a destroyed
    // log.
    ~ThreadPool() override {
        pool.UnInitSingleton();
        EXPECT_TRUE(WorkerGroup::JoinAbandoned(10));
    }

    /// Returns when all earlier jobs of the group have ended and were handed over.
    void Settle(WorkerKind kind) {
        // Two jobs and the caller make three. A thread blocked in one job can't take the other, so
        // both threads must have finished their earlier work before the latch opens. It is shared
        // because a worker may still be leaving it when this method returns.
        auto together = std::make_shared<std::latch>(3);
        for (int i = 0; i < 2; ++i)
            pool.QueueWork([together](const Value&) { together->arrive_and_wait(); }, nullptr, kind);
        together->arrive_and_wait();
    }

    ThreadPoolManager pool{4};
    Texts log;
};

TEST(ThreadPoolManager, SharesThreadsBetweenTheGroups) {
    struct Case {
        int processors, logic, io;
    };
    // The figures follow from two processors being left free and an odd thread going to logic: 9 -
    // 2 = 7 gives 4 and 3. Neither group falls below 2.
    for (Case c : {Case{1, 2, 2}, Case{5, 2, 2}, Case{6, 2, 2}, Case{7, 3, 2}, Case{8, 3, 3}, Case{9, 4, 3}}) {
        ThreadPoolManager pool(c.processors);
        EXPECT_EQ(pool.LogicThreadCount(), c.logic) << c.processors;
        EXPECT_EQ(pool.IOThreadCount(), c.io) << c.processors;
    }
    EXPECT_EQ(ThreadPoolManager::Instance, nullptr);
}

TEST_F(ThreadPool, CompletesInTheCreatePhaseLogicJobsFirst) {
    for (WorkerKind kind : {eWorkerIO, eWorkerNone, eWorkerLogic}) {
        auto text = std::make_shared<std::string>();
        pool.QueueWork([text](const Value& argument) { *text = ThreadName() + " " + argument.AsText(); },
                       [text, this](int result) { log.push_back(*text + " " + std::to_string(result)); }, kind, "job");
        Settle(kind);
    }
    EXPECT_TRUE(log.empty());
    pool.UpdateForCreate(0, 0);
    // The logic job was queued last but completes first. Jobs of kind eWorkerNone run in the IO
    // group.
    EXPECT_THAT(log, ElementsAre("WorkerLogic job 0", "WorkerIO job 0", "WorkerIO job 0"));
    EXPECT_FALSE(pool.QueueWork(
        nullptr, [](int) { ADD_FAILURE(); }, eWorkerIO));
}

TEST_F(ThreadPool, LogsEachFailureOnceAndGoesOn) {
    LogLines lines;
    // The generic parameter lets one lambda serve as the job, which takes a value, and as the done
    // callback, which takes an int.
    auto fail = [](const auto&) { throw engine::Error("no disk"); };
    pool.QueueWork(fail, fail, eWorkerIO, {}, "Unpack");
    pool.QueueWork(
        fail, [this](int) { log.push_back("done"); }, eWorkerIO);
    Settle(eWorkerIO);
    pool.UpdateForCreate(0, 0);
    // The first two failures come from two threads at once, so their order is open. The second job
    // has no name and thus no prefix, and its done callback runs although the job failed.
    EXPECT_THAT(lines.Take(),
                UnorderedElementsAre("Unpack Execute no disk", "Execute no disk", "Unpack OnExecuteEnd no disk"));
    EXPECT_THAT(log, ElementsAre("done"));
}

TEST_F(ThreadPool, TakesWorkBeforeItsStartAndNoneAfterItsEnd) {
    ThreadPoolManager late(4);
    std::latch ran(1);
    EXPECT_TRUE(late.QueueWork([&](const Value&) { ran.count_down(); }, nullptr, eWorkerLogic));
    ran.wait();
    late.InitSingleton();
    late.UnInitSingleton();
    EXPECT_FALSE(late.QueueWork([](const Value&) { ADD_FAILURE(); }, nullptr, eWorkerLogic));
    late.UpdateForCreate(0, 0);
}

TEST_F(ThreadPool, StopsWithoutWaitingForRunningJobs) {
    // Two threads can start only two of the three jobs, and the closed gate holds them. The done
    // callbacks are the last owners of the captured objects, so the log shows when each callback
    // is dropped.
    auto started = std::make_shared<std::latch>(2), gate = std::make_shared<std::latch>(1);
    for (int i = 0; i < 3; ++i) {
        auto captured = std::make_shared<Captured>(log);
        pool.QueueWork(
            [=](const Value&) {
                started->count_down();
                gate->wait();
            },
            [captured](int) { ADD_FAILURE() << "completed after the end"; }, eWorkerLogic);
    }
    started->wait();
    pool.UnInitSingleton();
    EXPECT_THAT(log, ElementsAre("released"));  // the job that never ran
    EXPECT_FALSE(WorkerGroup::JoinAbandoned(0.01));
    gate->count_down();
    EXPECT_TRUE(WorkerGroup::JoinAbandoned(10));
    // The callbacks of the two running jobs are dropped by the joining thread, not by the workers.
    EXPECT_THAT(log, ElementsAre("released", "released", "released"));
}

TEST_F(ThreadPool, MayBeStoppedByADoneCallback) {
    for (WorkerKind kind : {eWorkerLogic, eWorkerLogic, eWorkerIO}) {
        pool.QueueWork([](const Value&) {},
                       [this](int) {
                           log.push_back("done");
                           pool.UnInitSingleton();
                       },
                       kind);
        Settle(kind);
    }
    // All three jobs are ready by now, but the first callback stops the pool, and the remaining
    // ones must not run.
    pool.UpdateForCreate(0, 0);
    EXPECT_THAT(log, ElementsAre("done"));
}

TEST_F(ThreadPool, SetsThePriorityOfOneGroup) {
    auto nice = [this](WorkerKind kind) {
        int value = 0;
        // On Linux this call reports the nice value of the calling thread, where a higher number
        // means a lower priority. Settle() has to follow, since the job writes to a local.
        pool.QueueWork([&value](const Value&) { value = getpriority(PRIO_PROCESS, 0); }, nullptr, kind);
        Settle(kind);
        return value;
    };
    pool.SetWorkerPriority(eWorkerIO, ThreadPriority::Lowest);
    pool.SetWorkerPriority(eWorkerNone, ThreadPriority::Lowest);
    EXPECT_GT(nice(eWorkerIO), nice(eWorkerLogic));
    // Setting eWorkerNone leaves the logic group as it was, and its threads already rank below the
    // main thread.
    EXPECT_GT(nice(eWorkerLogic), getpriority(PRIO_PROCESS, 0));
}

TEST(WorkerGroup, StartsJobsInTheirOrderAndReleasesEachAfterItsCallback) {
    EXPECT_THROW(WorkerGroup("none", 0), engine::ArgumentError);
    WorkerGroup group("one", 1);
    Texts log;
    std::string started;
    // The second round shows that the group goes on working after it has been drained.
    for (int round = 0; round < 2; ++round) {
        for (char name : {'a', 'b', 'c'})
            group.AddWork(
                [&started, name, captured = std::make_shared<Captured>(log)](const Value&) { started += name; },
                [&log, name](int) { log.push_back({name}); });
        ASSERT_TRUE(Until([&] { return group.PendingWorkCount() == 0; }));
        EXPECT_EQ(group.IdleWorkerCount(), 1);
        group.DrainFinished();
        // Each job is released on this thread right after its own callback, not together with the
        // others at the end.
        EXPECT_THAT(std::exchange(log, {}), ElementsAre("a", "released", "b", "released", "c", "released"));
    }
    EXPECT_EQ(started, "abcabc");
    group.Dispose();
    EXPECT_THROW(group.AddWork([](const Value&) {}), engine::Error);
}

}  // namespace
}  // namespace core
