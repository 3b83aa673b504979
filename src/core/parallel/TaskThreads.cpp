#include "core/parallel/TaskThreads.h"

#include <algorithm>
#include <utility>

#include <pthread.h>

#include "engine/objects/Guard.h"

namespace core {

using enum TaskState;
using enum ExecCode;

TaskRecord::TaskRecord(TaskCallback callback, int id, int parameter, engine::Value argument)
    : Id(id), callback_(std::move(callback)), argument_(std::move(argument)), parameter_(parameter) {}

TaskState TaskRecord::State() const {
    std::lock_guard lock(mutex_);
    return state_;
}

ExecCode TaskRecord::Result() const {
    std::lock_guard lock(mutex_);
    return result_;
}

ExecCode TaskRecord::Call(const TaskCallback& callback, const engine::Value& argument, int parameter) const {
    ExecCode code = eEC_Stop;
    engine::Guard("Task " + std::to_string(Id), [&] { code = callback(argument, parameter); });
    return code;
}

void TaskRecord::Run() {
    TaskCallback callback;
    {
        std::lock_guard lock(mutex_);
        if (state_ != eTS_Unstart) return;
        state_ = eTS_Starting;
        callback = callback_;
    }
    ExecCode code = Call(callback, argument_, parameter_);
    std::lock_guard lock(mutex_);
    result_ = code;
    if (state_ == eTS_Starting) state_ = eTS_Complete;
    callback_ = nullptr;
}

void TaskRecord::Cancel() {
    TaskCallback callback;
    {
        std::lock_guard lock(mutex_);
        if (state_ == eTS_Complete || state_ == eTS_Cancel) return;
        state_ = eTS_Cancel;
        result_ = eEC_Stop;
        callback = std::exchange(callback_, nullptr);
    }
    Call(callback, {}, -1);
}

TaskThread::TaskThread(std::string name, std::function<bool()> step)
    : name_(std::move(name)), step_(std::move(step)), thread_(&TaskThread::Loop, this) {}

void TaskThread::Loop() {
    pthread_setname_np(pthread_self(), name_.substr(0, 15).c_str());
    for (bool goOn = true; goOn;) {
        {
            std::unique_lock lock(mutex_);
            wake_.wait(lock, [this] { return stop_ || !paused_; });
            if (stop_) return;
        }
        if (!engine::Guard(name_, [&] { goOn = step_(); })) return;
    }
}

void TaskThread::Pause() {
    std::lock_guard lock(mutex_);
    paused_ = true;
}

void TaskThread::Resume() {
    std::lock_guard lock(mutex_);
    paused_ = false;
    wake_.notify_all();
}

bool TaskThread::IsPaused() const {
    std::lock_guard lock(mutex_);
    return paused_;
}

void TaskThread::RequestStop() {
    std::lock_guard lock(mutex_);
    stop_ = true;
    wake_.notify_all();
}

void TaskThread::StopThread() {
    RequestStop();
    if (thread_.joinable()) thread_.join();
}

struct TaskThreadPool::Worker {
    Worker(TaskThreadPool& pool, int index)
        : thread("work" + std::to_string(index), [this, &pool] { return pool.Step(*this); }) {}

    std::shared_ptr<TaskRecord> task;  // none while free
    TaskThread thread;
};

TaskThreadPool::TaskThreadPool() = default;
TaskThreadPool::~TaskThreadPool() {
    Stop();
}

void TaskThreadPool::StartThreads(int count) {
    Stop();
    for (int i = 0; i < std::min(count, 10); ++i) workers_.push_back(std::make_unique<Worker>(*this, i));
}

void TaskThreadPool::Stop() {
    CancelAll();
    for (auto& worker : workers_) worker->thread.RequestStop();
    workers_.clear();
    finishedIds_.clear();
}

bool TaskThreadPool::Step(Worker& worker) {
    std::shared_ptr<TaskRecord> task;
    {
        std::lock_guard lock(mutex_);
        task = worker.task;
        if (!task) worker.thread.Pause();  // under the lock, so that no new task is overslept
    }
    if (!task) return true;
    task->Run();
    std::lock_guard lock(mutex_);
    finishedIds_.push_back(task->Id);
    worker.task = nullptr;
    return true;
}

std::shared_ptr<TaskRecord> TaskThreadPool::Submit(TaskCallback callback, int id, int parameter,
                                                   engine::Value argument) {
    if (!callback) return nullptr;
    std::lock_guard lock(mutex_);
    auto free = std::find_if(workers_.begin(), workers_.end(), [](const auto& worker) { return !worker->task; });
    if (free == workers_.end()) return nullptr;
    Worker& worker = **free;
    worker.task = std::make_shared<TaskRecord>(std::move(callback), id, parameter, std::move(argument));
    worker.thread.Resume();
    return worker.task;
}

void TaskThreadPool::CancelAll() {
    std::vector<std::shared_ptr<TaskRecord>> tasks;
    {
        std::lock_guard lock(mutex_);
        for (auto& worker : workers_)
            if (worker->task) tasks.push_back(worker->task);
    }
    for (auto& task : tasks) task->Cancel();
}

bool TaskThreadPool::HasBusy() const {
    std::lock_guard lock(mutex_);
    return std::any_of(workers_.begin(), workers_.end(), [](const auto& worker) { return worker->task != nullptr; });
}

std::vector<int> TaskThreadPool::CollectFinished() {
    std::lock_guard lock(mutex_);
    return std::exchange(finishedIds_, {});
}

}  // namespace core
