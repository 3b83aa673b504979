#pragma once

#include "engine/scene/Transform.h"
#include "render/picking/Intersections.h"

namespace render {

/// What rays hit of a displayed object. It follows a transform, which it doesn't own: without it nothing hits.
class PickShape {
public:
    explicit PickShape(engine::Transform& transform) : transform_(&transform) {}
    virtual ~PickShape() = default;

    /// Fits it to a box in the transform's own space.
    virtual void FitBounds(engine::Vector3 min, engine::Vector3 max) = 0;
    virtual bool HitTest(engine::Vector3 origin, engine::Vector3 direction) const = 0;

protected:
    engine::Handle<engine::Transform> transform_;
    engine::Vector3 unitCenter_;  ///< moved and turned, but not scaled
};

/// Hit by the whole line, also behind its origin.
class PickSphere : public PickShape {
public:
    using PickShape::PickShape;
    void Reset(engine::Vector3 center, float radius) { unitCenter_ = center, unitRadius_ = radius; }
    void FitBounds(engine::Vector3 min, engine::Vector3 max) override;
    bool HitTest(engine::Vector3 origin, engine::Vector3 direction) const override;

    engine::Vector3 unitCenter() const { return unitCenter_; }
    float unitRadius() const { return unitRadius_; }

private:
    float unitRadius_ = 0;
};

class PickBox : public PickShape {
public:
    using PickShape::PickShape;
    void Reset(engine::Vector3 center, engine::Vector3 extents) { unitCenter_ = center, unitExtends_ = extents; }
    void FitBounds(engine::Vector3 min, engine::Vector3 max) override;
    bool HitTest(engine::Vector3 origin, engine::Vector3 direction) const override;

    engine::Vector3 unitCenter() const { return unitCenter_; }
    engine::Vector3 unitExtends() const { return unitExtends_; }

private:
    engine::Vector3 unitExtends_;
};

/// A box with a place of its own, for things that have no node.
class PosedBox {
public:
    /// A cube of size 1 until SetShape.
    PosedBox(engine::Vector3 position, engine::Vector3 scale, engine::Quaternion rotation);

    void SetPose(engine::Vector3 position, engine::Vector3 scale, engine::Quaternion rotation);
    /// The centre is in the world's units, the extents in the box's own.
    void SetShape(engine::Vector3 center, engine::Vector3 extents);
    bool HitTest(engine::Vector3 origin, engine::Vector3 direction) const;

private:
    void Refresh();

    engine::Vector3 position_, scale_;
    engine::Vector3 unitCenter_, unitExtents_ = engine::kOne * 0.5f;
    OrientedBox box_;
};

}  // namespace render
