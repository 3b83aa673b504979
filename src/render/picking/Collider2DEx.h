#pragma once

#include <span>
#include <vector>

#include "core/objects/QelmarBehaviour.h"
#include "engine/scene/Transform.h"
#include "render/picking/PhysicsRecords.h"
#include "render/picking/RayHitEx.h"

namespace render {

class CompositeCollider2DEx;
struct BoundsEx;

/// The base of flat shapes that stored data puts on nodes, and that only their owner asks.
///
/// A shape notes where its node stands when it is first asked, and again after a change of its own or of the flags:
/// moving the node alone changes nothing. The members in the manner of a physics engine do nothing, and read as zero
/// and none.
class Collider2DEx : public core::QelmarBehaviour {
    ENGINE_TYPE(Collider2DEx);

public:
    engine::Handle<engine::Transform> m_transform;  ///< whose place counts; none is the own one
    int m_id = -1;
    bool m_posChg = true, m_sclChg = true, m_rotChg = true;

    virtual bool OverlapPoint(engine::Vector2 /*point*/) { return false; }
    /// Only while the shape's depth lies within the limits.
    virtual bool _Physic2DOverlapPoint(engine::Vector2 /*point*/, float /*minDepth*/, float /*maxDepth*/) {
        return false;
    }
    /// Fits the shape around points in the node's own space. Without points it stays as it is.
    virtual void AutoCalculate(std::span<const engine::Vector3> /*points*/) {}

    void CloneTo(QelmarBehaviour* target) const override;

    const BoundsEx* bounds() const { return nullptr; }
    virtual engine::Vector2 offset() const { return {}; }
    virtual void SetOffset(engine::Vector2) {}
    PhysicsMaterial2DEx* sharedMaterial() const { return nullptr; }
    void SetSharedMaterial(PhysicsMaterial2DEx*) {}
    Rigidbody2DEx* attachedRigidbody() const { return nullptr; }
    CompositeCollider2DEx* composite() const { return nullptr; }
    int shapeCount() const { return 0; }
    float density() const { return 0; }
    void SetDensity(float) {}
    float friction() const { return 0; }
    float bounciness() const { return 0; }
    bool isTrigger() const { return false; }
    void SetIsTrigger(bool) {}
    bool usedByComposite() const { return false; }
    void SetUsedByComposite(bool) {}
    bool usedByEffector() const { return false; }
    void SetUsedByEffector(bool) {}
    int Cast(engine::Vector2, std::span<RaycastHit2DEx>, float, bool) const { return 0; }
    int Cast2(engine::Vector2, ContactFilter2DEx, std::span<RaycastHit2DEx>, float, bool) const { return 0; }
    int Raycast(engine::Vector2, ContactFilter2DEx, std::span<RaycastHit2DEx>, float) const { return 0; }
    int GetContacts(ContactFilter2DEx, std::span<ContactPoint2DEx>) const { return 0; }
    int GetContacts2(ContactFilter2DEx, std::span<Collider2DEx*>) const { return 0; }
    int OverlapCollider(ContactFilter2DEx, std::span<Collider2DEx*>) const { return 0; }
    ColliderDistance2DEx Distance(const Collider2DEx&) const { return {}; }
    bool IsTouching(const Collider2DEx&, ContactFilter2DEx) const { return false; }
    bool IsTouchingLayers(int /*layerMask*/) const { return false; }

protected:
    const engine::Transform& Pose() const { return m_transform ? *m_transform : GetTransform(); }
};

/// A box that turns with its node.
class BoxCollider2DEx : public Collider2DEx {
    ENGINE_TYPE(BoxCollider2DEx);

public:
    /// In the node's own space.
    engine::Vector2 center() const { return center_; }
    void SetCenter(engine::Vector2 center) { center_ = center, m_posChg = true; }
    engine::Vector2 size() const { return halfSize_ * 2; }
    void SetSize(engine::Vector2 size) { halfSize_ = size * 0.5f, m_sclChg = true; }
    /// Also notes anew where the node stands.
    void SetCenterAndSize(engine::Vector2 center, engine::Vector2 size);

    bool OverlapPoint(engine::Vector2 point) override;
    bool _Physic2DOverlapPoint(engine::Vector2 point, float minDepth, float maxDepth) override;
    void AutoCalculate(std::span<const engine::Vector3> points) override;
    void CloneTo(QelmarBehaviour* target) const override;
    /// Green lines for this frame.
    void DebugDrawBox();

    float edgeRadius() const { return 0; }
    void SetEdgeRadius(float) {}
    bool autoTiling() const { return false; }
    void SetAutoTiling(bool) {}

private:
    void Refresh();

    engine::Vector2 center_, halfSize_;
    engine::Vector3 place_;       ///< of the centre; the node's own depth
    engine::Vector2 half_;        ///< in the world
    engine::Vector2 right_, up_;  ///< its axes, as they lie in the plane
};

/// Holds no point.
class CircleCollider2DEx : public Collider2DEx {
    ENGINE_TYPE(CircleCollider2DEx);

public:
    float radius = 0;
    void CloneTo(QelmarBehaviour* target) const override;
};

class CompositeCollider2DEx : public Collider2DEx {
    ENGINE_TYPE(CompositeCollider2DEx);

public:
    float vertexDistance() const { return 0; }
    void SetVertexDistance(float) {}
    float edgeRadius() const { return 0; }
    void SetEdgeRadius(float) {}
    int pathCount() const { return 0; }
    int pointCount() const { return 0; }
    int PathPointCount(int) const { return 0; }
    int GetPath(int, std::span<engine::Vector2>) const { return 0; }
    void Regenerate() {}
};

/// The kind that is never turned, and that rays can hit, see Collider2DQuick::PickRay.
class Collider2DQuickEx : public Collider2DEx {
    ENGINE_TYPE(Collider2DQuickEx);

public:
    /// A miss leaves `hit` alone.
    bool PickRayEx(const engine::Ray& ray, RayHitEx& hit);

protected:
    void Refresh();
    engine::Vector3 place_, scale_;  ///< of the node
};

class BoxCollider2DQuickEx : public Collider2DQuickEx {
    ENGINE_TYPE(BoxCollider2DQuickEx);

public:
    /// In the node's own units.
    engine::Vector2 offset() const override { return center_; }
    void SetOffset(engine::Vector2 offset) override { center_ = offset, m_posChg = true; }
    engine::Vector2 size() const { return halfSize_ * 2; }
    void SetSize(engine::Vector2 size) { halfSize_ = size * 0.5f, m_sclChg = true; }
    void SetOffsetAndSize(engine::Vector2 offset, engine::Vector2 size) { SetOffset(offset), SetSize(size); }

    bool OverlapPoint(engine::Vector2 point) override;
    bool _Physic2DOverlapPoint(engine::Vector2 point, float minDepth, float maxDepth) override;
    void CloneTo(QelmarBehaviour* target) const override;

private:
    engine::Vector2 center_, halfSize_;
};

class PolygonCollider2DQuickEx : public Collider2DQuickEx {
    ENGINE_TYPE(PolygonCollider2DQuickEx);

public:
    PolygonCollider2DQuickEx();

    engine::Vector2 m_offset;               ///< in the node's own units
    std::vector<engine::Vector2> m_points;  ///< the same; a pentagon of radius 1 at first
    void SetPoints(engine::Vector2 offset, std::vector<engine::Vector2> points);

    bool OverlapPoint(engine::Vector2 point) override;
};

}  // namespace render
