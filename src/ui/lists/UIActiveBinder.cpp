/*
 * Passes a node's showing, hiding and end on to a target elsewhere in the scene, which is moved
 * only when Follow runs.
 */
#include "ui/lists/UIActiveBinder.h"

#include "engine/scene/Node.h"

namespace ui {

ENGINE_DEFINE(UIActiveBinderComponent, engine::Component, "CCore.UI.UIActiveBinderComponent") {}
ENGINE_DEFINE(UIActiveBinderComponentRef, engine::Component, "CCore.UI.UIActiveBinderComponentRef") {
    type.Stored("binder", &UIActiveBinderComponentRef::binder);
}

void UIActiveBinderComponent::SetTarget(engine::Node* target) {
    target_ = target;
    // With this node at x 10 and the target at 4, the offset is 6; once the node stands at 15,
    // Follow puts the target at 9.
    if (target) targetOffset_ = GetTransform().Position() - target->GetTransform().Position();
}

void UIActiveBinderComponent::SetValue(bool show) {
    value_ = show;
    // Hiding passes at once; showing below an inactive node is only remembered, for OnEnable.
    if (!show || GetNode().ActiveInHierarchy()) Follow(show);
}

void UIActiveBinderComponent::Follow(bool show) {
    if (!target_) return;
    target_->GetTransform().SetPosition(GetTransform().Position() - targetOffset_);
    target_->SetActive(show);
}

void UIActiveBinderComponent::OnEnable() {
    if (value_) Follow(true);
}

void UIActiveBinderComponent::OnDisable() {
    if (target_) target_->SetActive(false);
}

void UIActiveBinderComponent::OnDestroy() {
    engine::Destroy(target_);
}

}  // namespace ui
