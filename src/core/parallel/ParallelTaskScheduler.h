#pragma once

#include <deque>
#include <map>
#include <memory>
#include <utility>

#include "core/objects/Singleton.h"
#include "core/parallel/WorkerGroup.h"

namespace core {

/// Runs jobs that say themselves when they are done, maybe long after their function returned.
///
/// A job gets its id as argument, and calls TaskFinished with it from any thread. At most MaxRunning
/// jobs are under way at a time, so one that never reports keeps its place for good. One that throws
/// counts as done. Jobs start at the end of a frame, done callbacks run in its create phase. Main
/// thread only, except TaskFinished.
class ParallelTaskScheduler : public Singleton {
    ENGINE_TYPE(ParallelTaskScheduler);

public:
    /// 0 stands for the processors of this device.
    explicit ParallelTaskScheduler(int processorCount = 0);

    /// The done callback gets the returned id too.
    int AddTask(WorkTask work, WorkDoneCallback onDone);
    static void TaskFinished(int id);
    int MaxRunning() const { return maxRunning_; }

    void InitSingleton() override;
    void UnInitSingleton() override;
    void UpdateForCreate(float time, float deltaTime) override;
    void UpdateForDestroy(float time, float deltaTime) override;

private:
    std::deque<std::pair<int, WorkTask>> pending_;
    std::map<int, WorkDoneCallback> doneCallbacks_;  ///< of all jobs that aren't done
    std::unique_ptr<WorkerGroup> workers_;
    int maxRunning_, running_ = 0, lastTaskId_ = 0;
};

}  // namespace core
