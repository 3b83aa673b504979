#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/objects/Delegate.h"
#include "startup/chain/FirstScreen.h"

namespace engine {
class Node;
}

namespace startup {

class InitStep;
using InitStepHandler = engine::Delegate<void(InitStep&)>;

/// The numbers by which steps wait for each other and the log names them.
enum StepId : int {
    kCenterData = 1,
    kGameInit = 2,
    kBuildConfig = 3,
    kPackageScripts = 4,
    kVersionConfig = 5,
    kStartConfig = 6,
    kManagedCode = 7,
    kNativeCode = 8,
    kScriptFolder = 9,
    kEngine = 10,
    kScriptEngine = 11,
    kResources = 12,
    kExtensionPack = 13,
    kShaders = 14,
    kTables = 15,
    kScriptPack = 16,
    kSkin = 16,  ///< the same number
};

/// One piece of the client's start, run by an InitCommandQueue.
///
/// A step overrides Start, which ends in exactly one of these, then or in a later frame: Finish; Pass and
/// later Finish; or the end of the program. Retry buttons may call Start again. Callbacks are made with On,
/// so that the step lives until they have come. Main thread only.
class InitStep : public std::enable_shared_from_this<InitStep> {
public:
    /// `dependsOn` are the numbers of steps that must have finished before.
    explicit InitStep(int stepId = 0, std::vector<int> dependsOn = {})
        : stepId(stepId), dependsOn(std::move(dependsOn)) {}
    virtual ~InitStep() = default;

    // What the queue sets.
    std::string desc;  ///< begins the step's lines in the log
    int type = 0;      ///< the first of the step's own click-stream codes
    InitStepHandler onFinish, onPass, onPassFinish;

    const int stepId;  ///< some steps share one
    const std::vector<int> dependsOn;
    bool passed = false;

    /// A step of this type reports nothing.
    static constexpr int kSilent = 100000;

    void Begin();

protected:
    virtual void Start() {}
    /// The next steps may begin; this one goes on beside them. Again, it changes nothing.
    void Pass();
    /// Does a part of the work. Where it throws before the end of the step, the player is told to start anew.
    void Run(const std::function<void()>& work);
    /// Stop the screen's loader before, since the next step may begin its download in this call.
    void Finish();

    static FirstScreen& Screen() { return FirstScreen::Find(); }
    /// The node "Game", which carries the client's components.
    static engine::Node& Root();
    /// Reports that the step has come so far. `milestone` is added to its type.
    void SendClick(int milestone) const;

    template <class Step, class R, class... A>
    engine::Delegate<R(A...)> On(R (Step::*method)(A...)) {
        return {std::static_pointer_cast<Step>(shared_from_this()), method};
    }

private:
    void LogState(const char* state) const;
};

}  // namespace startup
