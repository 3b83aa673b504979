#pragma once

#include <span>

#include "engine/scene/Node.h"
#include "render/picking/BoundsEx.h"
#include "render/picking/Intersections.h"
#include "render/picking/PhysicsRecords.h"

namespace render {

class ColliderEx;

/// Which layers rays look for, a bit for each.
namespace PhysicsEx {
inline constexpr int IgnoreRaycastLayer = 1 << 2, DefaultRaycastLayers = ~IgnoreRaycastLayer, AllLayers = -1;
}  // namespace PhysicsEx

/// Where a ray met a ColliderEx. Shapes don't tell normals, triangles and textures.
struct RaycastHitEx {
    engine::Vector3 point, normal;
    float distance = 0;
    engine::Handle<ColliderEx> collider;
    float u = 0, v = 0;

    engine::Vector3 barycentricCoordinate() const { return {1 - (u + v), u, v}; }
    int triangleIndex() const { return 0; }
    engine::Vector2 textureCoord() const { return {}; }
    engine::Vector2 textureCoord1() const { return {}; }
    engine::Vector2 textureCoord2() const { return {}; }
    engine::Vector2 lightmapCoord() const { return {}; }
    RigidbodyEx* rigidbody() const { return nullptr; }
    engine::Transform* transform() const;
    static void CalculateTexCoord(engine::Vector2& coord, const ColliderEx*, engine::Vector2 /*uv*/,
                                  engine::Vector3 /*point*/, int /*triangle*/, int /*channel*/) {
        coord = {};
    }
};

/// The base of solid shapes that stand in for the engine's colliders, and that only their owner asks.
///
/// A shape notes where its node stands when it is first asked, and again after a change of its own: moving the node
/// alone changes nothing.
class ColliderEx : public engine::Component {
    ENGINE_TYPE(ColliderEx);

public:
    bool isTrigger = false;
    float contactOffset = 0.01f;

    /// Misses and hits beyond the distance leave `hit` alone.
    virtual bool Raycast(const engine::Ray& /*ray*/, RaycastHitEx& /*hit*/, float /*maxDistance*/) { return false; }
    /// In the world.
    virtual const BoundsEx& bounds() { return bounds_; }
    engine::Vector3 ClosestPointOnBounds(engine::Vector3 point) { return bounds().ClosestPoint(point); }
    /// Fits the shape around points in the node's own space. Without points it stays as it is.
    virtual void AutoCalculate(std::span<const engine::Vector3> /*points*/) {}
    /// The same for a box with these corners.
    virtual void GetDisplayCollider(engine::Vector3 /*min*/, engine::Vector3 /*max*/) {}
    /// Lines for this frame.
    virtual void DebugDrawOut(engine::Color /*color*/) {}
    /// Not the shape itself.
    virtual void CloneTo(ColliderEx& target) const;

    engine::Vector3 ClosestPoint(engine::Vector3) const { return {}; }
    RigidbodyEx* attachedRigidbody() const { return nullptr; }
    PhysicMaterialEx* material() const { return nullptr; }
    void SetMaterial(PhysicMaterialEx*) {}
    PhysicMaterialEx* sharedMaterial() const { return nullptr; }
    void SetSharedMaterial(PhysicMaterialEx*) {}

protected:
    BoundsEx bounds_;
    bool changed_ = true;
};

/// A box that turns with its node. Rays that start inside don't hit it.
class BoxColliderEx : public ColliderEx {
    ENGINE_TYPE(BoxColliderEx);

public:
    /// In the node's own space; extents are half the size.
    engine::Vector3 center() const { return center_; }
    void SetCenter(engine::Vector3 center) { center_ = center, changed_ = true; }
    engine::Vector3 extents() const { return extents_; }
    void SetExtents(engine::Vector3 extents) { extents_ = extents, changed_ = true; }
    engine::Vector3 size() const { return extents_ * 2; }
    void SetSize(engine::Vector3 size) { SetExtents(size * 0.5f); }
    void SetLocalBox(engine::Vector3 center, engine::Vector3 size) { SetCenter(center), SetSize(size), Refresh(); }

    /// As the node stands now.
    engine::Vector3 worldPosition() const { return GetTransform().TransformPoint(center_); }
    engine::Vector3 worldSize() const { return Scale(size(), GetTransform().LossyScale()); }

    bool Raycast(const engine::Ray& ray, RaycastHitEx& hit, float maxDistance) override;
    const BoundsEx& bounds() override { return Refresh(), bounds_; }
    void AutoCalculate(std::span<const engine::Vector3> points) override;
    void GetDisplayCollider(engine::Vector3 min, engine::Vector3 max) override {
        SetLocalBox((min + max) / 2, max - min);
    }
    void DebugDrawOut(engine::Color color) override;

private:
    void Refresh();

    engine::Vector3 center_, extents_;
    OrientedBox box_;
};

/// Grows with the node's largest scale. A ray that starts inside hits where it would have entered, behind itself.
class SphereColliderEx : public ColliderEx {
    ENGINE_TYPE(SphereColliderEx);

public:
    /// In the node's own space.
    engine::Vector3 center() const { return center_; }
    void SetCenter(engine::Vector3 center) { center_ = center, changed_ = true; }
    float radius() const { return radius_; }
    void SetRadius(float radius) { radius_ = radius, changed_ = true; }
    void Fit(engine::Vector3 center, float radius) { SetCenter(center), SetRadius(radius), Refresh(); }

    engine::Vector3 worldPosition() { return bounds().center; }
    engine::Vector3 worldSize() { return bounds().Size(); }

    bool Raycast(const engine::Ray& ray, RaycastHitEx& hit, float maxDistance) override;
    const BoundsEx& bounds() override { return Refresh(), bounds_; }
    /// As wide as the largest side of the box around the points.
    void AutoCalculate(std::span<const engine::Vector3> points) override;
    /// As wide as the box.
    void GetDisplayCollider(engine::Vector3 min, engine::Vector3 max) override {
        Fit((min + max) / 2, (max.x - min.x) / 2);
    }

private:
    void Refresh();

    engine::Vector3 center_;
    float radius_ = 0;
};

}  // namespace render
