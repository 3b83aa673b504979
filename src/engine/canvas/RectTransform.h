#pragma once

#include "engine/maths/Vector.h"
#include "engine/scene/Component.h"

namespace engine {

/// A rectangle that keeps its place in that of the parent node, and moves its own node there.
///
/// The node stands at the pivot. Moving the node itself moves the rectangle too: `position` then follows.
class RectTransform : public Component {
    ENGINE_TYPE(RectTransform);

public:
    /// Where the corners hold on to the parent, from 0 at its lower left to 1 at its upper right.
    Vector2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f};
    Vector2 pivot{0.5f, 0.5f};  ///< in parts of the rectangle
    Vector2 position;           ///< of the pivot, from its like between the anchors
    Vector2 size{100, 100};     ///< added to what lies between the anchors

    /// Fills the parent.
    void Stretch();

    /// As seen from the node. Follows the fields at once.
    virtual Rect GetRect() const;
    /// Moves the node to where the fields want it. Canvases do it each time before they draw.
    virtual void Arrange();

    void Awake() override { Arrange(); }

private:
    /// Empty, at the parent node, where that has no rectangle.
    Rect ParentRect() const;

    Vector2 placed_;  ///< where Arrange left the node
};

}  // namespace engine
