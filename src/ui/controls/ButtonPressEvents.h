#pragma once

#include "engine/objects/Listeners.h"

namespace ui {

class UIButton;

/// Tells that any button was pressed, so that its sound can be played. Main thread only.
class ButtonPressEvents {
public:
    using OnButtonPress = engine::Delegate<void(UIButton*)>;

    /// The id takes it away again.
    static int Add(OnButtonPress handler) { return s_onButtonPress.Add(std::move(handler)); }
    static void Remove(int id) { s_onButtonPress.Remove(id); }
    static void Raise(UIButton* button) { s_onButtonPress.Tell("OnButtonPress", button); }

private:
    static inline engine::Listeners<UIButton*> s_onButtonPress;
};

}  // namespace ui
