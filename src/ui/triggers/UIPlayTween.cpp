/*
 * Runs the tweens of one group when a message fits the trigger, and tells once when the last has
 * finished. Play collects tweens in tweens_, counts those of the group in active_ and starts them;
 * OnFinished counts back down. Update does what no message brings: it notices when the pointer
 * leaves the node's children, and it switches the target off after the tweens ran the wanted way.
 */
#include "ui/triggers/UIPlayTween.h"

#include <algorithm>

#include "engine/objects/Kinds.h"
#include "ui/event/UITools.h"
#include "ui/input/UICamera.h"
#include "ui/tween/UITweener.h"

namespace ui {

using enum AnimationTrigger;

ENGINE_DEFINE(UIPlayTween, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.Interaction.UIPlayTween") {
    type.Stored("tweenTarget", &UIPlayTween::tweenTarget)
        .Stored("tweenGroup", &UIPlayTween::tweenGroup)
        .Stored("trigger", &UIPlayTween::trigger)
        .Stored("playDirection", &UIPlayTween::playDirection)
        .Stored("resetOnPlay", &UIPlayTween::resetOnPlay)
        .Stored("resetIfDisabled", &UIPlayTween::resetIfDisabled)
        .Stored("ifDisabledOnPlay", &UIPlayTween::ifDisabledOnPlay)
        .Stored("disableWhenFinished", &UIPlayTween::disableWhenFinished)
        .Stored("includeChildren", &UIPlayTween::includeChildren)
        .Stored("onFinished", &UIPlayTween::onFinished)
        .Stored("evenReceiver", &UIPlayTween::evenReceiver)
        .Stored("callWhenFinished", &UIPlayTween::callWhenFinished)
        .Method("Play", &UIPlayTween::Play)
        .Method("OnHover", &UIPlayTween::OnHover)
        .Method("OnPress", &UIPlayTween::OnPress)
        .Method("OnClick", &UIPlayTween::OnClick)
        .Method("OnDoubleClick", &UIPlayTween::OnDoubleClick)
        .Method("OnSelect", &UIPlayTween::OnSelect)
        .Method("OnDragOver", &UIPlayTween::OnDragOver)
        .Method("OnDragOut", &UIPlayTween::OnDragOut);
}

void UIPlayTween::Start() {
    PlayOnEvent::Start();
    if (!tweenTarget) tweenTarget = &GetNode();
}

// ---- Playing ----

void UIPlayTween::Play(bool forward) {
    // A target that was set but is gone must not be replaced by the own node, which stands in only
    // for one never set.
    if (tweenTarget.WasSet() && !tweenTarget) return;
    Node& target = tweenTarget ? *tweenTarget : GetNode();
    if (!target.ActiveInHierarchy()) {
        if (ifDisabledOnPlay != EnableCondition::eEnableThenPlay) return;
        UITools::SetActive(&target, true);
    }
    const auto tweens =
        includeChildren ? target.GetComponentsInChildren<UITweener>(true) : target.GetComponents<UITweener>();
    // Holds other groups too, so each loop over it checks tweenGroup again.
    tweens_.assign(tweens.begin(), tweens.end());
    if (tweens_.empty()) {
        // With nothing to run, the end counts as reached and the target goes off at once.
        if (disableWhenFinished != DisableCondition::eDoNotDisable) UITools::SetActive(&target, false);
        return;
    }
    if (playDirection == PlayDirection::eReverse) forward = !forward;
    direction_ = forward ? 1 : -1;
    // Counted first: one without a duration is through at once.
    active_ = static_cast<int>(std::ranges::count(tweens, tweenGroup, &UITweener::tweenGroup));
    // Goes over a copy, because a tween may finish while it is being started, and whoever hears of
    // that may call Play and refill tweens_.
    for (const auto& tween : std::vector(tweens_))
        if (tween && tween->tweenGroup == tweenGroup) StartTween(*tween, forward);
}

void UIPlayTween::StartTween(UITweener& tween, bool forward) {
    const bool toggles = playDirection == PlayDirection::eToggle;
    if (!toggles && (resetOnPlay || (resetIfDisabled && !tween.IsEnabled()))) {
        tween.Play(forward);
        tween.ResetToBeginning();
    }
    // Added before the tween starts. One that is through at once would otherwise end unheard, and
    // active_ would never reach 0.
    EventDelegate::AddCallback(tween.onFinished, {this, &UIPlayTween::OnFinished}, 0, true);
    if (toggles)
        tween.Toggle();
    else
        tween.Play(forward);
}

bool UIPlayTween::IsPlaying() const {
    return std::ranges::any_of(tweens_, [this](const auto& tween) {
        return tween && tween->tweenGroup == tweenGroup && tween->IsActiveAndEnabled();
    });
}

void UIPlayTween::OnFinished(int /*id*/) {
    // With three tweens the third call tells.
    if (--active_ == 0) TellFinished(current, this);
}

void UIPlayTween::Update() {
    if (watchesHover_) {
        const Node* hovered = UICamera::hoveredObject();
        // The pointer is over nothing or outside the node's branch, so the leaving that OnHover
        // held back is sent now.
        if (!hovered || !hovered->GetTransform().IsChildOf(GetTransform())) {
            watchesHover_ = false;
            OnHover(false);
        }
    }
    if (disableWhenFinished != DisableCondition::eDoNotDisable && !tweens_.empty()) DisableFinished();
}

void UIPlayTween::DisableFinished() {
    bool ranThatWay = true;
    for (const auto& tween : tweens_) {
        if (!tween || tween->tweenGroup != tweenGroup) continue;
        // One that still runs postpones the decision to a later frame.
        if (tween->IsEnabled()) return;
        // One without a duration doesn't know which way it went.
        const int direction = tween->duration == 0 ? direction_ : tween->direction();
        // A single tween that went the other way keeps the target on: with 1 wanted, directions 1
        // and -1 don't switch it off.
        if (direction != DisableConditionUtil::ToInt(disableWhenFinished)) ranThatWay = false;
    }
    // Emptied so that this is decided once for each Play, not in each frame.
    tweens_.clear();
    if (ranThatWay) UITools::SetActive(tweenTarget.Get(), false);
}

// ---- Messages ----

void UIPlayTween::OnHover(bool isOver) {
    if (!Wants(eOnHover, eOnHoverTrue, eOnHoverFalse, isOver) || isOver == activated_) return;
    const Node* hovered = UICamera::hoveredObject();
    // Moving on to a child isn't leaving. The message is turned into still being over, and with
    // activated_ set nothing plays until Update sees the pointer go.
    if (!isOver && hovered && hovered->GetTransform().IsChildOf(GetTransform())) {
        watchesHover_ = isOver = true;
        if (activated_) return;
    }
    activated_ = isOver && trigger == eOnHover;
    Play(isOver);
}

void UIPlayTween::OnPress(bool isPressed) {
    if (!Wants(eOnPress, eOnPressTrue, eOnPressFalse, isPressed)) return;
    // Remembered only for the trigger that plays both ways, so that OnDragOut can play it back.
    activated_ = isPressed && trigger == eOnPress;
    Play(isPressed);
}

void UIPlayTween::OnClick() {
    if (IsEnabled() && trigger == eOnClick) Play(true);
}

void UIPlayTween::OnDoubleClick() {
    if (IsEnabled() && trigger == eOnDoubleClick) Play(true);
}

void UIPlayTween::OnSelect(bool isSelected) {
    if (!Wants(eOnSelect, eOnSelectTrue, eOnSelectFalse, isSelected)) return;
    activated_ = isSelected && trigger == eOnSelect;
    Play(isSelected);
}

void UIPlayTween::OnDragOver() {
    if (trigger == eOnHover) OnHover(true);
}

void UIPlayTween::OnDragOut() {
    // The exchange makes the way back happen once. It also covers a press whose pointer is dragged
    // off the node.
    if (!IsEnabled() || !std::exchange(activated_, false)) return;
    Play(false);
}

}  // namespace ui
