#pragma once

#include <cstdint>
#include <map>

#include "core/enums/ServiceTypes.h"
#include "core/objects/Service.h"
#include "engine/objects/Delegate.h"
#include "object/merge/EquipMerger.h"

namespace object {

/// Gets the merged node, which is its own from then on; null where the pieces can't be merged.
using CombineResultHandler = engine::Delegate<void(engine::Node* merged)>;

/// Merges the clothes of characters, at most one a frame: the geometry on a worker, the rest when that is done.
///
/// Requests wait a little, so that several changes make one merge. A character has one request, the latest: what
/// another one has made meanwhile is dropped. Main thread only.
class EquipmentCombineManager : public core::Service<EquipmentCombineManager> {
    ENGINE_TYPE(EquipmentCombineManager);

public:
    EquipmentCombineManager();

    enum CombinePriority : int { eLow = 1, eMiddle = 5, eHigh = 9 };
    struct Request {
        EquipMerger::Parts parts;
        SceneObjectUtil::BoneNodes bones;
        int priority = eHigh;
        bool longDelay = false;  ///< 10 seconds, also for all later requests
        EquipMerger::Layout layout = EquipMerger::eStandard;
    };
    /// `handle` is the id of the character's element.
    void RequestCombine(std::uint32_t handle, Request request, CombineResultHandler onDone);
    /// Some other pieces, by their places. It doesn't wait. The rest stays as it was requested last.
    void RequestPartReplace(std::uint32_t handle, const std::map<int, engine::Handle<engine::Node>>& pieces,
                            CombineResultHandler onDone);
    /// Nobody is called any more.
    void ReleaseTask(std::uint32_t handle) { tasks_.erase(handle); }
    int TaskCount() const { return static_cast<int>(tasks_.size()); }

    void InitSingleton() override {}
    void UnInitSingleton() override { tasks_.clear(); }
    void SingletonUpdate(float time, float deltaTime) override;

private:
    struct Task {
        Request request;
        CombineResultHandler onDone;
        double delay = 0.48, due = 0;  ///< seconds
        std::uint64_t place = 0;       ///< in the queue; 0 while nothing is wanted
        bool isRunning = false;
    };
    void Enqueue(Task& task, double due);
    static void Run(const std::shared_ptr<Task>& task);
    static void End(Task& task, const CombineResultHandler& onDone, engine::Node* merged);

    std::map<std::uint32_t, std::shared_ptr<Task>> tasks_;
    std::uint64_t lastPlace_ = 0;
};

}  // namespace object
