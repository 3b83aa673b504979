#include "scene/maps/BorrowedView.h"

#include <algorithm>

#include "core/config/ScreenConfig.h"
#include "render/camera/RenderSystemManager.h"

namespace scene {

using core::ScreenConfig;
using render::RenderSystemManager;

namespace {

float* const kNumbers[] = {&ScreenConfig::CameraDepth,        &ScreenConfig::CameraAngle,
                           &ScreenConfig::CameraRotation,     &ScreenConfig::DefaultCameraDepth,
                           &ScreenConfig::DefaultCameraAngle, &ScreenConfig::DefaultCameraRotation,
                           &ScreenConfig::NearClip,           &ScreenConfig::FarClip,
                           &ScreenConfig::FieldOfView,        &ScreenConfig::OrthographicSize};

engine::Camera* CameraToBorrow() {
    return RenderSystemManager::Instance ? RenderSystemManager::Instance->GetMainCamera() : nullptr;
}

}  // namespace

BorrowedView::Settings BorrowedView::Settings::Get() {
    const RenderSystemManager* cameras = RenderSystemManager::Instance;
    Settings settings{.numbers = {},
                      .isOrthographic = ScreenConfig::Orthographic,
                      .lookAtBias = cameras ? cameras->GetLookAtPosBias() : engine::Vector3()};
    std::ranges::transform(kNumbers, settings.numbers.begin(), [](const float* number) { return *number; });
    return settings;
}

BorrowedView::BorrowedView() : before_(Settings::Get()), ofMap_(before_) {
    const engine::Camera* camera = CameraToBorrow();
    if (!camera) return;
    backgroundBefore_ = camera->background;
    clearingBefore_ = camera->clearFlags;
}

void BorrowedView::Apply() {
    ofMap_ = Settings::Get();
    if (RenderSystemManager* cameras = RenderSystemManager::Instance) cameras->ApplyCameraConfig();
}

BorrowedView::~BorrowedView() {
    for (std::size_t i = 0; i < before_.numbers.size(); ++i)
        if (*kNumbers[i] == ofMap_.numbers[i]) *kNumbers[i] = before_.numbers[i];
    if (ScreenConfig::Orthographic == ofMap_.isOrthographic) ScreenConfig::Orthographic = before_.isOrthographic;
    engine::Camera* camera = CameraToBorrow();
    if (!camera) return;
    camera->background = backgroundBefore_;
    camera->clearFlags = clearingBefore_;
    RenderSystemManager& cameras = *RenderSystemManager::Instance;
    if (cameras.GetLookAtPosBias() == ofMap_.lookAtBias) cameras.SetLookAtPosBias(before_.lookAtBias);
    cameras.ApplyCameraConfig();
}

}  // namespace scene
