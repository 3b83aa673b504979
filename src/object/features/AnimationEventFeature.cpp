/*
 * Links a figure's animation events to the wrapper that plays them. SetHandle brings in a model,
 * Init finds out whether its wrapper can animate, and most calls then do nothing if it can't. The
 * last event is kept in event_, so that it can be copied to another feature later.
 */
#include "object/features/AnimationEventFeature.h"

#include "core/log/FrameworkLog.h"

namespace object {

ENGINE_DEFINE(AnimationEventFeature, ObjectFeature, "Tessark.ObjectSystem.CoreObject.Features.AnimationEventFeature") {}

bool AnimationEventFeature::Init() {
    node_ = std::dynamic_pointer_cast<AnimObjectWrapper>(Handle());
    // Init runs again with each SetHandle, and waits_ keeps the condition from being added twice.
    if (node_ && node_->GetInfo()->m_bExtraFlag && !std::exchange(waits_, true))
        Watcher()->AddCondition({this, &AnimationEventFeature::IsAnimationReady});
    return true;
}

bool AnimationEventFeature::IsAnimationReady() {
    // A model without animations, or without the requested one, counts as ready, as waiting for a
    // start would never end. So does a feature whose node_ is gone.
    return !node_ || (node_->IsInited() && (!node_->HasAnimation() || node_->IsStarted() || node_->LacksRequested()));
}

void AnimationEventFeature::SetHandle(std::shared_ptr<MoveObjectWrapper> handle, std::shared_ptr<ModelResInfo> model) {
    // The base must store the handle first, because Init reads it back through Handle().
    ObjectFeature::SetHandle(std::move(handle), std::move(model));
    Init();
    if (!node_) return core::FrameworkLog::Warning("effect System.Object can not set animationevent!");
    node_->SetUseAnimationEventTree(Handle()->GetInfo()->m_bUseAnimEventTree, Model() ? Model()->animEventTreeId : 0);
    if (AnimationEventPlayer* player = node_->GetPlayer()) player->Reset();
}

void AnimationEventFeature::Deactivate() {
    ReSetEvent();
}

void AnimationEventFeature::Destroy() {
    node_ = nullptr;
    event_ = nullptr;
    ObjectFeature::Destroy();
}

void AnimationEventFeature::SetUseAnimationEventTree(bool use, int treeId) {
    if (node_) node_->SetUseAnimationEventTree(use, treeId);
}
bool AnimationEventFeature::IsEventTreeReady() const {
    // Tree id 0 means there is nothing to load, but without an animated wrapper the answer stays
    // false.
    return node_ && (!Model() || Model()->animEventTreeId == 0 || AnimTree::Find(Model()->animEventTreeId));
}
void AnimationEventFeature::SetAnimation(int animation) {
    if (node_) node_->SetDefaultAnimation(animation);
}
void AnimationEventFeature::SetEventMode(int mode) {
    if (node_) node_->SetEventState(mode);
}
const AnimEventLeaf* AnimationEventFeature::GetCurAniEventLeaf() const {
    return node_ && node_->GetPlayer() ? node_->GetPlayer()->GetLeaf() : nullptr;
}

void AnimationEventFeature::PassEvent(std::shared_ptr<AnimEventData> event) {
    // Kept even if there is no handle to pass it to.
    event_ = event;
    if (const auto handle = Handle()) handle->PassEvent(std::move(event));
}

void AnimationEventFeature::ReSetEvent() {
    event_ = nullptr;
    // The local copy keeps the wrapper alive through the call, even if node_ is cleared meanwhile.
    if (const auto node = node_) node->ReSetEvent();
}

void AnimationEventFeature::SetEventTree(std::shared_ptr<AnimEventData> event) {
    // Stores the event without playing it. Null is ignored; ReSetEvent is the way to clear it.
    if (event) event_ = std::move(event);
}

void AnimationEventFeature::CopyEventTreeTo(AnimationEventFeature& other) const {
    if (!event_ || &other == this) return;
    // The other feature gets its own copy, so the two don't share one event's data.
    const auto copy = AnimEventData::Take();
    event_->CopyTo(copy.get(), false);
    other.PassEvent(copy);
}

}  // namespace object
