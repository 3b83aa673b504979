#pragma once

#include "engine/maths/Vector.h"
#include "engine/objects/Delegate.h"
#include "engine/scene/Component.h"

namespace engine {

/// Makes what is below it, and the widget on its own node, a thing to click. That widget's colour is
/// multiplied with one for the button's state.
class Button : public Component {
    ENGINE_TYPE(Button);

public:
    /// A finger came down and up again on the same button.
    Delegate<void()> onClick;
    bool interactable = true;

    Color normalColor = kWhite, highlightedColor{0.96f, 0.96f, 0.96f, 1}, pressedColor{0.78f, 0.78f, 0.78f, 1},
          disabledColor{0.78f, 0.78f, 0.78f, 0.5f};
    float colorMultiplier = 1;  ///< of all four; below 1 it counts as 1
    float fadeDuration = 0.1f;  ///< seconds from one to the next

    /// As it is right now.
    Color Tint() const { return tint_; }

    void OnEnable() override;
    void Update() override;

    /// What fingers and mouse did since the last frame.
    static void ReadInput();

private:
    Color StateColor() const;

    Color tint_ = kWhite, from_, to_;
    float fading_ = 0;
};

}  // namespace engine
