#pragma once

#include <optional>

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
        Vector3 position;
        float seconds = 0;
        /// A thing at the distance d is seen by clamp(x * d + y) * exp(-(z * d) - (w * d)²), the rest is fog.
        std::optional<Vector4> fog;
        Color fogColor;
    };
    /// How things are lit. Ambient light comes from above, from the sides and from below.
    struct Lighting {
        Vector3 direction;
        Color light{0, 0, 0, 0}, ambient[3] = {kWhite, kWhite, kWhite};
        friend bool operator==(const Lighting&, const Lighting&) = default;
    };
    /// Null is the window. Depth may come from another texture of the same size.
    static void SetTarget(RenderTexture* color, RenderTexture* depthFrom, Rect pixels);
    static void Clear(const Color* color, bool depth);
    static void SetView(const View& view);
    /// Until the next view, which begins with white light from all sides.
    static void SetLighting(const Lighting& lighting);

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
