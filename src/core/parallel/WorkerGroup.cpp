/*
 * Runs jobs on a fixed set of threads and returns them to the main thread for their done
 * callbacks. A job is a list node that is spliced from pending to a worker's own list, then to
 * finished, and after DrainFinished to spare for reuse. Lists and counters live in a State that
 * the threads share with the group. A worker leaves its loop only once disposed is set, so Dispose
 * has to set it before anything joins the threads.
 */
#include "core/parallel/WorkerGroup.h"

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <condition_variable>
#include <cstring>
#include <list>
#include <mutex>
#include <thread>
#include <utility>
#include <vector>

#include <pthread.h>
#include <sys/resource.h>
#include <unistd.h>

#include "core/log/FrameworkLog.h"
#include "engine/log/Error.h"
#include "engine/objects/Guard.h"

namespace core {
namespace {

struct Job {
    WorkTask work;
    WorkDoneCallback onDone;
    engine::Value argument;
    std::string name;

    std::string Where(const char* step) const { return name.empty() ? step : name + " " + step; }
};

void SetThreadPriority(int threadId, ThreadPriority priority) {
    // The base is read once, so repeated changes don't add up. A lower number means a higher
    // priority: with a base of 0, BelowNormal gives 5 and Highest gives -10.
    static const int normal = getpriority(PRIO_PROCESS, static_cast<id_t>(getpid()));
    constexpr int kNicer[] = {10, 5, 0, -5, -10};  // by ThreadPriority
    if (setpriority(PRIO_PROCESS, static_cast<id_t>(threadId), normal + kNicer[static_cast<int>(priority)]) != 0)
        FrameworkLog::Warning(std::string("The priority of a worker thread stays as it was: ") + std::strerror(errno));
}

}  // namespace

struct WorkerGroup::State {
    std::mutex mutex;  // guards all but `threads`; only the main thread writes `disposed`, and reads it freely
    std::condition_variable wake;     // a worker may go on
    std::condition_variable changed;  // a thread has started, or a job ended after its group
    std::list<Job> pending, finished;
    std::list<Job> spare;  // empty jobs whose memory is used again
    std::vector<int> threadIds;
    int running = 0;
    bool disposed = false;
    std::vector<std::thread> threads;

    void Run();
    void Join() {
        for (std::thread& thread : threads) thread.join();
    }
    /// Groups with jobs that outlived them. Never freed itself: threads may run until the very end.
    static std::vector<std::shared_ptr<State>>& Abandoned() {
        static auto& groups = *new std::vector<std::shared_ptr<State>>;
        return groups;
    }
};

void WorkerGroup::State::Run() {
    // Comes before the id is registered: SetPriority waits for all ids, so this default can't
    // overwrite a priority that was set there.
    SetThreadPriority(gettid(), ThreadPriority::BelowNormal);
    std::list<Job> own;
    std::unique_lock lock(mutex);
    threadIds.push_back(gettid());
    changed.notify_all();
    while (true) {
        // The condition also finds jobs that were added while this worker was busy and missed the
        // notification.
        wake.wait(lock, [this] { return disposed || !pending.empty(); });
        if (disposed) return;
        // The worker's own list keeps the job alive while the lock is released.
        own.splice(own.end(), pending, pending.begin());
        ++running;
        lock.unlock();
        const Job& job = own.front();
        engine::Guard(job.Where("Execute "), [&job] { job.work(job.argument); });
        lock.lock();
        --running;
        // Even after a disposal the job isn't destroyed here, so what its callbacks captured is
        // not released on this thread.
        finished.splice(finished.end(), own);
        // JoinAbandoned may be waiting for running to reach 0.
        if (disposed) changed.notify_all();
    }
}

WorkerGroup::WorkerGroup(const std::string& name, int threadCount) : state_(std::make_shared<State>()) {
    if (threadCount < 1) throw engine::ArgumentError("threads 小于 1");
    for (int i = 0; i < threadCount; ++i) {
        // The thread gets a plain pointer, so the State must outlive it: Dispose either joins the
        // threads or stores the State in Abandoned.
        std::thread& thread = state_->threads.emplace_back(&State::Run, state_.get());
        // Linux refuses names of more than 15 characters, so longer ones are cut.
        pthread_setname_np(thread.native_handle(), name.substr(0, 15).c_str());
    }
}

bool WorkerGroup::AddWork(WorkTask work, WorkDoneCallback onDone, engine::Value argument, std::string name) {
    if (!work) return false;
    State& state = *state_;
    {
        std::lock_guard lock(state.mutex);
        if (state.disposed) throw engine::Error("WorkerGroup was used after it was disposed");
        if (state.spare.empty()) state.spare.emplace_back();
        // The node is queued before it is filled. No worker can see it empty, because the lock is
        // held until both are done.
        state.pending.splice(state.pending.end(), state.spare, state.spare.begin());
        state.pending.back() = {std::move(work), std::move(onDone), std::move(argument), std::move(name)};
    }
    state.wake.notify_one();
    return true;
}

void WorkerGroup::DrainFinished() {
    constexpr std::size_t kMostSpare = 32;
    std::shared_ptr<State> state = state_;  // a callback may end this group
    std::list<Job> jobs;
    {
        std::lock_guard lock(state->mutex);
        // Takes the whole batch, so the callbacks run without the lock and may add work. Jobs that
        // end meanwhile wait for the next call.
        jobs.swap(state->finished);
    }
    if (jobs.empty()) return;
    for (Job& job : jobs) {
        // The callback before may have disposed the group; the rest of the batch is then dropped
        // without its callbacks.
        if (state->disposed) return;
        engine::Guard(job.Where("OnExecuteEnd "), [&job] { job.onDone(0); });
        job = {};
    }
    std::lock_guard lock(state->mutex);
    // With 30 spare nodes and 5 drained ones, 2 are kept and 3 are freed.
    while (!jobs.empty() && state->spare.size() < kMostSpare)
        state->spare.splice(state->spare.end(), jobs, jobs.begin());
}

int WorkerGroup::IdleWorkerCount() const {
    // Waiting jobs count as well: 4 threads with 4 running and 2 waiting jobs would give -2, hence
    // the 0.
    return std::max(0, static_cast<int>(state_->threads.size()) - PendingWorkCount());
}

int WorkerGroup::PendingWorkCount() const {
    std::lock_guard lock(state_->mutex);
    return static_cast<int>(state_->pending.size()) + state_->running;
}

void WorkerGroup::SetPriority(ThreadPriority priority) {
    State& state = *state_;
    if (state.disposed) return;
    {
        std::unique_lock lock(state.mutex);
        // Threads register themselves once they run, so right after construction some ids may
        // still be missing. When all are there, the list no longer changes and is read below
        // without the lock.
        state.changed.wait(lock, [&state] { return state.threadIds.size() == state.threads.size(); });
    }
    for (int id : state.threadIds) SetThreadPriority(id, priority);
}

void WorkerGroup::Dispose() {
    State& state = *state_;
    if (state.disposed) return;
    // These outlive the lock below, so the dropped jobs release their captures after it is free.
    std::list<Job> pending, finished;
    bool busy;
    {
        std::lock_guard lock(state.mutex);
        state.disposed = true;
        pending.swap(state.pending);
        finished.swap(state.finished);
        busy = state.running > 0;
    }
    state.wake.notify_all();
    // Joining now would block the main thread until the running jobs end, so the State is kept for
    // JoinAbandoned. Without running jobs the threads leave their loops at once.
    if (busy)
        State::Abandoned().push_back(state_);
    else
        state.Join();
}

bool WorkerGroup::JoinAbandoned(double seconds) {
    // One deadline covers all the groups together, not each in turn.
    auto deadline = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds);
    std::vector<std::shared_ptr<State>>& groups = State::Abandoned();
    while (!groups.empty()) {
        std::shared_ptr<State> state = groups.back();
        {
            std::unique_lock lock(state->mutex);
            // On a timeout the group stays in the list, so another call can go on waiting for it.
            if (!state->changed.wait_until(lock, deadline, [&state] { return state->running == 0; })) return false;
        }
        groups.pop_back();
        state->Join();
    }
    return true;
}

}  // namespace core
