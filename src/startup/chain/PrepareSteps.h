#pragma once

#include "engine/scene/Routine.h"
#include "resource/items/ResourceItem.h"
#include "startup/chain/InitStep.h"

namespace startup {

/// Does nothing: this client has no central data.
class CenterDataStep : public InitStep {
public:
    CenterDataStep() : InitStep(kCenterData) {}

protected:
    void Start() override { Finish(); }
};

/// Sets the process up: screen, crash reports, frame rate, and the receivers of the phone's messages.
class GameInitStep : public InitStep {
public:
    GameInitStep() : InitStep(kGameInit) {}
    static inline std::string crashReportId = "7be05c9af2";

protected:
    void Start() override;

private:
    static engine::Routine FinishNextFrame(std::shared_ptr<GameInitStep> self);
};

class BuildConfigInitStep : public InitStep {
public:
    BuildConfigInitStep() : InitStep(kBuildConfig) {}

protected:
    void Start() override;

private:
    void OnLoaded();
};

/// Loads the shaders, on which all other resources depend.
class InitShaderStep : public InitStep {
public:
    InitShaderStep() : InitStep(kShaders) {}

protected:
    void Start() override;

private:
    void OnLoaded(const resource::ResourcePtr&);
    void OnFailed(const resource::ResourcePtr& pack);
};

}  // namespace startup
