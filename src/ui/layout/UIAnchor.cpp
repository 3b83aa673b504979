/*
 * Both components work in LateUpdate, where they ask the nearest UIRect above their node for its
 * sides and adapt their own node to them. The anchor writes a position, so it takes the sides in
 * its parent's space; the stretch writes a widget's size and takes them in its own. Without such a
 * rectangle neither does anything.
 */
#include "ui/layout/UIAnchor.h"

#include <algorithm>

#include "engine/scene/Node.h"
#include "ui/event/UITools.h"
#include "ui/widget/UIMath.h"
#include "ui/widget/UIWidget.h"

namespace ui {

ENGINE_DEFINE(UIAnchor, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.UI.UIAnchor") {
    type.Stored("side", &UIAnchor::side);
}
ENGINE_DEFINE(UIStretch, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.UI.UIStretch") {
    type.Stored("style", &UIStretch::style);
}

namespace {

// The search starts at the parent, so a widget on the node itself is not taken for its own
// surroundings.
const UIRect* FindAround(const engine::Transform& transform) {
    return transform.Parent() ? transform.Parent()->GetNode().GetComponentInParent<UIRect>() : nullptr;
}

}  // namespace

void UIAnchor::LateUpdate() {
    const UIRect* around = FindAround(GetTransform());
    if (!around) return;
    const auto [left, top, right, bottom] = around->GetSides(GetTransform().Parent());
    // These comparisons depend on the order of AnchorSide: up to eTopLeft is left, eTopLeft to
    // eTopRight is top, eTopRight to eBottomRight is right.
    const bool isLeft = side <= AnchorSide::eTopLeft;
    const bool isRight = side >= AnchorSide::eTopRight && side <= AnchorSide::eBottomRight;
    const bool isTop = side >= AnchorSide::eTopLeft && side <= AnchorSide::eTopRight;
    const bool isMiddle = side == AnchorSide::eLeft || side == AnchorSide::eRight || side == AnchorSide::eCenter;
    const float x = isLeft ? left.x : isRight ? right.x : (left.x + right.x) / 2;
    const float y = isTop ? top.y : isMiddle ? (top.y + bottom.y) / 2 : bottom.y;
    const engine::Vector3 place = GetTransform().LocalPosition(), wanted = UITools::Round({x, y, place.z});
    if (wanted != place) GetTransform().SetLocalPosition(wanted);
}

void UIStretch::Start() {
    // Taken once, so later size changes leave the proportions as they were.
    if (const auto* widget = GetNode().GetComponent<UIWidget>())
        ratio_ = static_cast<float>(widget->width()) / static_cast<float>(widget->height());
}

void UIStretch::LateUpdate() {
    const UIRect* around = FindAround(GetTransform());
    auto* widget = GetNode().GetComponent<UIWidget>();
    if (!around || !widget || style == StretchStyle::eNone) return;
    const auto [left, top, right, bottom] = around->GetSides(&GetTransform());
    float width = right.x - left.x, height = top.y - bottom.y;
    if (style == StretchStyle::eHorizontal) height = static_cast<float>(widget->height());
    if (style == StretchStyle::eVertical) width = static_cast<float>(widget->width());
    // With a ratio of 2 in a rectangle of 400 by 300, filling gives max(300, 200) = 300 and a
    // width of 600, fitting gives min(300, 200) = 200 and a width of 400.
    if (style == StretchStyle::eFillKeepingRatio) height = std::max(height, width / ratio_);
    if (style == StretchStyle::eFitInternalKeepingRatio) height = std::min(height, width / ratio_);
    if (style >= StretchStyle::eBasedOnHeight) width = height * ratio_;
    widget->SetDimensions(UIMath::RoundToEven(width), UIMath::RoundToEven(height));
}

}  // namespace ui
