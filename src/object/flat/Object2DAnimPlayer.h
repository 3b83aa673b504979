#pragma once

#include <memory>
#include <vector>

#include "object/motion/ModelObject.h"

namespace object {

/// An element of flat games. It moves over the screen, and its direction is an angle from the upper edge on, against
/// the clock: 0 up, 90 left.
///
/// What is drawn of one figure in several layers hangs together as parent and children: riders, weapons, effects. It
/// has no trees of animation events.
class Object2DAnimPlayer : public ModelObject {
    ENGINE_TYPE(Object2DAnimPlayer);

public:
    Object2DAnimPlayer(std::uint32_t id, std::shared_ptr<render::DisplayInfo> info, core::ObjectType kind,
                       DisplayCreateCallback onCreated);
    ~Object2DAnimPlayer() override;

    // ---- Layers of one figure ----

    /// Takes it off the parent that it has. None frees it.
    void LinkToParent(Object2DAnimPlayer* parent);
    Object2DAnimPlayer* ParentNode() const { return parent_; }
    const std::vector<Object2DAnimPlayer*>& ChildNodes() const { return children_; }
    /// How it is drawn among the layers, by direction; null for no such order. Only sprites heed it.
    virtual void SetSortOrders(const std::vector<int>* /*orders*/) {}
    /// Its pictures are drawn together, before the parent's body from 0 on, else behind it.
    void SetPlaceAmongLayers(int order);
    /// For layers whose first picture comes with their animation.
    virtual void HideUntilPlaying() {}

    /// Off, it doesn't turn itself but its children.
    bool NeedRotation = false;
    void RotateTo(float direction, float time) override;
    void SetDirection(engine::Vector3 point) override;

    /// Its default animation becomes "stand".
    void SetUseAnimationEventTree(bool use, int treeId) override;
    bool Release() override;
    void Reuse(std::uint32_t id, std::shared_ptr<render::DisplayInfo> info, DisplayCreateCallback onCreated) override;
    void Destroy() override;

protected:
    void ApplyDirection() override;
    void ApplyRotation() override;

private:
    void FreeAll();

    Object2DAnimPlayer* parent_ = nullptr;
    std::vector<Object2DAnimPlayer*> children_;
};

/// A flat figure with the engine's own animations. The part "body" turns, not the whole.
class BallObject2D : public Object2DAnimPlayer {
    ENGINE_TYPE(BallObject2D);

public:
    using Object2DAnimPlayer::Object2DAnimPlayer;
    void SetDirection(engine::Vector3 point) override;

protected:
    void ApplyInfo() override;
    void ApplyDirection() override;
};

/// A flat thing that moves and turns by itself, without layers.
class MinDynamicObject2D : public ModelObject {
    ENGINE_TYPE(MinDynamicObject2D);

public:
    MinDynamicObject2D(std::uint32_t id, std::shared_ptr<render::DisplayInfo> info, core::ObjectType kind,
                       DisplayCreateCallback onCreated);

protected:
    void ApplyDirection() override;
    void ApplyRotation() override { ApplyDirection(); }
};

}  // namespace object
