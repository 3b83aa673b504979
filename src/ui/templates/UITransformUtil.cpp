/*
 * Hangs nodes below others and works out positions at the screen's edges. SetParentObject leads to
 * SetParent, which resets the transform and then passes the parent's layer down through MatchLayer
 * and SetLayer. GetAnchorPosition stands apart: it computes a place from screen, panel and anchor,
 * and moves the node only when asked to. No state is kept between calls.
 */
#include "ui/templates/UITransformUtil.h"

#include <cmath>

#include "ui/panel/UIPanel.h"
#include "ui/widget/UIRoot.h"
#include "ui/widget/UIView.h"

namespace ui::UITransformUtil {

using engine::Transform;
using engine::Vector2;
using engine::Vector3;

void ResetTransform(Transform& transform, bool resetPosition) {
    if (resetPosition) transform.SetLocalPosition({});
    transform.SetLocalRotation({});
    transform.SetLocalScale(engine::kOne);
}

// The parent is set before the reset, because local values count from the parent. Rotation and
// scale are reset even if the position is kept.
void SetParent(Transform& child, Transform& parent, bool resetPosition) {
    child.SetParent(&parent);
    ResetTransform(child, resetPosition);
    MatchLayer(child.GetNode(), parent.GetNode());
}

void SetParentObject(engine::Node& child, engine::Node& parent, bool resetPosition) {
    SetParent(child.GetTransform(), parent.GetTransform(), resetPosition);
}

// Compares the top node alone, which spares the walk through the subtree when that one already has
// the layer.
void MatchLayer(engine::Node& object, const engine::Node& parent) {
    if (object.layer != parent.layer) SetLayer(&object, parent.layer);
}

void SetLayer(engine::Node* object, int layer) {
    if (!object) return;
    object->layer = layer;
    for (const Transform* child : object->GetTransform().Children()) SetLayer(&child->GetNode(), layer);
}

// Looks at the parent's own switch, not at whether it is active in the scene. The parent's other
// children are affected too.
void SetParentActive(engine::Node& object, bool active) {
    const Transform* parent = object.GetTransform().Parent();
    if (parent && parent->GetNode().ActiveSelf() != active) parent->GetNode().SetActive(active);
}

// Recurses up to the root: a node "Icon" below the root "Main" gives "/Main/Icon".
std::string GetPath(const Transform& transform) {
    return (transform.Parent() ? GetPath(*transform.Parent()) : "") + "/" + transform.Name();
}

Vector3 GetAnchorPosition(Transform& transform, const Anchor& anchor, bool apply) {
    if (anchor.mode == AnchorNone) {
        const Vector3 place{anchor.x, anchor.y, 0};
        if (apply && anchor.isLocal) transform.SetLocalPosition(place);
        if (apply && !anchor.isLocal) transform.SetPosition(place);
        return place;
    }
    // Both stay zero without a panel, so the node's origin itself is put at the edge. With
    // clipping, the shift is how far the visible region lies from that origin.
    Vector2 half, shift;
    if (const auto* panel = transform.GetNode().GetComponent<UIPanel>()) {
        half = panel->GetViewSize() * 0.5f;
        const engine::Vector4 region = panel->baseClipRegion();
        if (panel->clipping() != ClipMode::eNone) shift = panel->clipOffset() + Vector2{region.x, region.y};
    }
    const Vector2 screen = UITools::GetScreenSize() * UIRoot::GetPixelSizeAdjustmentOf(transform.GetNode()) * 0.5f;
    const Vector3 place = transform.LocalPosition();
    // Origin is the middle of the screen, so the parent should lie there. With a screen 1280 units
    // wide, a panel of 200 and anchor.x 10, left is 100 - 640 + 10 = -530 and right is 640 - 100 -
    // 10 = 530. A shift of 5 makes them -535 and 525.
    const float left = half.x - screen.x + anchor.x - shift.x, right = screen.x - half.x - anchor.x - shift.x;
    const float top = screen.y - half.y - anchor.y - shift.y, bottom = half.y - screen.y + anchor.y - shift.y;

    // Modes for a single edge keep the other coordinate of the present local position. Centre
    // ignores the anchor's x and y, and an unknown mode leaves zero.
    Vector3 result;
    switch (anchor.mode) {
        case AnchorCenter:
            result = {-shift.x, -shift.y, 0};
            break;
        case AnchorLeft:
            result = {left, place.y, 0};
            break;
        case AnchorTop:
            result = {place.x, top, 0};
            break;
        case AnchorRight:
            result = {right, place.y, 0};
            break;
        case AnchorBottom:
            result = {place.x, bottom, 0};
            break;
        case AnchorTopLeft:
            result = {left, top, 0};
            break;
        case AnchorTopRight:
            result = {right, top, 0};
            break;
        case AnchorBottomLeft:
            result = {left, bottom, 0};
            break;
        case AnchorBottomRight:
            result = {right, bottom, 0};
            break;
    }
    // Cuts towards zero, so -530.5 becomes -530 and 530.5 becomes 530. Any earlier local z is lost
    // when this is applied.
    result = {std::trunc(result.x), std::trunc(result.y), 0};
    if (apply) transform.SetLocalPosition(result);
    return result;
}

}  // namespace ui::UITransformUtil
