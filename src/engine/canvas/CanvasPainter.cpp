/*
 * Gathers quads into batches by texture and draws them in the order of the batches. Add may put
 * quads into an earlier batch, but only where no batch in between overlaps them, so the picture
 * stays the same.
 */
#include "engine/canvas/CanvasPainter.h"

#include <algorithm>

#include "engine/render/Graphics.h"

namespace engine {

void CanvasPainter::Add(std::span<const QuadVertex> quads, Texture* texture) {
    if (quads.empty()) return;
    Vector2 min{quads[0].position.x, quads[0].position.y}, max = min;
    for (const QuadVertex& corner : quads) {
        min = {std::min(min.x, corner.position.x), std::min(min.y, corner.position.y)};
        max = {std::max(max.x, corner.position.x), std::max(max.y, corner.position.y)};
    }
    // Back past everything that lies beside it.
    auto batch = batches_.rbegin();
    // With batches A, B and new quads for A, the search passes B only if the bounds don't overlap;
    // touching edges count as apart. If they overlap, a new batch goes on top.
    while (batch != batches_.rend() && batch->texture != texture &&
           (batch->min.x >= max.x || batch->max.x <= min.x || batch->min.y >= max.y || batch->max.y <= min.y))
        ++batch;
    if (batch == batches_.rend() || batch->texture != texture) {
        batches_.push_back({texture, min, max, {quads.begin(), quads.end()}});
        return;
    }
    batch->min = {std::min(min.x, batch->min.x), std::min(min.y, batch->min.y)};
    batch->max = {std::max(max.x, batch->max.x), std::max(max.y, batch->max.y)};
    batch->quads.insert(batch->quads.end(), quads.begin(), quads.end());
}

void CanvasPainter::Draw(Vector2 screenSize) {
    static Handle<Material> material;
    if (!material) material = Create<Material>(Shader::Find("Unlit/Transparent Colored"));
    Handle<RenderTexture> active = RenderTexture::Active();
    RenderTexture::SetActive(nullptr);
    for (Batch& batch : batches_) {
        // Pixels become parts of the screen: 960 of 1920 is 0.5. The corners change in place, so a
        // second Draw would divide them again.
        for (QuadVertex& corner : batch.quads)
            corner.position = {corner.position.x / screenSize.x, corner.position.y / screenSize.y, 0};
        material->SetMainTexture(batch.texture);
        Graphics::DrawNow(batch.quads, *material);
    }
    RenderTexture::SetActive(active.Get());
}

}  // namespace engine
