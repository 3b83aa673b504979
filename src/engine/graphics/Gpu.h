#pragma once

#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/RenderTexture.h"

namespace engine {

struct ShaderPass;

/// The drawing context, for the sources of graphics/ and render/ only. Main thread.
///
/// Everything is drawn as: SetTarget, SetView, then for each thing UsePass, SetWorld and a draw. Where there
/// is no context, IsReady is false and nothing else may be called.
class Gpu {
public:
    static bool IsReady();
    static bool Compiles(const ShaderRecipe& recipe);

    struct View {
        Matrix4x4 worldToClip;
        Vector3 position, lightDirection;
        Color light{0, 0, 0, 0}, ambient{1, 1, 1, 1};
        float seconds = 0;
    };
    /// Null is the window. Depth may come from another texture of the same size.
    static void SetTarget(RenderTexture* color, RenderTexture* depthFrom, Rect pixels);
    static void Clear(const Color* color, bool depth);
    static void SetView(const View& view);

    /// A pass of the recipe with the values of the material, which may have another shader. The block and the
    /// main texture go before them. False where it can't be drawn.
    static bool UsePass(const ShaderRecipe& recipe, const ShaderPass& pass, const Material& material,
                        const PropertySheet* block, Texture* main);
    /// `ground` is the height on which shadows fall.
    static void SetWorld(const Matrix4x4& world, float ground);
    static void Draw(Mesh& mesh);
    /// Hands over corners, four a quad, for the draws that follow.
    static void LoadQuads(std::span<const QuadVertex> corners);
    static void DrawQuads(std::size_t first, std::size_t count);

    static void Read(Rect pixels, Color32* into);
    /// The window's or another target's picture, without any shader.
    static void Copy(RenderTexture* from, Rect fromPixels, RenderTexture* to, Rect toPixels);

    struct Counts {
        int drawCalls = 0, triangles = 0;
    };
    static Counts& GetCounts();

private:
    static void Bind(int unit, Texture* texture);
    /// The context's name of what is drawn to, made ready.
    static unsigned Frame(RenderTexture* color, RenderTexture* depthFrom);
};

}  // namespace engine
