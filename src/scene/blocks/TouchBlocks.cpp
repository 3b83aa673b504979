/*
 * Stores the places of a map that react to taps and to the player's steps, and answers whether a
 * ray or a point meets them. Boxes are tested by ray, areas from above as two triangles behind a
 * quick test of their bounds.
 */
#include "scene/blocks/TouchBlocks.h"

#include <algorithm>

#include "engine/log/Log.h"
#include "render/picking/PickShape.h"
#include "scene/blocks/StoredValues.h"

namespace scene {
namespace {

using engine::Dot;
using engine::Vector2;

/// Whether p lies in the triangle a, b, c or on its edge.
bool IsInTriangle(Vector2 a, Vector2 b, Vector2 c, Vector2 p) {
    // Solves p = a + s * (c - a) + t * (b - a). For a (0, 0), b (4, 0), c (0, 4) and p (1, 2), s
    // is 0.5 and t is 0.25; their sum of 0.75 is at most 1, so p is inside.
    const Vector2 e0 = c - a, e1 = b - a, e2 = p - a;
    const float d00 = Dot(e0, e0), d01 = Dot(e0, e1), d02 = Dot(e0, e2), d11 = Dot(e1, e1), d12 = Dot(e1, e2);
    const float k = 1 / (d00 * d11 - d01 * d01);
    const float s = k * (d11 * d02 - d01 * d12), t = k * (d00 * d12 - d01 * d02);
    return s >= 0 && s <= 1 && t >= 0 && t <= 1 && s + t <= 1;
}

}  // namespace

bool InteractiveItem::IsHit(const engine::Ray& ray) const {
    return render::PosedBox(boxCenter, boxSize, boxRotation).HitTest(ray.origin, ray.direction);
}

void InteractiveItem::Transfer(QelmarStream& stream) {
    TransferAll(stream, itemId, position, rotation, boxCenter, boxSize, boxRotation, pickWeight);
}

void InteractiveData::Transfer(QelmarStream& stream, int) {
    TransferRecords(stream, items, 76);
}

const InteractiveItem* InteractiveData::RaycastItem(const engine::Ray& ray) const {
    const auto hit = std::ranges::find_if(items, [&](const InteractiveItem& item) { return item.IsHit(ray); });
    // Points into `items`, so it is good only until that list changes.
    return hit == items.end() ? nullptr : &*hit;
}

void TriggerAnimEventInfo::Transfer(QelmarStream& stream) {
    TransferAll(stream, enterEvent, enterValue, enterParameter, leaveEvent, leaveValue, leaveParameter, hasCarpet,
                carpetEnterParameter, carpetLeaveParameter);
}

void TriggerAction::Transfer(QelmarStream& stream) {
    int change = static_cast<int>(visibility);
    TransferAll(stream, nearIndex, farIndex, hasEvent);
    // The event takes room in the stream only behind a set flag, which is why the least size of an
    // action, 13, leaves it out.
    if (hasEvent) TransferAll(stream, event);
    if (hasEvent && event.enterEvent == -1) engine::Log::Error("场景事件触发区动画 eventid 不能为-1");
    TransferAll(stream, change);
    visibility = static_cast<Visibility>(change);
}

void TriggerArea::Transfer(QelmarStream& stream) {
    for (Vector2& corner : corners) TransferAll(stream, corner);
    TransferAll(stream, min.x, max.x, min.y, max.y);
    TransferRecords(stream, actions, 13);
}

bool TriggerArea::Contains(float x, float z) const {
    // Relies on `min` and `max` fitting the corners: call FitCorners after moving one, or places
    // inside may be turned away here.
    if (x < min.x || x > max.x || z < min.y || z > max.y) return false;
    // The triangles share the edge from 1 to 2, so corners go in a zigzag such as (0, 0), (4, 0),
    // (0, 4), (4, 4). Listed around the rim, they would leave a part uncovered.
    return IsInTriangle(corners[0], corners[1], corners[2], {x, z}) ||
           IsInTriangle(corners[1], corners[2], corners[3], {x, z});
}

void TriggerArea::FitCorners() {
    // Each result is a whole corner, of which only the compared coordinate is used.
    const auto [minX, maxX] = std::ranges::minmax(corners, {}, &Vector2::x);
    const auto [minY, maxY] = std::ranges::minmax(corners, {}, &Vector2::y);
    min = {minX.x, minY.y};
    max = {maxX.x, maxY.y};
}

void EventTrigger::Transfer(QelmarStream& stream, int) {
    TransferRecords(stream, areas, 52);
}

}  // namespace scene
