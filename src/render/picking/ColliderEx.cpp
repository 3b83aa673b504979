/*
 * Casts rays against solid boxes and spheres whose world form is worked out when first needed.
 * Setters raise changed_, and the next Raycast or bounds call runs Refresh, which lowers the flag
 * and rebuilds the form from the node's pose. The box keeps an oriented box for rays and bounds_
 * around it, while the sphere reads its centre and radius back from bounds_.
 */
#include "render/picking/ColliderEx.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/render/Graphics.h"

namespace render {

using engine::Vector3;

ENGINE_DEFINE(ColliderEx, engine::Component, "Tessark.CommonSystem.Proxy.UPhysics.ColliderEx") {
    type.Stored("m_isTrigger", &ColliderEx::isTrigger).Stored("m_contactOffset", &ColliderEx::contactOffset);
}
ENGINE_DEFINE(BoxColliderEx, ColliderEx, "Tessark.CommonSystem.Proxy.UPhysics.BoxColliderEx") {
    type.Stored("unitCenter", &BoxColliderEx::center_).Stored("unitExtents", &BoxColliderEx::extents_);
}
ENGINE_DEFINE(SphereColliderEx, ColliderEx, "Tessark.CommonSystem.Proxy.UPhysics.SphereColliderEx") {
    type.Stored("center", &SphereColliderEx::center_).Stored("radius", &SphereColliderEx::radius_);
}

engine::Transform* RaycastHitEx::transform() const {
    return collider ? &collider->GetTransform() : nullptr;
}

void ColliderEx::CloneTo(ColliderEx& target) const {
    target.isTrigger = isTrigger;
    target.contactOffset = contactOffset;
}

void BoxColliderEx::Refresh() {
    if (!std::exchange(changed_, false)) return;
    const engine::Transform& place = GetTransform();
    box_ = {worldPosition(), Scale(extents_, place.LossyScale())};
    box_.Turn(place.Rotation());
    // The extents hold the scale already, so the matrix has scale one: extent 1 on a node of scale
    // 2 is 2 here, and would become 4 if scaled again. The box is centred on zero because the
    // matrix brings the place.
    bounds_.Reset({}, box_.extents * 2);
    bounds_.ApplyMatrix(engine::Matrix4x4::TRS(box_.center, place.Rotation(), engine::kOne));
}

bool BoxColliderEx::Raycast(const engine::Ray& ray, RaycastHitEx& hit, float maxDistance) {
    Refresh();
    const float distance = box_.Enter(ray);
    if (distance < 0 || distance > maxDistance) return false;
    hit.distance = distance;
    hit.point = ray.GetPoint(distance);
    hit.collider = this;
    return true;
}

void BoxColliderEx::AutoCalculate(std::span<const Vector3> points) {
    if (points.empty()) return;
    BoundsEx around;
    around.SetFromPoints(points);
    SetLocalBox(around.center, around.Size());
}

void BoxColliderEx::DebugDrawOut(engine::Color color) {
    Refresh();
    // Each bit picks a side of one axis: corner 5 is 101 in binary, so plus x, minus y, plus z.
    auto corner = [this](int bits) {
        return box_.center + box_.axes[0] * (bits & 1 ? box_.extents.x : -box_.extents.x) +
               box_.axes[1] * (bits & 2 ? box_.extents.y : -box_.extents.y) +
               box_.axes[2] * (bits & 4 ? box_.extents.z : -box_.extents.z);
    };
    // Lines go only from a corner without the bit to the one with it, which draws each of the 12
    // edges once.
    for (int from = 0; from < 8; ++from)
        for (int axis = 1; axis < 8; axis *= 2)
            if (!(from & axis)) engine::Graphics::DrawLine(corner(from), corner(from | axis), color);
}

void SphereColliderEx::Refresh() {
    if (!std::exchange(changed_, false)) return;
    const Vector3 scale = GetTransform().LossyScale();
    // A sphere can't stretch unevenly: radius 0.5 under scale (1, 3, 2) becomes 1.5.
    const float radius = radius_ * std::max({scale.x, scale.y, scale.z});
    bounds_.Reset(GetTransform().TransformPoint(center_), engine::kOne * radius * 2);
}

bool SphereColliderEx::Raycast(const engine::Ray& ray, RaycastHitEx& hit, float maxDistance) {
    // bounds() must come first, since it refreshes bounds_, which the next line reads directly.
    const Vector3 toCenter = bounds().center - ray.origin;
    const float radius = bounds_.extents.x, middle = Dot(toCenter, ray.direction);
    // The square of half the chord the ray cuts, negative for a miss; the direction must have
    // length 1. With the centre 5 straight ahead and radius 2 it is 4 - 25 + 25 = 4, so the ray
    // enters at 5 - 2 = 3.
    const float square = radius * radius - toCenter.SqrMagnitude() + middle * middle;
    if (square < 0) return false;
    const float distance = middle - std::sqrt(square);
    if (distance > maxDistance) return false;
    hit.distance = distance;
    hit.point = ray.GetPoint(distance);
    hit.collider = this;
    return true;
}

void SphereColliderEx::AutoCalculate(std::span<const Vector3> points) {
    if (points.empty()) return;
    BoundsEx around;
    around.SetFromPoints(points);
    Fit(around.center, std::max({around.extents.x, around.extents.y, around.extents.z}));
}

}  // namespace render
