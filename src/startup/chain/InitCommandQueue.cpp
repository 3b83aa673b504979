/*
 * Drives the steps through Next, which begins the head of the waiting line; the step's handlers
 * then lead back to Next. A passed step moves to a list of its own until it finishes, and still
 * blocks those that depend on it. Since handlers may come within Begin, the state has to be right
 * before each call out.
 */
#include "startup/chain/InitCommandQueue.h"

#include <algorithm>

#include "engine/log/Log.h"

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
    waitingSteps_.push_back(std::move(step));
}

// Waiting steps need no unlinking, as they have not begun. The current and the passed ones may
// still be at work and would call back into the queue.
void InitCommandQueue::Clear() {
    if (currentStep_) Unlink(*currentStep_);
    for (const auto& step : passedSteps_) Unlink(*step);
    waitingSteps_.clear();
    passedSteps_.clear();
    finishedStepIds_.clear();
    currentStep_ = nullptr;
}

void InitCommandQueue::Next() {
    currentStep_ = nullptr;
    if (waitingSteps_.empty()) {
        // With passed steps still at work this is not the end: the last of them comes back here
        // through OnStepPassFinish.
        if (!passedSteps_.empty() || !onAllComplete) return;
        engine::Log::Info("InitCommandQueue All Complete ");
        return onAllComplete();
    }
    // Holds the step through Begin, since a finish inside it calls Next again, which resets
    // currentStep_. For the same reason the step leaves the line before it begins.
    const std::shared_ptr<InitStep> head = waitingSteps_.front();
    // A blocked head holds up those behind it too, which keeps the order.
    if (IsBlocked(head->dependsOn)) {
        engine::Log::Info("InitCommandQueue Wait " + std::to_string(head->stepId));
        return;
    }
    waitingSteps_.pop_front();
    currentStep_ = head;
    head->Begin();
}

void InitCommandQueue::OnStepFinish(InitStep& step) {
    // The number has to count as finished before Next checks what the following step depends on.
    Retire(step);
    Next();
}

void InitCommandQueue::OnStepPass(InitStep& step) {
    passedSteps_.push_back(step.shared_from_this());
    Next();
}

void InitCommandQueue::OnStepPassFinish(InitStep& step) {
    std::erase(passedSteps_, step.shared_from_this());
    Retire(step);
    // A step that runs will look for the next one itself.
    if (!currentStep_) Next();
}

bool InitCommandQueue::IsBlocked(const std::vector<int>& stepIds) const {
    // Numbers can be shared: after one step 16 has finished, another 16 that merely passed still
    // blocks.
    return std::ranges::any_of(stepIds, [this](int id) {
        return !finishedStepIds_.contains(id) ||
               std::ranges::any_of(passedSteps_, [id](const auto& step) { return step->stepId == id; });
    });
}

void InitCommandQueue::Retire(InitStep& step) {
    finishedStepIds_.insert(step.stepId);
    Unlink(step);
}

}  // namespace startup
