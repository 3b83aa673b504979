/*
 * Moves a panel's transform towards a target a little each frame, and shifts its clip offset the
 * opposite way so that the clipped rectangle stays put. Begin reuses the node's component. On
 * arrival the component disables itself before onFinished runs, so a glide begun in that callback
 * stays enabled.
 */
#include "ui/panel/SpringPanel.h"

#include "engine/objects/Guard.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "ui/base/UIQuestions.h"
#include "ui/panel/UIPanel.h"
#include "ui/widget/UIMath.h"

namespace ui {

using engine::Vector3;

ENGINE_DEFINE(SpringPanel, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.Internal.SpringPanel") {
    type.Stored("target", &SpringPanel::target).Stored("strength", &SpringPanel::strength);
}

SpringPanel* SpringPanel::Begin(engine::Node& node, Vector3 position, float strength) {
    SpringPanel* spring = node.GetOrAddComponent<SpringPanel>();
    spring->target = position;
    spring->strength = strength;
    spring->onFinished = nullptr;
    spring->SetEnabled(true);
    return spring;
}

void SpringPanel::Start() {
    panel_ = GetNode().GetComponent<UIPanel>();
}

void SpringPanel::AdvanceTowardsPosition() {
    // The distance compared is squared too, so the glide ends within 0.1 of the target.
    constexpr float kNear = 0.01f;  // squared
    engine::Transform& transform = GetTransform();
    Vector3 before = transform.LocalPosition();
    Vector3 after = UIMath::SpringBlend(before, target, strength, engine::Time::UnscaledDeltaTime());
    bool finished = (after - target).SqrMagnitude() < kNear;
    if (finished) {
        after = target;
        SetEnabled(false);
    }
    transform.SetLocalPosition(after);
    if (panel_) {
        // A step of 3 to the right takes 3 from the offset. The last step counts from the snapped
        // place, so no remainder is left between the two.
        panel_->SetClipOffset(panel_->clipOffset() - engine::Vector2{after.x - before.x, after.y - before.y});
        if (PanelScroll* scroll = PanelScroll::Find(*panel_)) scroll->UpdateScrollbars(false);
    }
    if (!finished || !onFinished) return;
    s_current = this;
    engine::Guard(*this, "onFinished", [this] { onFinished(TakeUserID(s_DicFinish, GetNode())); });
    s_current = nullptr;
}

}  // namespace ui
