/*
 * Carries one thing that hangs on a figure from its description to an object in the scene. Make
 * picks the kind, Create asks the manager for the object once, Attach puts it on a node, and
 * TakeOff removes it from there so that Attach can be called again for another model. Setters
 * store their value and pass it on if the wrapper exists; Create and Attach apply what was stored
 * before. The object is given back to the manager when the item ends.
 */
#include "object/display/AttachItem.h"

#include <utility>

#include "core/service/Provided.h"
#include "engine/objects/Guard.h"
#include "engine/scene/Node.h"
#include "render/option/GameObjectOption.h"
#include "resource/questions/FeatureTable.h"

namespace object {

using engine::Vector3;

DisplayAttachInfo DisplayAttachInfo::Create(core::eBoneName part, int id, bool animated, std::uint32_t mask) {
    DisplayAttachInfo info;
    info.m_ePart = part;
    info.m_nResId = id;
    info.m_bAnimated = animated;
    info.m_uROVMask = mask;
    return info;
}

DisplayAttachInfo DisplayAttachInfo::CreateByName(core::eBoneName part, const std::string& name, bool animated,
                                                  std::uint32_t mask, int displayId) {
    // The table is asked for resources only. An animated info takes displayId, and the name is
    // just kept.
    const int id = animated ? displayId : core::Ask<resource::FeatureTable>().GetFeatureResId(name);
    DisplayAttachInfo info = Create(part, id, animated, mask);
    info.m_strName = name;
    return info;
}

DisplayAttachInfo DisplayAttachInfo::CreateSound(core::eBoneName part, int id, const std::string& name) {
    DisplayAttachInfo info = Create(part, id);
    info.m_strName = name;
    info.m_bSoundItem = true;
    info.m_eObjectType = core::ObjectType::eSoundObject;
    return info;
}

AttachItem::AttachItem(const DisplayAttachInfo& info, float scale, const AttachTransform& place)
    : scale_(scale), info_(info), place_(place) {}

// The manager may be gone before the last item is.
AttachItem::~AttachItem() {
    if (id_ != 0 && DisplayObjectManager::Instance) DisplayObjectManager::Instance->ReleaseFrameworkObject(id_);
}

// A sound goes to the sound maker even if it is marked as scaled. Without a maker it falls through
// to the other kinds.
std::shared_ptr<AttachItem> AttachItem::Make(const DisplayAttachInfo& info, float scale, const AttachTransform& place) {
    if (info.m_bSoundItem && s_makeSound) return s_makeSound(info, scale, place);
    if (info.m_bScaledItem) return std::make_shared<ScaledAttachItem>(info, scale, place);
    return std::make_shared<AttachItem>(info, scale, place);
}

std::shared_ptr<render::DisplayInfo> AttachItem::MakeInfo() {
    return info_.m_nResId == 0 ? nullptr : DisplayObjectManager::Instance->BuildModelInfo(info_.m_nResId, {});
}

void AttachItem::Create(core::CameraLayer layer, int treeId) {
    DisplayObjectManager* objects = DisplayObjectManager::Instance;
    // The mark is set even if nothing comes of it, so there is one attempt. The wrapper then stays
    // null, which IsDone counts as finished, and the owner doesn't wait.
    if (std::exchange(isAskedFor_, true) || !objects) return;
    const std::shared_ptr<render::DisplayInfo> wanted = MakeInfo();
    if (!wanted) return;
    wanted->m_pos = {};
    wanted->m_eCameraLayer = layer;
    wanted->m_bUseAnimEventTree = treeId != 0;
    wanted->m_nAnimEventTreeId = treeId;
    wanted->m_uROVMask = info_.m_uROVMask;
    wanted->m_nRenderParam = info_.m_nRenderValue;
    wanted->m_bActive = false;  // until it hangs at its place
    // eMaxObjectTypeNums means that no type was given, so the one from MakeInfo stays.
    if (info_.m_eObjectType != core::ObjectType::eMaxObjectTypeNums) wanted->m_eObjectType = info_.m_eObjectType;
    id_ = objects->CreateFrameworkObject({}, wanted);
    // An object of another kind leaves the wrapper null, but id_ is kept, so the destructor still
    // releases it.
    wrapper_ = std::dynamic_pointer_cast<MoveObjectWrapper>(objects->GetFrameworkObject(id_));
    if (!wrapper_) return;
    wrapper_->SetIsPart();
    wrapper_->SetUpdateScale(info_.m_fUpdateScale);
    wrapper_->SetShield(isShielded_);
    wrapper_->SetShow(isShown_);
    // White stands for the thing's own colours, so nothing is set for it.
    if (!(color_ == engine::kWhite)) SetColor(color_);
    ApplyVisible();
}

// Needs a wrapper that is ready: see IsReadyToAttach. It may run again after TakeOff and then
// restores offset, angles and scale from the fields.
void AttachItem::Attach(engine::Node& place, float parentScale, Vector3 ownerScale, core::WorldType world) {
    isAttached_ = true;
    if (info_.m_bScaleWithParent) parentScale_ = engine::kOne * parentScale;
    wrapper_->SetWorldType(world);
    wrapper_->SetPos(place_.position + offset_);
    wrapper_->SetEuler(place_.euler);
    // A scale set for the slot wins outright. Otherwise an owner's size of 2 and a scale of 0.9
    // give 1.8; without m_bScaleWithParent the size counts as 1.
    wrapper_->SetScale(slotScale_.value_or(parentScale_ * scale_));
    wrapper_->SetParent(&place);
    wrapper_->SetActive(true);
    // Comes after SetScale, because a scaled item replaces the scale with its own.
    ApplyOwnerScale(ownerScale);
    // isTold_ isn't reset by TakeOff, so hanging again after a change of model tells nobody.
    if (std::exchange(isTold_, true)) return;
    // Copies, so that the first callback can't alter what the second one gets. The node is tested
    // after the first has run.
    const DisplayAttachInfo info = info_;
    const engine::Handle<engine::Node> node = wrapper_->GetNode();
    const std::uint32_t id = id_;
    engine::Guard("what follows an attachment", [&] { info.m_onAttached(id); });
    if (node) engine::Guard("what follows an attachment", [&] { info.m_onLoaded(*node, info.m_userValue); });
}

// An item that doesn't hang may have no wrapper, so it is left alone.
void AttachItem::TakeOff() {
    if (!std::exchange(isAttached_, false)) return;
    wrapper_->SetActive(false);
    wrapper_->SetParent(nullptr);
}

// Works on each axis by itself. With an owner's scale of 2, an offset of 0.5, a parent scale of 1
// and a scale of 1 it gives 2.5 * 0.5 = 1.25; times the owner's 2 that is 2.5, the owner's scale
// plus the offset. An owner's scale of 0 gives 0 and avoids the division.
void ScaledAttachItem::ApplyOwnerScale(Vector3 scale) {
    if (!Wrapper()) return;
    auto stretch = [&](float owner, float parent) {
        return owner == 0 ? 0 : (owner + Info().m_fScaleOffset) * (parent / owner) * scale_;
    };
    Wrapper()->SetScale(
        {stretch(scale.x, parentScale_.x), stretch(scale.y, parentScale_.y), stretch(scale.z, parentScale_.z)});
}

// ---- How it looks ----

void AttachItem::ApplyVisible() {
    // The two flags are kept apart, so a thing hidden by itself stays hidden when its owner
    // appears again.
    if (wrapper_) wrapper_->SetVisible(isVisible_ && isOwnerVisible_);
}
void AttachItem::SetAttachVisible(bool visible) {
    isVisible_ = visible;
    ApplyVisible();
}
void AttachItem::SetOwnerVisible(bool visible) {
    isOwnerVisible_ = visible;
    ApplyVisible();
}
void AttachItem::SetShow(bool show) {
    isShown_ = show;
    if (wrapper_) wrapper_->SetShow(show);
}
void AttachItem::SetShield(bool shield) {
    isShielded_ = shield;
    if (wrapper_) wrapper_->SetShield(shield);
}
void AttachItem::SetColor(engine::Color color) {
    color_ = color;
    if (wrapper_) wrapper_->SetVecColor(color.r, color.g, color.b);
}

// Counts from the fixed place, not from the last offset: setting 0.2 twice on a height of 1 gives
// 1.2 both times.
void AttachItem::SetLocalOffset(Vector3 offset) {
    offset_ = offset;
    if (wrapper_) wrapper_->SetPos(place_.position + offset);
}
// From now on this replaces the product of owner's size and own scale, in later calls of Attach
// too.
void AttachItem::SetLocalScale(Vector3 scale) {
    slotScale_ = scale;
    if (wrapper_) wrapper_->SetScale(scale);
}
// Overwrites the angles that came with the place, unlike the offset, which is kept beside the
// position.
void AttachItem::SetLocalEulerAngles(Vector3 angles) {
    place_.euler = angles;
    if (wrapper_) wrapper_->SetEuler(angles);
}

}  // namespace object
