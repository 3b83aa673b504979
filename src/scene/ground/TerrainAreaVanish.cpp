/*
 * Thins out the fog of one area by changing the mask's material each frame. Begin notes the full
 * thickness and borrows the camera distance; Update scales the thickness by the time left, moves
 * the camera and shifts the fog until the time is up or the mask is gone. Clear undoes this at the
 * end, before a new start and in the destructor.
 */
#include "scene/ground/TerrainAreaVanish.h"

#include <algorithm>
#include <cmath>

#include "core/config/ScreenConfig.h"
#include "render/camera/RenderSystemManager.h"

namespace scene {

using core::ScreenConfig;
using engine::Vector4;
using render::RenderSystemManager;

namespace {
constexpr float kLeastFarClip = 27;
constexpr const char* kKeyword = "Vanish_Effect";
}  // namespace

void TerrainAreaVanish::Begin(render::MapMask& mask, Options options) {
    engine::Material* material = mask.GetMaterial();
    if (!material) return;
    // Comes after the check, so a call without a material leaves a running one alone. It gives the
    // camera distance back before that is borrowed again; otherwise the raised one would count as
    // the usual.
    Clear();
    if (options.movesCamera) cameraDistance_.emplace(ScreenConfig::CameraDepth);
    isVanishing_ = true;
    mask_ = &mask;
    options_ = options;
    seconds_ = 0;
    material->EnableKeyword(kKeyword);
    thickness_ = material->GetVector("_Coe");
    material->SetVector("_VanishCoe", thickness_);
    fogPlace_ = {};
    fogSpeed_ = GetFogSpeed();
}

bool TerrainAreaVanish::Update(float deltaTime) {
    seconds_ += deltaTime;
    if (!mask_ || !mask_->GetMaterial() || seconds_ > mask_->vanishDuration) {
        Clear();
        return false;
    }
    engine::Material& material = *mask_->GetMaterial();
    if (cameraDistance_) MoveCamera();
    // Can't fall below 0, as the check above ends it first; pow could give NaN there. With a
    // duration of 4 and a coefficient of 2, one second leaves 0.75, and so 0.5625 of the
    // thickness.
    const float left = 1 - seconds_ / mask_->vanishDuration;
    const float ground = std::pow(left, mask_->terrainGroundAttenCoe), fog = std::pow(left, mask_->fogAttenCoe);
    material.SetVector("_VanishCoe",
                       {thickness_.x * ground, thickness_.y * ground, thickness_.z * fog, thickness_.w * fog});
    if (options_.drifts) Drift(material, deltaTime);
    return true;
}

void TerrainAreaVanish::Clear() {
    if (!isVanishing_) return;
    isVanishing_ = false;
    if (engine::Material* material = mask_ ? mask_->GetMaterial() : nullptr) material->DisableKeyword(kKeyword);
    mask_ = {};
    if (!cameraDistance_) return;
    // The distance goes back first, since the camera is then placed anew.
    cameraDistance_.reset();
    PlaceCamera({});
    farClip_ = 0;
}

Vector4 TerrainAreaVanish::GetFogSpeed() const {
    const render::MapMask& mask = *mask_;
    const float turn = mask.vanishAngleTimeScale * seconds_ * engine::kDegToRad;
    const float angle1 = mask.fog1VanishSpeedAngle + mask.fog1VanishSpeedAngleWave * std::sin(turn);
    const float angle2 = mask.fog2VanishSpeedAngle + mask.fog2VanishSpeedAngleWave * std::cos(turn);
    const float speed1 =
        mask.fog1VanishSpeedValBegin + mask.fog1SpeedTimeScale * std::pow(seconds_, mask.fog1VanishSpeedCoe);
    const float speed2 =
        mask.fog2VanishSpeedValBegin + mask.fog2SpeedTimeScale * std::pow(seconds_, mask.fog2VanishSpeedCoe);
    return {speed1 * std::cos(angle1 * engine::kDegToRad), speed1 * std::sin(angle1 * engine::kDegToRad),
            speed2 * std::cos(angle2 * engine::kDegToRad), speed2 * std::sin(angle2 * engine::kDegToRad)};
}

void TerrainAreaVanish::Drift(engine::Material& material, float deltaTime) {
    const Vector4 speed = GetFogSpeed();
    // Uses the mean of the last speed and this one: going from 1 to 3 within 0.1 seconds moves it
    // by 0.2.
    fogPlace_ = fogPlace_ + (fogSpeed_ + speed) * (deltaTime * 0.5f);
    fogSpeed_ = speed;
    material.SetVector("_FogVanishUVPos", fogPlace_);
}

// ---- The camera ----

void TerrainAreaVanish::PlaceCamera(std::optional<float> farClip) {
    RenderSystemManager* cameras = RenderSystemManager::Instance;
    if (!cameras) return;
    if (const auto own = cameras->GetOwnSettings()) {
        // Set from 60 to 80 and then to 90, the second call finds its own 80 and still has 60 to
        // give back.
        if (own->farClip != farClip_) farClipBefore_ = own->farClip;  // others have set it
        own->farClip = farClip_ = farClip.value_or(farClipBefore_);
    }
    cameras->UpdateCameraPlacement();
}

/// Away for a part of the time, and back for the rest of it.
void TerrainAreaVanish::MoveCamera() {
    const float away = mask_->cameraDepthDelta, turn = mask_->cameraAscentPercent;
    if (away <= 0 || turn <= 0) return;
    const float done = seconds_ / mask_->vanishDuration;
    // With a turn at 0.25 and coefficients of 1, part is 1 at 0.25 and 0.5 at 0.625. A turn of 1
    // doesn't divide by zero, as done stays within 1.
    const float part = done <= turn ? std::pow(done / turn, mask_->cameraAscentCoe)
                                    : 1 - std::pow((done - turn) / (1 - turn), mask_->cameraDeclineCoe);
    const float before = cameraDistance_->Before(), distance = before + part * away;
    cameraDistance_->Set(distance);
    const float usual = ScreenConfig::DefaultCameraDepth > 0 ? ScreenConfig::DefaultCameraDepth : before;
    // The far clip grows with the distance: 50 at a usual 10 becomes 75 at 15.
    PlaceCamera(std::max(ScreenConfig::FarClip * distance / usual, kLeastFarClip));
}

}  // namespace scene
