#pragma once

#include <vector>

#include "core/objects/QelmarBehaviour.h"
#include "render/picking/RayHitEx.h"

namespace render {

/// A light shape by which touches find what it stands on: widgets, and objects of flat scenes.
///
/// PhysicsQueryUtil finds it while it is enabled on an active node. Shapes lie in the plane of x and y, follow
/// their node's place and scale at once, and are never turned. A node has one: the one enabled last counts.
class Collider2DQuick : public core::QelmarBehaviour {
    ENGINE_TYPE(Collider2DQuick);

public:
    /// A touch that finds it also reaches what lies behind.
    bool isThrough = false;
    /// Of several shapes at one place, a touch takes this first.
    bool isPriortyCollider = false;
    /// What the latest OverlapCircle found: the squared distance from its centre, 0 well inside, -1 for a miss.
    float colliderRadius = 0;

    /// The node's, not the component's.
    int InstanceID() const;

    /// In the world. The border belongs to the shape.
    virtual bool OverlapPoint(engine::Vector2 /*point*/) const { return false; }
    virtual bool OverlapCircle(engine::Vector2 /*center*/, float /*radius*/) { return false; }
    /// Where the ray passes the node's plane, also behind its origin. A miss leaves `hit` alone.
    bool PickRay(const engine::Ray& ray, RayHitEx& hit) const;

    void OnEnable() override;
    void OnDisable() override;
};

class BoxCollider2DQuick : public Collider2DQuick {
    ENGINE_TYPE(BoxCollider2DQuick);

public:
    engine::Vector2 offset;      ///< of the centre, in the node's own units
    engine::Vector2 size{1, 1};  ///< the same

    bool OverlapPoint(engine::Vector2 point) const override;
    bool OverlapCircle(engine::Vector2 center, float radius) override;
};

/// The corners go round in either direction. Its circle test is that of the centre alone.
class PolygonCollider2DQuick : public Collider2DQuick {
    ENGINE_TYPE(PolygonCollider2DQuick);

public:
    PolygonCollider2DQuick();

    engine::Vector2 m_offset;               ///< in the node's own units
    std::vector<engine::Vector2> m_points;  ///< the same; a pentagon of radius 1 at first

    bool OverlapPoint(engine::Vector2 point) const override;
    bool OverlapCircle(engine::Vector2 center, float radius) override;
};

}  // namespace render
