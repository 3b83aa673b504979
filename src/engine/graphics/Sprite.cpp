#include "engine/graphics/Sprite.h"

namespace engine {

ENGINE_DEFINE(Sprite, Object, "Sprite") {
    type.Member("texture", &Sprite::texture).Member("rect", &Sprite::rect).Member("border", &Sprite::border);
}

Sprite::Sprite(Handle<Texture2D> texture, Rect rect, Vector2 pivot, float pixelsPerUnit)
    : texture(texture), rect(rect), textureRect(rect), pivot(pivot), pixelsPerUnit(pixelsPerUnit) {}

}  // namespace engine
