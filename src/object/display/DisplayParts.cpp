// Clothes, and what hangs on a figure.
#include <algorithm>

#include "core/config/GameConfig.h"
#include "core/log/FrameworkLog.h"
#include "core/service/Provided.h"
#include "object/display/AttachFeature.h"
#include "object/display/ForEach.h"
#include "resource/questions/FeatureTable.h"

namespace object {

using core::FrameworkLog;

// ---- Clothes ----

EquipChangedCallback DisplayObject::EquipCallback(bool callsBack) {
    // Bound to this figure and to the virtual OnEquipLoaded, so a kind that overrides it hears of
    // the piece. Without callsBack the callback is empty.
    return callsBack ? EquipChangedCallback(this, &DisplayObject::OnEquipLoaded) : EquipChangedCallback();
}

int DisplayObject::ChangeEquipment(const std::string& equipment, int part, bool callsBack) {
    // Ensure makes the clothes feature on first use, so a figure without one can still be dressed.
    // The calls below that take off or recolour use Get instead, and do nothing where there is no
    // feature.
    auto* equip = Ensure<EquipSlot>();
    return equip ? equip->ChangeEquipment(equipment, part, EquipCallback(callsBack)) : 0;
}
int DisplayObject::SetEquip(int resourceId, int part, bool callsBack) {
    auto* equip = Ensure<EquipSlot>();
    return equip ? equip->ChangeEquipmentById(resourceId, part, EquipCallback(callsBack)) : 0;
}
void DisplayObject::RemoveEquipment(Part part) {
    if (auto* equip = Get<EquipSlot>()) equip->RemoveEquipment(part);
}
void DisplayObject::RefreshEquipment() {
    if (auto* equip = Get<EquipSlot>()) equip->RefreshAllParts();
}
void DisplayObject::SetPartMaterial(Part part, engine::Handle<engine::Material> material) {
    if (auto* equip = Get<EquipSlot>()) equip->SetPartMaterial(part, material);
}
void DisplayObject::SetPartEffectColor(Part part, int mode, const std::array<engine::Color, 3>& colors) {
    if (auto* equip = Get<EquipSlot>()) equip->SetPartEffectColor(part, mode, colors);
}
bool DisplayObject::IsSeparateParts() const {
    const auto* equip = Get<EquipSlot>();
    // A figure without the clothes feature counts as having separate parts.
    return !equip || equip->IsSeparateParts();
}

// ---- Things ----

AttachFeature* DisplayObject::GetAttachFeature() const {
    return static_cast<AttachFeature*>(GetFeature(FeatureType::eFT_Attach));
}

int DisplayObject::GetFeatureResId(const std::string& resource) {
    return core::Ask<resource::FeatureTable>().GetFeatureResId(resource);
}

bool DisplayObject::AttachByInfo(const DisplayAttachInfo& info) {
    // Once the figure is marked for its end nothing new may hang on it. Taking things off has no
    // such check and still works then.
    AttachFeature* attached = willDestroy_ ? nullptr : GetAttachFeature();
    return attached && attached->AttachByInfo(info);
}
bool DisplayObject::DetachObject(Part part, const std::string& resource, bool wholeObject) {
    // With wholeObject the name isn't looked up and 0 is passed, so a name missing from the table
    // logs no error here.
    return DetachObject(part, wholeObject ? 0 : GetFeatureResId(resource), wholeObject);
}
bool DisplayObject::DetachObject(Part part, int resourceId, bool wholeObject) {
    AttachFeature* attached = GetAttachFeature();
    return attached && attached->DetachObject(part, resourceId, wholeObject);
}
void DisplayObject::DetachSlot(Part part) {
    if (AttachFeature* attached = GetAttachFeature()) attached->DetachSlot(part);
}
void DisplayObject::SetAttachVisible(Part part, const std::string& resource, bool visible) {
    SetAttachVisible(part, GetFeatureResId(resource), visible);
}
void DisplayObject::SetAttachVisible(Part part, int resourceId, bool visible) {
    if (AttachFeature* attached = GetAttachFeature()) attached->SetAttachVisible(part, resourceId, visible);
}
void DisplayObject::SetAttachVisibleAt(Part part, int index, bool visible) {
    if (AttachFeature* attached = GetAttachFeature()) attached->SetAttachVisibleAt(part, index, visible);
}
void DisplayObject::SetPartSyncFlag(Part part, bool follow, int index) {
    if (AttachFeature* attached = GetAttachFeature()) attached->SetPartSyncFlag(part, follow, index);
}

void DisplayObject::SetAttachObjectColor(Part part, const std::string& resource, float red, float green, float blue) {
    const AttachFeature* attached = GetAttachFeature();
    // The name is looked up only where there is an attach feature. An unknown name gives 0 and
    // ends the call, so no item is coloured by a chance match with id 0.
    const int id = attached ? GetFeatureResId(resource) : 0;
    if (id == 0) return;
    for (const auto& item : attached->GetAttachedList(part))
        if (item->ResId() == id) item->SetColor({red, green, blue, 1});
}
void DisplayObject::ResetAttachObjectColor(Part part, const std::string& resource) {
    // White stands for no tint: 1, 1, 1, with the alpha of 1 that SetAttachObjectColor adds.
    SetAttachObjectColor(part, resource, 1, 1, 1);
}

// An item takes over this figure's animation only if both are animated and the item was attached
// with m_bFollowOwner. A kind that overrides this has to call it, or its items lose that.
void DisplayObject::OnItemAttached(AttachItem& item) {
    const auto own = Animated();
    AnimObjectWrapper* animated = item.AnimWrapper();
    if (own && animated && item.Info().m_bFollowOwner) animated->SyncWith(*own);
}

void DisplayObject::OnChildObjectAttached(DisplayObject&) {}

// ---- Other figures ----

void DisplayObject::AddRefObject(const std::shared_ptr<DisplayObject>& other, Part part, bool flag) {
    // The list holds weak references, so it doesn't keep the others alive. Dead entries are
    // cleared out on each call, even when nothing is added afterwards.
    std::erase_if(refObjects_, [](const auto& ref) { return ref.expired(); });
    if (!other || other->willDestroy_ || willDestroy_) return;
    // A figure that is already in the list is left as it is: a second call with another part
    // doesn't move it there.
    if (std::ranges::any_of(refObjects_, [&](const auto& ref) { return ref.lock() == other; })) return;
    refObjects_.push_back(other);
    // The result isn't used: the other one stays a reference object even if it couldn't be hung on
    // the part.
    if (part != Part::eMax_Bone) other->OnAttachTo(*this, part, flag);
}

void DisplayObject::RemoveRefObject(const std::shared_ptr<DisplayObject>& other) {
    // For a null other this matches the expired entries, as they lock to null too. The check of
    // other below then keeps it from being used.
    const auto removed = std::erase_if(refObjects_, [&](const auto& ref) { return ref.lock() == other; });
    if (removed && other && other->isAttached_) other->OnDetachFrom(handle_);
}

// Runs on the one that is hung up, not on the parent. If its attach feature is missing or refuses,
// it returns false before any state here has changed.
bool DisplayObject::OnAttachTo(DisplayObject& parent, Part part, bool flag) {
    AttachFeature* attached = GetAttachFeature();
    if (!attached || !attached->AttachDisplayObject(parent, part, flag)) return false;
    isAttached_ = true;
    CheckShield();
    if (auto* pick = Get<PickFeature>()) pick->SetPosDirty(false);
    return true;
}

// Undoes OnAttachTo. What was hidden only because of its mount comes back: such a figure has
// m_bShow false but wasShown_ true, so it is shown again. One that was hidden by itself has
// wasShown_ false and stays hidden. The same goes for wasVisible_.
bool DisplayObject::OnDetachFrom(std::uint32_t parentHandle) {
    AttachFeature* attached = GetAttachFeature();
    if (!attached || !attached->DetachFromParent(parentHandle)) return false;
    isAttached_ = false;
    ShowAlone();
    if (wasShown_) SetShow(true);
    if (wasVisible_) SetVisible(true);
    CheckShield();
    return true;
}

void DisplayObject::DetachAllPartObjects() {
    // Goes through each child's own OnDetachFrom, so that each one clears its attached state and
    // gets back its own visibility.
    ForEachChild([this](DisplayObject& child) { child.OnDetachFrom(handle_); });
}

// ---- What it needs ----

std::vector<int> DisplayObject::GetNeededResID() const {
    // Empty without a model. Ids aren't made unique: two children with the same model give its id
    // twice.
    std::vector<int> ids;
    if (!model_) return ids;
    ids.push_back(model_->modelResId);
    // Of the figures that hang on it only the model is listed, not their clothes or their own
    // items. A child without a row in the display table is skipped with a warning, and so is each
    // child if the table itself is missing.
    if (const AttachFeature* attached = GetAttachFeature()) {
        const auto table = TableOf<DisplayConfigTable>();
        for (const auto& [part, child] : attached->Children()) {
            const auto row = table ? table->GetInfo(child.displayId) : nullptr;
            if (row)
                ids.push_back(row->modelResId);
            else
                FrameworkLog::Warning("DisplayObjectTsk.GetNeededResID 角色挂接kq形象信息没找到 displayID = " +
                                      std::to_string(child.displayId));
        }
        for (const auto& item : attached->GetAttachedList(Part::eMax_Bone)) ids.push_back(item->ResId());
    }
    if (const auto* equip = Get<EquipSlot>())
        for (int id : equip->GetEquippedResIds()) ids.push_back(id);
    // The clips are found by the model's resource id, so figures with different display ids but
    // the same model get the same ones.
    std::ranges::copy(ObjectAnimResTable::GetPreloadedClips(model_->modelResId), std::back_inserter(ids));
    return ids;
}

void DisplayObject::CollectPartResIds(std::vector<int>* base, std::map<Part, std::vector<int>>* attached,
                                      std::map<Part, int>* whole) const {
    // Each output may be null if the caller doesn't need it. They are cleared before the model is
    // checked, so without a model the caller gets empty results and not old ones. Nothing is ever
    // put into whole.
    if (base) base->clear();
    if (attached) attached->clear();
    if (whole) whole->clear();
    if (!model_) return;
    // Always five entries in this fixed order. Zeros are kept, so the index still tells which
    // piece it is.
    if (base)
        *base = {model_->bodyPartId, model_->helmetPartId, model_->handPartId, model_->legPartId, model_->shoesPartId};
    // Here zeros are dropped: ids of 0 and 7 give a list with just 7. A place whose ids are all 0
    // still gets an entry, with an empty list.
    if (attached)
        for (const auto& [part, ids] : model_->attachIds)
            std::ranges::copy_if(ids, std::back_inserter((*attached)[part]), [](int id) { return id != 0; });
}

}  // namespace object
