#pragma once

#include "engine/graphics/RenderTexture.h"
#include "engine/render/DrawList.h"

namespace engine {

/// Drawing outside the components: pictures into pictures, and things that last for one frame. Without a
/// window nothing is drawn and nothing fails.
namespace Graphics {

/// Draws all cameras in each frame's Cameras phase and shows the window at the frame's end. Until then
/// end-of-frame routines can read the picture.
void Start();
void Stop();

/// Fills the target with the source, its "_MainTex", through one pass of the material, or through all of
/// them in order. Null is the window, or what the camera whose image step runs draws to. Source and
/// target may be the same: shaders read white for a texture that is drawn to.
void Blit(Texture* source, RenderTexture* target, Material* material = nullptr, int pass = -1);

/// Nothing but the colour, and the depth as it is. Null as above.
void Fill(RenderTexture* target, Color color);

/// Draws quads over the active target now; x and y run from 0 to 1.
void DrawNow(std::span<const QuadVertex> quads, Material& material, int pass = 0);

/// Where something stands that no renderer shows.
struct Placement {
    int layer = 0;
    int sortingLayer = 0, sortingOrder = 0;
    const Camera* camera = nullptr;  ///< the only one that shows it
};
/// Both show until the end of this frame.
void DrawMesh(Handle<Mesh> mesh, const Matrix4x4& world, Handle<Material> material, Placement placement = {},
              const MaterialPropertyBlock* block = nullptr);
/// Four vertices a quad, in world space, in the order of DrawList::AddQuads.
void DrawQuads(std::span<const QuadVertex> quads, Handle<Material> material, Handle<Texture> texture,
               Placement placement = {});

/// A thin line over everything, for those who build the game. Shows until the end of this frame.
void DrawLine(Vector3 from, Vector3 to, Color color, Placement placement = {});

/// Pixels of the active target, or the window, into the texture from its pixel (x, y) on; they count from
/// the lower left. What lies outside the target is left as it was.
void ReadPixels(Texture2D& into, Rect from, int x = 0, int y = 0);
/// A new texture with what the window shows. All black without a window.
Texture2D* Capture();
Texture2D* Capture(Rect pixels);

/// Ends at once what would end some time later: private copies that nobody uses, and free temporary textures.
/// Everything else belongs to whoever made it.
void FreeUnused();
/// Bytes that all textures take in the memory of the graphics card.
std::size_t TextureMemory();

}  // namespace Graphics
}  // namespace engine
