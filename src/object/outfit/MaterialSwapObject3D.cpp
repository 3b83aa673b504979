/*
 * Puts the material of a suit on a part of a figure and makes new pieces flash. `suits_` holds the
 * wanted suit for each part, with a flag that tells whether the present model has it already. Wear
 * starts the load, OnSuitEnded applies whatever is ready, and OnModel clears the flags so that a
 * new model is dressed again. The flash methods react to equipment, items and children, and pass
 * their nodes to EquipFlashFeature.
 */
#include "object/outfit/MaterialSwapObject3D.h"

#include <utility>

#include "core/config/GameConfig.h"
#include "core/log/FrameworkLog.h"
#include "engine/log/Log.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Node.h"
#include "object/display/AttachFeature.h"
#include "object/outfit/EquipFlashFeature.h"
#include "object/outfit/EquipManagerFeature.h"
#include "object/outfit/EquipResCache.h"
#include "render/option/GameObjectOption.h"
#include "render/scenery/PlayerEffectControl.h"

namespace object {

using core::FrameworkLog;

ENGINE_DEFINE(MaterialSwapObject3D, DisplayObject, "Tessark.ObjectSystem.Object3D.MaterialSwapObject3D") {}

namespace {

/// What lends its look for a part. Null where the suit has none.
engine::Renderer* FindLook(engine::Node& suit, core::eBoneName part) {
    // ePart_end asks for the suit as a whole, which is clear only when it has exactly one
    // renderer.
    if (part == core::eBoneName::ePart_end) {
        const std::vector<engine::Renderer*> all = suit.GetComponentsInChildren<engine::Renderer>(true);
        if (all.size() == 1) return all[0];
        FrameworkLog::Warning("renderer not exist or more than one renderer : " + suit.name);
        return nullptr;
    }
    SceneObjectUtil::PartNodes parts;
    SceneObjectUtil::CollectSuitParts(suit, parts);
    const auto place = static_cast<std::size_t>(part);
    // A suit with its own node for the part is settled here, even if that node has no renderer and
    // the result is null.
    if (engine::Node* own = place < parts.size() ? parts[place].Get() : nullptr)
        return own->GetComponent<engine::Renderer>();
    // Only direct children are checked for the name, but the renderer is then searched from the
    // suit's root.
    for (const engine::Transform* child : suit.GetTransform().Children())
        if (child->Name().find("v_weapon") != std::string::npos)
            return suit.GetComponentInChildren<engine::Renderer>(true);
    return nullptr;
}

}  // namespace

MaterialSwapObject3D::MaterialSwapObject3D(Birth birth) : DisplayObject(std::move(birth)) {
    AddOnCreated({this, &MaterialSwapObject3D::OnModel});
}

void MaterialSwapObject3D::Destroy() {
    // With no suits left, a late OnSuitEnded has nothing to apply.
    suits_.clear();
    DisplayObject::Destroy();
}

// ---- Borrowed looks ----

void MaterialSwapObject3D::ChangeDisplayMaterial(const std::string& suit, Part part) {
    const int id = GetFeatureResId(suit);
    if (id == 0) return engine::Log::Error("Can not find suit resource: " + suit);
    const auto known = suits_.find(part);
    // The same suit on another part is no duplicate, as the comparison is made for each part
    // alone.
    if (known != suits_.end() && known->second.resource.Get() && known->second.resource->ResID() == id)
        return FrameworkLog::Warning("change material duplicate, resID=" + std::to_string(id) +
                                     ", bone=" + std::to_string(static_cast<int>(part)));
    Wear(id, part);
}

void MaterialSwapObject3D::Wear(int resourceId, Part part) {
    if (bWillDestroy()) return;
    // Cleared before the load starts: if it ended at once, OnSuitEnded would otherwise skip a part
    // whose earlier suit was applied.
    suits_[part].isApplied = false;
    suits_[part].resource.Load({.id = resourceId, .priority = GetInfo()->m_nLoadQueue},
                               {this, &MaterialSwapObject3D::OnSuitEnded});
}

// The callback doesn't say which suit ended, so all are checked. Those that came before the model
// was ready wait here until OnModel calls again.
void MaterialSwapObject3D::OnSuitEnded() {
    for (auto& [part, suit] : suits_) {
        if (suit.isApplied || !IsInited() || !suit.resource.IsThere()) continue;
        // Set before the attempt, so a suit without a usable look isn't tried again until the next
        // model or the next Wear.
        suit.isApplied = true;
        ApplySuitMaterial(part, *suit.resource.Get());
    }
}

void MaterialSwapObject3D::OnModel(DisplayObject&, int, const engine::Value&) {
    for (auto& [part, suit] : suits_) suit.isApplied = false;
    OnSuitEnded();
}

void MaterialSwapObject3D::ApplySuitMaterial(Part part, resource::ResourceItem& suit) {
    engine::Node* copy = EquipResCache::Shared().Obtain(suit);
    if (!copy) return engine::Log::Error("原形象换材质时加载了非模型资源: " + suit.GetOrgName());
    const engine::Renderer* look = FindLook(*copy, part);
    if (!look) return;
    MarkModelModified();

    engine::Node& model = *GetRootNode()->GetNode();
    SceneObjectUtil::PartNodes own;
    SceneObjectUtil::CollectSuitParts(model, own);
    const auto place = static_cast<std::size_t>(part);
    engine::Node* piece = place < own.size() ? own[place].Get() : nullptr;
    // EquipSlot takes the material only when the model has a piece for this part. Without that
    // piece the render option gets it, even if the figure has an EquipSlot.
    auto* clothes = piece ? Get<EquipSlot>() : nullptr;
    if (clothes) clothes->SetPartMaterial(part, look->SharedMaterial());
    // The lambda refers to locals of this method, so ChangeParts must run it before it returns.
    ChangeParts([&] {
        if (!clothes) GetRootNode()->GetOption()->ReplaceMaterial(piece ? piece->name : "", look->SharedMaterial());
        if (const auto* effect = look->GetNode().GetComponent<render::PlayerEffectControl>())
            effect->CloneTo((piece ? *piece : model).GetOrAddComponent<render::PlayerEffectControl>());
    });
}

void MaterialSwapObject3D::CopyDisplayStateTo(DisplayObject& target) {
    if (Get<EquipSlot>()) target.Ensure<EquipSlot>();
    DisplayObject::CopyDisplayStateTo(target);
    auto* other = dynamic_cast<MaterialSwapObject3D*>(&target);
    if (!other) return;
    // Wear is called directly because the id is known, which skips the table lookup. The target
    // loads for itself and applies the suit once its own model is ready.
    for (const auto& [part, suit] : suits_)
        if (suit.resource.Get()) other->Wear(suit.resource->ResID(), part);
}

// ---- Flashes ----

void MaterialSwapObject3D::FlashObject(engine::Node& object, int part) {
    if (auto* flash = Ensure<EquipFlashFeature>()) flash->StartFlash(object, 1, part);
}

void MaterialSwapObject3D::StopFlash(engine::Node* object) {
    // Get instead of Ensure: stopping must not create the feature.
    auto* flash = Get<EquipFlashFeature>();
    if (flash && object) flash->StopFlash(*object);
}

void MaterialSwapObject3D::FlashPart(Part part) {
    auto* clothes = dynamic_cast<EquipManagerFeature*>(GetFeature(FeatureType::eFT_EquitManager));
    if (!clothes) return;
    // A merged object holds several parts, so the flash needs an index counted from the first mod
    // part: if that is 3, part 5 becomes 2. A separate piece flashes with the default of -1.
    if (engine::Node* merged = clothes->GetMergedObject())
        FlashObject(*merged, static_cast<int>(part) - core::ModelPartUtil::GetFirstModPart());
    else if (engine::Node* shown = clothes->GetShownObject(part))
        FlashObject(*shown);
}

void MaterialSwapObject3D::OnEquipLoaded(engine::Node&, int part) {
    FlashPart(static_cast<Part>(part));
}

void MaterialSwapObject3D::OnItemAttached(AttachItem& item) {
    engine::Node* thing = item.Wrapper() ? item.Wrapper()->GetNode() : nullptr;
    if (item.Info().m_bOwnerFlag && thing) FlashObject(*thing);
    DisplayObject::OnItemAttached(item);
}
void MaterialSwapObject3D::OnItemDetached(AttachItem& item) {
    StopFlash(item.Wrapper() ? item.Wrapper()->GetNode() : nullptr);
}

void MaterialSwapObject3D::OnChildObjectAttached(DisplayObject& child) {
    // The callback names only the child, so its entry is found by comparing objects. It flashes
    // only when the entry has both isOwn and flag.
    for (const auto& [part, entry] : GetAttachFeature()->Children())
        if (entry.isOwn && entry.flag && entry.object.lock().get() == &child)
            FlashObject(*child.GetRootNode()->GetNode());
}
void MaterialSwapObject3D::OnChildObjectDetached(DisplayObject& child) {
    StopFlash(child.GetRootNode() ? child.GetRootNode()->GetNode() : nullptr);
}

}  // namespace object
