/*
 * Carries out the keys that move, turn and scale an item. KeyEnter stores a key and its successor,
 * and KeyUpdate sets the target's transform from the two, so it must not come before the first
 * KeyEnter. Position and rotation meet in item_.curDirType: the rotation callback writes it, and
 * the position callback reads it to decide whether to turn the item along its path.
 */
#include "cutscene/keys/PlaceKeys.h"

#include <algorithm>

#include "core/log/FrameworkLog.h"

namespace cutscene {

using core::FrameworkLog;
using engine::Vector3;

// ---- Places ----

void PosKeyCallBack::KeyEnter(const CutSceneKeyBase& key) {
    key_ = static_cast<const CutScenePositionKey*>(&key);
    next_ = static_cast<const CutScenePositionKey*>(key.Next);
    // An invalid successor counts as none, since Move reads its first point. The item then stays
    // at the first point of this key.
    if (next_ && !next_->IsValid()) next_ = nullptr;
    // A last key is applied right here, so the item gets its place even if no KeyUpdate follows.
    if (!next_) Move(0);
}

void PosKeyCallBack::KeyUpdate(float time, float factor) {
    const bool halts = !key_->StopNodes.empty() && key_->TransitionMode == CutSceneTransitionMode::eSmooth;
    Move(halts && next_ ? MoveFactor(time) : factor);
}

// Takes the elapsed part of each stop from the time since the key. With keys at 2 and 10, a stop
// at 4 that lasts 2 and a TotalStopTime of 2, the way takes 6: at time 5 it is (3 - 1) / 6, a
// third, and at 7 it is (5 - 2) / 6, a half.
float PosKeyCallBack::MoveFactor(float time) const {
    float moved = time - key_->KeyTime;
    for (const CutSceneStopNode& stop : key_->StopNodes)
        moved -= std::clamp(time - stop.BeginTime, 0.0f, std::max(stop.Duration, 0.0f));
    const float whole = next_->KeyTime - key_->KeyTime - key_->TotalStopTime;
    // Where the stops use up the whole span there is no time to move in, so the item is at the end
    // at once, and nothing is divided by zero.
    return whole > 0 ? moved / whole : 1;
}

void PosKeyCallBack::Move(float t) const {
    engine::Transform* target = Target();
    if (!target || !key_->IsValid()) return;
    const std::vector<Vector3>& p = key_->Points;
    if (!next_) return target->SetPosition(p[0]);
    const Vector3 end = next_->Points[0];
    const float s = 1 - t;
    Vector3 tangent;
    if (p.size() == 1) {
        target->SetPosition(Blend(key_->TransitionMode, p[0], end, t));
        tangent = end - p[0];
    } else if (p.size() == 2) {
        // A Bézier curve with p[1] as its control point; halfway the weights are 0.25, 0.5 and
        // 0.25. The transition mode counts just for the straight way above.
        target->SetPosition(p[0] * (s * s) + p[1] * (2 * t * s) + end * (t * t));
        // The derivative of the curve without its constant factor, as only the direction matters.
        tangent = (p[1] - p[0]) * s + (end - p[1]) * t;
    } else {
        target->SetPosition(p[0] * (s * s * s) + p[1] * (3 * t * s * s) + p[2] * (3 * t * t * s) + end * (t * t * t));
        tangent = (p[1] - p[0]) * (s * s) + (p[2] - p[1]) * (2 * t * s) + (end - p[2]) * (t * t);
    }
    if (item_.UseTangent()) FaceTangent(*target, tangent);
}

void PosKeyCallBack::FaceTangent(engine::Transform& target, Vector3 tangent) const {
    if (item_.curDirType == CutSceneDirType::eLevelTangent) tangent.y = 0;
    // A zero tangent, as between two equal points, has no direction, so the item keeps the one it
    // has.
    if (tangent.Normalized() != Vector3()) target.SetForward(tangent);
}

// ---- Directions ----

void RotKeyCallBack::Take(const CutSceneRotateKey& key) {
    key_ = &key;
    next_ = static_cast<const CutSceneRotateKey*>(key.Next);
    item_.curDirType = key.DirType;
    role_ = key.DirType == CutSceneDirType::eTargetObject ? item_.roles.GerRoleInfo(key.LookRoleID) : nullptr;
    hasLookedAtEnd_ = false;
}

void RotKeyCallBack::KeyEnter(const CutSceneKeyBase& key) {
    Take(static_cast<const CutSceneRotateKey&>(key));
    if (!next_) KeyUpdate(key.KeyTime, 0);
}

void RotKeyCallBack::KeyUpdate(float time, float factor) {
    if (key_->DirType == CutSceneDirType::eTargetObject) return LookAtRole(time);
    engine::Transform* target = Target();
    // For the tangent types nothing is done here, or it would overwrite what PosKeyCallBack sets.
    if (!target || key_->DirType != CutSceneDirType::eEulerKey) return;
    const bool blends = next_ && next_->DirType == CutSceneDirType::eEulerKey;
    target->SetEulerAngles(blends ? Blend(key_->TransitionMode, key_->EulerAngles, next_->EulerAngles, factor)
                                  : key_->EulerAngles);
}

// Follows the role's node while there is one. Without it, the item looks at the initial position
// before the role's BeginTime, and once at the end position after its EndTime; in between it keeps
// its direction. After that last look it stays as it is until Take brings another key.
void RotKeyCallBack::LookAtRole(float time) {
    engine::Transform* target = Target();
    if (!target || !role_ || hasLookedAtEnd_) return;
    if (const engine::Node* node = role_->gameObject.Get())
        return target->LookAt(node->GetTransform().Position() + key_->LookOffset);
    // It has yet to come, or has gone.
    const ObjectCutSceneData& role = *role_->RoleData;
    hasLookedAtEnd_ = time > role.EndTime;
    if (hasLookedAtEnd_ || time < role.BeginTime)
        target->LookAt((hasLookedAtEnd_ ? role.GetEntPos() : role.GetInitialPos()) + key_->LookOffset);
}

// ---- Sizes and colours ----

void ScaleKeyCallBack::KeyEnter(const CutSceneKeyBase& key) {
    key_ = static_cast<const CutSceneScaleKey*>(&key);
    next_ = static_cast<const CutSceneScaleKey*>(key.Next);
    if (!next_) KeyUpdate(key.KeyTime, 0);
}

void ScaleKeyCallBack::KeyUpdate(float, float factor) {
    if (engine::Transform* target = Target())
        target->SetLocalScale(next_ ? Blend(key_->TransitionMode, key_->Scale, next_->Scale, factor) : key_->Scale);
}

void ColorKeyCallBack::KeyEnter(const CutSceneKeyBase& key) {
    if (!key.Next) FrameworkLog::Warning("ColorKeyCallBack.KeyEnter 暂不支持！");
}

}  // namespace cutscene
