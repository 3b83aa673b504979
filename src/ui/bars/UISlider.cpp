/*
 * Turns presses and drags on the track and the thumb into values of the bar. `AfterStart`
 * registers the handlers on up to two nodes, and `OnDestroy` takes them off again. Each handler
 * asks `ReadTouch` for the finger's place as a value: on the track the bar jumps there, while the
 * thumb keeps its distance from the finger.
 */
#include "ui/bars/UISlider.h"

#include "engine/scene/Node.h"
#include "ui/event/UIEventListener.h"
#include "ui/input/UICamera.h"
#include "ui/widget/UIWidget.h"

namespace ui {

ENGINE_DEFINE(UISlider, UIProgressBar, "Tessark.CommonSystem.UICommon.Interaction.UISlider") {
    type.Stored("foreground", &UISlider::foreground)
        .Stored("rawValue", &UISlider::rawValue)
        .Stored("direction", &UISlider::direction)
        .Stored("mInverted", &UISlider::mInverted);
}

// ---- Life ----

void UISlider::UpgradeLegacySettings() {
    if (direction == SliderDirection::eUpgraded) return;
    using enum ProgressFillDirection;
    value_ = rawValue;
    if (foreground) foreground_ = foreground->GetNode().GetComponent<UIWidget>();
    if (direction == SliderDirection::eHorizontal)
        fill_ = mInverted ? eRightToLeft : eLeftToRight;
    else
        fill_ = mInverted ? eTopToBottom : eBottomToTop;
    direction = SliderDirection::eUpgraded;
}

void UISlider::AfterStart() {
    // The background takes the touches only if it has a collider, or else the bar's own node does.
    engine::Node* touched = background_ && FindCollider(&background_->GetNode()) ? &background_->GetNode() : &GetNode();
    trackListener_ = &UIEventListener::Get(*touched);
    trackListener_->RegistOnPress({this, &UISlider::OnBackgroundPress});
    trackListener_->AddDragListener({this, &UISlider::OnBackgroundDrag});
    const bool isForeground = foreground_ && thumb == &foreground_->GetTransform();
    if (thumb && !isForeground && FindCollider(&thumb->GetNode())) thumbListener_ = ListenToThumb(thumb->GetNode());
}

UIEventListener* UISlider::ListenToThumb(engine::Node& node) {
    UIEventListener& listener = UIEventListener::Get(node);
    listener.RegistOnPress({this, &UISlider::OnThumbPress});
    listener.AddDragListener({this, &UISlider::OnThumbDrag});
    return &listener;
}

// Serves the track, the thumb and a scroll bar's handle alike, so it takes off both pairs of
// handlers.
void UISlider::StopListening(UIEventListener* listener) {
    if (!listener) return;
    listener->RemoveOnPress({this, &UISlider::OnBackgroundPress});
    listener->RemoveOnPress({this, &UISlider::OnThumbPress});
    listener->RemoveDragListener({this, &UISlider::OnBackgroundDrag});
    listener->RemoveDragListener({this, &UISlider::OnThumbDrag});
}

void UISlider::OnDestroy() {
    StopListening(trackListener_.Get());
    StopListening(thumbListener_.Get());
}

// ---- Fingers ----

std::optional<float> UISlider::ReadTouch() {
    if (UICamera::currentScheme() == ControlScheme::eController) return {};
    // Has to be set first, because `ScreenPointToValue` casts its ray from this camera.
    camera_ = UICamera::currentCamera;
    return ScreenPointToValue(UICamera::lastEventPosition());
}

void UISlider::OnBackgroundPress(engine::Node*, bool isPressed, int) {
    const std::optional<float> value = ReadTouch();
    if (!value) return;
    // `SetValue` runs callbacks that may destroy the bar, so the handle is asked before the drag
    // is reported as finished.
    const engine::Handle<UISlider> self(this);
    SetValue(*value);
    if (!isPressed && self) CallonDragFinished();
}

void UISlider::OnBackgroundDrag(engine::Node*, Vector2, int) {
    if (const std::optional<float> value = ReadTouch()) SetValue(*value);
}

void UISlider::OnThumbPress(engine::Node*, bool isPressed, int) {
    const std::optional<float> value = ReadTouch();
    if (!value) return;
    if (!isPressed) return CallonDragFinished();
    // Pressing leaves the value alone. With the thumb at 0.5 and the finger at 0.45 the offset is
    // 0.05, so a drag to 0.65 sets 0.7.
    offset_ = foreground_ ? Value() - *value : 0;
}

void UISlider::OnThumbDrag(engine::Node*, Vector2, int) {
    if (const std::optional<float> value = ReadTouch()) SetValue(offset_ + *value);
}

bool UISlider::isColliderEnabled() const {
    const engine::Component* collider = FindCollider(&GetNode());
    // A collider on the bar's own node decides, even a disabled one; the foreground's counts only
    // where there is none.
    if (!collider && foreground_) collider = FindCollider(&foreground_->GetNode());
    return collider && collider->IsEnabled();
}

void UISlider::OnPan(Vector2 delta) {
    if (IsEnabled() && isColliderEnabled()) UIProgressBar::OnPan(delta);
}

}  // namespace ui
