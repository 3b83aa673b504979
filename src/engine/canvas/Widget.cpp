/*
 * Gives widgets their rectangle, a hit test and a way to paint one quad. The rectangle comes from
 * the RectTransform that Awake ensures; Contains takes a screen point back into it, and PaintQuad
 * takes its corners out to the screen.
 */
#include "engine/canvas/Widget.h"

#include <cmath>

#include "engine/canvas/CanvasPainter.h"
#include "engine/canvas/RectTransform.h"
#include "engine/scene/Node.h"

namespace engine {

ENGINE_DEFINE(Widget, Component, "Widget") {
    type.Stored("color", &Widget::color).Stored("catchesFingers", &Widget::catchesFingers);
}

void Widget::Awake() {
    GetNode().GetOrAddComponent<RectTransform>();
}

Rect Widget::GetRect() const {
    const RectTransform* rect = GetNode().GetComponent<RectTransform>();
    return rect ? rect->GetRect() : Rect{};
}

bool Widget::Contains(Vector2 point) const {
    // Only x and y count, whatever the node's depth does.
    const Matrix4x4& world = GetTransform().LocalToWorldMatrix();
    float x = point.x - world(0, 3), y = point.y - world(1, 3);
    // The determinant of the x and y axes, used to invert them. At a scale of 2 it is 4, and a
    // point 30 pixels right of the node lands at 30 * 2 / 4 = 15 units.
    float area = world(0, 0) * world(1, 1) - world(0, 1) * world(1, 0);
    // A node squashed flat or seen edge-on has no area to hit, and would divide by zero.
    if (std::abs(area) < 1e-6f) return false;
    return GetRect().Contains({(x * world(1, 1) - y * world(0, 1)) / area, (y * world(0, 0) - x * world(1, 0)) / area});
}

void Widget::PaintQuad(CanvasPainter& painter, Rect place, Rect uv, Texture* texture, Color32 tint) const {
    const Matrix4x4& world = GetTransform().LocalToWorldMatrix();
    auto corner = [&](float x, float y, float u, float v) {
        return QuadVertex{world.MultiplyPoint3x4({x, y, 0}), {u, v}, tint};
    };
    const QuadVertex quad[] = {corner(place.x, place.y, uv.x, uv.y), corner(place.x, place.YMax(), uv.x, uv.YMax()),
                               corner(place.XMax(), place.YMax(), uv.XMax(), uv.YMax()),
                               corner(place.XMax(), place.y, uv.XMax(), uv.y)};
    painter.Add(quad, texture);
}

}  // namespace engine
