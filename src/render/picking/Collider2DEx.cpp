/*
 * Tests flat shapes against points in the world, using noted copies of the node's pose. Setters
 * raise m_posChg or m_sclChg, and the next query calls Refresh, which lowers the flags and reads
 * the pose again. The box that turns notes its centre, half sizes and axes in world terms. The
 * quick shapes note just the node's place and scale, and work in their own offset and size or
 * corners at each query.
 */
#include "render/picking/Collider2DEx.h"

#include <cmath>
#include <utility>

#include "engine/objects/Kinds.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Node.h"
#include "render/picking/BoundsEx.h"
#include "render/picking/Collider2DQuick.h"
#include "render/picking/Intersections.h"

namespace render {

using engine::Vector2;
using engine::Vector3;

// The change flags aren't stored and start as true, so the first query of a loaded shape reads the
// pose.
ENGINE_DEFINE(Collider2DEx, core::QelmarBehaviour, "Tessark.CommonSystem.Proxy.UPhysics.Collider2DEx") {
    type.Stored("m_transform", &Collider2DEx::m_transform).Stored("m_id", &Collider2DEx::m_id);
}
ENGINE_DEFINE(BoxCollider2DEx, Collider2DEx, "Tessark.CommonSystem.Proxy.UPhysics.BoxCollider2DEx") {
    type.Stored("m_center", &BoxCollider2DEx::center_).Stored("m_halfSize", &BoxCollider2DEx::halfSize_);
}
ENGINE_DEFINE(CircleCollider2DEx, Collider2DEx, "Tessark.CommonSystem.Proxy.UPhysics.CircleCollider2DEx") {
    type.Stored("m_radius", &CircleCollider2DEx::radius);
}
ENGINE_DEFINE(CompositeCollider2DEx, Collider2DEx, "Tessark.CommonSystem.Proxy.UPhysics.CompositeCollider2DEx") {}
ENGINE_DEFINE(Collider2DQuickEx, Collider2DEx, "Tessark.CommonSystem.Proxy.UPhysics.Collider2DQuickEx") {}
ENGINE_DEFINE(BoxCollider2DQuickEx, Collider2DQuickEx, "Tessark.CommonSystem.Proxy.UPhysics.BoxCollider2DQuickEx") {
    type.Stored("m_center", &BoxCollider2DQuickEx::center_).Stored("m_halfSize", &BoxCollider2DQuickEx::halfSize_);
}
ENGINE_DEFINE(PolygonCollider2DQuickEx, Collider2DQuickEx,
              "Tessark.CommonSystem.Proxy.UPhysics.PolygonCollider2DQuickEx") {
    type.Stored("m_offset", &PolygonCollider2DQuickEx::m_offset)
        .Stored("m_points", &PolygonCollider2DQuickEx::m_points);
}

// Null may be passed: the dynamic_cast in the overrides gives null for it too, so nothing is
// copied.
void Collider2DEx::CloneTo(QelmarBehaviour* target) const {
    if (target) QelmarBehaviour::CloneTo(target);
}

// ---- The box that turns ----

void BoxCollider2DEx::Refresh() {
    const engine::Transform& pose = Pose();
    if (std::exchange(m_posChg, false)) {
        place_ = pose.TransformPoint({center_.x, center_.y, 0});
        // The depth is the node's own, since on a tilted node the transformed centre may lie at
        // another one.
        place_.z = pose.Position().z;
    }
    if (std::exchange(m_sclChg, false)) {
        const Vector3 scale = pose.LossyScale();
        half_ = {halfSize_.x * scale.x, halfSize_.y * scale.y};
    }
    if (std::exchange(m_rotChg, false)) {
        const Vector3 right = pose.Right(), up = pose.Up();
        // Dropping z shortens the axes of a tilted node. Turned by 60 degrees about y, right_ has
        // length 0.5, and the box covers half its width in the plane.
        right_ = {right.x, right.y};
        up_ = {up.x, up.y};
    }
}

void BoxCollider2DEx::SetCenterAndSize(Vector2 center, Vector2 size) {
    SetCenter(center);
    SetSize(size);
    // No setter raises this flag. With it all three are up, so Refresh reads the whole pose.
    m_rotChg = true;
    Refresh();
}

bool BoxCollider2DEx::OverlapPoint(Vector2 point) {
    Refresh();
    // Solves offset = a * right + b * up, where a is cross(offset, up) / area and b is
    // cross(right, offset) / area; the point is inside while both lie within -1 and 1. Comparing
    // with the area saves the division. With right (2, 0), up (0, 1) and offset (1, 1) the area is
    // 2 and the crosses are 1 and 2, so the point is on the border and counts. Without the check
    // for area 0, a box of no size would hold every point.
    const Vector2 right = right_ * half_.x, up = up_ * half_.y, offset = point - Vector2{place_.x, place_.y};
    auto cross = [](Vector2 a, Vector2 b) { return a.x * b.y - a.y * b.x; };
    const float area = cross(right, up);
    return area != 0 && std::abs(cross(offset, up)) <= std::abs(area) &&
           std::abs(cross(right, offset)) <= std::abs(area);
}

bool BoxCollider2DEx::_Physic2DOverlapPoint(Vector2 point, float minDepth, float maxDepth) {
    // Must come before place_.z is read; the Refresh within OverlapPoint is too late for that.
    Refresh();
    return place_.z >= minDepth && place_.z <= maxDepth && OverlapPoint(point);
}

void BoxCollider2DEx::AutoCalculate(std::span<const Vector3> points) {
    if (points.empty()) return;
    BoundsEx box;
    box.SetFromPoints(points);
    SetCenterAndSize({box.center.x, box.center.y}, {box.extents.x * 2, box.extents.y * 2});
}

void BoxCollider2DEx::CloneTo(QelmarBehaviour* target) const {
    Collider2DEx::CloneTo(target);
    // Going through the setters raises the target's flags, so its world values are worked out
    // anew.
    if (auto* box = dynamic_cast<BoxCollider2DEx*>(target)) box->SetCenter(center_), box->SetSize(size());
}

void BoxCollider2DEx::DebugDrawBox() {
    Refresh();
    const Vector2 right = right_ * half_.x, up = up_ * half_.y;
    auto corner = [&](float x, float y) { return place_ + Vector3{right.x * x + up.x * y, right.y * x + up.y * y, 0}; };
    const Vector3 corners[] = {corner(-1, 1), corner(1, 1), corner(1, -1), corner(-1, -1)};
    for (int i = 0; i < 4; ++i) engine::Graphics::DrawLine(corners[i], corners[(i + 1) % 4], {0, 1, 0, 1});
}

void CircleCollider2DEx::CloneTo(QelmarBehaviour* target) const {
    Collider2DEx::CloneTo(target);
    if (auto* circle = dynamic_cast<CircleCollider2DEx*>(target)) circle->radius = radius;
}

// ---- Those that are never turned ----

void Collider2DQuickEx::Refresh() {
    // Either flag renews both values. m_rotChg plays no part, as these shapes ignore rotation.
    if (!m_posChg && !m_sclChg) return;
    m_posChg = m_sclChg = false;
    place_ = Pose().Position();
    scale_ = Pose().LossyScale();
}

bool Collider2DQuickEx::PickRayEx(const engine::Ray& ray, RayHitEx& hit) {
    Refresh();
    if (ray.direction.z == 0) return false;
    // Counted in lengths of the direction, and negative when the plane lies behind the origin,
    // which still counts. From z -10 with direction z 1, a node at depth 5 gives 15.
    const float distance = (place_.z - ray.origin.z) / ray.direction.z;
    const Vector3 point = ray.GetPoint(distance);
    if (!OverlapPoint({point.x, point.y})) return false;
    hit = {&Pose().GetNode(), distance, {point.x, point.y, 0}};
    return true;
}

bool BoxCollider2DQuickEx::OverlapPoint(Vector2 point) {
    Refresh();
    // The offset grows with the scale as the size does. With the node at x 10, scale 2, offset 1
    // and half size 3, the box reaches from 6 to 18.
    return std::abs(point.x - place_.x - center_.x * scale_.x) <= halfSize_.x * scale_.x &&
           std::abs(point.y - place_.y - center_.y * scale_.y) <= halfSize_.y * scale_.y;
}

bool BoxCollider2DQuickEx::_Physic2DOverlapPoint(Vector2 point, float minDepth, float maxDepth) {
    Refresh();
    return place_.z >= minDepth && place_.z <= maxDepth && OverlapPoint(point);
}

void BoxCollider2DQuickEx::CloneTo(QelmarBehaviour* target) const {
    Collider2DEx::CloneTo(target);
    if (auto* box = dynamic_cast<BoxCollider2DQuickEx*>(target)) box->SetOffsetAndSize(center_, size());
}

PolygonCollider2DQuickEx::PolygonCollider2DQuickEx() : m_points(kPentagon.begin(), kPentagon.end()) {}

void PolygonCollider2DQuickEx::SetPoints(Vector2 offset, std::vector<Vector2> points) {
    m_offset = offset;
    m_points = std::move(points);
    // Offset and points are used directly, so this flag only makes the next query note the node's
    // place and scale again.
    m_posChg = true;
}

bool PolygonCollider2DQuickEx::OverlapPoint(Vector2 point) {
    Refresh();
    // Takes the point into the node's units instead of moving each corner out. With the node at x
    // 10, scale 2 and offset 1, a point at 14 becomes 14 - 10 = 4, then 2, then 1.
    return PolygonContains(
        m_points, {(point.x - place_.x) / scale_.x - m_offset.x, (point.y - place_.y) / scale_.y - m_offset.y});
}

}  // namespace render
