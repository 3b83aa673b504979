/*
 * Queues one task per character and starts at most one merge in each update. A request sets the
 * task's place and due time; SingletonUpdate picks a due task, Run reads the pieces and sends the
 * geometry to a worker, and End hands the node over. A place of 0 means that nothing is wanted, so
 * a place that is set again during a merge shows that a newer request has come.
 */
#include "object/merge/EquipmentCombineManager.h"

#include <tuple>
#include <utility>

#include "core/config/GameConfig.h"
#include "core/log/FrameworkLog.h"
#include "core/parallel/ThreadPool.h"
#include "engine/objects/Guard.h"
#include "engine/scene/Node.h"

namespace object {

ENGINE_DEFINE(EquipmentCombineManager, core::Singleton,
              "Tessark.ObjectSystem.EquipmentCombine.EquipmentCombineManager") {}

namespace {
constexpr double kLongDelay = 10;
}

EquipmentCombineManager::EquipmentCombineManager()
    : Service(true, core::SingletonUpdateType::eMergeEquipManager, core::eMergeEquipManager) {}
// ---- Requests ----

void EquipmentCombineManager::Enqueue(Task& task, double due) {
    task.due = due;
    // A repeated request moves the due time but keeps its turn. Asked at 5.0 s and again at 5.3 s,
    // with the usual delay, it is due at 5.78 s in its first place.
    if (task.place == 0) task.place = ++lastPlace_;
}

void EquipmentCombineManager::RequestCombine(std::uint32_t handle, Request request, CombineResultHandler onDone) {
    std::shared_ptr<Task>& task = tasks_[handle];
    if (!task) task = std::make_shared<Task>();
    if (request.longDelay) task->delay = kLongDelay;
    task->request = std::move(request);
    task->onDone = std::move(onDone);
    Enqueue(*task, core::GameConfig::Time() + task->delay);
}

void EquipmentCombineManager::RequestPartReplace(std::uint32_t handle,
                                                 const std::map<int, engine::Handle<engine::Node>>& pieces,
                                                 CombineResultHandler onDone) {
    const auto task = tasks_.find(handle);
    // Without an earlier full request there are no bones to merge with; onDone isn't called then.
    if (task == tasks_.end())
        return core::FrameworkLog::Warning("主角 handle:" + std::to_string(handle) +
                                           " 请求合并kq套装失败, 因找不到骨kq骼信息");
    for (const auto& [place, piece] : pieces)
        if (place >= 0 && place < EquipMerger::kPartCount)
            task->second->request.parts[static_cast<std::size_t>(place)] = piece;
    task->second->onDone = std::move(onDone);
    // Due at once, also when a full request was still waiting: both then go in one merge.
    Enqueue(*task->second, core::GameConfig::Time());
}

// ---- Merging ----

void EquipmentCombineManager::SingletonUpdate(float, float) {
    const double now = core::GameConfig::Time();
    std::shared_ptr<Task> next;
    // The smaller tuple wins: priority 9 at place 7 gives (-9, 7) and goes before priority 1 at
    // place 2, (-1, 2). Equal priorities go by place.
    auto order = [](const Task& task) { return std::tuple(-task.request.priority, task.place); };
    for (const auto& [handle, task] : tasks_)
        if (task->place != 0 && !task->isRunning && task->due <= now && (!next || order(*task) < order(*next)))
            next = task;
    // Outside the loop, since a callback may change tasks_. `next` shares the task, which
    // therefore outlives a release from within the callback.
    if (next) Run(next);
}

void EquipmentCombineManager::Run(const std::shared_ptr<Task>& task) {
    task->place = 0;
    // A copy, as a request made during the merge replaces the task's own.
    const CombineResultHandler onDone = task->onDone;
    const Request& request = task->request;
    auto merge = std::make_shared<EquipMerger>(request.parts, request.bones, request.layout);
    if (!merge->CanCombine()) return End(*task, onDone, nullptr);
    task->isRunning = true;
    auto isWhole = std::make_shared<bool>(false);
    // Weak, so that after ReleaseTask the lock fails: no node is built and nobody is called.
    const std::weak_ptr<Task> waiting = task;
    auto work = [merge, isWhole](const engine::Value&) {
        *isWhole = engine::Guard("the merge of clothes", [&] { merge->MergeGeometry(); });
    };
    auto finish = [merge, isWhole, waiting, onDone](int) {
        if (const std::shared_ptr<Task> task = waiting.lock()) End(*task, onDone, *isWhole ? merge->Finish() : nullptr);
    };
    core::ThreadPoolManager* threads = core::ThreadPoolManager::Instance;
    if (!threads || !threads->QueueWork(work, finish, core::eWorkerLogic, {}, "EquipmentCombine"))
        End(*task, onDone, nullptr);
}

void EquipmentCombineManager::End(Task& task, const CombineResultHandler& onDone, engine::Node* merged) {
    // Cleared before the callback, and for outdated merges too, or the newer request would never
    // be picked.
    task.isRunning = false;
    const bool isOutdated = task.place != 0;
    if (onDone && !isOutdated)
        onDone(merged);
    else
        engine::Destroy(merged);
}

}  // namespace object
