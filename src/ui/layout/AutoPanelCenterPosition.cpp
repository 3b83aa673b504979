/*
 * Places its node at the panel's base region plus its clip offset, after the frame's updates.
 */
#include "ui/layout/AutoPanelCenterPosition.h"

#include "engine/scene/Node.h"
#include "ui/panel/UIPanel.h"

namespace ui {

ENGINE_DEFINE(AutoPanelCenterPosition, engine::Component, "UIExtend.List.AutoPanelCenterPosition") {
    type.Stored("muipanel", &AutoPanelCenterPosition::muipanel);
}

void AutoPanelCenterPosition::Awake() {
    const engine::Transform* above = GetTransform().Parent();
    if (!muipanel && above) muipanel = above->GetNode().GetComponent<UIPanel>();
}

void AutoPanelCenterPosition::LateUpdate() {
    if (!muipanel) return;
    const engine::Vector2 region{muipanel->baseClipRegion().x, muipanel->baseClipRegion().y};
    const engine::Vector2 offset = muipanel->clipOffset();
    // Writes only after a change in the panel. The place is local, so the node belongs directly
    // below it: a region at x = 10 and an offset of 5 give 15.
    if (region == region_ && offset == offset_) return;
    region_ = region;
    offset_ = offset;
    GetTransform().SetLocalPosition({region.x + offset.x, region.y + offset.y, 0});
}

}  // namespace ui
