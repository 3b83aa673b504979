/*
 * Keeps the list of enabled colliders and answers rays for boxes. OnEnable and OnDisable must come
 * in pairs, or the list holds a collider twice or one that is gone.
 */
#include "engine/physics/Collider.h"

#include <cmath>

#include "engine/render/Renderer.h"
#include "engine/scene/Node.h"

namespace engine {

ENGINE_DEFINE(Collider, Component, "Collider") {
    type.Stored("isTrigger", &Collider::isTrigger);
}
ENGINE_DEFINE(BoxCollider, Collider, "BoxCollider") {
    type.Stored("center", &BoxCollider::center).Stored("size", &BoxCollider::size);
}

namespace {
std::vector<Collider*>& ActiveColliders() {
    // Never destroyed, so colliders that are disabled while the program ends still find it.
    static std::vector<Collider*>& list = *new std::vector<Collider*>;
    return list;
}
}  // namespace

const std::vector<Collider*>& Collider::Active() {
    return ActiveColliders();
}
void Collider::OnEnable() {
    ActiveColliders().push_back(this);
}
void Collider::OnDisable() {
    std::erase(ActiveColliders(), this);
}

void BoxCollider::Awake() {
    const Renderer* shown = GetNode().GetComponent<Renderer>();
    if (!shown || center != Vector3() || size != kOne) return;
    Bounds bounds = shown->LocalBounds();
    // A renderer with nothing to show leaves the box at its default size.
    if (bounds == Bounds()) return;
    center = bounds.center;
    size = bounds.Size();
}

Bounds BoxCollider::GetBounds() const {
    return Bounds{center, size * 0.5f}.Transformed(GetTransform().LocalToWorldMatrix());
}

bool BoxCollider::Raycast(const Ray& ray, float& distance) const {
    // Turned, but not scaled, into the box's own space: distances stay what they are.
    const Transform& place = GetTransform();
    Quaternion back = place.Rotation().Inverse();
    Vector3 half = Scale(size, place.LossyScale()) * 0.5f;
    // A mirrored node has a negative scale, which would turn the box inside out: a size of 1 at
    // scale -2 gives -1, taken as 1.
    Bounds box{{}, {std::abs(half.x), std::abs(half.y), std::abs(half.z)}};
    Ray local{back * (ray.origin - place.TransformPoint(center)), back * ray.direction};
    return !box.Contains(local.origin) && box.IntersectRay(local, distance);
}

}  // namespace engine
