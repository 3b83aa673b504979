/*
 * Times the easing: Apply starts the clock and hands the record on, and Update turns the time
 * since then into SetProgress calls.
 */
#include "scene/environment/EnvironmentControllerBase.h"

#include "core/config/GameConfig.h"

namespace scene {

void EnvironmentControllerBase::Apply(const std::shared_ptr<const EnvironmentRecord>& record) {
    if (record == latest_) return;
    latest_ = record;
    BeginTransition(EnvironmentRecord::kTransitionTime);
    OnApply(*record);
}

void EnvironmentControllerBase::BeginTransition(float seconds) {
    isChanging_ = true;
    start_ = core::GameConfig::Time();
    duration_ = seconds;
}

void EnvironmentControllerBase::Update(const EnvironmentFrame& frame) {
    if (!isChanging_) return;
    const auto elapsed = static_cast<float>(frame.time - start_);
    isChanging_ = elapsed < duration_;
    // After 0.5 of 2 seconds this gives 0.25. The last call gets exactly 1, and a duration of zero
    // is never divided by.
    SetProgress(isChanging_ ? elapsed / duration_ : 1);
}

void EnvironmentControllerBase::Clear() {
    latest_ = nullptr;
    isChanging_ = false;
}

}  // namespace scene
