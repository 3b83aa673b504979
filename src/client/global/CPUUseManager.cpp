/*
 * Runs queued tasks by index, frame by frame, until the budget is spent. Finished or removed tasks
 * are only flagged, and the next update erases them before its round, so the list never shrinks
 * under the loop.
 */
#include "client/global/CPUUseManager.h"

#include <algorithm>

#include "engine/objects/Guard.h"
#include "engine/scene/Time.h"

namespace client {

ENGINE_DEFINE(CPUUseManager, engine::Component, "CPUUseManager") {}

namespace {

constexpr double kBudget = 1;  ///< seconds of a frame

}  // namespace

void CPUUseManager::AddTask(Task task, bool once) {
    tasks_.push_back({std::move(task), once});
}

void CPUUseManager::RemoveTask(const Task& task) {
    auto found =
        std::ranges::find_if(tasks_, [&](const CPUUseTask& entry) { return !entry.done && entry.task == task; });
    if (found != tasks_.end()) found->done = true;
}

void CPUUseManager::Update() {
    if (!canStart_) return;
    std::erase_if(tasks_, [](const CPUUseTask& entry) { return entry.done; });
    const double start = engine::Time::RealSeconds();
    for (std::size_t i = 0; i < tasks_.size(); ++i) {
        if (tasks_[i].done) continue;
        if (tasks_[i].once) tasks_[i].done = true;
        // Runs a copy, since a task that adds another may make the vector move its entries.
        engine::Guard("CPUUseTask", Task(tasks_[i].task));
        // Checked after the run, so a long task still finishes and later ones wait.
        if (engine::Time::RealSeconds() - start > kBudget) return;
    }
}

}  // namespace client
