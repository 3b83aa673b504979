/*
 * Turns a sprite into one quad with its corners in the world. Place converts the sprite's pixels
 * into units around the pivot, and both LocalBounds and Draw start from it. Each of them applies
 * the flips in its own way, so a change to one needs the same change in the other, or the bounds
 * no longer fit the picture.
 */
#include "engine/render/SpriteRenderer.h"

#include <algorithm>

#include "engine/render/DrawList.h"
#include "engine/scene/Transform.h"

namespace engine {

ENGINE_DEFINE(SpriteRenderer, Renderer, "SpriteRenderer") {
    type.Stored("sprite", &SpriteRenderer::sprite)
        .Stored("color", &SpriteRenderer::color)
        .Stored("flipX", &SpriteRenderer::flipX)
        .Stored("flipY", &SpriteRenderer::flipY);
}

namespace {

/// Where what is left of the sprite lies around its pivot, in units.
Rect Place(const Sprite& sprite) {
    // The lower limit keeps a sprite with 0 pixels per unit from dividing by zero.
    float scale = 1 / std::max(sprite.pixelsPerUnit, 0.0001f);
    // The pivot is a fraction of the full rect, while the size is that of the textureRect. With
    // both 100 by 50 pixels, no offset, the pivot at 0.5, 0.5 and 100 pixels per unit, this gives
    // x -0.5, y -0.25, width 1 and height 0.5.
    return {(sprite.textureRectOffset.x - sprite.pivot.x * sprite.rect.width) * scale,
            (sprite.textureRectOffset.y - sprite.pivot.y * sprite.rect.height) * scale,
            sprite.textureRect.width * scale, sprite.textureRect.height * scale};
}

Material& SharedSpriteMaterial() {
    static Handle<Material> shared;
    // Made at first use, and again should the material have been destroyed.
    if (!shared) shared = Create<Material>(Shader::Find("tessark/2d/sprite"));
    return *shared;
}

}  // namespace

Bounds SpriteRenderer::LocalBounds() const {
    if (!sprite) return {};
    Rect place = Place(*sprite);
    // Mirrored at the pivot, the old right edge becomes the left one: -0.25 to 0.75 turns into
    // -0.75 to 0.25.
    if (flipX) place.x = -place.XMax();
    if (flipY) place.y = -place.YMax();
    return Bounds::FromMinMax({place.x, place.y, 0}, {place.XMax(), place.YMax(), 0});
}

void SpriteRenderer::Draw(DrawList& list) {
    if (!sprite || !sprite->texture) return;
    Texture2D& texture = *sprite->texture;
    Rect place = Place(*sprite), from = sprite->textureRect;
    Vector2 low{from.x / static_cast<float>(texture.Width()), from.y / static_cast<float>(texture.Height())};
    Vector2 high{from.XMax() / static_cast<float>(texture.Width()), from.YMax() / static_cast<float>(texture.Height())};
    float x = flipX ? -1.0f : 1.0f, y = flipY ? -1.0f : 1.0f;
    const Matrix4x4& world = GetTransform().LocalToWorldMatrix();
    // A flip changes the sign of the position but not the texture coordinates, which mirrors the
    // picture.
    auto corner = [&](float px, float py, float u, float v) {
        return QuadVertex{world.MultiplyPoint3x4({px * x, py * y, 0}), {u, v}, Color32(color)};
    };
    Material* material = SharedMaterial() ? SharedMaterial() : &SharedSpriteMaterial();
    std::span<QuadVertex> quad = list.AddQuads(1, *material, &texture);
    quad[0] = corner(place.x, place.y, low.x, low.y);
    quad[1] = corner(place.x, place.YMax(), low.x, high.y);
    quad[2] = corner(place.XMax(), place.YMax(), high.x, high.y);
    quad[3] = corner(place.XMax(), place.y, high.x, low.y);
}

}  // namespace engine
