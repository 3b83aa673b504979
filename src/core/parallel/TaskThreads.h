#pragma once

#include <condition_variable>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "core/enums/ServiceTypes.h"
#include "engine/objects/Delegate.h"
#include "engine/objects/Value.h"

namespace core {

/// Runs on a task thread, so it can't be bound to an engine object. Cancelling calls it once more, on
/// the cancelling thread and maybe beside the running call, without an argument and with -1.
using TaskCallback = engine::Delegate<ExecCode(const engine::Value& argument, int parameter)>;

/// One task of a TaskThreadPool. Any thread may use it.
class TaskRecord {
public:
    TaskRecord(TaskCallback callback, int id, int parameter, engine::Value argument);

    const int Id;
    TaskState State() const;
    /// What the callback returned; eEC_Stop when it threw, or after a cancel until a running call returns.
    ExecCode Result() const;

    void Run();
    void Cancel();

private:
    ExecCode Call(const TaskCallback& callback, const engine::Value& argument, int parameter) const;

    mutable std::mutex mutex_;
    TaskCallback callback_;  ///< dropped when the task is over
    const engine::Value argument_;
    const int parameter_;
    TaskState state_ = TaskState::eTS_Unstart;
    ExecCode result_ = ExecCode::eEC_OK;
};

/// A named thread that repeats one step, and sleeps while it is paused.
class TaskThread {
public:
    /// Starts at once, and ends when the step returns false or throws.
    TaskThread(std::string name, std::function<bool()> step);
    ~TaskThread() { StopThread(); }

    /// Lets the running step end. A step may pause its own thread.
    void Pause();
    void Resume();
    bool IsPaused() const;
    /// Ends the thread after its step; StopThread also waits for that.
    void RequestStop();
    void StopThread();

private:
    void Loop();

    mutable std::mutex mutex_;
    std::condition_variable wake_;
    bool paused_ = false, stop_ = false;
    std::string name_;
    std::function<bool()> step_;
    std::thread thread_;
};

/// Up to ten threads of a service's own. Each runs one task at a time; nothing ever waits in a queue.
///
/// The owner asks for the ids of finished tasks, cancelled ones included.
class TaskThreadPool {
public:
    TaskThreadPool();
    ~TaskThreadPool();

    void StartThreads(int count);
    /// Cancels what runs and waits until it has returned.
    void Stop();

    /// None when there is no callback or no free thread.
    std::shared_ptr<TaskRecord> Submit(TaskCallback callback, int id, int parameter = 0, engine::Value argument = {});
    void CancelAll();
    bool HasBusy() const;
    /// Ids in the order in which the tasks ended, each given once.
    std::vector<int> CollectFinished();

private:
    struct Worker;
    bool Step(Worker& worker);

    mutable std::mutex mutex_;
    std::vector<std::unique_ptr<Worker>> workers_;
    std::vector<int> finishedIds_;
};

}  // namespace core
