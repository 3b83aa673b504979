#pragma once

#include "engine/graphics/Texture.h"

namespace engine {

/// A named part of a texture, as 2D pictures use it.
class Sprite : public Object {
    ENGINE_TYPE(Sprite);

public:
    Sprite() = default;
    /// `rect` in pixels of the texture, `pivot` in parts of the rectangle.
    Sprite(Handle<Texture2D> texture, Rect rect, Vector2 pivot = {0.5f, 0.5f}, float pixelsPerUnit = 100);

    Handle<Texture2D> texture;
    Rect rect;                  ///< of the whole picture, with the edges that were trimmed away
    Rect textureRect;           ///< what is left of it in the texture
    Vector2 textureRectOffset;  ///< from the corner of `rect` to that of `textureRect`
    Vector2 pivot{0.5f, 0.5f};
    Vector4 border;  ///< left, bottom, right, top, in pixels
    float pixelsPerUnit = 100;
};

}  // namespace engine
