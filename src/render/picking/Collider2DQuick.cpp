/*
 * Tells whether a point, circle or ray meets a flat shape, reading the node's transform anew for
 * each question, so moves need no notice. Shapes enter the QuickColliderRegistry when enabled and
 * leave it when disabled. Boxes are compared in world units through FlatBox, while polygons take
 * the point into node units through FlatPlace. OverlapCircle also writes colliderRadius, so a
 * caller must read it before the next circle test on the same shape.
 */
#include "render/picking/Collider2DQuick.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/Kinds.h"
#include "engine/scene/Node.h"
#include "render/picking/Intersections.h"
#include "render/picking/PhysicsQueryUtil.h"

namespace render {

using engine::Transform;
using engine::Vector2;
using engine::Vector3;

ENGINE_DEFINE(Collider2DQuick, core::QelmarBehaviour, "Tessark.CommonSystem.Proxy.UPhysics.Collider2DQuick") {
    type.Stored("isThrough", &Collider2DQuick::isThrough)
        .Stored("isPriortyCollider", &Collider2DQuick::isPriortyCollider)
        .Member("colliderRadius", &Collider2DQuick::colliderRadius);
}
ENGINE_DEFINE(BoxCollider2DQuick, Collider2DQuick, "Tessark.CommonSystem.Proxy.UPhysics.BoxCollider2DQuick") {
    type.Stored("offset", &BoxCollider2DQuick::offset).Stored("size", &BoxCollider2DQuick::size);
}
ENGINE_DEFINE(PolygonCollider2DQuick, Collider2DQuick, "Tessark.CommonSystem.Proxy.UPhysics.PolygonCollider2DQuick") {
    type.Stored("m_offset", &PolygonCollider2DQuick::m_offset).Stored("m_points", &PolygonCollider2DQuick::m_points);
}

namespace {

/// Where a node stands in the plane, and how large it is there.
struct FlatPlace {
    explicit FlatPlace(const Transform& transform) {
        const float* m = transform.LocalToWorldMatrix().m;
        position = {m[12], m[13]};
        // Nearly all widgets are upright, and then the matrix tells their scale at once.
        const bool upright = m[0] > 0 && m[5] > 0 && m[1] == 0 && m[2] == 0 && m[4] == 0 && m[6] == 0;
        // Elements 0 to 2 are the node's x axis in the world and 4 to 6 its y axis. With the other
        // parts zero, the two diagonal values are the lengths of these axes. Turned, tilted or
        // mirrored nodes take the slower way.
        if (upright) [[likely]] {
            scale = {m[0], m[5]};
        } else {
            const Vector3 lossy = transform.LossyScale();
            scale = {lossy.x, lossy.y};
        }
    }
    Vector2 position, scale;
};

struct FlatBox {
    explicit FlatBox(const BoxCollider2DQuick& box) {
        const FlatPlace place(box.GetNode().GetTransform());  // inline, unlike the component's own
        // With the node at x 10, scale 2, offset 1 and size 3, the centre is 12 and the extent 3,
        // so the box reaches from 9 to 15.
        center = {place.position.x + place.scale.x * box.offset.x, place.position.y + place.scale.y * box.offset.y};
        extents = {place.scale.x * box.size.x * 0.5f, place.scale.y * box.size.y * 0.5f};
    }
    Vector2 center, extents;
};

}  // namespace

int Collider2DQuick::InstanceID() const {
    return GetNode().GetInstanceID();
}

void Collider2DQuick::OnEnable() {
    QuickColliderRegistry::Add(*this);
}
void Collider2DQuick::OnDisable() {
    QuickColliderRegistry::Remove(*this);
}

bool Collider2DQuick::PickRay(const engine::Ray& ray, RayHitEx& hit) const {
    // A ray along the plane never crosses it, and would divide by zero below.
    if (ray.direction.z == 0) return false;
    const float distance = (GetTransform().Position().z - ray.origin.z) / ray.direction.z;
    const Vector3 point = ray.GetPoint(distance);
    if (!OverlapPoint({point.x, point.y})) return false;
    hit = {&GetNode(), distance, point};
    return true;
}

bool BoxCollider2DQuick::OverlapPoint(Vector2 point) const {
    const FlatBox box(*this);
    return std::abs(point.x - box.center.x) <= box.extents.x && std::abs(point.y - box.center.y) <= box.extents.y;
}

bool BoxCollider2DQuick::OverlapCircle(Vector2 center, float radius) {
    const FlatBox box(*this);
    // How far the centre lies beyond the border on this axis, negative inside.
    const float x = std::abs(center.x - box.center.x) - box.extents.x;
    const float y = std::abs(center.y - box.center.y) - box.extents.y;
    const float distance = Vector2{std::max(x, 0.0f), std::max(y, 0.0f)}.SqrMagnitude();
    // The comparison is strict, so a circle that just touches from outside misses: 3 away, radius
    // 4 hits with 9 < 16 and radius 3 misses with 9 < 9. The first part matters for radius 0,
    // where a centre inside would otherwise fail with 0 < 0.
    const bool touches = (x < -radius && y < -radius) || distance < radius * radius;
    colliderRadius = touches ? distance : -1;
    return touches;
}

PolygonCollider2DQuick::PolygonCollider2DQuick() : m_points(kPentagon.begin(), kPentagon.end()) {}

bool PolygonCollider2DQuick::OverlapPoint(Vector2 point) const {
    const FlatPlace place(GetTransform());
    // The offset is in node units, so it comes off after the division by the scale.
    return PolygonContains(m_points, {(point.x - place.position.x) / place.scale.x - m_offset.x,
                                      (point.y - place.position.y) / place.scale.y - m_offset.y});
}

bool PolygonCollider2DQuick::OverlapCircle(Vector2 center, float) {
    const bool inside = OverlapPoint(center);
    colliderRadius = inside ? 0.0f : -1.0f;
    return inside;
}

}  // namespace render
