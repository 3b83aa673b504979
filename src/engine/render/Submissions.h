#pragma once

#include <optional>

#include "engine/render/Graphics.h"

namespace engine {

/// What cameras and the functions of Graphics share; for the sources of this folder only.
struct Submissions {
    /// Something that shows for one frame: a mesh, or quads.
    struct Thing {
        Graphics::Placement placement;
        Handle<Material> material;
        Handle<Mesh> mesh;
        Matrix4x4 world;
        MaterialPropertyBlock block;
        Handle<Texture> texture;
        std::vector<QuadVertex> corners;
    };
    static std::vector<Thing>& Things();

    /// Where a blit to the window goes while a camera's image step runs.
    static std::optional<Rect> windowArea;
};

}  // namespace engine
