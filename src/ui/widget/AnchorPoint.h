#pragma once

#include <array>
#include <optional>

#include "core/objects/UIDataObject.h"
#include "engine/scene/Transform.h"

namespace engine {
class Camera;
}

namespace ui {

class UIRect;

/// Four points of a rectangle. Corners stand in the order lower left, upper left, upper right, lower right; middles of
/// the sides in the order left, top, right, bottom.
using FourPoints = std::array<engine::Vector3, 4>;

/// Ties one side of a rectangle to something else: the side lies `relative` of the way across the target, plus
/// `absolute` units.
class AnchorPoint : public core::UIDataObject {
    ENGINE_TYPE(AnchorPoint);

public:
    explicit AnchorPoint(float relative = 0) : relative(relative) {}

    int TargetIdTsk = 0;  ///< the target's number in a stored template, -1 for none
    engine::Handle<engine::Transform> target;
    float relative = 0;  ///< 0 is the target's left or lower side, 1 the other one
    int absolute = 0;
    /// Found by the rectangle that the anchor belongs to: the target's own rectangle, or else the camera that shows it.
    engine::Handle<UIRect> rect;
    engine::Handle<engine::Camera> targetCam;

    bool HasTarget() const { return static_cast<bool>(target); }
    bool HasRect() const { return static_cast<bool>(rect); }

    /// `absolute` is rounded to a whole number, halves up.
    void Set(float relative, float absolute);
    void Set(engine::Transform* target, float relative, float absolute);
    /// Takes the target's side or middle that is nearest; given are the distances from each.
    void SetToNearestEdge(float fromStart, float fromMiddle, float fromEnd);
    void SetToNearest(float relative0, float relative1, float relative2, float absolute0, float absolute1,
                      float absolute2);
    /// Keep target and `relative`, and have the side come to lie there, in the parent's space.
    void SetHorizontal(engine::Transform* parent, float localX);
    void SetVertical(engine::Transform* parent, float localY);

    /// The middles of the target's sides; none for a target that is neither rectangle nor camera.
    std::optional<FourPoints> GetSides(engine::Transform* relativeTo) const;

    bool ReadFrom(core::QelmarStream& stream) override;
    bool ResolveReferences(const std::unordered_map<int, engine::AnyHandle>& objects) override;
    void CopyTo(core::TrackedObject* target, bool copyFlag) const override;
    std::shared_ptr<core::TrackedObject> NewInstance() const override { return std::make_shared<AnchorPoint>(); }
};

}  // namespace ui
