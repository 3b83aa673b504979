/*
 * Walks a tree of events and plays the clips of the leaf it stands on. PassEvent only checks and
 * records an event; ApplyPendingEvent later moves to the leaf that FindNext picks and starts its
 * clips, while Tick moves the clock, steps through the clip list and calls GoOn when it has run
 * out. leaf_ and previous_ point into tree_, so they must be dropped whenever it is. Callbacks may
 * clear owner_ or let go of the player, hence the copies of shared_from_this and the repeated
 * checks of owner_.
 */
#include "object/motion/AnimationEventPlayer.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "core/config/GameConfig.h"
#include "core/log/FrameworkLog.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "object/motion/AnimObjectWrapper.h"
#include "resource/kinds/AnimationCsv.h"

namespace object {

using core::FrameworkLog;

namespace {

constexpr float kMoment = 1e-5f;
/// From this length on clips go on for ever.
constexpr float kEndlessLength = 10'000, kNeverLocked = 999'998;

const std::vector<int> kNoClips;

// Gives a reference into the leaf or a registered definition, not a copy. It holds only until that
// definition is replaced, so callers copy the list or read it at once.
const std::vector<int>& ClipsOf(const AnimEventLeaf& leaf) {
    if (!leaf.AnimIds.empty()) return leaf.AnimIds;
    const auto definition = AnimationEventDef::Find(leaf.EventId);
    return definition ? definition->AnimIds : kNoClips;
}
int FadeGroupOf(const AnimEventLeaf& leaf) {
    const auto definition = AnimationEventDef::Find(leaf.EventId);
    return definition ? definition->FadeGroup : 0;
}

}  // namespace

AnimationEventPlayer::AnimationEventPlayer(AnimObjectWrapper& owner, int treeId) : owner_(&owner), treeId_(treeId) {
    if (treeId < 0) engine::Log::Error("动画树id不能传负数");
}

void AnimationEventPlayer::SetTree(int treeId) {
    if (treeId < 0) engine::Log::Error("动画树id不能传负数");
    treeId_ = treeId;
    state_ = requestedState_ = eventId_ = 0;
    beginsAnew_ = false;
    tree_ = nullptr;
    leaf_ = previous_ = nullptr;
}

void AnimationEventPlayer::SetState(int state) {
    if (std::exchange(state_, state) != state) Restart(true);
}

void AnimationEventPlayer::Reset() {
    tree_ = nullptr;
    leaf_ = previous_ = nullptr;
    eventId_ = 0;
    // With tree_ already null no root is found, so this drops the pending event and calls the done
    // callback but plays nothing. event_ is emptied afterwards because that callback comes from
    // it.
    Restart(true);
    event_ = {};
    beginsAnew_ = false;
}

bool AnimationEventPlayer::Restart(bool force) {
    if (!force && IsLocked()) return false;
    const auto keep = shared_from_this();  // callbacks may end the model
    const bool hasRoot = GoToStateRoot();
    eventId_ = priority_ = 0;
    isPending_ = false;
    event_.SampleTime = 0;
    TellDone();
    if (!hasRoot || !owner_) return false;
    PlayLeafClips(rootClips_, {});
    return true;
}

void AnimationEventPlayer::TellDone() {
    // Taken out before the call, with copies of its arguments, because the callback may pass an
    // event that overwrites event_.
    const EventDoneCallback callback = std::exchange(event_.DoneCallback, {});
    const engine::Value object = event_.CallbackObject;
    const int value = event_.IntParam;
    engine::Guard("what follows an animation event", [&] { callback(object, value); });
}

// ---- Where it goes ----

bool AnimationEventPlayer::IsLocked(const AnimEventLeaf& leaf, float elapsed) const {
    // With a LockRatio of 0.5 and clips of 2 s in all, the leaf is locked until 1 s has passed.
    // Without a definition it is never locked.
    const auto definition = AnimationEventDef::Find(leaf.EventId);
    return definition && elapsed < definition->LockRatio * totalLength_;
}

AnimationEventPlayer::Next AnimationEventPlayer::FindNext(int state, float elapsed, int eventId) const {
    const auto wanted = AnimationEventDef::Find(eventId);
    if (!wanted) {
        engine::Log::Error("无效的动画事件" + std::to_string(eventId));
        return {};
    }
    const bool isSkill = IsSkillStage(leaf_->EventId) || IsSkillStage(eventId);
    // The lock is a part of totalLength_, so endless skill clips would stay locked practically for
    // ever; above kNeverLocked it is ignored for them.
    const bool isLocked = !(isSkill && totalLength_ > kNeverLocked) && IsLocked(*leaf_, elapsed);
    if (eventId == leaf_->EventId) {
        // Mode 0 begins anew even while locked, mode 1 stays on the leaf, and other modes go on to
        // the search below.
        if (wanted->ReentryMode == 0) return {leaf_, true};
        if (wanted->ReentryMode == 1) return {isSkill && isLocked ? nullptr : leaf_};
    }
    const AnimEventLeaf* child = leaf_->FindChild(eventId);
    if (isSkill) {
        if (isLocked) return {};
        const AnimEventLeaf* beside = leaf_->Parent ? leaf_->Parent->FindChild(eventId) : nullptr;
        if (beside) return {beside};
    }
    const auto current = AnimationEventDef::Find(leaf_->EventId);
    const bool isLower = current && wanted->Priority < current->Priority;
    // An event of equal or higher priority, other than 0, is looked up below the state's root,
    // even through the lock of a leaf that is no skill: 3 against 2 interrupts, 1 against 2 is
    // ignored. If the root has no such child, the event is ignored too.
    if (wanted->Priority != 0 && !isLower) {
        if (const AnimEventLeaf* root = tree_->GetStateRoot(state)) return {root->FindChild(eventId)};
        if (isLocked) return {};
    } else if (isLocked || isLower) {
        return {};
    }
    // Without such a child it goes back one level, or stays on a leaf that has no parent.
    return {child ? child : &leaf_->ParentOrSelf()};
}

void AnimationEventPlayer::SetLeaf(const AnimEventLeaf* leaf) {
    previous_ = std::exchange(leaf_, leaf);
}

bool AnimationEventPlayer::GoToStateRoot() {
    elapsed_ = 0;
    if (!tree_ || tree_->StateLeaves.empty()) return false;
    const AnimEventLeaf* root = tree_->GetStateRoot(requestedState_);
    if (!root) requestedState_ = 0;
    SetLeaf(root ? root : &tree_->StateLeaves[0]);
    return true;
}

void AnimationEventPlayer::SwitchState(int state) {
    state_ = state;
    elapsed_ = 0;
    if (state < 0 || state >= static_cast<int>(tree_->StateLeaves.size()))
        engine::Log::Error("动作树没有编kq辑过这个状态，请检查！" + std::to_string(treeId_));
    else
        SetLeaf(tree_->GetStateRoot(state));
    ApplyStateRootClip();
}

void AnimationEventPlayer::ApplyStateRootClip() {
    const AnimEventLeaf* root = tree_ ? tree_->GetStateRoot(state_) : nullptr;
    if (!root) return;
    const auto definition = AnimationEventDef::Find(root->EventId);
    owner_->SetDefaultAnimation(definition && !definition->AnimIds.empty() ? definition->AnimIds[0] : 1);
}

// ---- Events ----

void AnimationEventPlayer::PassEvent(const AnimEventData& event) {
    if (!owner_) return;
    const auto keep = shared_from_this();
    if (!tree_) tree_ = AnimTree::Find(treeId_);
    if (leaf_) {
        // The event takes effect in a later step, so the lock is tested one frame ahead: locked
        // until 1 s, with 0.99 s elapsed and a frame of 0.02 s at rate 1, it passes.
        const float soon = elapsed_ + core::GameConfig::DTime() * owner_->GetRate();
        const Next next = FindNext(event.State, soon, event.EventId);
        if (!next.leaf) return;
        beginsAnew_ = next.beginsAnew;
        if (beginsAnew_) {
            if (!event_.Callback) TellDone(), event_ = event;  // the one before has played out
            return;
        }
        // FindNext gives a leaf only for an event with a definition, so Find can't return null
        // here. An event of lower priority than the last accepted one is dropped and an equal one
        // replaces it, until GoOn or Restart sets priority_ back to 0.
        const int priority = AnimationEventDef::Find(event.EventId)->Priority;
        if (priority < priority_) return;
        priority_ = priority;
    } else {
        requestedState_ = event.State;
        GoToStateRoot();
        priority_ = 0;
    }
    Accept(event);
}

void AnimationEventPlayer::Accept(const AnimEventData& event) {
    TellDone();
    requestedState_ = event.State;
    eventId_ = event.EventId;
    isPending_ = true;
    event_ = event;
}

void AnimationEventPlayer::ApplyPendingEvent() {
    if (!isPending_ || !owner_ || !owner_->IsInited()) return;
    if (!leaf_) return;  // the trees aren't there yet
    isPending_ = false;
    if (requestedState_ != state_) SwitchState(requestedState_);
    // Asked again, since SwitchState may have changed the leaf. The same leaf plays on
    // undisturbed, except that a skill stage starts over.
    const AnimEventLeaf* next = FindNext(requestedState_, elapsed_, eventId_).leaf;
    if (!next || (next == leaf_ && !IsSkillStage(eventId_))) return;
    elapsed_ = 0;
    const bool isSame = next == leaf_;
    if (!isSame) SetLeaf(next);
    PlayLeafClips(kNoClips, {.startRatio = isSame});
}

void AnimationEventPlayer::SetRootAnimClip(int eventId) {
    const auto definition = AnimationEventDef::Find(eventId);
    if (!definition) return FrameworkLog::Log("没有kq这个动画kq事件 id = " + std::to_string(eventId));
    rootClips_ = definition->AnimIds;
}

// Copies where the other player stands, but not its pending event or callbacks, which would
// otherwise run for both. It starts no clip itself.
void AnimationEventPlayer::Follow(const AnimationEventPlayer& other) {
    treeId_ = other.treeId_;
    tree_ = other.tree_;
    leaf_ = other.leaf_;
    previous_ = nullptr;
    state_ = requestedState_ = other.state_;
    clips_ = other.clips_;
    clipIndex_ = other.clipIndex_;
    currentClip_ = other.currentClip_;
    elapsed_ = other.elapsed_;
    totalLength_ = other.totalLength_;
    clipRemaining_ = other.clipRemaining_;
}

// ---- Clips ----

void AnimationEventPlayer::PlayLeafClips(const std::vector<int>& instead, Playing how) {
    // The first source with clips counts: the list passed in, the leaf's own, the registered
    // handler's choice, then the definition.
    if (!leaf_) return;
    std::vector<int> clips = !instead.empty() ? instead : leaf_->AnimIds;
    if (clips.empty())
        if (const int chosen = AnimationEventRegistry::InvokeHandler(leaf_->EventId, event_.Param)) clips = {chosen};
    if (!owner_) return;  // ended by the one who chose
    if (clips.empty()) clips = ClipsOf(*leaf_);
    if (clips.empty()) return;
    clips_ = std::move(clips);
    totalLength_ = 0;
    // A clip that the model lacks has length -1 and counts as 0: 1.2, -1 and 0.8 make 2 s.
    for (int clip : clips_) totalLength_ += std::max(owner_->GetClipLength(clip), 0.0f);
    fadeTime_ = previous_ ? AnimFadeTable::GetFadeTime(FadeGroupOf(*previous_), FadeGroupOf(*leaf_), totalLength_) : 0;
    clipIndex_ = 0;
    how_ = how;
    PlayListClip();
}

void AnimationEventPlayer::PlayListClip() {
    currentClip_ = clips_[clipIndex_];
    clipRemaining_ = owner_->GetClipLength(currentClip_);
    if (clipRemaining_ < 0) {
        clipRemaining_ = 0;
        return;
    }
    if (!how_.play) return;
    float start = 0;
    if (how_.startRatio) start = elapsed_ = resource::AnimationCsv::GetAnimFloat(currentClip_) * clipRemaining_;
    owner_->PlayAnimation(currentClip_, fadeTime_, how_.force, start);
}

void AnimationEventPlayer::Tick(float deltaTime) {
    if (!owner_ || !owner_->IsInited()) return;
    const auto keep = shared_from_this();
    const float passed = deltaTime * owner_->GetRate();
    visibleTimer_ -= passed;
    if (visibleTimer_ <= 0) {
        visibleTimer_ = std::numeric_limits<float>::infinity();
        owner_->SetShow(timerVisible_);
    }
    if (!tree_) tree_ = AnimTree::Find(treeId_);
    if (!leaf_) {
        if (!tree_) return;
        if (eventId_ == 0) {
            Restart(true);
        } else if (GoToStateRoot()) {  // an event has waited for the trees
            state_ = requestedState_;
            ApplyStateRootClip();
        }
        return;
    }
    if (std::exchange(beginsAnew_, false)) {
        elapsed_ = 0;
        return PlayLeafClips(kNoClips, {.play = !std::exchange(isNextQueued_, false)});
    }
    clipRemaining_ -= passed;
    elapsed_ += passed;
    // elapsed_ runs over the whole list, clipRemaining_ over one clip: with clips of 1 s and 2 s,
    // the second begins at 1 s and the list ends at 3 s.
    if (!isNextQueued_ && clipRemaining_ < kMoment && clipIndex_ + 1 < clips_.size()) {
        ++clipIndex_;
        how_.play = true;  // only the first was begun before
        PlayListClip();
    }
    if (leaf_->IsTopLevel()) return;
    if (elapsed_ >= totalLength_ - kMoment) GoOn();
    // For an event that stays at its end, GoOn has just set SampleTime to elapsed_, so this test
    // is met in the same Tick and the model freezes there.
    if (owner_ && event_.SampleTime > 0 && std::abs(elapsed_ - event_.SampleTime) <= kMoment) {
        event_.SampleTime = 0;
        owner_->SampleAnimation(elapsed_);
        owner_->StopAnimation();
    }
}

/// The event has played out.
void AnimationEventPlayer::GoOn() {
    priority_ = 0;
    const auto definition = AnimationEventDef::Find(leaf_->EventId);
    // Mode 1, also taken without a definition, leads to the state's root and 0 to the parent;
    // other values stay on the leaf.
    const int endMode = definition ? definition->EndMode : 1;
    const bool toRoot = endMode == 1;
    const AnimEventLeaf* next = toRoot ? tree_->GetStateRoot(state_) : endMode == 0 ? &leaf_->ParentOrSelf() : nullptr;
    if (toRoot && !isNextQueued_) {
        elapsed_ = 0;
        // Starts the root's first clip now; PlayLeafClips below then gets play as false and only
        // sets the counters, or the clip would begin twice.
        QueueRootClips(next);
        isNextQueued_ = true;
    }
    if (next) {
        elapsed_ = 0;
        if (next != leaf_) SetLeaf(next);
        PlayLeafClips(toRoot ? rootClips_ : kNoClips, {.play = !std::exchange(isNextQueued_, false)});
    } else if (event_.SampleTime != 0) {
        event_.SampleTime = elapsed_;
    }
    // Runs after the move, so an event passed by it starts from the new leaf. The done callback
    // waits for another event or a restart.
    const EventCallback callback = std::exchange(event_.Callback, {});
    const engine::Value object = event_.CallbackObject;
    const int value = event_.IntParam;
    engine::Guard("what follows an animation event", [&] { callback(object, value); });
}

/// The fade back takes as long as the clips that have ended.
void AnimationEventPlayer::QueueRootClips(const AnimEventLeaf* next) {
    const std::vector<int>& clips = !rootClips_.empty() ? rootClips_ : next ? ClipsOf(*next) : kNoClips;
    if (!clips.empty()) owner_->PlayAnimation(clips[0], totalLength_ - elapsed_, true, 0);
}

void AnimationEventPlayer::SetVisibleTimer(float seconds, bool visible) {
    // Tick counts this down at the owner's rate: 1 s at rate 2 takes half a second. A later call
    // replaces the one before.
    visibleTimer_ = seconds;
    timerVisible_ = visible;
}

float AnimationEventPlayer::GetAnimationProcess() const {
    if (isPending_ || totalLength_ <= 0) return 0;
    return totalLength_ >= kEndlessLength ? 2 : engine::Clamp01(elapsed_ / totalLength_);
}

}  // namespace object
