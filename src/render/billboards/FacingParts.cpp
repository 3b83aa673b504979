/*
 * Four small components that turn effects by the camera. CameraRotation computes a rotation on the
 * camera's node, and FaceCamera copies it from one shared instance. PlatCamera and RotCamera work
 * by the camera's position instead, each from its own place.
 */
#include "render/billboards/FacingParts.h"

#include "engine/scene/Node.h"

namespace render {

using engine::Camera;
using engine::Quaternion;
using engine::Vector3;

ENGINE_DEFINE(CameraRotation, engine::Component, "ZR.EffectMake.CameraRotation") {}
ENGINE_DEFINE(FaceCamera, engine::Component, "ZR.EffectMake.FaceCamera") {
    type.Static(
        "SetCameraRoot", +[](engine::Node* node) {
            if (node) FaceCamera::SetCameraRoot(*node);
        });
}
ENGINE_DEFINE(PlatCamera, engine::Component, "ZR.EffectMake.PlatCamera") {}
ENGINE_DEFINE(RotCamera, engine::Component, "ZR.Effect.RotCamera") {}

void CameraRotation::Start() {
    camera_ = GetNode().GetComponent<Camera>();
}

void CameraRotation::Update() {
    if (!camera_) return;
    const engine::Matrix4x4 world = camera_->CameraToWorldMatrix();
    // In camera space the view goes along negative z, so kForward comes out pointing back at the
    // viewer.
    lookDir_ = world.MultiplyVector(engine::kForward);
    lookRot_ = Quaternion::LookRotation(lookDir_, world.MultiplyVector(engine::kUp));
}

void FaceCamera::SetCameraRoot(const engine::Node& node) {
    if (auto* found = node.GetComponentInChildren<CameraRotation>(true)) s_shared = found;
}

void FaceCamera::Update() {
    // The main camera is looked up only while nothing is shared, so one set by SetCameraRoot keeps
    // precedence.
    if (const Camera* main = s_shared ? nullptr : Camera::Main())
        s_shared = main->GetNode().GetComponent<CameraRotation>();
    if (s_shared) GetTransform().SetRotation(s_shared->V_LookRot());
}

void PlatCamera::Awake() {
    const Camera* main = Camera::Main();
    // The first to awake while there is a main camera finds it for all instances.
    if (!s_camera && main) s_camera = &main->GetTransform();
    Update();
}

void PlatCamera::Update() {
    if (!s_camera) return;
    const Vector3 toCamera = s_camera->Position() - GetTransform().Position();
    // Dropping the height keeps it upright: a camera at (3, 5, 4) seen from the origin gives (3,
    // 0, 4).
    GetTransform().SetRotation(Quaternion::LookRotation({toCamera.x, 0, toCamera.z}));
}

void RotCamera::Awake() {
    if (const Camera* main = Camera::Main()) camera_ = &main->GetTransform();
    Update();
}

void RotCamera::Update() {
    if (!camera_) return;
    const Vector3 forward = GetTransform().Forward();
    const Vector3 aside = Cross(camera_->Position() - GetTransform().Position(), forward);
    // With forward (0, 0, 1) and the camera at (0, 5, 2) from here, aside is (5, 0, 0) and the new
    // up (0, -5, 0), away from the camera. On the axis itself aside is zero, and the part keeps
    // its rotation.
    if (aside != Vector3{}) GetTransform().SetRotation(Quaternion::LookRotation(forward, Cross(aside, forward)));
}

}  // namespace render
