#pragma once

#include <deque>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "startup/chain/InitStep.h"

namespace startup {

/// Runs the steps of a start in the order of their adding.
///
/// A step begins once the one before it has finished or passed, and all that it depends on have finished.
/// Steps may finish at once, so a whole chain can run within one call. Main thread only.
class InitCommandQueue {
public:
    InitCommandQueue() = default;
    InitCommandQueue(const InitCommandQueue&) = delete;
    ~InitCommandQueue() { Clear(); }

    /// Called when all steps have finished. Set it after Clear.
    engine::Delegate<void()> onAllComplete;

    void Add(std::string desc, std::shared_ptr<InitStep> step, int type);
    void Run() { Next(); }
    /// Forgets all steps. What is left running of them no longer counts.
    void Clear();

private:
    void Next();
    void OnStepFinish(InitStep& step);
    void OnStepPass(InitStep& step);
    void OnStepPassFinish(InitStep& step);
    bool IsBlocked(const std::vector<int>& stepIds) const;
    /// The step has finished: what it says from now on means nothing.
    void Retire(InitStep& step);

    std::deque<std::shared_ptr<InitStep>> waitingSteps_;
    std::vector<std::shared_ptr<InitStep>> passedSteps_;
    std::set<int> finishedStepIds_;
    std::shared_ptr<InitStep> currentStep_;
};

}  // namespace startup
