#pragma once

#include <memory>
#include <string>

#include "engine/objects/Delegate.h"
#include "engine/objects/Value.h"

namespace core {

/// Runs once on a worker thread. It touches no engine objects, so it can't be bound to one either:
/// bind a shared record, or a lambda that holds what it needs.
using WorkTask = engine::Delegate<void(const engine::Value& argument)>;
/// Runs on the main thread after the work.
using WorkDoneCallback = engine::Delegate<void(int)>;

enum class ThreadPriority { Lowest, BelowNormal, Normal, AboveNormal, Highest };

/// A fixed set of threads that start jobs in the order in which they were added.
///
/// Main thread only, except AddWork. What a job or its done callback throws costs one log entry. What
/// the callbacks captured is released on the main thread, as soon as the done callback has run.
class WorkerGroup {
public:
    /// The threads bear the name. Their priority is below normal.
    WorkerGroup(const std::string& name, int threadCount);
    ~WorkerGroup() { Dispose(); }
    WorkerGroup(const WorkerGroup&) = delete;
    WorkerGroup& operator=(const WorkerGroup&) = delete;

    /// False without work: then neither callback runs. Throws once the group is disposed.
    bool AddWork(WorkTask work, WorkDoneCallback onDone = nullptr, engine::Value argument = {}, std::string name = {});
    /// Calls the done callbacks, always with 0, in the order in which the jobs ended.
    void DrainFinished();

    int IdleWorkerCount() const;
    /// Waiting and running jobs.
    int PendingWorkCount() const;
    /// A system may refuse to raise it; that is logged.
    void SetPriority(ThreadPriority priority);

    /// Drops waiting jobs, and never waits for running ones: they end by themselves. No done callback
    /// runs after this.
    void Dispose();

    /// Waits for the jobs that still ran when their group was disposed. The host calls this last,
    /// while everything that a job may use still stands. False when one is still running after the
    /// time: leave with std::_Exit then.
    static bool JoinAbandoned(double seconds);

private:
    struct State;
    std::shared_ptr<State> state_;  ///< the threads use it too, and may outlive the group
};

}  // namespace core
