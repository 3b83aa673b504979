#pragma once

#include "engine/maths/Vector.h"
#include "engine/scene/Component.h"

namespace engine {

class CanvasPainter;
class Texture;

/// Something that a canvas above it shows in the rectangle of its node. It brings a RectTransform where the
/// node has none.
class Widget : public Component {
    ENGINE_TYPE(Widget);

public:
    Color color = kWhite;
    /// A finger on it means the nearest button above it in the tree, and nothing that lies behind it.
    bool catchesFingers = true;

    Rect GetRect() const;
    /// `point` in pixels of the screen.
    bool Contains(Vector2 point) const;

    /// Called for all widgets before the first one paints: fonts may move their characters.
    virtual void Prepare() {}
    /// `tint` is the colour with what a button makes of it.
    virtual void Paint(CanvasPainter&, Color32 /*tint*/) {}

    void Awake() override;

protected:
    /// A picture in a part of the rectangle.
    void PaintQuad(CanvasPainter& painter, Rect place, Rect uv, Texture* texture, Color32 tint) const;
};

}  // namespace engine
