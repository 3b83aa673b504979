#pragma once

#include <memory>
#include <string>

#include "core/objects/Service.h"
#include "core/parallel/WorkerGroup.h"

namespace core {

enum WorkerKind { eWorkerNone = 0, eWorkerIO = 1, eWorkerLogic = 2 };

/// Takes heavy jobs off the main thread: files and archives to the IO workers, computations to the
/// logic workers.
///
///     auto load = std::make_shared<Load>(path);
///     ThreadPoolManager::Instance->QueueWork([load](const engine::Value&) { load->Read(); },
///                                            [load](int) { load->Show(); }, eWorkerIO);
///
/// A result travels in what both callbacks share. Done callbacks run in the create phase of a frame,
/// those of logic jobs first. Main thread only.
class ThreadPoolManager : public Service<ThreadPoolManager> {
    ENGINE_TYPE(ThreadPoolManager);

public:
    /// 0 stands for the processors of this device.
    explicit ThreadPoolManager(int processorCount = 0);

    /// Any kind but eWorkerLogic means the IO workers. The name shows up in the log when a callback
    /// fails. False when nothing was queued: there is no work, or the pool was stopped.
    bool QueueWork(WorkTask work, WorkDoneCallback onDone, WorkerKind kind, engine::Value argument = {},
                   std::string name = {});
    void SetWorkerPriority(WorkerKind kind, ThreadPriority priority);

    int LogicThreadCount() const { return logicThreadCount_; }
    int IOThreadCount() const { return ioThreadCount_; }

    void InitSingleton() override;
    /// Doesn't wait for running jobs, see WorkerGroup::JoinAbandoned.
    void UnInitSingleton() override;
    void UpdateForCreate(float time, float deltaTime) override;

private:
    void Start();

    int logicThreadCount_, ioThreadCount_;
    bool stopped_ = false;
    std::unique_ptr<WorkerGroup> logicWorkers_, ioWorkers_;
};

}  // namespace core
