/*
 * Plays animation clips on a model that may still be loading, as may the clips. A request is first
 * noted in requested_, queue_ or samplePart_ and started at once if possible; otherwise isStarted_
 * stays false and OnLoadDone or FrameUpdate takes it up later. EnsureClip fetches a missing clip,
 * and OnClipLoaded adds it to the animation component and wakes the object. An optional player_
 * runs an event tree on top, ticked in FrameUpdate and given its pending event in LateFrameUpdate.
 */
#include "object/motion/AnimObjectWrapper.h"

#include <cmath>
#include <utility>

#include "core/config/GameConfig.h"
#include "core/log/FrameworkLog.h"
#include "engine/log/Log.h"
#include "engine/scene/Node.h"
#include "object/tables/ObjectTables.h"
#include "render/option/GameObjectOption.h"
#include "resource/kinds/AnimationCsv.h"
#include "resource/kinds/ModelResources.h"

namespace object {

using render::DisplayInfo;
using resource::AnimationCsv;
using resource::AnimResource;

ENGINE_DEFINE(AnimObjectWrapper, MoveObjectWrapper, "Tessark.ObjectSystem.CoreObject.AnimObjectWrapper") {}

namespace {

constexpr float kEndless = 10'000'000;  // what goes round and round

// Valid ids run from 1 to the count less one; 0 stands for no animation.
bool IsKnown(int animation) {
    return animation > 0 && animation < AnimationCsv::GetAnimCount();
}

// A NaN would spread into the speed of the states, and SetAnimationRate's comparison with it would
// fail for later rates too, so 1 takes its place.
float CheckedRate(float rate, const char* message) {
    if (!std::isnan(rate)) return rate;
    engine::Log::Error(message);
    return 1;
}

}  // namespace

AnimObjectWrapper::AnimObjectWrapper(std::uint32_t id, std::shared_ptr<DisplayInfo> info, core::ObjectType kind,
                                     DisplayCreateCallback onCreated)
    : MoveObjectWrapper(id, std::move(info), kind, std::move(onCreated)) {
    ResetPlaying();
}

AnimObjectWrapper::~AnimObjectWrapper() {
    AnimObjectWrapper::Destroy();
}

// ---- Its life ----

void AnimObjectWrapper::ResetPlaying() {
    defaultAnimation_ = AnimationCsv::GetStandAnimId();
    requested_ = played_ = eventState_ = rootAnimClip_ = 0;
    queue_.clear();
    isStarted_ = false;
    fade_ = 0.2f;
    startTime_ = 0;
    samplePart_ = -1;
    eventsEnabled_ = true;
    rate_ = 1;
    clipRates_.clear();
    syncSource_.reset();
    if (player_) player_->Leave();
    player_ = nullptr;
    // Has to come last: with player_ null the tree is built anew even if its id is the same, and
    // with requested_ and played_ at 0 the standing animation is asked for.
    if (GetInfo()->m_bUseAnimEventTree) SetUseAnimationEventTree(true, GetInfo()->m_nAnimEventTreeId);
}

void AnimObjectWrapper::OnBound() {
    MoveObjectWrapper::OnBound();
    const render::GameObjectOption& option = *GetOption();
    animation_ = option._op->animation;
    // The object's own record goes first, then the first node that has an animation, and last a
    // search through the node tree.
    for (const auto& node : option.Nodes())
        if (!animation_) animation_ = node->animation;
    if (!animation_) animation_ = GetNode()->GetComponentInChildren<engine::Animation>(true);
}

void AnimObjectWrapper::ApplyInfo() {
    MoveObjectWrapper::ApplyInfo();
    ApplySpeeds();
}

void AnimObjectWrapper::OnLoadDone() {
    MoveObjectWrapper::OnLoadDone();
    // A queue goes before a sample, and a sample before a single animation. Force is needed, as
    // the wish is already noted and would be dropped as a repeat.
    if (!queue_.empty()) return PlayAnimationQueue(std::exchange(queue_, {}), 0, true);
    const float part = std::exchange(samplePart_, -1);
    const int wanted = requested_ != 0 ? requested_ : defaultAnimation_;
    if (part >= 0)
        SampleAnim(wanted, part);
    else
        PlayAnimation(wanted, 0, true, 0);
}

// Unlike Destroy, this keeps clips_, so clips fetched once are still held when the object is
// reused.
bool AnimObjectWrapper::Release() {
    accompanying_ = nullptr;
    if (animation_) animation_->Stop();
    if (player_) player_->Leave();
    player_ = nullptr;
    return MoveObjectWrapper::Release();
}

void AnimObjectWrapper::Reuse(std::uint32_t id, std::shared_ptr<DisplayInfo> info, DisplayCreateCallback onCreated) {
    MoveObjectWrapper::Reuse(id, std::move(info), std::move(onCreated));
    // After the base call, since ResetPlaying reads the event tree from the display info.
    ResetPlaying();
}

void AnimObjectWrapper::Destroy() {
    accompanying_ = nullptr;
    if (player_) player_->Leave();
    player_ = nullptr;
    if (animation_) animation_->Stop();
    clips_.clear();
    MoveObjectWrapper::Destroy();
}

bool AnimObjectWrapper::IsIdle() const {
    // A request still waiting for its clip or for the object to sync with needs FrameUpdate to
    // start it, so the object isn't idle yet.
    const bool isWaiting = !isStarted_ && (!clips_.empty() || !syncSource_.expired());
    return !player_ && !accompanying_ && !isWaiting && MoveObjectWrapper::IsIdle();
}

bool AnimObjectWrapper::FrameUpdate(float time, float deltaTime) {
    lastDelta_ = deltaTime;
    // The temporary shared_ptr keeps the player alive until Tick returns, even if something called
    // from it replaces or drops player_.
    if (player_ && eventsEnabled_) std::shared_ptr(player_)->Tick(deltaTime);
    if (!MoveObjectWrapper::FrameUpdate(time, deltaTime)) return false;
    if (isStarted_ || !IsInited() || !HasAnimation()) return true;
    // Time spent waiting counts: a clip asked for at 0 that can start half a second later begins
    // at about 0.5, where it would have been by then.
    startTime_ += deltaTime;
    if (!queue_.empty())
        StartQueue();
    else if (!HasState(requested_))
        return true;
    else if (samplePart_ >= 0)
        SampleNow(requested_, std::exchange(samplePart_, -1));
    else
        StartRequested(fade_);
    return true;
}

bool AnimObjectWrapper::LateFrameUpdate(float, float deltaTime) {
    if (accompanying_ && !accompanying_->Tick(deltaTime)) accompanying_ = nullptr;
    if (player_ && eventsEnabled_) std::shared_ptr(player_)->ApplyPendingEvent();
    return true;
}

// ---- Playing ----

void AnimObjectWrapper::OnClipStarted(int animation) {
    // The old one is let go before the next is made; a single assignment would have both alive for
    // a moment.
    accompanying_ = nullptr;
    accompanying_ = ConcomitantManager::Create(*this, animation);
}

// Notes the wish before checking whether it can be met, so a call made too early isn't lost. The
// same animation again is ignored unless forced, but after a queue it counts as new.
void AnimObjectWrapper::PlayAnimation(int animation, float fade, bool force, float startTime) {
    if (!IsKnown(animation)) return;
    const bool isSame = animation == requested_ && queue_.empty();
    if (isSame && !force) return;
    queue_.clear();
    samplePart_ = -1;
    requested_ = animation;
    fade_ = fade;
    startTime_ = startTime;
    isStarted_ = false;
    Wake();
    if (!IsInited() || !HasAnimation() || !EnsureClip(animation)) return;
    // Say 5 plays, 7 is asked for and still loading, and then 5 is asked for again: 5 simply goes
    // on without a restart.
    if (animation == played_ && !force)
        isStarted_ = true;  // something else was still on its way
    else
        StartRequested(fade);
}

// True where waiting would be in vain: the requested clip is neither there nor on its way.
// StartRequested uses it so as not to wait for such a source.
bool AnimObjectWrapper::LacksRequested() const {
    return animation_ && !isStarted_ && GetClipStatus(requested_) == 0;
}

void AnimObjectWrapper::StartRequested(float fade) {
    if (const auto source = std::dynamic_pointer_cast<AnimObjectWrapper>(syncSource_.lock());
        source && source->HasAnimation() && !source->LacksRequested()) {
        // Leaves isStarted_ false, so FrameUpdate tries again until the source has begun.
        if (!source->IsStarted()) return;
        SetAnimationRate(source->rate_);
        // Takes the source's place in the same clip, moved on by the last frame's time.
        startTime_ = source->GetClipTime(requested_) + lastDelta_;
        // MarkAttachedTo sets the count to 1, so two starts are synchronised: the first lowers it
        // to 0, the second lets the source go.
        if (syncCount_-- == 0) syncSource_.reset();
    }
    isStarted_ = true;
    played_ = requested_;
    PlayClip(requested_, fade, startTime_);
}

void AnimObjectWrapper::PlayAnimationQueue(const std::vector<int>& animations, float fade, bool force) {
    if (animations.empty() || (animations == queue_ && !force)) return;
    queue_ = animations;
    fade_ = fade;
    isStarted_ = false;
    Wake();
    if (!IsInited() || !HasAnimation()) return;
    for (int animation : animations) EnsureClip(animation);
    StartQueue();
}

/// Once none of its clips is on its way any more.
void AnimObjectWrapper::StartQueue() {
    // Clips that are missing altogether have status 0 and don't hold the queue up.
    for (int animation : queue_)
        if (GetClipStatus(animation) == 1) return;
    isStarted_ = true;
    // The last clip stands for the whole queue: after 3, 5 the object counts as playing 5. queue_
    // itself is kept, so that the same queue is recognised when asked for again.
    requested_ = played_ = queue_.back();
    PlayClipQueue(queue_, fade_);
}

// Starts the animation just where nothing has been asked for or played; otherwise it is a fallback
// for later.
void AnimObjectWrapper::SetDefaultAnimation(int animation) {
    defaultAnimation_ = animation;
    if (played_ == 0 && requested_ == 0) PlayAnimation(animation, 0, true, 0);
}

void AnimObjectWrapper::ResetToDefault() {
    requested_ = defaultAnimation_;
    if (player_) player_->Reset();
}

// requested_ and played_ stay as they are, so SetEventsEnabled can start the same animation again.
void AnimObjectWrapper::StopAnimation() {
    if (animation_) animation_->Stop();
}

void AnimObjectWrapper::SetAlwaysAnimated(bool always) {
    if (animation_) animation_->cullingType = always ? 0 : 1;
}

// ---- Speeds ----

float AnimObjectWrapper::GetClipRate(int animation) const {
    const auto found = clipRates_.find(animation);
    return found == clipRates_.end() ? 1 : found->second;
}

void AnimObjectWrapper::SetAnimationRate(float rate) {
    rate = CheckedRate(rate, "fRate is NaN");
    // The new rate is stored in any case; the states are touched only for a difference of at least
    // 1e-5.
    if (std::abs(std::exchange(rate_, rate) - rate) >= 1e-5f) ApplySpeeds();
}

void AnimObjectWrapper::SetClipRate(int animation, float rate) {
    if (!IsKnown(animation)) return;
    clipRates_[animation] = CheckedRate(rate, "fRate is NaN");
    ApplySpeeds();
}

// Both rates multiply: an object rate of 2 and a clip rate of 0.5 give speed 1. New states need
// this too, which is why OnClipLoaded calls it.
void AnimObjectWrapper::ApplySpeeds() {
    if (!animation_) return;
    for (const State& state : animation_->States())
        state->speed = rate_ * GetClipRate(AnimationCsv::GetAnimIdByName(state->name));
}

// ---- Clips ----

AnimObjectWrapper::State AnimObjectWrapper::StateOf(int animation) const {
    // Null stands for three cases: no animation component, an unknown id, or a clip that hasn't
    // been added yet.
    return animation_ && IsKnown(animation) ? animation_->GetState(AnimationCsv::GetAnimName(animation)) : nullptr;
}

int AnimObjectWrapper::GetClipResId(int animation) const {
    return SceneObjectUtil::GetAnimTableValue(GetResId(), animation);
}

void AnimObjectWrapper::ReportMissing(int animation) const {
    const std::string clip = AnimationCsv::GetAnimName(animation);
    if (core::GameConfig::UseDevelop())
        return engine::Log::Error("object need animation " + name() + "can not find anim" + clip);
    if (!core::GameConfig::UseDebug()) return;
    const auto table = TableOf<ObjectAnimResTable>();
    core::FrameworkLog::Warning(table && table->GetInfo(GetResId())
                                    ? std::to_string(GetResId()) + "--System.Object animation no exist---" + clip
                                    : "System.Object:   " + name() + "   animation info no exist---" + clip);
}

// True means that the clip can be played right now; false that it is missing or still to come.
bool AnimObjectWrapper::EnsureClip(int animation) {
    if (HasState(animation)) return true;
    const int id = GetClipResId(animation);
    if (id == 0) {
        // A model without its default animation is accepted silently.
        if (animation != defaultAnimation_) ReportMissing(animation);
        return false;
    }
    const auto [clip, isNew] = clips_.try_emplace(animation);
    // There is one load per animation: while an entry exists, further calls don't start another.
    if (!isNew) return false;
    // A clip needs the one of standing, which models begin and end with.
    const int stand = AnimationCsv::GetStandAnimId();
    const int dependency = animation == stand ? 0 : GetClipResId(stand);
    clip->second.Load({.id = id, .userData = dependency ? engine::Value(dependency) : engine::Value()},
                      {this, &AnimObjectWrapper::OnClipLoaded});
    // Asked again, in case the load has finished within the call and OnClipLoaded has already
    // added the state.
    return HasState(animation);
}

void AnimObjectWrapper::OnClipLoaded() {
    if (!animation_) return;
    // The callback doesn't say which clip has arrived, so the whole map is gone through and those
    // already added are skipped.
    for (const auto& [animation, resource] : clips_) {
        if (!resource.IsThere() || HasState(animation)) continue;
        engine::Object* clip = resource->CreateInstance().AsObject().Peek();
        if (!clip || !clip->GetType().Is(engine::TypeOf<engine::AnimationClip>())) continue;
        animation_->AddClip(static_cast<engine::AnimationClip&>(*clip), AnimationCsv::GetAnimName(animation));
    }
    ApplySpeeds();
    // Lets FrameUpdate start what was waiting for the clip.
    Wake();
}

// 2 is ready to play, 1 on its way, 0 neither, which includes a model without an animation
// component.
int AnimObjectWrapper::GetClipStatus(int animation) const {
    if (!animation_) return 0;
    if (HasState(animation)) return 2;
    const auto clip = clips_.find(animation);
    return clip != clips_.end() && clip->second.GetState() == resource::ResourceRef::State::eOnItsWay ? 1 : 0;
}

float AnimObjectWrapper::GetClipLength(int animation) const {
    const int id = GetClipResId(animation);
    if (const float length = id != 0 ? AnimResource::GetAnimLength(id) : 0; length > 0) return length;
    const State state = StateOf(animation);
    // 0 means that the model has the clip but its length isn't known yet, -1 that it has no such
    // clip.
    if (!state) return id != 0 ? 0.0f : -1.0f;
    const bool isLoop = state->clip && state->clip->wrapMode == engine::MotionWrap::Loop;
    return isLoop ? kEndless : state->Length();
}

// The length of one round even for a looping clip, where GetClipLength may give kEndless. SyncWith
// needs it to wrap the time.
float AnimObjectWrapper::GetRawClipLength(int animation) const {
    const int id = GetClipResId(animation);
    if (const float length = id != 0 ? AnimResource::GetRawAnimLength(id) : 0; length > 0) return length;
    const State state = StateOf(animation);
    return state ? state->Length() : 0;
}

float AnimObjectWrapper::GetClipTime(int animation) const {
    const State state = StateOf(animation);
    return state ? state->time : 0;
}
void AnimObjectWrapper::SetAnimationTime(float time) {
    if (const State state = StateOf(played_)) state->time = time;
}
float AnimObjectWrapper::GetAnimationNormalizedTime() const {
    const State state = StateOf(played_);
    return state ? state->NormalizedTime() : 0;
}

// ---- Moments ----

void AnimObjectWrapper::SampleAnimation(float time) {
    const State state = StateOf(played_);
    if (!state || !state->clip) return;
    // Stopped first, or the running animation would overwrite the sampled pose.
    animation_->Stop();
    state->clip->SampleOn(animation_->GetNode(), time);
}

bool AnimObjectWrapper::SampleNow(int animation, float part) {
    const State state = IsInited() ? StateOf(animation) : nullptr;
    if (!state || !state->clip) return false;
    // Set before SampleAnimation, which works on played_. The part is a fraction: 0.25 of a clip
    // of 2 seconds samples at 0.5.
    requested_ = played_ = animation;
    isStarted_ = true;
    SampleAnimation(state->Length() * part);
    return true;
}

void AnimObjectWrapper::SampleAnim(int animation, float part) {
    if (SampleNow(animation, part)) return;
    PlayAnimation(animation, 0, true, 0);
    // After PlayAnimation, which resets samplePart_. If the clip isn't there yet, FrameUpdate or
    // OnLoadDone takes the part up later.
    samplePart_ = part;
    if (isStarted_) SampleNow(animation, std::exchange(samplePart_, -1));
}

// ---- Events ----

void AnimObjectWrapper::SetUseAnimationEventTree(bool use, int treeId) {
    DisplayInfo& info = *GetInfo();
    info.m_bUseAnimEventTree = use;
    if (!use) {
        if (!player_) return;
        // player_ is already null while Leave runs, so calls coming back from it find no player.
        std::exchange(player_, nullptr)->Leave();
        return StopAnimation();
    }
    // The same tree keeps its player and with it the state it is in.
    if (player_ && info.m_nAnimEventTreeId == treeId) return;
    info.m_nAnimEventTreeId = treeId;
    if (player_) player_->Leave();
    player_ = std::make_shared<AnimationEventPlayer>(*this, treeId);
    SetDefaultAnimation(AnimationCsv::GetStandAnimId());
    Wake();
}

int AnimObjectWrapper::GetAnimEventTreeId() const {
    return player_ ? GetInfo()->m_nAnimEventTreeId : 0;
}

void AnimObjectWrapper::SetEventsEnabled(bool on) {
    if (std::exchange(eventsEnabled_, on) == on || !IsInited() || !HasAnimation()) return;
    // Force is needed, as requested_ hasn't changed; the clip begins again from 0.
    if (on)
        PlayAnimation(requested_, fade_, true, 0);
    else
        StopAnimation();
}

void AnimObjectWrapper::PassEvent(std::shared_ptr<AnimEventData> event) {
    // The copy keeps the player alive should a callback switch the tree meanwhile.
    const std::shared_ptr<AnimationEventPlayer> player = player_;
    if (!player || !event) return;
    if (event->EventId == 0) {
        player->Restart(true);
        return;
    }
    // Overwrites the event's own state with the object's, which PassEventWithTree sets from the
    // event beforehand.
    event->State = eventState_;
    player->PassEvent(*event);
}

void AnimObjectWrapper::PassEventWithTree(int treeId, std::shared_ptr<AnimEventData> event) {
    if (!event) return;
    // The tree comes first, so that there is a player to take the event.
    SetUseAnimationEventTree(true, treeId);
    eventState_ = event->State;
    event->CallbackObject = -1;
    PassEvent(std::move(event));
}

void AnimObjectWrapper::ReSetEvent() {
    if (const auto player = player_) player->Restart(true);
}

void AnimObjectWrapper::SetRootAnimClip(int eventId) {
    if (std::exchange(rootAnimClip_, eventId) != eventId && player_) player_->SetRootAnimClip(eventId);
}

void AnimObjectWrapper::SyncWith(const AnimObjectWrapper& owner) {
    if (!player_ || !owner.player_ || !HasState(owner.played_)) return;
    player_->Follow(*owner.player_);
    const float length = owner.GetRawClipLength(owner.played_);
    const float time = owner.player_->GetElapsed();
    // The elapsed time may span several rounds: 7.5 seconds of a clip of 2 start at 1.5. With no
    // known length it starts at 0.
    PlayAnimation(owner.played_, 0, true, length > 0 ? std::fmod(time, length) : 0);
}

void AnimObjectWrapper::MarkAttachedTo(std::weak_ptr<MoveObjectWrapper> owner) {
    // Held weakly, so being attached doesn't keep the owner alive; if it goes, StartRequested uses
    // the object's own start time.
    syncSource_ = std::move(owner);
    syncCount_ = 1;
}

}  // namespace object
