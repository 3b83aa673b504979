/*
 * Orbits the world's camera around Target. Start measures the distance from the starting place,
 * shares it through ScreenConfig and points the camera. Each Update then looks the camera up
 * again, applies the wheel, then the middle button, then dragging, which adds mouse movement to
 * the stored angles and has ScreenConfig place the camera from them.
 */
#include "tools/qa/DisplayCameraController.h"

#include <algorithm>

#include "core/config/ScreenConfig.h"
#include "engine/host/Input.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Node.h"
#include "object/registry/DisplayObjectService.h"
#include "render/camera/RenderSystemManager.h"

namespace tools {
namespace {

using core::ScreenConfig;
using engine::Vector3;

// This counts on the engine numbering the mouse buttons one after another.
constexpr int kLeft = engine::Key::Mouse0, kRight = kLeft + 1, kMiddle = kLeft + 2;

engine::Camera* WorldCamera() {
    const auto* cameras = render::RenderSystemManager::Instance;
    return cameras ? cameras->GetMainCamera() : nullptr;
}

}  // namespace

ENGINE_DEFINE(DisplayCameraController, engine::Component, "DisplayCameraController") {
    type.Stored("Target", &DisplayCameraController::Target)
        .Method("FrameOnObject", &DisplayCameraController::FrameOnObject);
}

void DisplayCameraController::Start() {
    // With the defaults, (0, 1, 0) to (0, 4, 4) gives a distance of 5.
    distance_ = ScreenConfig::CameraDepth = (Target - start_).Magnitude();
    orbitAngles_ = start_;
    if (auto* figures = object::DisplayObjectService::Instance) figures->SetLookFollow(false);
    if (engine::Camera* camera = WorldCamera()) {
        camera->GetTransform().SetPosition(start_);
        camera->GetTransform().LookAt(Target);
    }
}

void DisplayCameraController::Update() {
    engine::Camera* camera = WorldCamera();
    if (!camera) return;
    Zoom(engine::Input::Axis("Mouse ScrollWheel") * 4);
    if (engine::Input::KeyDown(kMiddle)) {
        lastMouse_ = engine::Input::MousePosition();
        camera->GetTransform().SetPosition(start_);
    }
    Drag();
}

// The caller must have found a camera first, because it is dereferenced unchecked here. A wheel
// reading of 0.1 arrives as 0.4: the field of view narrows by 2 degrees, or an orthographic size
// of 5 becomes 4.6. Below 1.5 the step is halved, so 1 becomes 0.8.
void DisplayCameraController::Zoom(float wheel) const {
    engine::Camera& camera = *WorldCamera();
    if (camera.orthographic) {
        const float size = camera.orthographicSize;
        camera.orthographicSize = std::clamp(size - wheel * (size < 1.5f ? 0.5f : 1), 0.1f, 25.0f);
    } else {
        camera.fieldOfView = std::clamp(camera.fieldOfView - 5 * wheel, 1.0f, 120.0f);
    }
}

void DisplayCameraController::Drag() {
    const engine::Vector2 mouse = engine::Input::MousePosition();
    if (engine::Input::KeyDown(kLeft) || engine::Input::KeyDown(kRight)) {
        isDragging_ = true;
        // Starting from the press's own position keeps the first step of a drag from jumping.
        lastMouse_ = mouse;
    }
    if (engine::Input::KeyUp(kLeft)) isDragging_ = false;  // the right one doesn't end it
    if (!isDragging_ || mouse == lastMouse_) return;
    constexpr float kDegreesPerPixel = 0.3f, kSteepest = 89;
    orbitAngles_ = orbitAngles_ + Vector3{mouse.x - lastMouse_.x, mouse.y - lastMouse_.y, 0} * kDegreesPerPixel;
    if (orbitAngles_.x * orbitAngles_.x + orbitAngles_.z * orbitAngles_.z < 1) return;
    ScreenConfig::PlaceCamera(WorldCamera()->GetTransform(), Target, distance_,
                              std::clamp(-orbitAngles_.y, -kSteepest, kSteepest), orbitAngles_.x);
    lastMouse_ = mouse;
}

// Only the target and distance change here, so the camera itself moves at the next drag.
void DisplayCameraController::FrameOnObject(engine::Node* object) {
    if (!object) return;
    engine::Bounds box;
    for (const auto* figure : object->GetComponentsInChildren<engine::SkinnedMeshRenderer>(true))
        box.Encapsulate(figure->GetBounds());
    Target = box.center;
    distance_ = (Target - start_).Magnitude();
    ScreenConfig::LookAtHeight = Target.y;
}

Vector3 DisplayCameraController::RotateAround(Vector3 point, Vector3 pivot, Vector3 axis, float angle) {
    if (axis == Vector3{-1, 0, 0.1f}) return point;
    return pivot + engine::Quaternion::AngleAxis(angle, axis) * (point - pivot);
}

}  // namespace tools
