#include "startup/chain/InitCommandQueue.h"

#include <algorithm>

#include "engine/base/Log.h"

namespace startup {
namespace {

void Unlink(InitStep& step) {
    step.onFinish = step.onPass = step.onPassFinish = {};
}

}  // namespace

void InitCommandQueue::Add(std::string desc, std::shared_ptr<InitStep> step, int type) {
    step->desc = std::move(desc);
    step->type = type;
    step->onFinish = {this, &InitCommandQueue::OnStepFinish};
    step->onPass = {this, &InitCommandQueue::OnStepPass};
    step->onPassFinish = {this, &InitCommandQueue::OnStepPassFinish};
    waitingSteps.push_back(std::move(step));
}

void InitCommandQueue::Clear() {
    if (currentStep) Unlink(*currentStep);
    for (const auto& step : passedSteps) Unlink(*step);
    waitingSteps.clear();
    passedSteps.clear();
    finishedStepIds.clear();
    currentStep = nullptr;
}

void InitCommandQueue::Next() {
    currentStep = nullptr;
    if (waitingSteps.empty()) {
        if (!passedSteps.empty() || !onAllComplete) return;
        engine::Log::Info("InitCommandQueue All Complete ");
        return onAllComplete();
    }
    const std::shared_ptr<InitStep> head = waitingSteps.front();
    if (IsBlocked(head->dependsOn)) {
        engine::Log::Info("InitCommandQueue Wait " + std::to_string(head->stepId));
        return;
    }
    waitingSteps.pop_front();
    currentStep = head;
    head->Begin();
}

void InitCommandQueue::OnStepFinish(InitStep& step) {
    Retire(step);
    Next();
}

void InitCommandQueue::OnStepPass(InitStep& step) {
    passedSteps.push_back(step.shared_from_this());
    Next();
}

void InitCommandQueue::OnStepPassFinish(InitStep& step) {
    std::erase(passedSteps, step.shared_from_this());
    Retire(step);
    // A step that runs will look for the next one itself.
    if (!currentStep) Next();
}

bool InitCommandQueue::IsBlocked(const std::vector<int>& stepIds) const {
    return std::ranges::any_of(stepIds, [this](int id) {
        return !finishedStepIds.contains(id) ||
               std::ranges::any_of(passedSteps, [id](const auto& step) { return step->stepId == id; });
    });
}

void InitCommandQueue::Retire(InitStep& step) {
    finishedStepIds.insert(step.stepId);
    Unlink(step);
}

}  // namespace startup
