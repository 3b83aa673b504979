#pragma once

#include "engine/scene/Transform.h"

namespace engine {

/// A body that rays find while it is enabled on an active node. Nothing collides or falls.
class Collider : public Component {
    ENGINE_TYPE(Collider);

public:
    bool isTrigger = false;  ///< kept for those who ask: rays find triggers too

    /// The box around it in the world.
    virtual Bounds GetBounds() const { return {GetTransform().Position(), {}}; }
    /// The distance to where the ray enters. False for a ray that starts inside.
    virtual bool Raycast(const Ray& /*ray*/, float& /*distance*/) const { return false; }

    /// All that rays can find.
    static const std::vector<Collider*>& Active();
    void OnEnable() override;
    void OnDisable() override;
};

/// One that still has the size it was born with when it wakes takes that of the node's renderer.
class BoxCollider : public Collider {
    ENGINE_TYPE(BoxCollider);

public:
    Vector3 center, size = kOne;  ///< in the node's own space

    void Awake() override;
    Bounds GetBounds() const override;
    bool Raycast(const Ray& ray, float& distance) const override;
};

}  // namespace engine
