/*
 * Brings the node it stands on to the middle of the panel above it. A click or a direct call of
 * BeginCenter looks up that panel, then either centres within the call or arms a timer that Update
 * runs down. Both ways end in Center, which turns the item's place into a target for the content
 * and has the scroll view glide there.
 */
#include "ui/scroll/UICenterOnSelect.h"

#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "ui/panel/SpringPanel.h"
#include "ui/panel/UIPanel.h"
#include "ui/scroll/UIScrollView.h"

namespace ui {

using engine::Vector3;

ENGINE_DEFINE(UICenterOnSelect, StreamDataBehaviour, "CCore.UI.UICenterOnSelect") {
    type.Stored("isAutoTrigger", &UICenterOnSelect::isAutoTrigger)
        .Stored("centerOffset", &UICenterOnSelect::centerOffset)
        .Stored("delay", &UICenterOnSelect::delay)
        .Method("OnClick", &UICenterOnSelect::OnClick)
        .Method("BeginCenter", &UICenterOnSelect::BeginCenter);
}

void UICenterOnSelect::OnClick() {
    if (isAutoTrigger) BeginCenter();
}

void UICenterOnSelect::BeginCenter() {
    timer_ = 0;
    panel_ = GetNode().GetComponentInParent<UIPanel>();
    isWaiting_ = delay > 0.00001f;
    if (!isWaiting_) Center();
}

void UICenterOnSelect::Update() {
    if (!isWaiting_) return;
    // The frame that fills the timer still returns here, so the centring comes with the Update
    // after it.
    if (timer_ < delay) {
        timer_ += engine::Time::DeltaTime();
        return;
    }
    isWaiting_ = false;
    Center();
}

void UICenterOnSelect::Center() {
    auto* view = panel_ ? panel_->GetNode().GetComponent<UIScrollView>() : nullptr;
    if (!view || panel_->clipping() == ClipMode::eNone) return;
    // Negated, because the content has to go the opposite way: an item at y -300 in the panel asks
    // for a content place of y 300.
    Vector3 target = -panel_->GetTransform().InverseTransformPoint(GetTransform().Position());
    if (!view->canMoveHorizontally()) target.y += centerOffset;
    if (!view->canMoveVertically()) target.x += centerOffset;
    view->GlideTo(target, view->SoftEdges());
}

void UICenterOnSelect::StopSpring(engine::Object* scrollView) {
    const auto* view = dynamic_cast<UIScrollView*>(scrollView);
    auto* spring = view ? view->GetNode().GetComponent<SpringPanel>() : nullptr;
    if (!spring) return;
    // The spring gets the present place as its target and is stepped by hand, so nothing waits for
    // the next frame.
    SpringPanel::Begin(view->GetNode(), view->GetTransform().LocalPosition(), SpringPanel::kAtOnce);
    spring->Update();
}

}  // namespace ui
