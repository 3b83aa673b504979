/*
 * Plays a press as a walk through four phases, each shown by a scale tween. OnPress enters
 * Shrinking, and LateUpdate goes on from there by comparing real time with phaseEnd_. Letting go
 * only clears isHeld_, so growing waits until the way down is over.
 */
#include "ui/controls/UIButtonScale.h"

#include "engine/objects/Value.h"
#include "ui/event/RealTime.h"
#include "ui/input/UICamera.h"
#include "ui/tween/Tweens.h"

namespace ui {

using engine::Vector3;

ENGINE_DEFINE(UIButtonScale, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.Interaction.UIButtonScale") {
    type.Stored("tweenTarget", &UIButtonScale::tweenTarget)
        .Stored("hover", &UIButtonScale::hover)
        .Stored("pressed", &UIButtonScale::pressed)
        .Stored("duration", &UIButtonScale::duration)
        .Method("OnPress", &UIButtonScale::OnPress)
        .Method("OnHover", &UIButtonScale::OnHover)
        .Method("OnSelect", &UIButtonScale::OnSelect)
        .Method("Release", &UIButtonScale::Release);
}

void UIButtonScale::Start() {
    // OnPress calls this too. The guard keeps a shrunken scale from being measured as the starting
    // one.
    if (hasStarted_) return;
    hasStarted_ = true;
    if (!tweenTarget) tweenTarget = &GetTransform();
    startScale_ = tweenTarget->LocalScale();
}

void UIButtonScale::Begin(float seconds, Vector3 scale) {
    TweenScale* tween = tweenTarget ? TweenScale::Begin(tweenTarget->GetNode(), seconds, scale) : nullptr;
    if (tween) tween->method = TweenMethod::eEaseInOut;
}

void UIButtonScale::Enter(Phase phase, float seconds, Vector3 scale) {
    phase_ = phase;
    phaseEnd_ = RealTime::time() + seconds;
    Begin(seconds, scale);
}

Vector3 UIButtonScale::RestingScale() const {
    return UICamera::IsHovered(&GetNode()) ? Scale(startScale_, hover) : startScale_;
}

void UIButtonScale::OnPress(bool isPressed) {
    if (!isPressed) return Release();
    if (!IsEnabled()) return;
    Start();
    if (!tweenTarget) return;
    const Vector3 small = Scale(startScale_, pressed);
    // What is half grown back has half the way.
    const float whole = (startScale_ - pressed).Magnitude();
    const float left = (tweenTarget->LocalScale() - small).Magnitude();
    isHeld_ = true;
    // With a starting scale of 1, pressed 0.95 and a duration of 0.2, a press at 0.975 takes 0.1
    // seconds. The clamp keeps a scale above the starting one from taking longer than the
    // duration.
    Enter(Phase::Shrinking, whole > 0 ? engine::Clamp01(left / whole) * duration : 0, small);
}

void UIButtonScale::LateUpdate() {
    const bool isOver = RealTime::time() >= phaseEnd_;
    if (phase_ == Phase::Shrinking && isOver) phase_ = Phase::Small;
    // Reached in the same frame in which the shrinking ends, if the press is already over.
    if (phase_ == Phase::Small && !isHeld_) return Enter(Phase::Growing, duration, RestingScale());
    // Asks for the hover again, as the pointer may have come or gone meanwhile.
    if (phase_ == Phase::Growing && isOver) Enter(Phase::Idle, 0, RestingScale());
}

void UIButtonScale::OnApplicationFocus(bool focused) {
    if (!focused && phase_ == Phase::Small && IsEnabled()) Begin(0, startScale_);
}

void UIButtonScale::OnDisable() {
    phase_ = Phase::Idle;
    isHeld_ = false;
    // Before Start the starting scale isn't measured yet and must not be applied.
    TweenScale* tween = hasStarted_ && tweenTarget ? tweenTarget->GetNode().GetComponent<TweenScale>() : nullptr;
    if (!tween) return;
    tween->SetValue(startScale_);
    tween->SetEnabled(false);
}

}  // namespace ui
