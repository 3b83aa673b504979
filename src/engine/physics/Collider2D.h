#pragma once

#include <vector>

#include "engine/scene/Component.h"

namespace engine {

/// A flat shape in the plane of x and y that queries find while it is enabled on an active node.
class Collider2D : public Component {
    ENGINE_TYPE(Collider2D);

public:
    Vector2 offset;          ///< in the node's own space
    bool isTrigger = false;  ///< kept for those who ask

    bool OverlapPoint(Vector2 point) const { return OverlapCircle(point, 0); }
    virtual bool OverlapCircle(Vector2 center, float radius) const;
    /// The distance to where the ray enters, 0 when it starts inside. `direction` has length 1.
    virtual bool Raycast(Vector2 origin, Vector2 direction, float& distance) const;

    static const std::vector<Collider2D*>& Active();
    void OnEnable() override;
    void OnDisable() override;

protected:
    /// The corners in the node's own space, offset aside.
    virtual std::vector<Vector2> Corners() const { return {}; }
    Vector2 ToWorld(Vector2 point) const;

private:
    std::vector<Vector2> WorldCorners() const;
};

class BoxCollider2D : public Collider2D {
    ENGINE_TYPE(BoxCollider2D);

public:
    Vector2 size{1, 1};

protected:
    std::vector<Vector2> Corners() const override;
};

class PolygonCollider2D : public Collider2D {
    ENGINE_TYPE(PolygonCollider2D);

public:
    std::vector<Vector2> points;

protected:
    std::vector<Vector2> Corners() const override { return points; }
};

class CircleCollider2D : public Collider2D {
    ENGINE_TYPE(CircleCollider2D);

public:
    float radius = 0.5f;  ///< grows with the node's largest scale

    bool OverlapCircle(Vector2 center, float radius) const override;
    bool Raycast(Vector2 origin, Vector2 direction, float& distance) const override;

private:
    float WorldRadius() const;
};

/// Says that the node has a body. Nothing moves it.
class Rigidbody2D : public Component {
    ENGINE_TYPE(Rigidbody2D);
};

}  // namespace engine
