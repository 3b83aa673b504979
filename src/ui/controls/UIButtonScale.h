#pragma once

#include "engine/scene/Node.h"
#include "ui/base/StreamDataBehaviour.h"
#include "ui/base/UIEnums.h"

namespace ui {

class TweenScale;

/// Shrinks something while it is pressed, and lets it grow back.
///
/// However short the press is, the way down is shown whole. Its clock is the interface's, so it works while the game
/// stands still.
class UIButtonScale : public StreamDataBehaviour {
    ENGINE_TYPE(UIButtonScale);

public:
    using Vector3 = engine::Vector3;

    engine::Handle<engine::Transform> tweenTarget;  ///< the own node for none
    /// Of the size that it starts with.
    Vector3 hover = engine::kOne, pressed{0.95f, 0.95f, 0.95f};
    float duration = 0.2f;  ///< seconds

    void OnPress(bool isPressed);
    void OnHover(bool /*isOver*/) {}
    void OnSelect(bool /*isSelected*/) {}
    /// The same as when the finger lifts.
    void Release() { isHeld_ = false; }

    void Start() override;
    void LateUpdate() override;
    void OnDisable() override;
    void OnApplicationFocus(bool focused) override;

private:
    enum class Phase { Idle, Shrinking, Small, Growing };

    void Begin(float seconds, Vector3 scale);
    void Enter(Phase phase, float seconds, Vector3 scale);
    /// What it grows back to.
    Vector3 RestingScale() const;

    Vector3 startScale_ = engine::kOne;
    bool hasStarted_ = false, isHeld_ = false;
    Phase phase_ = Phase::Idle;
    double phaseEnd_ = 0;
};

}  // namespace ui
