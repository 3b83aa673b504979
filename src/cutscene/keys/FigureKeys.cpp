/*
 * Carries out a role's animation keys and equipment keys on its figure. The animation callback
 * plays the role's own animation and manages a second figure as its ride, which is moved to the
 * role on each update. When the ride changes, the old one stays until the new one has been
 * created. The role's figure may be missing or not yet inited, so it is locked and tested at each
 * use.
 */
#include "cutscene/keys/FigureKeys.h"

#include <utility>

#include "engine/log/Log.h"
#include "object/display/DisplayObject.h"
#include "object/info/DisplayObjectManager.h"

namespace cutscene {

using object::DisplayAttachInfo;
using object::DisplayObject;
using object::DisplayObjectManager;

// ---- Animations ----

void AnimKeyCallBack::KeyEnter(const CutSceneKeyBase& key) {
    // `before` is null at the first key, and equals `key_` when OnItemResLoaded enters the same
    // key again. In both cases the ride is left as it is.
    const CutSceneAnimKey* before = std::exchange(key_, static_cast<const CutSceneAnimKey*>(&key));
    const auto figure = item_.displayObj.lock();
    if (key_->AnimID > 0 && key_->AnimID != lastAnimation_ && figure && figure->IsInited()) {
        figure->PlayAnim(key_->AnimID, key_->AnimBlendTime, true, 0);
        // Set only when the animation was really played. A key that came too early for the figure
        // can so be made up for by OnItemResLoaded, while the same id in a later key doesn't start
        // again.
        lastAnimation_ = key_->AnimID;
    }
    if (before && before != key_) UpdateRide();
}

void AnimKeyCallBack::OnItemResLoaded() {
    if (key_) KeyEnter(*key_);
}

void AnimKeyCallBack::KeyUpdate(float time, float) {
    if (rideDisplayId_ == 0) return;
    // Both are moved, as the old ride is still there while the new one is on its way.
    Follow(ride_);
    Follow(lastRide_);
    // With KeyTime 5 and PlayLength 3 the rider gets off at 8. Dismount sets `rideDisplayId_` to
    // 0, so this happens once.
    if (key_->PlayLength == 0 || time < key_->KeyTime + key_->PlayLength) return;
    if (const auto figure = item_.displayObj.lock()) figure->StopAnimation();
    Dismount();
}

// ---- Rides ----

void AnimKeyCallBack::UpdateRide() {
    // A single 0 means no change; two mean getting off. On ride 12 with animation 3, a key with 0
    // and 5 keeps the ride and plays 5, while one with 20 and 0 changes the ride, and the new one
    // plays 3.
    const int display = key_->RideDisplayID, animation = key_->RideAnimID;
    if (display == 0 && animation == 0) return Dismount();
    const bool isOther = display != 0 && display != rideDisplayId_;
    const bool plays = animation != 0 && animation != rideAnimation_;
    if (isOther) rideDisplayId_ = display;
    if (rideDisplayId_ == 0) return;
    if (plays) rideAnimation_ = animation;
    if (isOther)
        Ride();
    else if (plays)
        PlayRideAnim();
}

void AnimKeyCallBack::Ride() {
    DisplayObjectManager* objects = DisplayObjectManager::Instance;
    if (!objects) return;
    const auto before = ride_.lock();
    // Only a ride that is inited is worth keeping for the meantime; one still on its way is
    // deleted at once.
    if (before && before->IsInited())
        lastRide_ = before;
    else
        Delete(ride_);
    object::DisplayRequest request;
    request.m_nShaderId = 8;
    request.m_nDisplayId = rideDisplayId_;
    request.m_eWorldType = item_.world;
    const std::uint32_t handle =
        objects->CreateDisplayObject(request, 0, {}, {.onCreated = {this, &AnimKeyCallBack::OnRideCreated}});
    ride_ = objects->GetDisplayObject(handle);
    if (const auto ride = ride_.lock()) return ride->SetUseAnimationEventTree(false, 0);
    engine::Log::Error("AnimKeyCallBack.Ride , 坐骑形象信息没找到 " + std::to_string(rideDisplayId_));
}

void AnimKeyCallBack::OnRideCreated(DisplayObject&, int, const engine::Value&) {
    // The new ride is put in its place before the old one goes. The animation is started here
    // because PlayRideAnim does nothing while the ride isn't inited; `rideAnimation_` has kept the
    // number.
    Follow(ride_);
    Delete(lastRide_);
    PlayRideAnim();
}

void AnimKeyCallBack::Follow(const std::weak_ptr<DisplayObject>& ride) const {
    const engine::Transform* role = Target();
    const auto figure = ride.lock();
    engine::Node* node = role && figure && figure->IsInited() ? figure->GetRootNode()->GetNode() : nullptr;
    if (!node) return;
    node->GetTransform().SetPosition(role->Position());
    node->GetTransform().SetRotation(role->Rotation());
    // Without scale keys for the role, the ride keeps its own scale.
    if (item_.data.ContainKey(CutSceneKeyType::eScale)) node->GetTransform().SetLocalScale(role->LocalScale());
}

void AnimKeyCallBack::PlayRideAnim() {
    const auto ride = ride_.lock();
    if (ride && ride->IsInited()) ride->PlayAnim(rideAnimation_, 0, true, 0);
}

void AnimKeyCallBack::Dismount() {
    Delete(ride_);
    Delete(lastRide_);
    // Back to 0, so that a later key with the same display counts as another ride and creates it
    // anew.
    rideDisplayId_ = rideAnimation_ = 0;
}

void AnimKeyCallBack::Delete(std::weak_ptr<DisplayObject>& figure) {
    const auto last = figure.lock();
    DisplayObjectManager* objects = DisplayObjectManager::Instance;
    // A figure already due to be destroyed isn't deleted twice. The pointer is emptied in any
    // case.
    if (last && !last->bWillDestroy() && objects) objects->DeleteDisplayObject(last->GetDisplayHandle());
    figure.reset();
}

// ---- Clothes and things ----

void EquipKeyCallBack::KeyEnter(const CutSceneKeyBase& key) {
    // Without a figure the key's actions are passed over; this class doesn't keep them for later.
    if (const auto figure = item_.displayObj.lock())
        for (const CutSceneEquipKeyData& action : static_cast<const CutSceneEquipKey&>(key).EquipActions)
            Run(*figure, action);
}

void EquipKeyCallBack::Run(DisplayObject& figure, const CutSceneEquipKeyData& action) const {
    const auto attach = [&](bool wholeFigure) {
        DisplayAttachInfo info = DisplayAttachInfo::Create(action.PartType, action.ID, wholeFigure);
        info.m_eWorldType = item_.world;
        figure.AttachByInfo(info);
    };
    switch (action.Type) {
        case EquipKeyAction::eAttachRes:
            if (action.ID != 0) attach(false);
            break;
        case EquipKeyAction::eDetachRes:
            // The id only decides whether anything happens; the thing is found by its name.
            // eDetachDisplay finds it by the id instead.
            if (action.ID != 0) figure.DetachObject(action.PartType, action.Name);
            break;
        case EquipKeyAction::eAttachDisplay:
            attach(true);
            break;
        case EquipKeyAction::eDetachDisplay:
            if (action.ID != 0) figure.DetachObject(action.PartType, action.ID, true);
            break;
        case EquipKeyAction::eChangePart:
            // Here the name decides, not the id: an empty one takes the part off.
            if (action.Name.empty())
                figure.RemoveEquipment(action.PartType);
            else
                figure.SetEquip(action.ID, static_cast<int>(action.PartType), false);
            break;
        case EquipKeyAction::eNone:
            break;
    }
}

}  // namespace cutscene
