/*
 * Works out the rectangle and texture part of a picture and leaves the quad to Widget::PaintQuad.
 * Image also handles trimmed sprites and partial filling.
 */
#include "engine/canvas/Image.h"

namespace engine {

ENGINE_DEFINE(Image, Widget, "Image") {
    type.Stored("sprite", &Image::sprite).Stored("fillAmount", &Image::fillAmount);
}
ENGINE_DEFINE(RawImage, Widget, "RawImage") {
    type.Stored("texture", &RawImage::texture).Stored("uvRect", &RawImage::uvRect);
}

void Image::Paint(CanvasPainter& painter, Color32 tint) {
    Rect place = GetRect(), uv{0, 0, 1, 1};
    float right = place.x + place.width * Clamp01(fillAmount);
    Texture2D* texture = nullptr;
    if (sprite) {
        texture = sprite->texture.Get();
        const Rect &whole = sprite->rect, &left = sprite->textureRect;
        // A sprite that has no texture or no size paints nothing, unlike a missing sprite, which
        // paints the plain colour.
        if (!texture || whole.width <= 0 || whole.height <= 0) return;
        float x = place.width / whole.width, y = place.height / whole.height;
        place = {place.x + sprite->textureRectOffset.x * x, place.y + sprite->textureRectOffset.y * y, left.width * x,
                 left.height * y};
        float width = static_cast<float>(texture->Width()), height = static_cast<float>(texture->Height());
        uv = {left.x / width, left.y / height, left.width / width, left.height / height};
    }
    if (place.width <= 0 || right <= place.x) return;
    // The fill edge is measured on the full rectangle, not the trimmed one. For a width of 100
    // from -50, 0.75 ends at 25; a trimmed part of 80 from -40 then shows 65 / 80 of itself.
    float part = Clamp01((right - place.x) / place.width);
    place.width *= part;
    uv.width *= part;
    PaintQuad(painter, place, uv, texture, tint);
}

void RawImage::Paint(CanvasPainter& painter, Color32 tint) {
    PaintQuad(painter, GetRect(), uvRect, texture.Get(), tint);
}

}  // namespace engine
