/*
 * Keeps one map entry for each resource id, from the request until removal. Adding starts a load,
 * whose callback makes the instance and places it before the camera. Removing hides the instance,
 * gives it back to its resource and drops the entry.
 */
#include "object/effects/CameraEffect.h"

#include "engine/scene/Node.h"

namespace object {

CameraEffect::~CameraEffect() {
    while (!effects_.empty()) RemoveCameraEffect(effects_.begin()->first);
}

void CameraEffect::AddCameraEffect(int resId) {
    if (effects_.contains(resId)) return;
    effects_[resId].resource.Load({.id = resId}, {this, &CameraEffect::OnCameraEffectLoaded});
}

void CameraEffect::OnCameraEffectLoaded() {
    // The callback isn't told which resource has come, so it looks through all and skips those
    // that have their node.
    for (auto& [id, effect] : effects_) {
        if (effect.node.WasSet() || !effect.resource.IsThere() || !camera_) continue;
        const engine::Value copy = effect.resource->CreateInstance();
        engine::Object* object = copy.AsObject().Peek();
        if (!object || !object->GetType().Is(engine::TypeOf<engine::Node>())) {
            effect.resource->ReleaseInstance(copy);
            continue;
        }
        effect.node = static_cast<engine::Node*>(object);
        const engine::Transform& eye = camera_->GetTransform();
        effect.node->GetTransform().SetPosition(eye.Position() + eye.Forward() * 10);
        effect.node->SetActive(true);
    }
}

void CameraEffect::RemoveCameraEffect(int resId) {
    const auto effect = effects_.find(resId);
    if (effect == effects_.end()) return;
    if (effect->second.node) effect->second.node->SetActive(false);
    if (effect->second.node.WasSet()) effect->second.resource->ReleaseInstance(effect->second.node);
    effects_.erase(effect);
}

}  // namespace object
