#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/graphics/Texture.h"

namespace engine {

/// The texture that a font collects its characters in. For the sources of this folder only.
class GlyphSheet {
public:
    /// The texture is the font's to end.
    GlyphSheet();

    Texture2D& GetTexture() const { return *texture_; }

    struct Place {
        int x = 0, y = 0;
    };
    /// Writes a picture where there is room. False where there is none.
    bool Add(int width, int height, std::span<const std::uint8_t> alphas, Place& place);
    /// Makes more room; places stay, but count in a larger texture. False at the largest size.
    bool Grow();
    void Clear();

private:
    /// Pictures of about the same height, side by side.
    struct Shelf {
        int y, height, used;
    };
    Shelf* FindShelf(int width, int height);

    Handle<Texture2D> texture_;
    std::vector<Shelf> shelves_;
    int top_ = 0;
};

}  // namespace engine
