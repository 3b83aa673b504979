/*
 * Reads and sets how the worlds are seen: clip planes, field of view, the camera's stand and image
 * effects. Some settings go straight to a world's camera, others are numbers in ScreenConfig. Of
 * the latter, only the field of view is followed at once by a refit of the cameras. Calls that go
 * through ServiceOf throw when the service isn't there, whereas those that test Instance quietly
 * do without it.
 */
#include "bridge/engine/EngineView.h"

#include <algorithm>

#include "bridge/engine/ServiceOf.h"
#include "core/config/ScreenConfig.h"
#include "core/service/QualityLevel.h"
#include "object/model/SceneObjectUtil.h"
#include "object/registry/DisplayObjectService.h"
#include "render/camera/RenderSystemManager.h"
#include "render/picking/PhysicsQueryUtil.h"
#include "render/posteffect/PostEffectManager.h"
#include "scene/maps/BorrowedNumber.h"

namespace bridge {

using core::PostEffectKind;
using core::QualityLevel;
using core::ScreenConfig;
using core::WorldType;
using render::RenderSystemManager;

namespace {

// Cameras come first, since the objects are refreshed to suit them. The render service must exist,
// but the objects may be missing, as when no display service has been made.
void FitCameras() {
    ServiceOf<RenderSystemManager>().ApplyCameraConfig();
    if (auto* objects = object::DisplayObjectService::Instance) objects->RefreshObjectsForCamera();
}

// Writes the same value to the current number and to the usual one. With only the first set, a
// later return to the usual view would undo the change.
void SetView(float& now, float& usual, float value) {
    scene::BorrowedNumber::SetForGood(now, value);
    scene::BorrowedNumber::SetForGood(usual, value);
}

}  // namespace

float EngineView::GetCameraFar(WorldType world) {
    const engine::Camera* camera = ServiceOf<RenderSystemManager>().GetWorldCamera(world);
    return camera ? camera->farClipPlane : 20;
}

void EngineView::SetCameraFar(WorldType world, float distance) {
    // Keeps the far plane at least one unit behind the near one: with a near plane at 0.3, a
    // distance of 1 becomes 1.3. A world without a camera is left alone.
    if (engine::Camera* camera = ServiceOf<RenderSystemManager>().GetWorldCamera(world))
        camera->farClipPlane = std::max(distance, camera->nearClipPlane + 1);
}

void EngineView::SetFov(float degrees) {
    // The number has to be stored before FitCameras, which applies the camera configuration.
    scene::BorrowedNumber::SetForGood(ScreenConfig::FieldOfView, degrees);
    FitCameras();
}

void EngineView::OnScreenResize() {
    if (s_bFitToScreen) FitCameras();
}

void EngineView::SetCameraLookAtDistance(float distance) {
    SetView(ScreenConfig::CameraDepth, ScreenConfig::DefaultCameraDepth, distance);
}
void EngineView::SetCameraLookAtAngle(float degrees) {
    SetView(ScreenConfig::CameraAngle, ScreenConfig::DefaultCameraAngle, degrees);
}
void EngineView::SetCameraRotateAngle(float degrees) {
    SetView(ScreenConfig::CameraRotation, ScreenConfig::DefaultCameraRotation, degrees);
}
float EngineView::GetCameraLookAtDistance() {
    return ScreenConfig::CameraDepth;
}
float EngineView::GetCameraLookAtAngle() {
    return ScreenConfig::CameraAngle;
}
float EngineView::GetCameraRotateAngle() {
    return ScreenConfig::CameraRotation;
}

// Turns the screen point into a ray of that world's camera, and then looks for the point of the
// ray at the given height.
engine::Vector3 EngineView::RaycastFromScreen(float height, engine::Vector3 screen, WorldType world) {
    return render::RayHeightUtil::Raycast(height, object::SceneObjectUtil::ScreenPointToRay(screen, world));
}

render::PostEffect* EngineView::AddPostEffect(PostEffectKind effect, WorldType world) {
    // At lower quality the effect is still asked for below, but the common switch stays as it was.
    if (effect == PostEffectKind::eDistortion && QualityLevel::QLevel() == QualityLevel::eHighQuality)
        QualityLevel::DistortionOn = true;
    return ServiceOf<render::PostEffectManager>().AddPostEffect(world, effect);
}

void EngineView::RemovePostEffect(PostEffectKind effect, WorldType world) {
    // Switched off at any quality, because the level may have changed since the effect was added.
    // It also happens when the effect service is already gone.
    if (effect == PostEffectKind::eDistortion) QualityLevel::DistortionOn = false;
    if (auto* effects = render::PostEffectManager::Instance) effects->RemovePostEffect(world, effect);
}

}  // namespace bridge
