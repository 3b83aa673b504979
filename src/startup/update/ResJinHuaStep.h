#pragma once

#include "startup/chain/InitStep.h"

namespace startup {

/// Brings the resources up to date. The start goes on meanwhile. Where an earlier run has found a file of theirs
/// damaged or gone, all of them are looked at, once.
class ResJinHuaStep : public InitStep {
public:
    ResJinHuaStep() : InitStep(kResources, {kEngine, kStartConfig}) {}

protected:
    void Start() override;

private:
    void Check();
    void OnChecked(bool isNeeded, int version, int sizeKB);
    void StartUpdate();
    void OnProgress(int state, float progress, int total, float speed);
    void OnSuccess();
    void OnError(const std::string& message);
    void Repair();
    void OnRepaired();
    void OnRepairProgress(int step, float progress, int current, int total);
    void OnRepairFailed(const std::string& message);

    double checkTime_ = 0, speedTime_ = 0;
    int resVersion_ = 0, updateCount_ = 0;
    bool forceResA_ = false;  ///< the package has left the additional resources out
};

}  // namespace startup
