#pragma once

#include "engine/canvas/Widget.h"
#include "engine/graphics/Sprite.h"

namespace engine {

/// A sprite over the whole rectangle, or a plain colour without one.
class Image : public Widget {
    ENGINE_TYPE(Image);

public:
    Handle<Sprite> sprite;
    float fillAmount = 1;  ///< the part that shows, from the left

    void Paint(CanvasPainter& painter, Color32 tint) override;
};

/// Any texture, also one that a camera or a video draws to.
class RawImage : public Widget {
    ENGINE_TYPE(RawImage);

public:
    Handle<Texture> texture;
    Rect uvRect{0, 0, 1, 1};  ///< the part of the texture

    void Paint(CanvasPainter& painter, Color32 tint) override;
};

}  // namespace engine
