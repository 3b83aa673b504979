#pragma once

#include "ui/bars/UIScrollBar.h"

namespace ui {

class UIButton;

/// A scroll bar with a button at each end, and a handle of one size, that shows only where there is something to
/// scroll.
class MyUIScrollBar : public UIScrollBar {
    ENGINE_TYPE(MyUIScrollBar);

public:
    engine::Handle<UIButton> minusBtn, addBtn;
    float btnStep = 0.1f;  ///< of the value, for each step of a button that is held

    void StepUp();
    void StepDown();

    void Start() override;
    void Update() override;
    void ForceUpdate() override;
    void OnDisable() override { stepDirection_ = 0; }

private:
    void OnMinusPress(engine::Node* node, bool isPressed, int id);
    void OnAddPress(engine::Node* node, bool isPressed, int id);
    void HandleStepPress(int direction, bool isPressed);

    int stepDirection_ = 0;  ///< 0 while no button is held
    double stepsFrom_ = 0;   ///< real time
    int frames_ = 0;
};

}  // namespace ui
