/*
 * Passes picking on to the figure's handle and keeps the figure at the height of the scene. The
 * pick settings live in the handle, while the two flags about height live here. SetPosDirty asks
 * for a new height, and Update sets it once the node is there.
 */
#include "object/features/PickFeature.h"

#include <cmath>

#include "core/questions/SceneProxy.h"
#include "render/option/GameObjectOption.h"

namespace object {

ENGINE_DEFINE(PickFeature, ObjectFeature, "Tessark.ObjectSystem.CoreObject.Features.PickFeature") {}

std::shared_ptr<PickResultItem> PickFeature::PickByRay(const engine::Ray& ray) const {
    return Handle() && Handle()->Ray(ray) ? Handle()->GetPickResult() : nullptr;
}

void PickFeature::SetPickable(bool pickable) {
    if (Handle()) Handle()->SetRayPick(pickable);
}
void PickFeature::SetPickFlag(bool on) {
    if (Handle()) Handle()->SetUseCollider(on);
}
void PickFeature::SetPickResultObj(engine::Value object) {
    if (Handle()) Handle()->GetPickResult()->PickResultObj = std::move(object);
}
void PickFeature::SetPickWeight(int weight) {
    if (Handle()) Handle()->GetPickResult()->PickWeight = weight;
}

void PickFeature::SetPosDirty(bool dirty) {
    // A figure with a parent can't be marked, and asking for it clears an older mark.
    posDirty_ = dirty && !(Handle() && Handle()->HasParent());
}

float PickFeature::Ground() const {
    const engine::Vector3 place = Handle()->GetInfo()->m_pos;
    return core::Ask<core::SceneProxy>().GetHeight(Handle()->GetWorldType(), place.x, place.z);
}

bool PickFeature::IsOnGround() const {
    constexpr float kOnGround = 0.001f;
    // With the ground at 5, a height of 5.0005 still counts as standing on it and 5.01 doesn't.
    return followsGround_ && std::abs(Handle()->GetInfo()->m_pos.y - Ground()) < kOnGround;
}

void PickFeature::SetPosXZ(float x, float z) {
    // Has to be asked before the move, because Ground() reads the height at the present place.
    // Afterwards the figure could seem to float merely because the ground there is lower.
    const bool stands = !Handle()->HasParent() && IsOnGround();
    Handle()->SetPosXZ(x, z);
    if (stands) Handle()->SetPosY(Ground());
}

void PickFeature::Update(float, float) {
    if (!posDirty_ || !followsGround_ || !IsInited()) return;
    // The mark is used up even if the figure is flat or has a parent; one that doesn't follow the
    // ground keeps its mark.
    posDirty_ = false;
    if (!Handle()->HasParent() && !Handle()->IsFlat()) Handle()->SetPosY(Ground());
}

void PickFeature::SetHandle(std::shared_ptr<MoveObjectWrapper> handle, std::shared_ptr<ModelResInfo> model) {
    ObjectFeature::SetHandle(std::move(handle), std::move(model));
    // The flag belongs to the handle, so a new one needs it again, and the base call has to store
    // that handle first.
    SetPickFlag(true);
}

void PickFeature::CopyTo(core::TrackedObject* target, bool copyFlag) const {
    ObjectFeature::CopyTo(target, copyFlag);
    auto* other = dynamic_cast<PickFeature*>(target);
    if (!other) return;
    other->posDirty_ = posDirty_;
    other->followsGround_ = followsGround_;
    // Weight and pickability go into the target's handle and are dropped if it has none.
    // PickResultObj isn't copied.
    other->SetPickWeight(PickWeight());
    other->SetPickable(IsPickable());
}

void OptionNotifyFeature::OnCreated() {
    if (isPending_ && Handle() && Handle()->GetOption()) Handle()->GetOption()->RequestAll();
}

}  // namespace object
