/*
 * Turns the input messages of a node into plays of an animation. Each message method checks the
 * trigger and calls Play with a direction; Play finds the target, lets ActiveAnimation run the
 * clip and hooks OnFinished to its end. For triggers that follow a state both ways, activated_
 * keeps the last direction, so a repeated message doesn't start the clip again.
 */
#include "ui/triggers/UIPlayAnimation.h"

#include "engine/objects/Kinds.h"
#include "ui/controls/UIButton.h"
#include "ui/input/UICamera.h"
#include "ui/tween/ActiveAnimation.h"

namespace ui {

using enum AnimationTrigger;

namespace {
bool IsOtherMouseButton() {
    return UICamera::currentTouchID == -2 || UICamera::currentTouchID == -3;
}
}  // namespace

ENGINE_DEFINE(UIPlayAnimation, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.Interaction.UIPlayAnimation") {
    type.Stored("target", &UIPlayAnimation::target)
        .Stored("animator", &UIPlayAnimation::animator)
        .Stored("clipName", &UIPlayAnimation::clipName)
        .Stored("loopEnable", &UIPlayAnimation::loopEnable)
        .Stored("trigger", &UIPlayAnimation::trigger)
        .Stored("playDirection", &UIPlayAnimation::playDirection)
        .Stored("resetOnPlay", &UIPlayAnimation::resetOnPlay)
        .Stored("clearSelection", &UIPlayAnimation::clearSelection)
        .Stored("ifDisabledOnPlay", &UIPlayAnimation::ifDisabledOnPlay)
        .Stored("disableWhenFinished", &UIPlayAnimation::disableWhenFinished)
        .Stored("onFinished", &UIPlayAnimation::onFinished)
        .Stored("evenReceiver", &UIPlayAnimation::evenReceiver)
        .Stored("callWhenFinished", &UIPlayAnimation::callWhenFinished)
        .Method("PlayForward", &UIPlayAnimation::PlayForward)
        .Method("PlayReverse", &UIPlayAnimation::PlayReverse)
        .Method("OnHover", &UIPlayAnimation::OnHover)
        .Method("OnPress", &UIPlayAnimation::OnPress)
        .Method("OnClick", &UIPlayAnimation::OnClick)
        .Method("OnDoubleClick", &UIPlayAnimation::OnDoubleClick)
        .Method("OnSelect", &UIPlayAnimation::OnSelect)
        .Method("OnDragOver", &UIPlayAnimation::OnDragOver)
        .Method("OnDragOut", &UIPlayAnimation::OnDragOut)
        .Method("OnDrop", &UIPlayAnimation::OnDrop);
}

void UIPlayAnimation::Awake() {
    PlayOnEvent::Awake();
    const auto* button = GetNode().GetComponent<UIButton>();
    // Read once, so a later change of the button's setting isn't noticed.
    dragHighlight_ = button && button->dragHighlight;
}

void UIPlayAnimation::Start() {
    PlayOnEvent::Start();
    if (!target && !animator) animator = GetNode().GetComponentInChildren<engine::Animator>();
    // ActiveAnimation moves it step by step, so it must not run by its own time.
    if (animator) return animator->SetEnabled(false);
    if (!target) target = GetNode().GetComponentInChildren<engine::Animation>();
    if (target) target->SetEnabled(false);
}

// ---- Playing ----

void UIPlayAnimation::FindTarget() {
    // Needed when Play is called before Start has chosen. The order differs: here an Animation is
    // preferred, in Start an Animator.
    if (target || animator) return;
    target = GetNode().GetComponentInChildren<engine::Animation>();
    if (!target) animator = GetNode().GetComponentInChildren<engine::Animator>();
}

void UIPlayAnimation::Play(bool forward, bool onlyIfDifferent) {
    FindTarget();
    // activated_ begins as false, so a PlayReverse before any forward play does nothing.
    if ((!target && !animator) || (onlyIfDifferent && activated_ == forward)) return;
    if (onlyIfDifferent) activated_ = forward;
    if (clearSelection && UICamera::selectedObject() == &GetNode()) UICamera::SetSelectedObject(nullptr);
    const int sign = PlayDirectionUtil::ToInt(playDirection);
    // Two reversals cancel out: where sign is -1, a call with forward false gives 1. A sign of 0
    // stays 0 either way.
    const PlayDirection direction = PlayDirectionUtil::FromInt(forward ? sign : -sign);
    const ActiveAnimation::Options options{ifDisabledOnPlay, disableWhenFinished, loopEnable};
    ActiveAnimation* active = target ? ActiveAnimation::Play(*target, clipName, direction, options)
                                     : ActiveAnimation::Play(*animator, clipName, direction, options);
    // Null means that the node is switched off and ifDisabledOnPlay doesn't allow for that.
    if (!active) return;
    if (resetOnPlay) active->Reset();
    // Has to follow ActiveAnimation::Play, which clears the list. That also keeps callbacks of
    // earlier plays from piling up.
    if (!onFinished.empty())
        EventDelegate::AddCallback(active->onFinished, {this, &UIPlayAnimation::OnFinished},
                                   TakeUserID(s_DicFinish, active->GetNode()), true);
}

void UIPlayAnimation::Sample(float normalizedTime) {
    if (target) {
        if (!target->IsPlaying()) target->Play();
        for (const auto& state : target->States()) state->SetNormalizedTime(normalizedTime);
        target->Sample();
    } else if (animator) {
        animator->Play(clipName, 0, normalizedTime);
        // A step of zero seconds shows the new moment without moving on from it.
        animator->Step(0);
    }
}

void UIPlayAnimation::OnFinished(int /*id*/) {
    TellFinished(current, this);
}

// ---- Messages ----

void UIPlayAnimation::OnHover(bool isOver) {
    // With eOnHover both states arrive and only a change should play. With eOnHoverTrue only one
    // state gets through, so comparing with the last direction would let it play just once;
    // dualState() is false there and each message plays.
    if (Wants(eOnHover, eOnHoverTrue, eOnHoverFalse, isOver)) Play(isOver, dualState());
}

void UIPlayAnimation::OnPress(bool isPressed) {
    if (!IsOtherMouseButton() && Wants(eOnPress, eOnPressTrue, eOnPressFalse, isPressed)) Play(isPressed, dualState());
}

void UIPlayAnimation::OnClick() {
    // A click has no opposite that would set activated_ back, so it plays each time.
    if (IsEnabled() && trigger == eOnClick && !IsOtherMouseButton()) Play(true, false);
}

void UIPlayAnimation::OnDoubleClick() {
    if (IsEnabled() && trigger == eOnDoubleClick && !IsOtherMouseButton()) Play(true, false);
}

void UIPlayAnimation::OnSelect(bool isSelected) {
    if (Wants(eOnSelect, eOnSelectTrue, eOnSelectFalse, isSelected)) Play(isSelected, dualState());
}

void UIPlayAnimation::OnDragOver() {
    const TouchPtr touch = UICamera::currentTouch;
    if (!IsEnabled() || !dualState() || !touch) return;
    // The node being dragged returns to its forward state when the pointer is over it again. Other
    // drags count only for a press trigger beside a button with dragHighlight.
    if (touch->draggedObject == &GetNode() || (dragHighlight_ && trigger == eOnPress)) Play(true, true);
}

void UIPlayAnimation::OnDragOut() {
    // Still being the hovered object means that the pointer hasn't left, so the state stays.
    if (IsEnabled() && dualState() && UICamera::hoveredObject() != &GetNode()) Play(false, true);
}

void UIPlayAnimation::OnDrop(engine::Handle<Node> dropped) {
    // Ends the pressed look when something else is dropped here.
    if (IsEnabled() && trigger == eOnPress && dropped != &GetNode()) Play(false, true);
}

}  // namespace ui
