/*
 * Eases the camera's angle, rotation and depth in ScreenConfig towards a record's values. OnApply
 * sets the start and target, SetProgress moves between them, and EndPass lets the next pass bring
 * a record again.
 */
#include "scene/environment/CameraEnvironmentController.h"

#include "core/config/ScreenConfig.h"
#include "engine/log/Log.h"

namespace scene {

using core::ScreenConfig;

void CameraEnvironmentController::OnApply(const EnvironmentRecord& record) {
    if (isApplied_) return engine::Log::Error("环境数据出错，摄影机环境效果不能应用超过一份数据");
    isApplied_ = true;
    if (view_.empty())
        for (float* number : {&ScreenConfig::CameraAngle, &ScreenConfig::CameraRotation, &ScreenConfig::CameraDepth})
            view_.emplace_back(*number);
    const auto& wanted = static_cast<const CameraEnvironmentRecord&>(record);
    // The order has to match that of the ScreenConfig numbers above, as both are paired by index.
    const float targets[] = {wanted.angle, wanted.rotation, wanted.distance};
    for (std::size_t i = 0; i < view_.size(); ++i) {
        // Starting from the present value keeps the camera from jumping when a record comes
        // halfway through a change.
        view_[i].start = view_[i].number.Value();
        view_[i].target = targets[i];
    }
}

void CameraEnvironmentController::SetProgress(float part) {
    for (Change& each : view_) each.number.Set(part < 1 ? engine::Lerp(each.start, each.target, part) : each.target);
}

void CameraEnvironmentController::EndPass() {
    EnvironmentControllerBase::EndPass();
    isApplied_ = false;
}

void CameraEnvironmentController::Clear() {
    EnvironmentControllerBase::Clear();
    view_.clear();
    isApplied_ = false;
}

}  // namespace scene
