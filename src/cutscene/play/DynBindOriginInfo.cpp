/*
 * Remembers how a display object looks and stands when a cut-scene borrows it, and puts that back
 * when the record dies. The constructor reads everything and then moves the object to another
 * world; the destructor restores outfit, physics, world and visibility, and after them the node
 * and the animation. The outfit is compared with what the role's equip keys can have done, which
 * is noted at the start. The reference is weak, so the object may go first, and then nothing is
 * restored.
 */
#include "cutscene/play/DynBindOriginInfo.h"

#include <algorithm>

#include "core/config/GameConfig.h"
#include "cutscene/data/CutSceneItemData.h"
#include "engine/scene/Node.h"
#include "object/display/AttachFeature.h"
#include "object/outfit/EquipManagerFeature.h"

namespace cutscene {

using core::ModelPartUtil::GetModPartBegin;
using core::ModelPartUtil::GetModPartEnd;
using object::DisplayObject;

// The initialisers run in the order of declaration, and isInAir_ reads hasPhysics_, so hasPhysics_
// must be declared first.
DynBindOriginInfo::DynBindOriginInfo(const std::shared_ptr<DisplayObject>& display, const ObjectCutSceneData& role,
                                     core::WorldType world)
    : display_(display),
      world_(display->worldType()),
      layer_(display->GetInfo()->m_eCameraLayer),
      isVisible_(display->WantsVisible()),
      hasPhysics_(display->Get<object::PickFeature>() != nullptr),
      isInAir_(hasPhysics_ && display->Get<object::PickFeature>()->HasOwnHeight()),
      eventTree_(display->GetAnimEventParam()),
      animation_(display->GetCurAnimId()),
      things_(ThingsOf(*display)),
      changes_(ChangesOf(role)) {
    if (const auto* clothes = dynamic_cast<const object::EquipManagerFeature*>(display->Get<object::EquipSlot>()))
        for (int part = GetModPartBegin(); part < GetModPartEnd(); ++part)
            clothes_[Part{part}] = clothes->GetEquippedResId(Part{part});
    const engine::Node* node = display->GetRootNode() ? display->GetRootNode()->GetNode() : nullptr;
    if (node) rotation_ = node->GetTransform().LocalRotation();
    // Last, so that all above was read from the object as the game left it.
    display->SetWorldType(world);
}

DynBindOriginInfo::~DynBindOriginInfo() {
    const auto display = display_.lock();
    if (!display || display->bWillDestroy()) return;
    DressAgain(*display);
    display->SetPhysicsEnabled(hasPhysics_);
    if (auto* physics = display->Get<object::PickFeature>(); physics && isInAir_) physics->SetPosDirty(false);
    display->SetWorldType(world_);
    display->SetVisible(isVisible_);
    if (const auto mount = display->GetMount(); mount && isVisible_) display->ShowWith(*mount);
    const auto& root = display->GetRootNode();
    if (!root) return;
    root->SetCameraLayer(layer_);
    // The cut-scene has moved its node alone.
    engine::Vector3 position;
    // The root still holds the game's values, so each is set to itself to reach the node again. No
    // position is recorded, and a move the game made meanwhile isn't undone.
    root->GetPosValue(position);
    root->SetPos(position);
    const engine::Node* node = root->GetNode();
    if (node && core::GameConfig::Is2DGame())  // flat figures have directions without turning it
        node->GetTransform().SetLocalRotation(rotation_);
    else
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

DynBindOriginInfo::Things DynBindOriginInfo::ChangesOf(const ObjectCutSceneData& role) {
    // Pairs of part and id, with 0 for a removal: a ChangePart without a name becomes (part, 0).
    // Keys count whether or not they were reached.
    Things changes;
    if (!role.ContainKey(CutSceneKeyType::eEquip)) return changes;
    for (const CutSceneKeyBase* key = role.GetHeadKey(CutSceneKeyType::eEquip); key; key = key->Next)
        for (const CutSceneEquipKeyData& action : static_cast<const CutSceneEquipKey*>(key)->EquipActions) {
            const bool takesOff = action.Type == EquipKeyAction::eDetachRes ||
                                  action.Type == EquipKeyAction::eDetachDisplay ||
                                  (action.Type == EquipKeyAction::eChangePart && action.Name.empty());
            changes.emplace_back(action.PartType, takesOff ? 0 : action.ID);
        }
    return changes;
}

// Undoes a difference only where an equip key can explain it. If 3 was worn and a key put on 8, 3
// comes back; if 9 is worn now and no key names it, 9 stays.
void DynBindOriginInfo::DressAgain(DisplayObject& display) const {
    const auto has = [](const Things& things, Part part, int id) {
        return std::ranges::find(things, std::pair(part, id)) != things.end();
    };
    const Things now = ThingsOf(display);
    for (const auto& [part, id] : now)
        if (!has(things_, part, id) && has(changes_, part, id)) display.DetachObject(part, id);
    // A thing comes back only where some key removes from its part, so what the game took off
    // elsewhere stays off.
    for (const auto& thing : things_)
        if (!has(now, thing.first, thing.second) && has(changes_, thing.first, 0))
            display.AttachByInfo(object::DisplayAttachInfo::Create(thing.first, thing.second));
    const auto* clothes = dynamic_cast<const object::EquipManagerFeature*>(display.Get<object::EquipSlot>());
    for (const auto& [part, id] : clothes_) {
        // Without a clothes manager worn equals id, so nothing is changed.
        const int worn = clothes ? clothes->GetEquippedResId(part) : id;
        if (worn == id || !has(changes_, part, worn)) continue;
        if (id == 0)
            display.RemoveEquipment(part);
        else
            display.SetEquip(id, static_cast<int>(part), false);
    }
}

}  // namespace cutscene
