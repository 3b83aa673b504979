/*
 * Notes how the main camera is set up and brings that back at the end. ScreenConfig's floats are
 * held by BorrowedNumbers; the orthographic flag and the look-at bias are compared with what they
 * were at Apply, and go back only if unchanged. Background and clear flags go back in any case.
 * The owner writes to ScreenConfig first and then calls Apply.
 */
#include "scene/maps/BorrowedView.h"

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
    return {.isOrthographic = ScreenConfig::Orthographic,
            .lookAtBias = cameras ? cameras->GetLookAtPosBias() : engine::Vector3()};
}

// Both copies start out equal, so the destructor also works where Apply was never called.
BorrowedView::BorrowedView() : before_(Settings::Get()), ofMap_(before_) {
    for (float* number : kNumbers) numbers_.emplace_back(*number);
    const engine::Camera* camera = CameraToBorrow();
    if (!camera) return;
    backgroundBefore_ = RenderSystemManager::Instance->GetOwnSettings()->background;
    clearingBefore_ = camera->clearFlags;
}

void BorrowedView::Apply() {
    // The map writes to ScreenConfig directly, which a BorrowedNumber would take for somebody
    // else's change and leave in place. With FarClip at 100 and 70 written, claiming makes 70 its
    // own, and the end brings back 100.
    for (BorrowedNumber& number : numbers_) number.Claim();
    ofMap_ = Settings::Get();
    if (RenderSystemManager* cameras = RenderSystemManager::Instance) cameras->ApplyCameraConfig();
}

BorrowedView::~BorrowedView() {
    // Comes first, so that ScreenConfig has its old numbers again when ApplyCameraConfig below
    // hands them to the camera.
    numbers_.clear();
    if (ScreenConfig::Orthographic == ofMap_.isOrthographic) ScreenConfig::Orthographic = before_.isOrthographic;
    engine::Camera* camera = CameraToBorrow();
    // Without a camera only ScreenConfig is brought back.
    if (!camera) return;
    RenderSystemManager& cameras = *RenderSystemManager::Instance;
    cameras.GetOwnSettings()->background = backgroundBefore_;
    camera->clearFlags = clearingBefore_;
    if (cameras.GetLookAtPosBias() == ofMap_.lookAtBias) cameras.SetLookAtPosBias(before_.lookAtBias);
    cameras.ApplyCameraConfig();
}

}  // namespace scene
