/*
 * Moves an Animation or an Animator by hand in RealTime's seconds, forwards or backwards, and
 * tells when it is through. Either static Play takes the one ActiveAnimation of the node, points
 * it at one of the two and lets PlayClip choose direction and clip. Update then advances it frame
 * by frame until End switches the component off, tells the listeners and perhaps switches off the
 * node.
 */
#include "ui/tween/ActiveAnimation.h"

#include "engine/objects/Kinds.h"
#include "ui/event/RealTime.h"
#include "ui/event/UITools.h"
#include "ui/input/EventCalls.h"
#include "ui/panel/UIPanel.h"

namespace ui {

ENGINE_DEFINE(ActiveAnimation, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.Internal.ActiveAnimation") {
    type.Stored("onFinished", &ActiveAnimation::onFinished)
        .Stored("evenReceiver", &ActiveAnimation::evenReceiver)
        .Stored("callWhenFinished", &ActiveAnimation::callWhenFinished)
        .Method("Finish", &ActiveAnimation::Finish)
        .Method("Reset", &ActiveAnimation::Reset);
}

void ActiveAnimation::Start() {
    if (!EventDelegate::IsValid(onFinished)) return;
    evenReceiver = nullptr;
    callWhenFinished.clear();
}

// ---- Playing ----

bool ActiveAnimation::Enable(engine::Node& node, EnableCondition condition) {
    if (node.ActiveInHierarchy()) return true;
    if (condition != EnableCondition::eEnableThenPlay) return false;
    UITools::SetActive(&node, true);
    for (UIPanel* panel : node.GetComponentsInChildren<UIPanel>()) panel->Refresh();
    return true;
}

ActiveAnimation& ActiveAnimation::Prepare(engine::Node& node, const Options& options) {
    ActiveAnimation& active = *node.GetOrAddComponent<ActiveAnimation>();
    active.loopEnable_ = options.loopEnable;
    active.disableDirection_ = options.whenFinished;
    // Callers add their callbacks after Play returns. lastDirection_ is kept on purpose of the
    // toggle, which turns the last play round.
    active.onFinished.clear();
    return active;
}

ActiveAnimation* ActiveAnimation::Play(engine::Animation& animation, const std::string& clipName,
                                       PlayDirection direction, Options options) {
    if (!Enable(animation.GetNode(), options.ifDisabled)) return nullptr;
    ActiveAnimation& active = Prepare(animation.GetNode(), options);
    active.animation_ = &animation;
    active.animator_ = nullptr;
    active.PlayClip(clipName, direction);
    animation.Sample();
    return &active;
}

ActiveAnimation* ActiveAnimation::Play(engine::Animator& animator, const std::string& clipName, PlayDirection direction,
                                       Options options) {
    // Enable refuses a disabled node under eIgnoreDisabledState, so for an Animator it isn't asked
    // at all.
    const bool ignoresState = options.ifDisabled == EnableCondition::eIgnoreDisabledState;
    if (!ignoresState && !Enable(animator.GetNode(), options.ifDisabled)) return nullptr;
    ActiveAnimation& active = Prepare(animator.GetNode(), options);
    active.animation_ = nullptr;
    active.animator_ = &animator;
    active.PlayClip(clipName, direction);
    animator.Step(0);
    return &active;
}

void ActiveAnimation::PlayClip(const std::string& clipName, PlayDirection direction) {
    if (direction == PlayDirection::eToggle)
        direction = lastDirection_ == PlayDirection::eForward ? PlayDirection::eReverse : PlayDirection::eForward;
    if (animator_) return PlayAnimator(clipName, direction);
    if (!animation_) return;
    lastDirection_ = direction;
    PlayAnimation(clipName);
}

void ActiveAnimation::PlayAnimation(const std::string& clipName) {
    SetEnabled(true);
    notify_ = true;
    // AdvanceAnimation moves the states, and the component's own time must not add to that.
    animation_->SetEnabled(false);
    // A clip that is already playing isn't started again, so a change of direction goes on from
    // where it is.
    if (clipName.empty() ? !animation_->IsPlaying() : !animation_->IsPlaying(clipName))
        clipName.empty() ? animation_->Play() : animation_->Play(clipName);
    const bool isReverse = lastDirection_ == PlayDirection::eReverse;
    for (const auto& state : animation_->States()) {
        if (!clipName.empty() && state->name != clipName) continue;
        // Taking the absolute value first keeps repeated plays from flipping the sign: 2 and -2
        // both become -2 in reverse.
        state->speed = isReverse ? -std::abs(state->speed) : std::abs(state->speed);
        // At the very end of its way a clip begins anew from the other side. In reverse a clip of
        // 2 seconds at time 0 starts from 2, while one at 0.7 goes on from there.
        if (isReverse && state->time == 0)
            state->time = state->Length();
        else if (!isReverse && state->time == state->Length())
            state->time = 0;
    }
}

void ActiveAnimation::PlayAnimator(const std::string& clipName, PlayDirection direction) {
    notify_ = true;
    // Must be worked out before lastDirection_ changes, since isPlaying() judges by the old
    // direction.
    const bool turnsRound = IsEnabled() && clip_ == clipName && isPlaying();
    lastDirection_ = direction;
    // Moved by its own time as well, it would never come back.
    animator_->SetEnabled(false);
    // The running clip keeps its place, and Update merely steps the other way from now on.
    if (turnsRound) return;
    SetEnabled(true);
    clip_ = clipName;
    animator_->Play(clipName, 0, direction == PlayDirection::eReverse ? 1 : 0);
}

// ---- Where it is ----

float ActiveAnimation::playbackTime() {
    if (!animator_) return 0;
    const auto state = animator_->CurrentState(0);
    // The 0.5 is neither end, so isPlaying() stays true and a loop doesn't finish. Clamping turns
    // 1.3 into exactly 1, which isPlaying() compares with.
    return loopEnable_ && state.loop ? 0.5f : engine::Clamp01(state.normalizedTime);
}

bool ActiveAnimation::isPlaying() {
    const bool isReverse = lastDirection_ == PlayDirection::eReverse;
    if (animator_) return playbackTime() != (isReverse ? 0 : 1);
    if (!animation_) return false;
    for (const auto& state : animation_->States()) {
        if (!state->enabled) continue;
        if (lastDirection_ == PlayDirection::eToggle || (isReverse ? state->time > 0 : state->time < state->Length()))
            return true;
    }
    return false;
}

void ActiveAnimation::JumpTo(bool end) {
    if (animation_) {
        for (const auto& state : animation_->States()) state->time = end ? state->Length() : 0;
        animation_->Sample();
    } else if (animator_) {
        animator_->Play(clip_, 0, end ? 1 : 0);
        animator_->Step(0);
    }
}

// ---- Each frame ----

void ActiveAnimation::Update() {
    const float seconds = RealTime::deltaTime();
    if (seconds == 0) return;
    if (animator_) {
        animator_->Step(lastDirection_ == PlayDirection::eReverse ? -seconds : seconds);
        if (isPlaying()) return;
    } else if (animation_) {
        if (AdvanceAnimation(seconds)) return;
    } else {
        // Nothing is left to move, so it stops without telling anyone.
        return SetEnabled(false);
    }
    End();
}

bool ActiveAnimation::AdvanceAnimation(float seconds) {
    bool goesOn = false;
    for (const auto& state : animation_->States()) {
        if (!state->enabled) continue;
        const float step = state->speed * seconds;
        state->time += step;
        // The sign of the speed, set in PlayAnimation, decides which end counts.
        const bool isThrough = step < 0 ? state->time <= 0 : state->time >= state->Length();
        // Lands exactly on the end, because PlayAnimation compares with it for equality: at 1.9 of
        // 2 seconds a step of 0.2 gives 2, not 2.1.
        if (isThrough) state->time = step < 0 ? 0 : state->Length();
        // The longest state decides, as one that isn't through keeps it all going.
        goesOn |= !isThrough;
    }
    animation_->Sample();
    return goesOn;
}

void ActiveAnimation::End() {
    // Switched off before the listeners hear of it, so that being enabled afterwards means a new
    // start.
    SetEnabled(false);
    // Cleared before telling as well, or a play started by a listener would lose its own notice.
    if (!std::exchange(notify_, false)) return;
    // A listener may destroy this component, so the handle is checked before members are touched
    // again.
    const engine::Handle<ActiveAnimation> self = this;
    if (!current) {
        const Scoped<engine::Handle<ActiveAnimation>> telling(current, this);
        EventDelegate::ExecuteAll(onFinished);
        if (evenReceiver && !callWhenFinished.empty()) evenReceiver->SendMessage(callWhenFinished);
    }
    // Whoever heard of it may have started it again.
    const bool isOver = self && !IsEnabled();
    // The node goes off only after a run in the chosen direction, so a play the other way leaves
    // it on.
    if (isOver && disableDirection_ != DisableCondition::eDoNotDisable &&
        DisableConditionUtil::ToInt(disableDirection_) == PlayDirectionUtil::ToInt(lastDirection_))
        UITools::SetActive(&GetNode(), false);
}

}  // namespace ui
