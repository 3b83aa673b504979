#include "cutscene/play/DynBindOriginInfo.h"

#include <algorithm>

#include "object/display/AttachFeature.h"
#include "object/outfit/EquipManagerFeature.h"

namespace cutscene {

using core::ModelPartUtil::GetModPartBegin;
using core::ModelPartUtil::GetModPartEnd;
using object::DisplayObject;

DynBindOriginInfo::DynBindOriginInfo(const std::shared_ptr<DisplayObject>& display, core::WorldType world)
    : display_(display),
      world_(display->worldType()),
      layer_(display->GetInfo()->m_eCameraLayer),
      isVisible_(display->WantsVisible()),
      hasPhysics_(display->GetFeature(object::FeatureType::eFT_Physics) != nullptr),
      eventTree_(display->GetAnimEventParam()),
      animation_(display->GetCurAnimId()),
      things_(ThingsOf(*display)) {
    if (const auto* clothes = dynamic_cast<const object::EquipManagerFeature*>(display->Get<object::EquipSlot>()))
        for (int part = GetModPartBegin(); part < GetModPartEnd(); ++part)
            clothes_[Part{part}] = clothes->GetEquippedResId(Part{part});
    display->SetWorldType(world);
}

DynBindOriginInfo::~DynBindOriginInfo() {
    const auto display = display_.lock();
    if (!display || display->bWillDestroy()) return;
    DressAgain(*display);
    display->SetPhysicsEnabled(hasPhysics_);
    display->SetWorldType(world_);
    display->SetVisible(isVisible_);
    const auto& root = display->GetRootNode();
    if (!root) return;
    root->SetCameraLayer(layer_);
    // The cut-scene has moved its node alone.
    engine::Vector3 position;
    root->GetPosValue(position);
    root->SetPos(position);
    root->SetEuler(root->GetEuler());
    root->SetScale(root->GetScale());
    if (eventTree_ > 0) {
        display->SetUseAnimationEventTree(true, eventTree_);
        display->FireEvent(0, {}, {}, 0);
    } else {
        constexpr float kFade = 0.2f;
        display->PlayAnim(animation_, kFade, true, 0);
    }
}

DynBindOriginInfo::Things DynBindOriginInfo::ThingsOf(const DisplayObject& display) {
    Things things;
    if (const object::AttachFeature* attached = display.GetAttachFeature())
        for (const auto& item : attached->GetAttachedList(Part::eMax_Bone))
            things.emplace_back(item->Part(), item->ResId());
    return things;
}

void DynBindOriginInfo::DressAgain(DisplayObject& display) const {
    const Things now = ThingsOf(display);
    for (const auto& thing : now)
        if (std::ranges::find(things_, thing) == things_.end()) display.DetachObject(thing.first, thing.second);
    for (const auto& thing : things_)
        if (std::ranges::find(now, thing) == now.end())
            display.AttachByInfo(object::DisplayAttachInfo::Create(thing.first, thing.second));
    const auto* clothes = dynamic_cast<const object::EquipManagerFeature*>(display.Get<object::EquipSlot>());
    for (const auto& [part, id] : clothes_) {
        if (!clothes || clothes->GetEquippedResId(part) == id) continue;
        if (id == 0)
            display.RemoveEquipment(part);
        else
            display.SetEquip(id, static_cast<int>(part), false);
    }
}

}  // namespace cutscene
