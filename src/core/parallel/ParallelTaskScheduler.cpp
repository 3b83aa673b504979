#include "core/parallel/ParallelTaskScheduler.h"

#include <algorithm>
#include <exception>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"

namespace core {
namespace {

struct Reports {
    std::mutex mutex;
    std::vector<int> finishedIds;

    std::vector<int> Take() {
        std::lock_guard lock(mutex);
        return std::exchange(finishedIds, {});
    }
};

Reports& GetReports() {
    static Reports& reports = *new Reports;  // jobs may report while statics go
    return reports;
}

}  // namespace

ENGINE_DEFINE(ParallelTaskScheduler, Singleton, "Tessark.CommonSystem.Parallel.ParallelTaskScheduler") {}

ParallelTaskScheduler::ParallelTaskScheduler(int processorCount) : Singleton(true, 5, eParallel) {
    if (processorCount == 0) processorCount = static_cast<int>(std::thread::hardware_concurrency());
    maxRunning_ = std::max(2, processorCount);
}

int ParallelTaskScheduler::AddTask(WorkTask work, WorkDoneCallback onDone) {
    if (!work) throw engine::ArgumentError("a task needs work");
    pending_.emplace_back(++lastTaskId_, std::move(work));
    doneCallbacks_.emplace(lastTaskId_, std::move(onDone));
    return lastTaskId_;
}

void ParallelTaskScheduler::TaskFinished(int id) {
    Reports& reports = GetReports();
    std::lock_guard lock(reports.mutex);
    reports.finishedIds.push_back(id);
}

void ParallelTaskScheduler::InitSingleton() {
    GetReports().Take();
    workers_ = std::make_unique<WorkerGroup>("Parallel", maxRunning_);
}

void ParallelTaskScheduler::UnInitSingleton() {
    if (!doneCallbacks_.empty()) engine::Log::Error(std::to_string(doneCallbacks_.size()) + "个并行任务没有执行完成");
    doneCallbacks_.clear();
    pending_.clear();
    running_ = 0;
    workers_.reset();
}

void ParallelTaskScheduler::UpdateForDestroy(float, float) {
    for (; workers_ && running_ < maxRunning_ && !pending_.empty(); ++running_) {
        auto& [id, work] = pending_.front();
        auto run = [id = id, work = std::move(work)](const engine::Value& argument) {
            try {
                work(argument);
            } catch (const std::exception&) {
                TaskFinished(id);
                throw;
            }
        };
        workers_->AddWork(std::move(run), nullptr, id);
        pending_.pop_front();
    }
}

void ParallelTaskScheduler::UpdateForCreate(float, float) {
    std::vector<int> ids = GetReports().Take();
    running_ = std::max(0, running_ - static_cast<int>(ids.size()));
    for (int id : ids) {
        auto done = doneCallbacks_.extract(id);
        if (done) engine::Guard("ParallelTaskScheduler", [&] { done.mapped()(id); });
    }
    if (workers_) workers_->DrainFinished();
}

}  // namespace core
