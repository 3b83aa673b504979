/*
 * Tests rays against spheres and turned boxes. PickSphere and PickBox read their transform anew at
 * each test and so follow a moving object by themselves, while PosedBox stores its pose and
 * rebuilds its box whenever the pose or the shape is set.
 */
#include "render/picking/PickShape.h"

#include <algorithm>

namespace render {

using engine::Transform;
using engine::Vector3;

void PickSphere::FitBounds(Vector3 min, Vector3 max) {
    const Vector3 extents = (max - min) * 0.5f;
    // The radius is the longest half side, not the half diagonal: bounds from (0,0,0) to (2,4,6)
    // give the centre (1,2,3) and radius 3, while the corners lie about 3.7 away.
    Reset(min + extents, std::max({extents.x, extents.y, extents.z}));
}

bool PickSphere::HitTest(Vector3 origin, Vector3 direction) const {
    const Transform* transform = transform_.Get();
    if (!transform) return false;
    const Vector3 scale = transform->LossyScale();
    const float radius = unitRadius_ * std::max({scale.x, scale.y, scale.z});
    const Vector3 toCenter = transform->Position() + transform->Rotation() * unitCenter_ - origin;
    const float along = Dot(toCenter, direction);
    // The line passes the centre at a squared distance of |toCenter|² - along², which holds only
    // for a direction of length 1. With toCenter (3,0,4) and direction (0,0,1) that is 25 - 16 =
    // 9, so a radius of 3 just touches.
    return radius * radius - toCenter.SqrMagnitude() + along * along >= 0;
}

void PickBox::FitBounds(Vector3 min, Vector3 max) {
    const Vector3 extents = (max - min) * 0.5f;
    Reset(min + extents, extents);
}

bool PickBox::HitTest(Vector3 origin, Vector3 direction) const {
    const Transform* transform = transform_.Get();
    if (!transform) return false;
    const engine::Quaternion rotation = transform->Rotation();
    OrientedBox box{transform->Position() + rotation * unitCenter_, Scale(transform->LossyScale(), unitExtends_)};
    box.Turn(rotation);
    return box.Enter({origin, direction}) >= 0;
}

PosedBox::PosedBox(Vector3 position, Vector3 scale, engine::Quaternion rotation) {
    SetPose(position, scale, rotation);
}

void PosedBox::SetPose(Vector3 position, Vector3 scale, engine::Quaternion rotation) {
    position_ = position;
    scale_ = scale;
    // Has to come before Refresh, which lays out the centre along the box's axes.
    box_.Turn(rotation);
    Refresh();
}

void PosedBox::SetShape(Vector3 center, Vector3 extents) {
    unitCenter_ = center;
    unitExtents_ = extents;
    Refresh();
}

void PosedBox::Refresh() {
    // An axis scaled to 0 gets no offset instead of a division by zero.
    auto divide = [](float value, float by) { return by == 0 ? 0 : value / by; };
    box_.center = position_ + box_.axes[0] * divide(unitCenter_.x, scale_.x) +
                  box_.axes[1] * divide(unitCenter_.y, scale_.y) + box_.axes[2] * divide(unitCenter_.z, scale_.z);
    box_.extents = Scale(scale_, unitExtents_);
}

bool PosedBox::HitTest(Vector3 origin, Vector3 direction) const {
    return box_.Enter({origin, direction}) >= 0;
}

}  // namespace render
