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

    struct Line {
        Graphics::Placement placement;
        Vector3 from, to;
        Color32 color;
    };
    static std::vector<Line>& Lines();

    /// While a camera's own steps run: what a blit to its target fills.
    struct Area {
        Handle<RenderTexture> target;  ///< none is the window
        Rect pixels;
    };
    static std::optional<Area> area;
    /// Takes what would go to the window; none in between captures.
    static Handle<RenderTexture> window;
    static RenderTexture* Target(RenderTexture* wanted) { return wanted ? wanted : window.Get(); }
};

}  // namespace engine
