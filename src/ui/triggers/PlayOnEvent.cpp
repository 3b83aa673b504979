/*
 * Connects a player with the UIToggle beside it and prepares activated_, the state that derived
 * classes compare later events with. OnEnable adds the toggle callback and OnDisable removes it. A
 * change goes through OnToggle, which checks the trigger and hands the new state to OnToggled.
 */
#include "ui/triggers/PlayOnEvent.h"

#include "ui/controls/UIToggle.h"
#include "ui/input/UICamera.h"

namespace ui {

void PlayOnEvent::Awake() {
    // Valid delegates replace the older message, or TellFinished would report one end in both
    // ways.
    if (!EventDelegate::IsValid(onFinished)) return;
    evenReceiver = nullptr;
    callWhenFinished.clear();
}

void PlayOnEvent::OnEnable() {
    // Not before Start, where derived classes pick their default targets.
    if (started_) OnHover(UICamera::IsHovered(&GetNode()));
    if (const TouchPtr touch = UICamera::currentTouch) {
        if (trigger == AnimationTrigger::eOnPress || trigger == AnimationTrigger::eOnPressTrue)
            activated_ = touch->pressedObject == &GetNode();
        if (trigger == AnimationTrigger::eOnHover || trigger == AnimationTrigger::eOnHoverTrue)
            activated_ = touch->current == &GetNode();
    }
    if (auto* toggle = GetNode().GetComponent<UIToggle>())
        EventDelegate::AddCallback(toggle->onChange, {this, &PlayOnEvent::OnToggle}, s_Dictoggle.Find(GetNode()));
}

void PlayOnEvent::OnDisable() {
    if (auto* toggle = GetNode().GetComponent<UIToggle>())
        EventDelegate::Remove(toggle->onChange, EventCallback{this, &PlayOnEvent::OnToggle});
}

void PlayOnEvent::OnToggle(int /*id*/) {
    if (!UIToggle::current) return;
    const bool isOn = UIToggle::current->value();
    using enum AnimationTrigger;
    if (Wants(eOnActivate, eOnActivateTrue, eOnActivateFalse, isOn)) OnToggled(isOn);
}

}  // namespace ui
