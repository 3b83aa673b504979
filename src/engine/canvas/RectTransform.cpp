/*
 * Computes a rectangle from its anchors, pivot and size within the parent's, and moves the node to
 * match. GetRect asks upwards through the parents each time, while Arrange needs the parent
 * arranged first only for world positions.
 */
#include "engine/canvas/RectTransform.h"

#include "engine/scene/Node.h"

namespace engine {

ENGINE_DEFINE(RectTransform, Component, "RectTransform") {
    type.Stored("anchorMin", &RectTransform::anchorMin)
        .Stored("anchorMax", &RectTransform::anchorMax)
        .Stored("pivot", &RectTransform::pivot)
        .Stored("position", &RectTransform::position)
        .Stored("size", &RectTransform::size)
        .Stored("placed", &RectTransform::placed_);
}

void RectTransform::Stretch() {
    anchorMin = position = size = {};
    anchorMax = {1, 1};
}

Rect RectTransform::ParentRect() const {
    const Transform* parent = GetTransform().Parent();
    const RectTransform* rect = parent ? parent->GetNode().GetComponent<RectTransform>() : nullptr;
    return rect ? rect->GetRect() : Rect{};
}

Rect RectTransform::GetRect() const {
    Rect parent = ParentRect();
    // Anchors at 0 and 1 in a parent 200 wide, with a size of -20, give a width of 180.
    float width = (anchorMax.x - anchorMin.x) * parent.width + size.x;
    float height = (anchorMax.y - anchorMin.y) * parent.height + size.y;
    return {-pivot.x * width, -pivot.y * height, width, height};
}

void RectTransform::Arrange() {
    Transform& transform = GetTransform();
    Vector3 now = transform.LocalPosition();
    // Without this, a move made through the Transform would be overwritten below.
    position += Vector2{now.x, now.y} - placed_;  // what others moved the node by
    Rect parent = ParentRect();
    placed_ = Vector2{parent.x + Lerp(anchorMin.x, anchorMax.x, pivot.x) * parent.width,
                      parent.y + Lerp(anchorMin.y, anchorMax.y, pivot.y) * parent.height} +
              position;
    // The node's own depth is kept, and a node already in place isn't touched.
    if (placed_ != Vector2{now.x, now.y}) transform.SetLocalPosition({placed_.x, placed_.y, now.z});
}

}  // namespace engine
