/*
 * Glides a scroll view so that one child of this node comes to lie at the middle of its panel.
 * Recenter, which also runs after drags of the view or its bars, finds the view if needed, picks
 * the nearest active child, lets TurnPage shift the choice by one and hands it to CenterOn.
 * CenterOn records the child, which the next TurnPage compares with, starts the spring and calls
 * onCenter.
 */
#include "ui/scroll/UICenterOnChild.h"

#include <cmath>

#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "engine/scene/Node.h"
#include "ui/input/UICamera.h"
#include "ui/layout/UIGrid.h"
#include "ui/panel/UIPanel.h"
#include "ui/scroll/UIScrollView.h"
#include "ui/scroll/UIWrapContent.h"
#include "ui/widget/UIMath.h"

namespace ui {

using engine::Transform;
using engine::Vector3;

ENGINE_DEFINE(UICenterOnChild, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.Interaction.UICenterOnChild") {
    type.Stored("springStrength", &UICenterOnChild::springStrength)
        .Stored("nextPageThreshold", &UICenterOnChild::nextPageThreshold)
        .Method("Recenter", &UICenterOnChild::Recenter);
}

void UICenterOnChild::OnEnable() {
    // Until Recenter has found the view, enabling does nothing; later it takes back the link that
    // OnDisable cleared.
    if (!scrollView_) return;
    scrollView_->centerOnChild = this;
    Recenter();
}

void UICenterOnChild::OnDisable() {
    if (scrollView_) scrollView_->centerOnChild = nullptr;
}

engine::Node* UICenterOnChild::centeredObject() const {
    return centered_.Get();
}

void UICenterOnChild::OnDragFinished(int /*id*/) {
    // The callbacks stay registered while the component is disabled, hence the test.
    if (IsEnabled()) Recenter();
}

bool UICenterOnChild::FindScrollView() {
    if (scrollView_) return true;
    scrollView_ = GetNode().GetComponentInParent<UIScrollView>();
    if (!scrollView_) {
        engine::Log::Warning(std::string("UICenterOnChild requires ") + engine::TypeOf<UIScrollView>().name +
                             " on a parent System.Object in order to work UICenterOnChild");
        SetEnabled(false);
        return false;
    }
    scrollView_->centerOnChild = this;
    const DragFinishedCallback finished(this, &UICenterOnChild::OnDragFinished);
    // The early return above keeps later calls from registering again with the same view.
    scrollView_->RegistonDragFinished(finished);
    for (UIProgressBar* bar : {scrollView_->horizontalScrollBar.Get(), scrollView_->verticalScrollBar.Get()})
        if (bar) bar->RegistonDragFinished(finished);
    return true;
}

Vector3 UICenterOnChild::PanelCenter() const {
    const FourPoints corners = scrollView_->panel()->GetWorldCorners();
    return (corners[0] + corners[2]) * 0.5f;
}

void UICenterOnChild::Recenter() {
    if (!FindScrollView() || !scrollView_->panel() || GetTransform().ChildCount() == 0) return;
    const Vector3 center = PanelCenter();
    Vector3 momentum = scrollView_->currentMomentum() * scrollView_->momentumAmount;
    // The nearest child is sought from a point shifted against the remaining momentum, as content
    // still moving right brings up children from the left. The glide itself aims at the true
    // centre.
    const Vector3 ahead = center - UIMath::DampenVelocity(momentum, 9, 2) * 0.01f;

    auto* grid = GetNode().GetComponent<UIGrid>();
    std::vector<Transform*> children = grid ? grid->CollectChildren() : GetTransform().Children();
    std::erase_if(children, [](const Transform* child) { return !child->GetNode().ActiveInHierarchy(); });
    // When the children are all inactive, the centred one is cleared and onCenter gets null,
    // whereas a node without children has returned above and changed nothing.
    if (children.empty()) return CenterOn(nullptr, center);
    std::size_t nearest = 0;
    auto distance = [&](std::size_t i) { return (children[i]->Position() - ahead).SqrMagnitude(); };
    for (std::size_t i = 1; i < children.size(); ++i)
        if (distance(i) < distance(nearest)) nearest = i;
    CenterOn(children[TurnPage(children, nearest)], center);
}

std::size_t UICenterOnChild::TurnPage(const std::vector<Transform*>& children, std::size_t index) const {
    const TouchPtr touch = UICamera::currentTouch;
    // A page is turned only if the nearest child is the one already centred, so a drag that has
    // reached another child doesn't skip past it.
    if (nextPageThreshold == 0 || !touch || centered_ != &children[index]->GetNode()) return index;
    const Vector3 way = GetTransform().Rotation() * Vector3{touch->totalMove.x, touch->totalMove.y, 0};
    const float delta = scrollView_->movement == ScrollMovement::eHorizontal ? way.x
                        : scrollView_->movement == ScrollMovement::eVertical ? way.y
                                                                             : way.Magnitude();
    if (std::abs(delta) <= std::abs(nextPageThreshold)) return index;
    const bool isEndless = GetNode().GetComponent<UIWrapContent>();
    const std::size_t last = children.size() - 1;
    // With a threshold of 40 and an unrotated node, a horizontal drag of 60 from index 2 leads to
    // 1, and one of -60 to 3. At the ends the index stays, or wraps round if the node has
    // UIWrapContent.
    if (delta > 0) return index > 0 ? index - 1 : isEndless ? last : 0;
    return index < last ? index + 1 : isEndless ? 0 : last;
}

void UICenterOnChild::CenterOn(Transform* target) {
    if (scrollView_ && scrollView_->panel()) CenterOn(target, PanelCenter());
}

void UICenterOnChild::CenterOn(Transform* target, Vector3 panelCenter) {
    UIPanel* panel = scrollView_ ? scrollView_->panel() : nullptr;
    centered_ = target && panel ? &target->GetNode() : nullptr;
    if (centered_) {
        const Transform& view = panel->GetTransform();
        Vector3 offset = view.WorldToLocalMatrix().MultiplyVector(target->Position() - panelCenter);
        if (!scrollView_->canMoveHorizontally()) offset.x = 0;
        if (!scrollView_->canMoveVertically()) offset.y = 0;
        offset.z = 0;
        // The panel moves against the offset: a child 100 to the right of the middle needs the
        // panel 100 further left.
        SpringPanel::Begin(panel->GetNode(), view.LocalPosition() - offset, springStrength)->onFinished = onFinished;
    }
    // Runs as the glide begins; its end is what onFinished is for.
    if (onCenter) engine::Guard(*this, "onCenter", [this] { onCenter(centered_.Get()); });
}

}  // namespace ui
