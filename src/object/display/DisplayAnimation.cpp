// Animations and animation events of a figure.
#include "engine/log/Log.h"
#include "object/display/ForEach.h"
#include "resource/kinds/AnimationCsv.h"

namespace object {

using resource::AnimationCsv;

// ---- Animations ----

void DisplayObject::PlayAnim(int animation, float fade, bool force, float startTime) {
    // With no animated element there are two outcomes: without root_ the call is dropped silently,
    // while a root_ that is there but can't be animated logs an error.
    if (const auto node = Animated())
        node->PlayAnimation(animation, fade, force, startTime);
    else if (root_)
        engine::Log::Error("effect System.Object can not use the interface!");
}

// An id of 0 asks for the default animation of the element. If that is 0 as well there is nothing
// to play, and the call ends before the speed is touched.
void DisplayObject::PlayAnimationFromStart(int animation) {
    const auto node = Animated();
    if (!node || !node->HasAnimation()) return;
    if (animation == 0) animation = node->GetDefaultAnimId();
    if (animation == 0) return;
    // No fade, a forced start and start time 0, so an animation that is already running begins
    // again.
    node->PlayAnimation(animation, 0, true, 0);
    engine::Animation* player = node->GetAnimation();
    // The speed goes back to 1 after the start, which undoes a rate that an earlier call left on
    // this state. Both the player and the state may be missing, and then the speed is left alone.
    if (const auto state = player ? player->GetState(AnimationCsv::GetAnimName(animation)) : nullptr) state->speed = 1;
}

float DisplayObject::GetAnimLength(int animation) const {
    const auto node = Animated();
    return node ? node->GetClipLength(animation) : 0;
}
// The result is above 0 in every case, so it can serve as a duration: a length of 1.5 stays 1.5,
// while a missing element or a length of 0 gives 0.1.
float DisplayObject::GetAnimLifeTime(int animation) const {
    const float length = GetAnimLength(animation);
    return length > 0 ? length : 0.1f;
}

// The children are reached even if this figure has no animated element of its own. Each child
// calls the same method, so the rate runs down through children of children.
void DisplayObject::SetAnimRate(int animation, float rate) {
    if (const auto node = Animated()) node->SetClipRate(animation, rate);
    ForEachChild([=](DisplayObject& child) { child.SetAnimRate(animation, rate); });
}
// The name becomes an id once, here, and the children get that id.
void DisplayObject::SetAnimRateByName(const std::string& animation, float rate) {
    SetAnimRate(AnimationCsv::GetAnimIdByName(animation), rate);
}
void DisplayObject::SetAnimationRate(float rate) {
    if (const auto node = Animated()) node->SetAnimationRate(rate);
    ForEachChild([rate](DisplayObject& child) { child.SetAnimationRate(rate); });
}
// Without an animated element the answer is 1, the normal rate, and not 0, which would read as a
// standstill.
float DisplayObject::GetAnimationRate() const {
    const auto node = Animated();
    return node ? node->GetRate() : 1;
}

void DisplayObject::SetRootAnimClip(int eventId) {
    if (const auto node = Animated()) node->SetRootAnimClip(eventId);
}
void DisplayObject::SetAniCullingAlwaysType() {
    if (const auto node = Animated()) node->SetAlwaysAnimated(true);
}
void DisplayObject::SetAniCullingBaseType() {
    if (const auto node = Animated()) node->SetAlwaysAnimated(false);
}

int DisplayObject::GetCurAnimId() const {
    const auto node = Animated();
    return node ? node->GetPlayedAnimId() : 0;
}
// Time and sampling go to root_ itself and not through Animated(), so they don't depend on the
// element being an animated one.
float DisplayObject::GetCurAnimTime() const {
    return root_ ? root_->GetAnimationTime() : 0;
}
bool DisplayObject::IsPlayingAnim(int animation) const {
    const auto node = Animated();
    return node && node->IsPlayingAnim(animation);
}
void DisplayObject::StopAnimation() {
    if (const auto node = Animated()) node->StopAnimation();
}

void DisplayObject::SampleCurAnim(float time) {
    if (root_) root_->SampleAnimation(time);
}
// Samples the children but not this figure, and goes one level deep, since SampleCurAnim doesn't
// pass the call on. Posing the figure along with its parts takes a call of SampleCurAnim too.
void DisplayObject::SamplePartsAnim(float time) {
    ForEachChild([time](DisplayObject& child) { child.SampleCurAnim(time); });
}
void DisplayObject::SampleRefObjectsAnim(float time) {
    ForEachRef([time](DisplayObject& other) { other.SampleCurAnim(time); });
}

void DisplayObject::SetCurAnimPercent(float part) {
    if (const auto node = Animated()) node->SampleCurrent(part);
}
void DisplayObject::SetAnimationPercent(int animation, float part) {
    if (const auto node = Animated()) node->SampleAnim(animation, part);
}
void DisplayObject::SetAnimationPercentByName(const std::string& animation, float part) {
    SetAnimationPercent(AnimationCsv::GetAnimIdByName(animation), part);
}

// This switches the events of the animated element; it neither starts nor stops an animation.
void DisplayObject::SetAnimActiveFlag(bool active) {
    if (const auto node = Animated()) node->SetEventsEnabled(active);
}
void DisplayObject::SetPartsAnimActiveFlag(bool active) {
    ForEachChild([active](DisplayObject& child) { child.SetAnimActiveFlag(active); });
}
void DisplayObject::SetRefObjectsAnimActiveFlag(bool active) {
    ForEachRef([active](DisplayObject& other) { other.SetAnimActiveFlag(active); });
}

// ---- Events ----

void DisplayObject::SetUseAnimationEventTree(bool use, int treeId) {
    // Switching on creates the feature if need be. Switching off only looks it up, so a figure
    // without events doesn't get a feature just to be told not to use it.
    auto* events = use ? Ensure<AnimationEventFeature>() : Get<AnimationEventFeature>();
    if (events) events->SetUseAnimationEventTree(use, treeId);
}
int DisplayObject::GetAnimEventParam() const {
    const auto* events = Get<AnimationEventFeature>();
    return events ? events->GetAnimEventTreeId() : 0;
}
void DisplayObject::SetAnimEventMode(int mode) {
    if (auto* events = Get<AnimationEventFeature>()) events->SetEventMode(mode);
}
const AnimEventLeaf* DisplayObject::GetCurAniEventLeaf() const {
    const auto* events = Get<AnimationEventFeature>();
    return events ? events->GetCurAniEventLeaf() : nullptr;
}
float DisplayObject::GetAnimationProcess() const {
    const auto* events = Get<AnimationEventFeature>();
    return events ? events->GetAnimationProcess() : 0;
}

// The event goes first to the figure's own feature and then to what is attached to it, so the
// attached things are matched against the animation that plays after the figure has handled the
// event.
void DisplayObject::FireEvent(int eventId, const engine::Value& param, const EventCallback& callback, int value) {
    const auto event = AnimEventData::Take();
    event->EventId = eventId;
    event->Param = param;
    event->Callback = callback;
    event->IntParam = value;
    // The fields are kept by value, so RepassLastEvent can send them again later without holding
    // the event itself.
    lastEvent_ = *event;
    hasLastEvent_ = true;
    PassEvent(event);
    PassEventToAttached(lastEvent_);
}

// Without the feature the event is dropped. The children get the tree after the event has been
// handled, so they take over its state as it is then.
void DisplayObject::PassEvent(const std::shared_ptr<AnimEventData>& event) {
    auto* events = Get<AnimationEventFeature>();
    if (!events) return;
    events->PassEvent(event);
    ShareEventTreeWithParts();
}

void DisplayObject::PassEventToBone(Part part, const std::shared_ptr<AnimEventData>& event) {
    const AttachFeature* attached = GetAttachFeature();
    if (!attached || !Get<AnimationEventFeature>() || !attached->Children().contains(part)) return;
    if (const auto child = attached->GetAnimatedPart(part)) child->PassEvent(event);
}

// An attached thing gets the event only if it follows its owner and has a state for the owner's
// current animation. If the owner plays 12, an item without a state 12 is passed over.
void DisplayObject::PassEventToAttached(const AnimEventFields& event) {
    const AttachFeature* attached = GetAttachFeature();
    if (!attached || !Get<AnimationEventFeature>()) return;
    for (const auto& item : attached->GetAttachedList(Part::eMax_Bone)) {
        AnimObjectWrapper* animated = item->Info().m_bFollowOwner ? item->AnimWrapper() : nullptr;
        if (!animated || !animated->HasState(GetCurAnimId())) continue;
        // Each receiver gets an event of its own, so what one does with it can't reach the next.
        const auto copy = AnimEventData::Take();
        copy->EventId = event.EventId;
        copy->Param = event.Param;
        copy->IntParam = event.IntParam;
        copy->Callback = event.Callback;
        animated->PassEvent(copy);
    }
}

void DisplayObject::RepassLastEvent() {
    // The copy keeps the fields steady during the loop, even if a receiver fires a new event and
    // lastEvent_ is overwritten.
    if (hasLastEvent_) PassEventToAttached(AnimEventFields(lastEvent_));
}

// Both sides need the feature already; a child without one is skipped and isn't given one.
void DisplayObject::ShareEventTreeWithParts() {
    ForEachChild([this](DisplayObject& child) {
        auto *own = Get<AnimationEventFeature>(), *other = child.Get<AnimationEventFeature>();
        if (own && other) own->CopyEventTreeTo(*other);
    });
}
void DisplayObject::ShareEventTreeWithRefObjects() {
    ForEachRef([this](DisplayObject& ref) {
        auto *own = Get<AnimationEventFeature>(), *other = ref.Get<AnimationEventFeature>();
        if (own && other) own->CopyEventTreeTo(*other);
    });
}

// Without its own feature the figure leaves the referenced figures alone too.
void DisplayObject::ReSetEvent() {
    auto* events = Get<AnimationEventFeature>();
    if (!events) return;
    events->ReSetEvent();
    ForEachRef([](DisplayObject& ref) {
        if (auto* other = ref.Get<AnimationEventFeature>()) other->ReSetEvent();
    });
}

}  // namespace object
