#pragma once

#include "engine/graphics/Sprite.h"
#include "engine/render/Renderer.h"

namespace engine {

/// Draws a sprite as one quad in its node's x-y plane. Sprites that share a texture and a material are
/// drawn together. Without a material it uses a plain one that all sprites share.
class SpriteRenderer : public Renderer {
    ENGINE_TYPE(SpriteRenderer);

public:
    Handle<Sprite> sprite;
    Color color = kWhite;
    bool flipX = false, flipY = false;

    Bounds LocalBounds() const override;
    void Draw(DrawList& list) override;
};

}  // namespace engine
