#include "scene/environment/CameraEnvironmentController.h"

#include "core/config/ScreenConfig.h"
#include "engine/log/Log.h"

namespace scene {
namespace {

using core::ScreenConfig;

constexpr std::array<float*, 3> kView{&ScreenConfig::CameraAngle, &ScreenConfig::CameraRotation,
                                      &ScreenConfig::CameraDepth};

}  // namespace

void CameraEnvironmentController::OnApply(const EnvironmentRecord& record) {
    if (isApplied_) return engine::Log::Error("环境数据出错，摄影机环境效果不能应用超过一份数据");
    isApplied_ = true;
    const auto& wanted = static_cast<const CameraEnvironmentRecord&>(record);
    target_ = {wanted.angle, wanted.rotation, wanted.distance};
    start_ = {*kView[0], *kView[1], *kView[2]};
    if (!before_) before_ = latest_ = start_;
    for (std::size_t i = 0; i < kView.size(); ++i)
        if (start_[i] != latest_[i]) (*before_)[i] = latest_[i] = start_[i];
}

void CameraEnvironmentController::SetProgress(float part) {
    for (std::size_t i = 0; i < kView.size(); ++i)
        *kView[i] = latest_[i] = part < 1 ? engine::Lerp(start_[i], target_[i], part) : target_[i];
}

void CameraEnvironmentController::EndPass() {
    EnvironmentControllerBase::EndPass();
    isApplied_ = false;
}

void CameraEnvironmentController::Clear() {
    EnvironmentControllerBase::Clear();
    for (std::size_t i = 0; before_ && i < kView.size(); ++i)
        if (*kView[i] == latest_[i]) *kView[i] = (*before_)[i];
    before_.reset();
    isApplied_ = false;
}

}  // namespace scene
