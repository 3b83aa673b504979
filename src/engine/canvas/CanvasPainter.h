#pragma once

#include <span>
#include <vector>

#include "engine/graphics/Mesh.h"
#include "engine/graphics/Texture.h"

namespace engine {

/// What all canvases show in one frame. Quads of one texture are drawn in one call, also across others
/// that they don't touch.
class CanvasPainter {
public:
    /// Four corners a quad, in the order lower left, upper left, upper right, lower right; they count pixels
    /// of the screen. Without a texture the quads have their plain colour.
    void Add(std::span<const QuadVertex> quads, Texture* texture);
    int Calls() const { return static_cast<int>(batches_.size()); }
    void Draw(Vector2 screenSize);

private:
    struct Batch {
        Handle<Texture> texture;
        Vector2 min, max;
        std::vector<QuadVertex> quads;
    };
    std::vector<Batch> batches_;
};

}  // namespace engine
