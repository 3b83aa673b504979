/*
 * Colours a target by the state of a button: normal, hover, pressed or disabled. Messages for
 * hover, press and drag check GetIsEnabled and go through Change to SetState, which tweens to the
 * new colour or, without a duration, sets it directly. Prepare finds the target's own colour on
 * first use and keeps it twice: `defaultColor_` can be changed, `startingColor_` is what a reset
 * returns to. SetState and InitFromTarget can be overridden, and a subclass relies on the base's
 * part running first.
 */
#include "ui/controls/UIButtonColor.h"

#include "engine/render/Light.h"
#include "engine/render/Renderer.h"
#include "ui/input/UICamera.h"
#include "ui/tween/Tweens.h"

namespace ui {

ENGINE_DEFINE(UIButtonColor, UIWidgetContainer, "Tessark.CommonSystem.UICommon.Interaction.UIButtonColor") {
    type.Stored("tweenTarget", &UIButtonColor::tweenTarget)
        .Stored("hover", &UIButtonColor::hover)
        .Stored("hoverGray", &UIButtonColor::hoverGray)
        .Stored("pressed", &UIButtonColor::pressed)
        .Stored("pressGray", &UIButtonColor::pressGray)
        .Stored("disabledColor", &UIButtonColor::disabledColor)
        .Stored("disabledGray", &UIButtonColor::disabledGray)
        .Stored("duration", &UIButtonColor::duration)
        .Stored("mNormalGray", &UIButtonColor::mNormalGray)
        .Method("CacheDefaultColor", &UIButtonColor::CacheDefaultColor)
        .Method("ResetDefaultColor", &UIButtonColor::ResetDefaultColor)
        .Method("OnHover", &UIButtonColor::OnHover)
        .Method("OnPress", &UIButtonColor::OnPress)
        .Method("OnDragOver", &UIButtonColor::OnDragOver)
        .Method("OnDragOut", &UIButtonColor::OnDragOut);
}

// ---- The target ----

void UIButtonColor::Prepare() {
    if (initDone_) return;
    // Set before the call, because InitFromTarget may clear it again to ask for another try.
    initDone_ = true;
    InitFromTarget();
}

void UIButtonColor::InitFromTarget() {
    if (!tweenTarget) return;
    // A widget comes before a material, and a material before a light.
    if ((widget_ = tweenTarget->GetComponent<UIWidget>())) {
        startingColor_ = defaultColor_ = widget_->AwakeColor();
        widget_->SetGrayState(mNormalGray);
        return;
    }
    auto* renderer = tweenTarget->GetComponent<engine::Renderer>();
    const engine::Material* material = renderer ? renderer->GetMaterial() : nullptr;
    const auto* light = tweenTarget->GetComponent<engine::Light>();
    if (material) {
        startingColor_ = defaultColor_ = material->MainColor();
    } else if (light) {
        startingColor_ = defaultColor_ = light->color;
    } else {
        // Nothing here has a colour, so the target is dropped. With the flag cleared, a target
        // assigned later is looked up by the next Prepare.
        tweenTarget = nullptr;
        initDone_ = false;
    }
}

void UIButtonColor::SetNormalGray(bool gray) {
    if (mNormalGray == gray) return;
    mNormalGray = gray;
    // In another state just the field changes; without a duration, ApplyStateColor takes it up on
    // the return to normal.
    if (state_ == ButtonState::eNormal && widget_) widget_->SetGrayState(gray);
}

engine::Color UIButtonColor::defaultColor() {
    Prepare();
    return defaultColor_;
}

void UIButtonColor::SetDefaultColor(Color color) {
    Prepare();
    defaultColor_ = color;
    // SetState ignores a state that is already set, so another one is put in first to make it
    // apply the new colour. A button that is disabled does return early there, which is fine, as
    // its colour doesn't depend on the default.
    const ButtonState shown = std::exchange(state_, ButtonState::eDisabled);
    SetState(shown, false);
}

void UIButtonColor::ResetDefaultColor() {
    Prepare();
    SetDefaultColor(startingColor_);
}

// ---- States ----

void UIButtonColor::SetState(ButtonState state, bool instant) {
    // Comes before the comparison, so that even a call that changes nothing leaves the target's
    // colours read.
    Prepare();
    if (state_ == state) return;
    state_ = state;
    if (duration > 0)
        UpdateColor(instant);
    else
        ApplyStateColor();
}

UIButtonColor::Look UIButtonColor::LookOf(ButtonState state) const {
    switch (state) {
        case ButtonState::eHover:
            return {hover, hoverGray};
        case ButtonState::ePressed:
            return {pressed, pressGray};
        case ButtonState::eDisabled:
            return {disabledColor, disabledGray};
        case ButtonState::eNormal:
            break;
    }
    return {defaultColor_, mNormalGray};
}

// Works for widgets, materials and lights alike, while ApplyStateColor reaches widgets alone.
void UIButtonColor::UpdateColor(bool instant) {
    if (!tweenTarget) return;
    TweenColor* tween = TweenColor::Begin(*tweenTarget, duration, LookOf(state_).color);
    if (!instant || !tween) return;
    // An instant change begins the tween as well, then jumps to its end and switches it off.
    tween->SetValue(tween->to);
    tween->SetEnabled(false);
}

void UIButtonColor::ApplyStateColor() {
    if (!widget_ || !tweenTarget) return;
    const Look look = LookOf(state_);
    widget_->SetColor(look.color);
    widget_->SetGrayState(look.gray);
}

void UIButtonColor::Change(ButtonState state) {
    Prepare();
    // Without a target, messages leave the state alone; a direct SetState still records it.
    if (tweenTarget) SetState(state, false);
}

// ---- Messages ----

void UIButtonColor::OnHover(bool isOver) {
    if (GetIsEnabled()) Change(isOver ? ButtonState::eHover : ButtonState::eNormal);
}

void UIButtonColor::OnPress(bool isPressed) {
    const TouchPtr touch = UICamera::currentTouch;
    if (!touch || !GetIsEnabled()) return;
    if (isPressed) return Change(ButtonState::ePressed);
    const ControlScheme scheme = UICamera::currentScheme();
    // After a release, only a controller or a mouse that is still over the node leads back to
    // hover. A finger lifted on the button leads to normal, since it doesn't go on hovering.
    const bool isOver =
        touch->current == &GetNode() &&
        (scheme == ControlScheme::eController || (scheme == ControlScheme::eMouse && UICamera::IsHovered(&GetNode())));
    Change(isOver ? ButtonState::eHover : ButtonState::eNormal);
}

void UIButtonColor::OnDragOver() {
    if (GetIsEnabled()) Change(ButtonState::ePressed);
}

void UIButtonColor::OnDragOut() {
    if (GetIsEnabled()) Change(ButtonState::eNormal);
}

// ---- Life ----

void UIButtonColor::Start() {
    Prepare();
    // Shown at once, so a button that starts disabled doesn't fade into it.
    if (!GetIsEnabled()) SetState(ButtonState::eDisabled, true);
}

void UIButtonColor::OnEnable() {
    // Before the first preparation there is no state to refresh. The touch below comes second, so
    // a press in progress wins over the hover state.
    if (initDone_) OnHover(UICamera::IsHovered(&GetNode()));
    const TouchPtr touch = UICamera::currentTouch;
    if (!touch) return;
    if (touch->pressedObject == &GetNode())
        OnPress(true);
    else if (touch->current == &GetNode())
        OnHover(true);
}

void UIButtonColor::OnDisable() {
    // An unprepared button has changed nothing, and SetState would prepare it just to undo that.
    if (!initDone_ || state_ == ButtonState::eNormal) return;
    // Returns to normal without a fade, so the next enabling starts from there.
    SetState(ButtonState::eNormal, true);
    TweenColor* tween = tweenTarget ? tweenTarget->GetComponent<TweenColor>() : nullptr;
    if (!tween) return;
    // Stops a TweenColor that SetState didn't touch too, as with a duration of 0, and leaves the
    // target in its default colour.
    tween->SetValue(defaultColor_);
    tween->SetEnabled(false);
}

}  // namespace ui
