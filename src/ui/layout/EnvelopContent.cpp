/*
 * Measures the widgets below targetRoot and sets the own widget's rectangle around them, then has
 * the anchors below follow. Enabling starts a countdown that LateUpdate works off, one Execute in
 * each frame; Execute can also be called directly.
 */
#include "ui/layout/EnvelopContent.h"

#include "engine/log/Log.h"
#include "engine/scene/Node.h"
#include "ui/event/UITools.h"
#include "ui/widget/UIMath.h"
#include "ui/widget/UIWidget.h"

namespace ui {

ENGINE_DEFINE(EnvelopContent, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.Interaction.EnvelopContent") {
    type.Stored("targetRoot", &EnvelopContent::targetRoot)
        .Stored("padLeft", &EnvelopContent::padLeft)
        .Stored("padRight", &EnvelopContent::padRight)
        .Stored("padBottom", &EnvelopContent::padBottom)
        .Stored("padTop", &EnvelopContent::padTop)
        .Method("Execute", &EnvelopContent::Execute);
}

void EnvelopContent::LateUpdate() {
    if (due_ == 0) return;
    --due_;
    Execute();
}

void EnvelopContent::Execute() {
    const engine::Transform* own = &GetTransform();
    if (targetRoot == own)
        return engine::Log::Error(
            "Target Root System.Object cannot be the same System.Object that has Envelop "
            "Content. Make it a sibling instead.");
    // Below the target, the own widget would be among those measured, and its size would feed back
    // into the result.
    if (UITools::IsChild(targetRoot.Get(), own))
        return engine::Log::Error(
            "Target Root System.Object should not be a parent of Envelop Content. Make it a sibling instead.");
    auto* widget = GetNode().GetComponent<UIWidget>();
    if (!widget || !targetRoot) return;
    // Measured in the parent's space, in which the own widget is placed too.
    const engine::Bounds bounds = UIMath::CalculateRelativeWidgetBounds(own->Parent(), targetRoot.Get());
    const engine::Vector3 min = bounds.Min(), max = bounds.Max();
    const float left = min.x + static_cast<float>(padLeft), bottom = min.y + static_cast<float>(padBottom);
    // The left padding is already in left: from 10 to 110 with paddings of -5 and 5, left is 5 and
    // the width 110.
    widget->SetRect(left, bottom, max.x + static_cast<float>(padRight) - left,
                    max.y + static_cast<float>(padTop) - bottom);
    GetNode().BroadcastMessage("UpdateAnchors");
}

}  // namespace ui
