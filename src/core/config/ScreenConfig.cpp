/*
 * Keeps the screen's size, the factors that stretch ground directions for a tilted view, and the
 * camera's place on its orbit. ApplyViewScale uses the factors that SetScreenSize last worked out.
 */
#include "core/config/ScreenConfig.h"

#include <cmath>

#include "core/config/GameConfig.h"
#include "engine/host/Screen.h"
#include "engine/scene/Transform.h"
#include "engine/strings/Convert.h"

namespace core {

float ScreenConfig::Aspect() {
    // A height of 0 gives 1 instead of a division by 0.
    return height_ > 0 ? static_cast<float>(width_) / static_cast<float>(height_) : 1;
}

void ScreenConfig::SetScreenSize(float width, float height) {
    width_ = engine::Saturate<int>(width);
    height_ = engine::Saturate<int>(height);
    const bool tilted = GameConfig::Is25DGame();
    // Both factors are fixed here, so a change of CameraAngle or of the game type takes effect
    // only with the next call. At 45 degrees the depth factor is 1 and the horizontal one about
    // 0.707.
    DepthViewFactor = tilted ? std::tan((90 - CameraAngle) * engine::kDegToRad) : 1;
    HorizontalViewFactor = tilted ? std::cos(CameraAngle * engine::kDegToRad) : 1;
}

bool ScreenConfig::ScreenSizeChanged() {
    return engine::Screen::Width() != width_ || engine::Screen::Height() != height_;
}

std::string ScreenConfig::GetScreenSizeText() {
    return std::to_string(width_) + "_" + std::to_string(height_);
}

void ScreenConfig::ApplyViewScale(engine::Vector3& direction) {
    direction.x *= HorizontalViewFactor;
    (GameConfig::Is2DGame() ? direction.y : direction.z) *= DepthViewFactor;
}

void ScreenConfig::RemoveViewScale(engine::Vector3& direction) {
    direction.x /= HorizontalViewFactor;
    direction.z /= DepthViewFactor;
}

void ScreenConfig::PlaceCamera(engine::Transform& camera, engine::Vector3 target, float distance, float roll,
                               float yaw) {
    using engine::Quaternion;
    // The right-hand turn acts first: roll tilts the offset, then yaw swings it around the upright
    // axis.
    const Quaternion orbit = Quaternion::AngleAxis(yaw, engine::kUp) * Quaternion::AngleAxis(roll, engine::kForward);
    camera.SetPosition(target + orbit * engine::Vector3{distance, 0, 0});
    // Must follow the move, as the direction depends on the new position.
    camera.LookAt(target);
}

int ScreenConfig::GetTextureSlotId(int slot) {
    return slot >= 0 && slot < static_cast<int>(TexturePropertyIds.size())
               ? TexturePropertyIds[static_cast<std::size_t>(slot)]
               : -1;
}

}  // namespace core
