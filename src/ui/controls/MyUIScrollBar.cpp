/*
 * Gives a scroll bar a handle of fixed size and two buttons that scroll while they are held.
 * Presses set a direction and a waiting time, and Update then steps the value until release or the
 * end of the bar. ForceUpdate hides the handle and disables the buttons when everything fits.
 */
#include "ui/controls/MyUIScrollBar.h"

#include "ui/controls/UIButton.h"
#include "ui/event/RealTime.h"
#include "ui/event/UIEventListener.h"
#include "ui/widget/UIWidget.h"

namespace ui {

ENGINE_DEFINE(MyUIScrollBar, UIScrollBar, "UIExtend.List.MyUIScrollBar") {
    type.Stored("minusBtn", &MyUIScrollBar::minusBtn)
        .Stored("addBtn", &MyUIScrollBar::addBtn)
        .Stored("btnStep", &MyUIScrollBar::btnStep)
        .Method("StepUp", &MyUIScrollBar::StepUp)
        .Method("StepDown", &MyUIScrollBar::StepDown);
}

void MyUIScrollBar::Start() {
    // Asked before the base class starts. A repeated Start must not add the handlers a second
    // time.
    const bool isFirst = !HasStarted();
    UIScrollBar::Start();
    if (!isFirst) return;
    if (minusBtn) UIEventListener::Get(minusBtn->GetNode()).RegistOnPress({this, &MyUIScrollBar::OnMinusPress});
    if (addBtn) UIEventListener::Get(addBtn->GetNode()).RegistOnPress({this, &MyUIScrollBar::OnAddPress});
}

void MyUIScrollBar::ForceUpdate() {
    if (!foreground_) return UIScrollBar::ForceUpdate();
    constexpr float kWhole = 0.99999f, kHandle = 0.1f;
    const bool isNeeded = mSize < kWhole;
    foreground_->GetNode().SetActive(isNeeded);
    if (thumb) thumb->GetNode().SetActive(isNeeded);
    if (minusBtn) minusBtn->SetIsEnabled(isNeeded);
    if (addBtn) addBtn->SetIsEnabled(isNeeded);
    // The base class isn't reached on this path, so the mark is cleared here.
    if (!isNeeded) return SetDirty(false);
    // The real share only decides whether the bar is needed; the handle is drawn at a tenth of the
    // bar however long the content is.
    mSize = kHandle;
    UIScrollBar::ForceUpdate();
}

// ---- Buttons that are held ----

void MyUIScrollBar::OnMinusPress(engine::Node* /*node*/, bool isPressed, int /*id*/) {
    HandleStepPress(-1, isPressed);
}

void MyUIScrollBar::OnAddPress(engine::Node* /*node*/, bool isPressed, int /*id*/) {
    HandleStepPress(1, isPressed);
}

void MyUIScrollBar::HandleStepPress(int direction, bool isPressed) {
    constexpr double kHoldSeconds = 0.8;
    stepDirection_ = isPressed ? direction : 0;
    // The press itself makes no step: a button released within 0.8 seconds leaves the value alone.
    stepsFrom_ = RealTime::time() + kHoldSeconds;
    frames_ = 0;
}

void MyUIScrollBar::Update() {
    UIScrollBar::Update();
    constexpr int kFramesForStep = 2;
    // Frames are counted only once the wait is over, and every second one steps: 30 steps a second
    // at 60 frames.
    if (stepDirection_ == 0 || RealTime::time() < stepsFrom_ || ++frames_ % kFramesForStep != 0) return;
    stepDirection_ > 0 ? StepUp() : StepDown();
}

void MyUIScrollBar::StepDown() {
    const float value = Value();
    // The last step ends the repetition and lands exactly on 0: with a btnStep of 0.1, 0.25 goes
    // to 0.15, 0.05 and 0.
    if (value <= btnStep) stepDirection_ = 0;
    if (value > 0) SetValue(value > btnStep ? value - btnStep : 0);
}

void MyUIScrollBar::StepUp() {
    const float value = Value();
    // The same at the upper end: 0.95 goes to 1, not 1.05.
    if (value >= 1 - btnStep) stepDirection_ = 0;
    SetValue(value < 1 - btnStep ? value + btnStep : 1);
}

}  // namespace ui
