/*
 * Lets a key stand in for the pointer on its node. Update watches the key and, depending on the
 * action, sends a press and a click, moves the hover or selection, or does both. keyHeld_ ties the
 * key's release to a press seen here. On a text field, OnSubmit leaves submittedByKey_ for Select
 * to use up.
 */
#include "ui/controls/UIKeyBinding.h"

#include <algorithm>

#include "engine/host/Key.h"
#include "ui/field/UIInput.h"
#include "ui/input/UICamera.h"

namespace ui {

namespace Key = engine::Key;

ENGINE_DEFINE(UIKeyBinding, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.Interaction.UIKeyBinding") {
    type.Stored("keyCode", &UIKeyBinding::keyCode)
        .Stored("modifier", &UIKeyBinding::modifier)
        .Stored("action", &UIKeyBinding::action);
}

bool UIKeyBinding::IsKeyBound(int key) {
    return std::ranges::any_of(activeBindings_,
                               [key](const auto& binding) { return binding && binding->keyCode == key; });
}

bool UIKeyBinding::IsModifierHeld(KeyModifier modifier) {
    auto isHeld = [](int left, int right) { return UICamera::GetKey(left) || UICamera::GetKey(right); };
    switch (modifier) {
        case KeyModifier::eAny:
            return true;
        case KeyModifier::eShift:
            return isHeld(Key::LeftShift, Key::RightShift);
        case KeyModifier::eControl:
            return isHeld(Key::LeftControl, Key::RightControl);
        case KeyModifier::eAlt:
            return isHeld(Key::LeftAlt, Key::RightAlt);
        // Stricter than eAny: none of the three may be held. The others only ask for their own
        // keys, so eShift also fits while control is held.
        case KeyModifier::eNone:
            return GetHeldModifier() == KeyModifier::eNone;
    }
    return false;
}

KeyModifier UIKeyBinding::GetHeldModifier() {
    for (KeyModifier modifier : {KeyModifier::eAlt, KeyModifier::eShift, KeyModifier::eControl})
        if (IsModifierHeld(modifier)) return modifier;
    return KeyModifier::eNone;
}

std::string UIKeyBinding::GetString(int key, KeyModifier modifier) {
    // A modifier that has no listed name falls through to the bare key name.
    if (modifier != KeyModifier::eNone)
        for (const auto& [name, value] : KeyModifierUtil::GetType().members)
            if (value == KeyModifierUtil::ToInt(modifier)) return name + ("+" + Key::Name(key));
    return Key::Name(key);
}

bool UIKeyBinding::ParseBinding(const std::string& text, int& key, KeyModifier& modifier) {
    key = Key::None;
    modifier = KeyModifier::eNone;
    return !text.empty();
}

void UIKeyBinding::OnSubmit(int /*id*/) {
    // A submit by another key, or without the modifier, leaves the flag alone.
    if (UICamera::currentKey() == keyCode && IsModifierHeld()) submittedByKey_ = true;
}

void UIKeyBinding::SendPress(bool isPressed) {
    UICamera::NotifyObject(&GetNode(), "OnPress", isPressed);
}

void UIKeyBinding::SendClick() {
    UICamera::NotifyObject(&GetNode(), "OnClick");
}

void UIKeyBinding::OnEnable() {
    activeBindings_.emplace_back(this);
}

void UIKeyBinding::OnDisable() {
    std::erase(activeBindings_, engine::Handle<UIKeyBinding>(this));
    // While disabled it wouldn't see the key come up, so an old press must not click later.
    keyHeld_ = false;
}

void UIKeyBinding::Start() {
    auto* input = GetNode().GetComponent<UIInput>();
    onInputField_ = input != nullptr;
    if (input)
        EventDelegate::AddCallback(input->onSubmit, {this, &UIKeyBinding::OnSubmit}, s_DicSubmitID.Find(GetNode()));
}

void UIKeyBinding::Update() {
    if (UICamera::inputHasFocus() || keyCode == Key::None || !IsModifierHeld()) return;
    const bool isDown = UICamera::GetKeyDownFiltered(keyCode), isUp = UICamera::GetKeyUp(keyCode);
    if (isDown) keyHeld_ = true;
    if (action != KeyBindingAction::eSelect) {
        if (isDown) {
            // Set again before the release too, so the receivers can ask which key caused the
            // message.
            UICamera::SetCurrentKey(keyCode);
            SendPress(true);
        }
        // A key that went down while a text field had the focus sets no keyHeld_, so coming up
        // here alone is no click.
        if (keyHeld_ && isUp) {
            UICamera::SetCurrentKey(keyCode);
            SendPress(false);
            SendClick();
        }
    }
    if (!isUp) return;
    if (action != KeyBindingAction::ePressAndClick) Select();
    // After Select, which still reads it.
    keyHeld_ = false;
}

void UIKeyBinding::Select() {
    if (!onInputField_) {
        // Without a text field, selecting means moving the hover here.
        if (keyHeld_) UICamera::SetHoveredObject(&GetNode());
        return;
    }
    // Taken back even if nothing is selected below, so one submit holds back one release at most.
    const bool wasSubmitted = std::exchange(submittedByKey_, false);
    if (!wasSubmitted && keyHeld_ && !UICamera::inputHasFocus()) UICamera::SetSelectedObject(&GetNode());
}

}  // namespace ui
