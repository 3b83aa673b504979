/*
 * Splits background jobs between a logic group and an IO group, and runs their done callbacks on
 * the main thread once a frame. Both groups are created together on first need, by QueueWork or
 * InitSingleton, and dropped together by UnInitSingleton. After that QueueWork refuses work until
 * InitSingleton runs again.
 */
#include "core/parallel/ThreadPool.h"

#include <thread>
#include <utility>

namespace core {

ENGINE_DEFINE(ThreadPoolManager, Singleton, "Tessark.CommonSystem.Parallel.SimpleThreadPool.ThreadPoolManager") {}

ThreadPoolManager::ThreadPoolManager(int processorCount) : Service(true, 12, eThreadPool) {
    if (processorCount == 0) processorCount = static_cast<int>(std::thread::hardware_concurrency());
    // Two processors are left out of the split: 8 give 3 IO and 3 logic threads, 9 give 3 and 4.
    // Up to 5 processors, or when hardware_concurrency reports 0, each group gets 2.
    int workers = processorCount - 2;
    ioThreadCount_ = workers > 3 ? workers / 2 : 2;
    logicThreadCount_ = workers > 3 ? workers - ioThreadCount_ : 2;
}

void ThreadPoolManager::Start() {
    if (logicWorkers_) return;
    logicWorkers_ = std::make_unique<WorkerGroup>("WorkerLogic", logicThreadCount_);
    ioWorkers_ = std::make_unique<WorkerGroup>("WorkerIO", ioThreadCount_);
}

bool ThreadPoolManager::QueueWork(WorkTask work, WorkDoneCallback onDone, WorkerKind kind, engine::Value argument,
                                  std::string name) {
    if (stopped_) return false;
    Start();  // services that are initialised before this one may have work already
    WorkerGroup& group = kind == eWorkerLogic ? *logicWorkers_ : *ioWorkers_;
    return group.AddWork(std::move(work), std::move(onDone), std::move(argument), std::move(name));
}

void ThreadPoolManager::SetWorkerPriority(WorkerKind kind, ThreadPriority priority) {
    WorkerGroup* group = kind == eWorkerLogic ? logicWorkers_.get() : kind == eWorkerIO ? ioWorkers_.get() : nullptr;
    if (group) group->SetPriority(priority);
}

void ThreadPoolManager::InitSingleton() {
    stopped_ = false;
    Start();
}

void ThreadPoolManager::UnInitSingleton() {
    // Without the flag, a later QueueWork would bring both groups back through Start.
    stopped_ = true;
    logicWorkers_.reset();
    ioWorkers_.reset();
}

void ThreadPoolManager::UpdateForCreate(float, float) {
    if (logicWorkers_) logicWorkers_->DrainFinished();
    if (ioWorkers_) ioWorkers_->DrainFinished();
}

}  // namespace core
