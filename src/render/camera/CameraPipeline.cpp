/*
 * Creates the camera of one world, runs its draw queues and shakes it. Render, once a frame, moves
 * the shake on first and then serves the queues. A shake goes from StartShake through
 * AdvanceShake, which ages and weakens it, to ApplyShake, which passes the offset to the render
 * system or moves the camera itself. Its elapsed time is kept in the shake's own seconds, which
 * are real ones times the speed.
 */
#include "render/camera/CameraPipeline.h"

#include <algorithm>
#include <cmath>

#include "core/config/GameConfig.h"
#include "core/config/ScreenConfig.h"
#include "core/log/Errors.h"
#include "core/questions/SceneProxy.h"
#include "engine/graphics/RenderTexture.h"
#include "engine/host/Screen.h"
#include "engine/log/Error.h"
#include "render/camera/RenderSystemManager.h"
#include "render/graph/RenderPass.h"

namespace render {

using core::WorldTypeConvert::GetWorldName;
using engine::Camera;
using engine::Handle;
using engine::RenderTexture;
using engine::Vector3;

CameraPipeline::CameraPipeline(core::WorldType world, Handle<RenderTexture> target)
    : TrackedObject(std::string(GetWorldName(world))), world_(world), target_(target) {}
CameraPipeline::~CameraPipeline() = default;

// Kept out of the constructor because CreateCamera and GetDepth are virtual: overrides in derived
// classes are reached only once the object is complete.
void CameraPipeline::Build() {
    if (!CreateCamera()) throw engine::Error("相机创建失败了！ 类型：" + std::string(GetWorldName(world_)));
}

bool CameraPipeline::CreateCamera() {
    const int layers = core::LayerMaskUtil::FromWorld(world_);
    cameraObject_ = engine::Create<engine::Node>(name());
    cameraObject_->tag = "MainCamera";
    camera_ = cameraObject_->AddComponent<Camera>();
    camera_->cullingMask = layers;
    camera_->background = engine::kClear;
    camera_->depth = GetDepth();
    camera_->useOcclusionCulling = camera_->allowMSAA = false;
    constexpr core::WorldType kOutdoors[] = {core::WorldType::eTrueWorld, core::WorldType::eCutSceneWorld,
                                             core::WorldType::eOnlyCutScene};
    // These three worlds get fog and a skybox; the others are cleared to the background colour.
    camera_->seesFog = std::ranges::find(kOutdoors, world_) != std::end(kOutdoors);
    camera_->clearFlags = camera_->seesFog ? engine::ClearFlags::Skybox : engine::ClearFlags::SolidColor;
    return true;
}

void CameraPipeline::Destroy() {
    // Must come first, while the camera is still there to be put back in its unshaken place.
    StopShake();
    engine::Destroy(cameraObject_);
    cameraObject_ = {};
    camera_ = {};
    target_ = {};
}

void CameraPipeline::SetActive(bool active) {
    active_ = active;
    if (camera_) camera_->SetEnabled(active);
}

void CameraPipeline::SetTarget(Handle<RenderTexture> target) {
    target_ = target;
    camera_->SetTargetTexture(target);
}

void CameraPipeline::SetFarClip(float distance) {
    // With the near plane at 0.3, a distance of 0.5 becomes 1.3.
    camera_->farClipPlane = std::max(camera_->nearClipPlane + 1, distance);
}

bool CameraPipeline::ScreenToWorld(Vector3 screen, Vector3& point) const {
    if (camera_) point = camera_->ScreenToWorldPoint(screen);
    return static_cast<bool>(camera_);
}

bool CameraPipeline::WorldToScreen(Vector3 point, Vector3& screen) const {
    if (camera_) screen = camera_->WorldToScreenPoint(point);
    return static_cast<bool>(camera_);
}

void CameraPipeline::MoveToUIWorld(engine::Node& object) {
    object.layer = static_cast<int>(core::LayerId::eCL_UI);
    for (const engine::Transform* child : object.GetTransform().Children()) MoveToUIWorld(child->GetNode());
}

RenderTexture* CameraPipeline::RenderToTexture(Camera& camera) {
    constexpr int kDepthBits = 24;
    auto* texture = engine::Create<RenderTexture>(engine::Screen::Width(), engine::Screen::Height(), kDepthBits);
    camera.RenderTo(*texture);
    return texture;
}

void CameraPipeline::Render() {
    // An inactive pipeline also holds its shake still, since the time is counted below.
    if (!active_) return;
    if (!shakeManual_) AdvanceShake(core::GameConfig::DTime());
    // Works on a copy, so a pass may call AddDrawQueue meanwhile; the new queue's turn comes in
    // the next frame.
    for (const auto& [queue, culler] : std::vector(queues_)) {
        if (!culler) continue;
        std::vector<engine::Node*> objects;
        if (!queue->NotDraw()) {
            if (queue->OpenCull()) {
                culler->Begin();
                culler->Collect(*cameraObject_, objects);
            }
            queue->Prepare(*culler);
        }
        // Both are emptied even when the pass doesn't draw, so nothing is carried over to the next
        // frame.
        queue->Clear();
        culler->Clear();
    }
}

void CameraPipeline::AddDrawQueue(std::shared_ptr<RenderPass> queue, std::shared_ptr<CullContext> culler) {
    queues_.emplace_back(std::move(queue), std::move(culler));
}
const std::shared_ptr<RenderPass>& CameraPipeline::GetDrawQueue(int index) const {
    // A negative index turns into a huge one, so at() throws std::out_of_range for it too.
    return queues_.at(static_cast<std::size_t>(index)).first;
}
void CameraPipeline::AddObject(int, engine::Node&) {
    throw core::AbstractMethodError();
}
void CameraPipeline::RemoveObject(int, engine::Node&) {
    throw core::AbstractMethodError();
}
void CameraPipeline::UpdateObject(int, engine::Node&) {
    throw core::AbstractMethodError();
}
void CameraPipeline::ClearObjects(int) {
    throw core::AbstractMethodError();
}

// ---- Shaking ----

int CameraPipeline::StartShake(float seconds, float amplitude, float decay) {
    return StartShake({.duration = seconds,
                       .amplitudeY = amplitude,
                       .amplitudeZ = amplitude,
                       .decayX = decay,
                       .decayY = decay,
                       .decayZ = decay});
}

int CameraPipeline::StartShake(const data::CameraShakeParam& shake, float speed) {
    // The old shake has to end before shake_ is overwritten, because its directOffset decides how
    // its offset is taken back. This also clears the manual mode, so SetShakeManual belongs after
    // StartShake.
    StopShake();
    shake_ = shake;
    isShaking_ = true;
    shakeSpeed_ = speed;
    shakeElapsed_ = shakePhase_ = 0;
    amplitude_ = {shake.amplitudeX, shake.amplitudeY, shake.amplitudeZ};
    // Shared, so that a number from one camera can't stop the shake of another.
    static int s_lastNumber = 0;  // of all cameras
    return shakeNumber_ = ++s_lastNumber;
}

void CameraPipeline::StopShake(int number) {
    if (number == shakeNumber_) StopShake();
}

void CameraPipeline::StopShake() {
    if (isShaking_) ApplyShake({});
    isShaking_ = shakeManual_ = false;
}

void CameraPipeline::SeekShake(float time) {
    // AdvanceShake multiplies by the speed, so the elapsed time is divided by it here. At speed 2
    // with 1 elapsed, seeking 0.8 advances by 0.3 real seconds, and 1 + 0.6 is 0.8 times 2. Speed
    // 0 would divide by zero.
    AdvanceShake(shakeSpeed_ == 0 ? 0 : time - shakeElapsed_ / shakeSpeed_);
}

void CameraPipeline::AdvanceShake(float seconds) {
    if (!isShaking_) return;
    seconds *= shakeSpeed_;
    shakeElapsed_ += seconds;
    if (shakeElapsed_ > shake_.duration) return StopShake();
    // The decay is linear: amplitude 1 with decay 2 is used up after 0.5. Seeking backwards makes
    // seconds negative and raises the amplitude again.
    amplitude_ -= Vector3{shake_.decayX, shake_.decayY, shake_.decayZ} * seconds;
    // The first axis to fall below zero ends the shake for all three. A manual one goes on, as a
    // later seek may lead back.
    if (std::min({amplitude_.x, amplitude_.y, amplitude_.z}) < 0) {
        if (!shakeManual_) StopShake();
        return;
    }
    constexpr float kPhasePerSecond = 50;
    shakePhase_ += seconds * kPhasePerSecond;
    // The sine takes 50 radians a second, about 8 swings. An amplitude of 1 moves at most 0.1
    // units.
    ApplyShake(amplitude_ * (std::sin(shakePhase_) / 10));
}

/// Nobody has moved it since its last placement. That isn't repeated while nothing moves, such as after the death of
/// the player's figure.
static bool StandsWherePlaced(const RenderSystemManager& system, const Camera* camera) {
    if (!camera || camera != system.GetMainCamera()) return false;
    // The point the camera looks at, by the offsets now in force. A camera that was placed stands
    // CameraDepth away from it.
    const Vector3 target =
        system.FocusPosOffset() - system.GetLookAtOffset() - engine::kUp * core::ScreenConfig::LookAtHeight;
    const float distance = Distance(camera->GetTransform().Position(), target);
    return std::abs(distance - core::ScreenConfig::CameraDepth) < 1e-3f;
}

void CameraPipeline::ApplyShake(Vector3 offset) {
    RenderSystemManager* system = RenderSystemManager::Instance;
    // Asked before any offset changes, since the test relies on the offsets of the last placement.
    const bool isPlaced = system && StandsWherePlaced(*system, camera_.Get());
    if (shake_.directOffset) {
        if (system) system->SetLookAtOffset(offset);
        core::Ask<core::SceneProxy>().SetCameraShakeOffset(offset.x, offset.y, offset.z);
        if (isPlaced) system->UpdateCameraPlacement();
        return;
    }
    // Here the shake is along the camera's own axes, while a direct offset is passed on unturned.
    if (camera_) offset = camera_->GetTransform().TransformDirection(offset);
    if (system) system->SetShakeOffset(offset);
    if (isPlaced) return system->UpdateCameraPlacement();
    if (!camera_) return;
    engine::Transform& place = camera_->GetTransform();
    // Nobody may have placed the camera since the last step.
    const Vector3 still = place.Position() == shakenPosition_ ? place.Position() - shakenBy_ : place.Position();
    place.SetPosition(still + offset);
    // Read back from the transform, so that the exact comparison holds in the next step.
    shakenPosition_ = place.Position();
    shakenBy_ = offset;
}

}  // namespace render
