#pragma once

#include <vector>

#include "engine/objects/Delegate.h"
#include "engine/objects/Handle.h"
#include "engine/scene/Component.h"

namespace client {

/// Spreads heavy work of the start over frames: runs the tasks one after another, in the order of their
/// adding, and leaves the rest to the next frame once a second is spent.
///
/// Lives on the root node. A task may add and remove tasks; one that is added runs in the same round. A task
/// that throws is logged and counts as run.
class CPUUseManager : public engine::Component {
    ENGINE_TYPE(CPUUseManager);

public:
    using Task = engine::Delegate<void()>;
    static inline engine::Handle<CPUUseManager> Instance;

    /// Without `once` it runs every frame until it is removed.
    void AddTask(Task task, bool once);
    /// The first one that equals it.
    void RemoveTask(const Task& task);

    /// Nothing runs before StartRun.
    void StartRun() { canStart_ = true; }
    void StopRun() { canStart_ = false; }

    int CurType = 0;

    void Awake() override { Instance = this; }
    void Update() override;

private:
    struct CPUUseTask {
        Task task;
        bool once;
        bool done = false;
    };
    std::vector<CPUUseTask> tasks_;
    bool canStart_ = false;
};

}  // namespace client
