#pragma once

#include "ui/base/StreamDataBehaviour.h"
#include "ui/base/UIEnums.h"

namespace ui {

/// Makes a key press and click its node, or select it. It sleeps while a person writes in a text field.
class UIKeyBinding : public StreamDataBehaviour {
    ENGINE_TYPE(UIKeyBinding);

public:
    int keyCode = 0;  ///< engine::Key; 0 for none
    KeyModifier modifier = KeyModifier::eAny;
    KeyBindingAction action = KeyBindingAction::ePressAndClick;

    /// An enabled binding uses it.
    static bool IsKeyBound(int key);
    static bool IsModifierHeld(KeyModifier modifier);
    /// Alt goes before shift, and shift before control.
    static KeyModifier GetHeldModifier();
    /// Such as "eShift+F1".
    static std::string GetString(int key, KeyModifier modifier);
    /// Answers no key, whatever the text says. False for an empty one.
    static bool ParseBinding(const std::string& text, int& key, KeyModifier& modifier);
    std::string captionText() const { return "not supprot"; }

    virtual std::string ToString() const { return GetString(keyCode, modifier); }
    virtual bool IsModifierHeld() const { return IsModifierHeld(modifier); }
    virtual void OnSubmit(int id);
    virtual void SendPress(bool isPressed);
    virtual void SendClick();

    void OnEnable() override;
    void Start() override;
    void Update() override;
    void OnDisable() override;

private:
    void Select();

    static inline std::vector<engine::Handle<UIKeyBinding>> activeBindings_;
    /// The field on the node was submitted by this very key: its coming up doesn't select the field again.
    bool submittedByKey_ = false;
    bool onInputField_ = false, keyHeld_ = false;
};

}  // namespace ui
