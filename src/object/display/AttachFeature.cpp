/*
 * Holds what hangs on one figure, things in items_ and whole figures in children_, and the
 * figure's own link to what it hangs on. Requests to attach enter a record and clear isComplete_;
 * Update then loads and hangs what is entered, over as many frames as loading takes, and sets
 * isComplete_ again once AreAllAttached agrees. The watcher uses the same test before the figure
 * is revealed. A link between two figures is kept on both sides, in the parent's children_ and in
 * the child's parentHandle_, parent_ and parentPart_, so both change together. A change of model
 * takes things off their places but keeps the records, from which Update hangs them anew.
 */
#include "object/display/AttachFeature.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "core/config/GameConfig.h"
#include "core/log/FrameworkLog.h"
#include "core/questions/SceneProxy.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "engine/scene/Node.h"
#include "render/option/GameObjectOption.h"

namespace object {

using core::FrameworkLog;
using core::GameConfig;

ENGINE_DEFINE(AttachFeature, ObjectFeature, "Tessark.ObjectSystem.CoreObject.Features.AttachFeature") {}

namespace {

/// False, with an error in the log, for a number that stands for no place.
bool IsPlace(core::eBoneName part, const DisplayObject& owner) {
    // eBody itself is a place, ePart_end is the first number past the last one.
    if (part >= core::eBoneName::eBody && part < core::eBoneName::ePart_end) return true;
    engine::Log::Error("Display " + owner.name() + " have not the bone--:" + std::to_string(static_cast<int>(part)));
    return false;
}

/// Until it gets another one.
bool IsWithoutModel(const DisplayObject& figure) {
    // True when there is no wrapper, when it has failed, or when it finished without a node. One
    // that is still loading gives false, so those who ask go on waiting for it.
    const std::shared_ptr<MoveObjectWrapper>& model = figure.GetRootNode();
    return !model || model->HasFailed() || (model->IsInited() && !model->GetNode());
}

}  // namespace

// ---- Its life ----

bool AttachFeature::Init() {
    AttachDefaults();
    Watcher()->AddCondition({this, &AttachFeature::AreAllAttached});
    Watcher()->SetCallback({this, &AttachFeature::ShowAttachments});
    return true;
}

// Remembers in defaults_ just what AttachByInfo accepted. A thing that somebody had hung there
// before is refused as a duplicate, and so isn't taken down with the model's own things later. An
// id of 0 is an empty entry.
void AttachFeature::AttachDefaults() {
    if (!Model()) return;
    for (const auto& [part, ids] : Model()->attachIds)
        for (int id : ids)
            if (id != 0 && AttachByInfo(DisplayAttachInfo::Create(part, id))) defaults_.emplace_back(part, id);
}

// The list is emptied before the first thing goes, so whatever OnItemDetached sets off can't
// disturb the loop.
void AttachFeature::DetachDefaults() {
    for (const auto& [part, id] : std::exchange(defaults_, {})) DetachObject(part, id, false);
}

// Clears the places of the model that goes. The model's own things are removed, other things and
// figures stay entered but unhung. If this figure hangs on another one, it steps down while the
// link stays, and SetHandle uses that link to ask for the seat again.
void AttachFeature::OnDisplayChanged(int) {
    DetachDefaults();
    if (parentHandle_ != 0) StepDown();
    // What is left waits for the places of the next model.
    for (const std::shared_ptr<AttachItem>& item : items_) item->TakeOff();
    // A figure that had not been hung yet has nothing to step down from and is passed over. For
    // the others the mark is cleared first, so that the next Update hangs them again.
    for (auto& [part, child] : children_) {
        const std::shared_ptr<DisplayObject> object = child.object.lock();
        if (!std::exchange(child.isAttached, false) || !object || !object->GetRootNode()) continue;
        object->GetAttachFeature()->StepDown();
        object->GetAttachFeature()->AwaitSeat(child);
    }
    isComplete_ = false;
}

// The base class takes the new model first, since AttachDefaults reads Model(). After that the
// figure's own entry at its parent is renewed.
void AttachFeature::SetHandle(std::shared_ptr<MoveObjectWrapper> handle, std::shared_ptr<ModelResInfo> model) {
    ObjectFeature::SetHandle(std::move(handle), std::move(model));
    AttachDefaults();
    isComplete_ = false;
    Watcher()->Reset();
    // What it hangs on has to hang it up anew.
    const std::shared_ptr<DisplayObject> parent = parent_.lock();
    AttachFeature* places = parent ? parent->GetAttachFeature() : nullptr;
    const auto own = places ? places->children_.find(parentPart_) : children_.end();
    if (!places || own == places->children_.end()) return;
    own->second.displayId = displayObject()->GetDisplayId();
    // Both flags are needed: the child's makes it a candidate for HangChild, the parent's keeps
    // its Update from returning early.
    own->second.isAttached = places->isComplete_ = false;
    AwaitSeat(own->second);
}

// Hides the figure in the meantime. With awaitsSeat_ set, Update may show it on its own if the
// parent turns out to have no model; a figure made by its owner stays hidden in that case.
void AttachFeature::AwaitSeat(const Child& seat) {
    awaitsSeat_ = !seat.isOwn;  // a part is nothing without the whole
    Handle()->SetActive(false);
    displayObject()->ShowAlone();
}

// Takes everything down in order: off the parent, then the figures that hang here, then the
// things. LetGo removes its entry from the map, which is what ends the loop.
void AttachFeature::Deactivate() {
    if (parentHandle_ != 0) DetachFromParent(parentHandle_);
    while (!children_.empty()) LetGo(children_.begin()->first);
    // The callbacks find items_ empty already, while the local copy keeps the things alive until
    // the last callback has run.
    const Items items = std::exchange(items_, {});
    for (const std::shared_ptr<AttachItem>& item : items) displayObject()->OnItemDetached(*item);
    defaults_.clear();
}

// Without a display object there is nothing left to take down.
void AttachFeature::Destroy() {
    if (!displayObject()) return;
    Deactivate();
    ObjectFeature::Destroy();
}

// Works in three steps: a figure without a seat may appear on its own, then things are loaded and
// hung, then figures are hung. The last two are skipped while nothing is on its way or the
// figure's own model isn't ready.
void AttachFeature::Update(float, float) {
    const std::shared_ptr<DisplayObject> parent = awaitsSeat_ ? parent_.lock() : nullptr;
    if (parent && IsWithoutModel(*parent)) {  // else nobody would see it
        // Cleared so that this happens once. The link to the parent stays, so the parent can still
        // hang the figure when it gets a model.
        awaitsSeat_ = false;
        Handle()->SetActive(true);
        displayObject()->TakeWayFrom(*parent->GetWalker());
    }
    if (isComplete_ || !IsInited()) return;
    const auto keep = displayObject()->shared_from_this();  // callbacks may end it
    // The loop runs over a copy, because callbacks may add or remove things and that would
    // invalidate iterators into items_.
    const Items items = items_;
    for (const std::shared_ptr<AttachItem>& item : items) {
        if (!displayObject()) return;
        if (std::ranges::find(items_, item) == items_.end()) continue;  // taken off by the callback of another
        // Create does its work on the first call only, so calling it in each frame is harmless.
        // With one thing loaded and one still loading, the first is hung now and the second in a
        // later frame.
        item->Create(Handle()->GetInfo()->m_eCameraLayer, TreeFor(item->Part()));
        if (item->IsReadyToAttach()) HangItem(*item);
    }
    if (!displayObject()) return;
    // Here too a copy gives the order, and each place is looked up again in the real map, since a
    // callback may have emptied it or hung the figure.
    const std::map<Part, Child> children = children_;
    for (const auto& [part, known] : children) {
        const auto child = children_.find(part);
        if (child == children_.end() || child->second.isAttached) continue;
        const std::shared_ptr<DisplayObject> object = child->second.object.lock();
        // Dropping the entry frees the place, which AttachByInfo and AttachDisplayObject would
        // otherwise refuse as taken.
        if (!object || object->bWillDestroy())
            children_.erase(child);
        else if (object->IsInited())
            HangChild(part, child->second);
    }
    // Tested afresh and not just set to true: a callback may have added something that hasn't been
    // asked for yet.
    isComplete_ = AreAllAttached();
}

// ---- Showing the figure ----

bool AttachFeature::AreAllAttached() {
    // What can't be had counts as done: a thing that failed to load, a figure that has ended or
    // has no model. One missing resource thus doesn't keep the whole figure hidden. With nothing
    // entered at all the answer is true as soon as the model is ready.
    if (!IsInited()) return false;
    return std::ranges::all_of(items_, [](const auto& item) { return item->IsDone(); }) &&
           std::ranges::all_of(children_, [](const auto& entry) {
               const std::shared_ptr<DisplayObject> object = entry.second.object.lock();
               return entry.second.isAttached || !object || IsWithoutModel(*object);
           });
}

void AttachFeature::ShowAttachments(bool) {
    if (displayObject()) displayObject()->Reveal();
}

bool AttachFeature::IsItemShown(Part part, int index) const {
    return Handle() && Handle()->IsVisible() && Model() && Model()->IsShown(part, index);
}

// The model counts the things of one place, not of the whole list. If items_ holds a thing at the
// hand, one at the head and another at the hand, the last has number 1, not 2. Without a model the
// thing is shown, whereas IsItemShown says false.
bool AttachFeature::ShowsItem(const AttachItem& item) const {
    const Items beside = GetAttachedList(item.Part());
    const auto place = std::ranges::find(beside, &item, &std::shared_ptr<AttachItem>::get);
    return !Model() || Model()->IsShown(item.Part(), static_cast<int>(place - beside.begin()));
}

// ---- Things ----

template <class F>
void AttachFeature::ForEachAt(Part part, F&& visit) const {
    for (const std::shared_ptr<AttachItem>& item : GetAttachedList(part)) visit(*item);
}

// Returns a copy that shares ownership. Callers depend on that when they erase from items_ or run
// callbacks while walking through the result.
AttachFeature::Items AttachFeature::GetAttachedList(Part part) const {
    if (part == Part::eMax_Bone) return items_;
    Items found;
    std::ranges::copy_if(items_, std::back_inserter(found), [part](const auto& item) { return item->Part() == part; });
    return found;
}

// An animated info becomes a figure through MakeChild, any other one a thing. A thing is merely
// entered here; Update loads and hangs it.
bool AttachFeature::AttachByInfo(const DisplayAttachInfo& info) {
    if (!IsPlace(info.m_ePart, *displayObject())) return false;
    if (info.m_bAnimated) {
        if (children_.contains(info.m_ePart)) {
            if (GameConfig::UseDevelop()) engine::Log::Error("不能把在同一个骨骼位置挂kq接多个带有动画的对象");
            return false;
        }
        MakeChild(info);
        // MakeChild reports nothing, but it enters the figure only if it could be made, so the map
        // tells whether it worked.
        return children_.contains(info.m_ePart);
    }
    // A sound may come without a resource, since its name tells it apart.
    if (info.m_nResId == 0 && !info.m_bSoundItem) return false;
    if (FindItem(info)) return false;
    float scale = info.m_fScale;
    AttachTransform place;
    if (const ModelResInfo* model = Model().get()) {
        // A scale of 0.5 on a model with height 1.8 gives 0.9.
        if (info.m_bScaleByModel) scale *= model->height;
        if (const auto own = model->attachTransforms.find(info.m_ePart); own != model->attachTransforms.end())
            place = own->second;
    }
    // An offset replaces the position from the model and isn't added to it: with (0, 1, 0) from
    // the model and an offset of (0, 0.1, 0) the thing sits at (0, 0.1, 0). The model's angles
    // stay. A zero offset means that none was given.
    if (!(info.m_offset == engine::Vector3())) place.position = info.m_offset;
    items_.push_back(AttachItem::Make(info, scale, place));
    AttachItem& item = *items_.back();
    // The thing has no wrapper yet, so these calls store the owner's present state, and
    // AttachItem::Create applies it.
    item.SetShield(displayObject()->bShield());
    item.SetOwnerVisible(Handle() && Handle()->IsVisible() && !Handle()->IsMasked());
    item.SetShow(displayObject()->IsShow());
    isComplete_ = false;
    return true;
}

// The resource has to match for sounds too, the name comes on top of it. An info whose part was
// left at eMax_Bone is looked for at all places.
std::shared_ptr<AttachItem> AttachFeature::FindItem(const DisplayAttachInfo& info) const {
    const Items items = GetAttachedList(info.m_ePart);
    const auto found = std::ranges::find_if(items, [&](const std::shared_ptr<AttachItem>& item) {
        return item->ResId() == info.m_nResId && (!info.m_bSoundItem || item->Info().m_strName == info.m_strName);
    });
    return found == items.end() ? nullptr : *found;
}

/// The tree of events for what follows the owner's animations.
int AttachFeature::TreeFor(Part part) const {
    // 0 means that the thing doesn't follow: the owner isn't animated, has no model, or the model
    // doesn't sync this place. Number 0 is asked for whichever thing at the place is meant.
    const auto owner = std::dynamic_pointer_cast<AnimObjectWrapper>(Handle());
    return owner && Model() && Model()->IsSynced(part, 0) ? owner->GetAnimEventTreeId() : 0;
}

// The model's own bone comes first; failing that, a node for the part is found or made under the
// figure's node, which therefore has to exist.
engine::Node* AttachFeature::GetBoneObject(Part part) {
    engine::Node* own = displayObject()->GetBoneObject(part);
    return own ? own : Handle()->GetOrCreatePartNode(part, *Handle()->GetNode());
}

// Without a place the thing stays unhung, and the next Update tries again. The follow and visible
// flags are set before Attach because that call runs the callbacks of the info.
void AttachFeature::HangItem(AttachItem& item) {
    engine::Node* place = GetBoneObject(item.Part());
    if (!place) return;
    if (Model() && Model()->IsSynced(item.Part(), 0)) item.SetFollowOwner(true);
    if (!ShowsItem(item)) item.SetAttachVisible(false);
    // Taken before Attach, whose callbacks may end the display object. Update holds it alive
    // meanwhile, and the test at the end skips the notice if this feature has lost it.
    DisplayObject& owner = *displayObject();
    item.Attach(*place, owner.GetBaseSize().x, Handle()->GetScale(), owner.worldType());
    if (render::GameObjectOption* option = item.Wrapper() ? item.Wrapper()->GetOption() : nullptr) {
        option->SetCastsShadow(false);
        option->SetIsRoot(false);
        option->ApplyVisibility();
    }
    if (displayObject()) owner.OnItemAttached(item);
}

// With wholeObject the resource doesn't matter, for a place has one figure at most. Otherwise the
// search runs from the back, so of two equal resources the one later in the list goes.
bool AttachFeature::DetachObject(Part part, int resourceId, bool wholeObject) {
    if (wholeObject) {
        if (!children_.contains(part)) return false;
        LetGo(part);
        return true;
    }
    const auto found = std::find_if(items_.rbegin(), items_.rend(), [&](const std::shared_ptr<AttachItem>& item) {
        return item->Part() == part && item->ResId() == resourceId;
    });
    return found != items_.rend() && Remove(*found);
}

void AttachFeature::DetachItem(const DisplayAttachInfo& info) {
    if (const std::shared_ptr<AttachItem> item = FindItem(info)) Remove(item);
}

// The thing must be in items_. It is passed by value because the caller's pointer may lie in the
// very slot that is overwritten here.
bool AttachFeature::Remove(std::shared_ptr<AttachItem> item) {
    // The first one there takes its place.
    const auto first = std::ranges::find(items_, item->Part(), [](const auto& other) { return other->Part(); });
    *std::ranges::find(items_, item) = *first;
    // The order at the place can change: from a, b, c, taking off c leaves b, a, so a now has
    // number 1. Taking off b leaves a, c. Numbers kept from before a removal may mean another
    // thing.
    items_.erase(first);
    displayObject()->OnItemDetached(*item);
    return true;
}

// Empties the place of its figure and its things. With eMax_Bone the loop covers the things of all
// places. Each is out of items_ before the owner hears of it.
void AttachFeature::DetachSlot(Part part) {
    if (children_.contains(part)) LetGo(part);
    for (const std::shared_ptr<AttachItem>& item : GetAttachedList(part)) {
        std::erase(items_, item);
        displayObject()->OnItemDetached(*item);
    }
}

// Picks the last one with that resource, as DetachObject does, and does nothing if there is none.
void AttachFeature::SetAttachVisible(Part part, int resourceId, bool visible) {
    const Items items = GetAttachedList(part);
    const auto found = std::find_if(items.rbegin(), items.rend(),
                                    [resourceId](const auto& item) { return item->ResId() == resourceId; });
    if (found != items.rend()) (*found)->SetAttachVisible(visible);
}
void AttachFeature::SetAttachVisibleAt(Part part, int index, bool visible) {
    const Items items = GetAttachedList(part);
    if (index >= 0 && index < static_cast<int>(items.size()))
        items[static_cast<std::size_t>(index)]->SetAttachVisible(visible);
}

// Changes the model's flag alone. Things that hang already take it over in RefreshAllAttachments.
void AttachFeature::SetPartSyncFlag(Part part, bool follow, int index) {
    if (Model()) Model()->SetSyncFlag(part, follow, index);
}
// This and the next two reach the things that are there now. One added later starts from its own
// info and the model.
void AttachFeature::SetSlotPosition(Part part, engine::Vector3 offset) {
    ForEachAt(part, [&](AttachItem& item) { item.SetLocalOffset(offset); });
}
void AttachFeature::SetSlotScale(Part part, engine::Vector3 scale) {
    ForEachAt(part, [&](AttachItem& item) { item.SetLocalScale(scale); });
}
void AttachFeature::SetSlotEuler(Part part, engine::Vector3 angles) {
    ForEachAt(part, [&](AttachItem& item) { item.SetLocalEulerAngles(angles); });
}

void AttachFeature::RefreshAllAttachments() {
    ForEachAt(Part::eMax_Bone, [this](AttachItem& item) {
        const int treeId = TreeFor(item.Part());
        // A thing that already follows keeps doing so, even if the model names no tree for its
        // place.
        item.SetFollowOwner(treeId != 0 || item.Info().m_bFollowOwner);
        if (const auto animated = item.AnimWrapper(); animated && treeId != 0)
            animated->SetUseAnimationEventTree(true, treeId);
    });
}

// Carries over place and resource only. Names, offsets, scales and callbacks start from their
// defaults, and figures aren't copied. What hangs here already is refused by AttachByInfo.
void AttachFeature::CopyAttachmentsFrom(const AttachFeature& other, core::WorldType world) {
    for (const std::shared_ptr<AttachItem>& item : other.items_) {
        if (item->Part() >= Part::eMax_Bone) continue;
        DisplayAttachInfo info = DisplayAttachInfo::Create(item->Part(), item->ResId());
        info.m_eWorldType = world;
        AttachByInfo(info);
    }
}

// ---- Figures that hang here ----

void AttachFeature::MakeChild(const DisplayAttachInfo& info) {
    DisplayObjectManager* objects = DisplayObjectManager::Instance;
    if (!objects) return;
    DisplayRequest request;
    request.m_nDisplayId = info.m_nResId;
    request.m_eWorldType = displayObject()->worldType();
    request.m_fScale = info.m_fScale;
    request.m_uROVMask = info.m_uROVMask;
    request.m_bImportant = Important;
    const std::uint32_t handle = objects->CreateAttachedDisplayObject(request);
    const std::shared_ptr<DisplayObject> object = objects->GetDisplayObject(handle);
    if (!object) return;
    // The owner's side of the link; Note below writes the other. isOwn makes LetGo delete the
    // figure later.
    children_[info.m_ePart] = {
        .handle = handle, .object = object, .displayId = info.m_nResId, .isOwn = true, .flag = info.m_bOwnerFlag};
    isComplete_ = false;
    object->SetVisible(false);  // until it hangs here
    if (AttachFeature* places = object->GetAttachFeature()) places->Note(*displayObject(), info.m_ePart);
}

// The pointer is weak, so a child doesn't keep its parent alive. The handle stays comparable after
// the parent has ended, and DetachFromParent relies on that.
void AttachFeature::Note(DisplayObject& parent, Part part) {
    parentHandle_ = parent.GetDisplayHandle();
    parent_ = parent.weak_from_this();
    parentPart_ = part;
}

// Also null if the figure is entered but has ended since.
std::shared_ptr<DisplayObject> AttachFeature::GetAnimatedPart(Part part) const {
    const auto child = children_.find(part);
    if (child != children_.end()) return child->second.object.lock();
    if (GameConfig::UseDevelop()) engine::Log::Error("装备不是kq动画部件，使用失败！");
    return nullptr;
}

// Update calls this for a figure that is alive and has loaded. It moves the figure under the place
// and gives it the owner's world, visibility, shield and mask. Without a place isAttached stays
// false, so the next Update tries again.
void AttachFeature::HangChild(Part part, Child& child) {
    DisplayObject& owner = *displayObject();
    const std::shared_ptr<DisplayObject> object = child.object.lock();
    const std::shared_ptr<MoveObjectWrapper> node = object->GetRootNode();
    engine::Node* place = GetBoneObject(part);
    if (!place) {
        engine::Log::Error("Display " + Handle()->name() + " have not the bone--:" +
                           std::string(core::ModelPartUtil::GetPartName(static_cast<int>(part))) +
                           "  AttachObject is--:" + node->name());
        return;
    }
    child.isAttached = true;
    object->GetAttachFeature()->awaitsSeat_ = false;
    // Hanging breaks off a walk. Whether there was one, and the position, are read before
    // StopMove, so that OnMoveEnd can still be told at the very end, when the figure hangs.
    const bool wasWalking = node->IsMoving();
    const engine::Vector3 end = node->GetInfo()->m_pos;
    node->StopMove();
    node->ClearMoveState(MoveObjectWrapper::kTurn);
    node->SetParent(place);
    // Zero position and angles put the figure exactly on its place, whatever it had while it stood
    // free.
    node->SetPos({});
    node->SetEuler({});
    node->MarkAttachedTo(Handle());
    node->SetActive(true);
    object->SetWorldType(owner.worldType());
    object->SetIsRoot(false);
    object->SetShowWith(owner.IsShow());
    object->SetShield(owner.bShield());
    object->SetMasked(Handle()->IsMasked());
    object->ShowWith(owner);
    // DetachFromParent takes this link out again. From the next call on `child` isn't used any
    // more, for a callback may erase the entry.
    if (child.flag && Handle()->GetOption()) Handle()->GetOption()->_next.emplace_back(node->GetOption());
    owner.OnChildObjectAttached(*object);
    if (wasWalking) engine::Guard("what follows a walk", [&] { object->OnMoveEnd(end); });
}

/// The figure there is free again, or ends if it was made here.
void AttachFeature::LetGo(Part part) {
    // The part must be in the map, since an empty node has nothing to map; callers make sure of
    // it. As the entry is out before the figure is told, a DetachFromParent in reply finds nothing
    // of its own to erase.
    const Child child = children_.extract(part).mapped();
    const std::shared_ptr<DisplayObject> object = child.object.lock();
    if (!object || object->bWillDestroy()) return;
    object->OnDetachFrom(displayObject()->GetDisplayHandle());
    if (child.isOwn && DisplayObjectManager::Instance)
        DisplayObjectManager::Instance->DeleteDisplayObject(child.handle);
}

// ---- What the figure hangs on ----

bool AttachFeature::AttachDisplayObject(DisplayObject& parent, Part part, bool flag) {
    // Climbs from the new parent to whatever that one hangs on, and refuses if this figure turns
    // up, for the two would hang on each other in a ring. If A hangs on B and B is to hang on A,
    // the climb goes from A to B and stops there.
    for (std::shared_ptr<DisplayObject> above = parent.shared_from_this(); above;) {
        if (above.get() == displayObject()) {
            engine::Log::Error("形象" + parent.name() + "不能把自己挂kq在自己身上!");
            return false;
        }
        const AttachFeature* places = above->GetAttachFeature();
        above = places ? places->parent_.lock() : nullptr;
    }
    AttachFeature* places = parent.GetAttachFeature();
    // A figure has one parent at a time: it must be detached before it can hang elsewhere.
    if (!places || parentHandle_ != 0 || places->children_.contains(part) || !IsPlace(part, parent)) return false;
    Note(parent, part);
    places->children_[part] = {.handle = displayObject()->GetDisplayHandle(),
                               .object = displayObject()->weak_from_this(),
                               .displayId = displayObject()->GetDisplayId(),
                               .flag = flag};
    places->isComplete_ = false;
    places->RefreshAllAttachments();
    // Only the link exists now. The parent's Update hangs the figure when both models are ready.
    awaitsSeat_ = true;
    return true;
}

// Place and heading are worked out while the seat is still there, because they depend on its
// transform. Does nothing for a figure without a parent.
void AttachFeature::StepDown() {
    MoveObjectWrapper& figure = *Handle();
    if (!figure.HasParent()) return;
    engine::Vector3 place = displayObject()->GetMapPlace();
    const engine::Node* node = figure.GetNode();
    const engine::Transform* seat = node ? node->GetTransform().Parent() : nullptr;
    if (seat && !figure.IsFlat()) {  // in flat games, what is higher on the screen would be further north
        // Its own node may be where a cut-scene has put it.
        const engine::Vector3 own = seat->TransformPoint(figure.GetInfo()->m_pos);
        // The figure's own turn is applied first, then that of the seat.
        const engine::Quaternion turn = seat->Rotation() * engine::Quaternion::Euler(figure.GetEuler());
        const engine::Vector3 forward = turn * engine::kForward;
        const core::WorldType world = figure.GetWorldType();
        const bool hasGround = world == core::WorldType::eTrueWorld;
        // In the true world the ground's height replaces that of the seat, so a figure taken from
        // a high place stands on the ground. In other worlds the height is that of its place on
        // the map.
        place = {own.x, hasGround ? core::Ask<core::SceneProxy>().GetHeight(world, own.x, own.z) : place.y, own.z};
        // Keeps the heading and drops any tilt. If the figure looks along (1, 0, 0), atan2(1, 0)
        // turns it by 90 degrees; along (0, 0, 1) it is 0.
        figure.SetEuler({0, std::atan2(forward.x, forward.z) * engine::kRadToDeg, 0});
    }
    figure.SetPos(place);
    figure.SetParent(nullptr);
    figure.WalkOn();
}

// The caller has to name the parent it means, so a late request for a former one changes nothing.
// 0 is accepted where the figure hangs on nothing. Otherwise both sides of the link are undone, as
// far as the parent still exists.
bool AttachFeature::DetachFromParent(std::uint32_t parentHandle) {
    if (parentHandle != parentHandle_) {
        FrameworkLog::Warning("这个对kq象不在");
        return false;
    }
    if (parentHandle_ == 0) return true;
    const std::shared_ptr<DisplayObject> parent = parent_.lock();
    if (AttachFeature* places = parent ? parent->GetAttachFeature() : nullptr) {
        const auto own = places->children_.find(parentPart_);
        // The place may have been emptied by LetGo or taken by another figure by now, so the entry
        // is erased only if it is this one.
        if (own != places->children_.end() && own->second.object.lock().get() == displayObject())
            places->children_.erase(own);
        if (render::GameObjectOption* option = parent->GetRootNode() ? parent->GetRootNode()->GetOption() : nullptr)
            std::erase_if(option->_next, [this](const auto& next) {
                // Links to options that are gone are swept out along with this figure's own.
                return !next || (Handle() && next.Get() == Handle()->GetOption());
            });
        parent->OnChildObjectDetached(*displayObject());
    }
    if (Handle()) StepDown();
    awaitsSeat_ = false;
    if (parent) displayObject()->TakeWayFrom(*parent->GetWalker());
    parentHandle_ = 0;
    parent_.reset();
    parentPart_ = Part::eMax_Bone;
    // Without a wrapper there is nothing to show, and undoing the link was all.
    if (!Handle()) return true;
    Handle()->MarkAttachedTo({});
    displayObject()->SetIsRoot(true);
    // AwaitSeat may have hidden it.
    Handle()->SetActive(true);
    Handle()->SetCastShadow(false);
    return true;
}

}  // namespace object
