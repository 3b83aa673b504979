#pragma once

#include <cstdint>
#include <span>

namespace engine {

/// The table behind all shader names: a row for each, in a file for each user, over few programs.
///
/// Programs are GLSL ES 3.00 without their common head (Heads.cpp). Properties of materials appear in them under
/// their own names; World, ViewProjection, Seconds and the like come from the drawing code. A new name is a new
/// row in one of the files; a new file is declared at the end of this header and listed in ShaderRecipe.cpp. What ends
/// with `result = Fogged(c)` fades in the fog of a scene.

enum class Blend : std::uint8_t { None, Alpha, Premultiplied, Add };
enum class Cull : std::uint8_t { Back, Front, None };

/// Render queues. Shadows fall on everything solid, and silhouettes show behind it.
namespace Queue {
inline constexpr int kBackdrop = 1000, kSolid = 2000, kCutout = 2450, kShadows = 2460, kSeenThrough = 2465,
                     kSilhouettes = 2470, kClear = 3000, kOverlay = 4000, kLines = 5000;
}

/// One way of drawing, shared by many names.
struct ShaderLook {
    const char *vertex, *fragment;
    const char* defines = "";  ///< words, each of which becomes a #define
    Blend blend = Blend::None;
    int queue = Queue::kSolid;
    Cull cull = Cull::Back;
    bool depthTest = true;
    bool placesItself = false;  ///< where things stand follows from properties, not from their nodes
    /// Textures that few materials have: MASKED is defined where there is one, and nobody else pays for reading them.
    const char* masks = "";
};

/// What comes with a name besides itself.
enum class Twins : std::uint8_t {
    None,
    Model,  ///< a shadow; "…_x_ray", which shows behind walls; "…_outline"
    Panel   ///< "Hidden/… 1" to "3" for as many clipping panels, and "Hidden/… (TextureClip)"
};

struct ShaderRow {
    const char* name;
    const ShaderLook& look;
    const char* properties;  ///< with values where the name has a default of its own: "_MainTex _Scale=2,2"
    struct More {
        int passes = 1;             ///< each is compiled with its number as PASS
        const char* keywords = "";  ///< that materials may switch on; each then becomes a #define
        Twins twins = Twins::None;
        /// For cameras with a replacement shader. Empty is "Opaque", "TransparentCutout" or "Transparent" by its look.
        const char* renderType = "";
        const char* replaces = "";  ///< the types that it stands in for; empty is all
    } more{};
};

/// The heads of all programs.
extern const char kVertexHead[], kFragmentHead[];

/// The program of most things that stand in a scene. Words for it:
/// SOLID no alpha; LIT; LIGHTMAP; LAMPS; SPARK light from "_LightDir"; CUTOUT; DOUBLE brightness of effects;
/// SCROLL two moving layers; FLASH; FLOW light over equipment; RIM; SILHOUETTE; OUTLINE of a sprite's alpha; HULL;
/// DISC; MERGED a colour by the third texture coordinate; FADED alpha in the second; GRASS, which sways, and ends
/// around "_Posit"; OWNLIGHT and OWNLIGHTS, by which things and merged parts bring their light; WARP; BOUNDED by
/// "_ClipRange0" in the world; CUT; DISSOLVE; MASK; DETAIL; CROWD many copies in one mesh; FACING billboards; GLOW.
extern const char kSurfaceVertex[], kSurfaceFragment[];
/// What a model's twins add.
extern const ShaderLook kModelShadow, kModelHull, kModelSilhouette;

/// The whole of a picture; the fragment gets its place as `uv`.
extern const char kImageVertex[];

std::span<const ShaderRow> ModelShaders();   ///< characters and things
std::span<const ShaderRow> SceneShaders();   ///< scenery, terrain and water, also merged
std::span<const ShaderRow> EffectShaders();  ///< particles and effect parts, also merged
std::span<const ShaderRow> RibbonShaders();  ///< trails, smoke, bolts, links
std::span<const ShaderRow> FlatShaders();    ///< sprites and flat characters
std::span<const ShaderRow> PaneShaders();    ///< many quads placed by arrays, mostly on the screen
std::span<const ShaderRow> PanelShaders();   ///< the interface
std::span<const ShaderRow> ImageShaders();   ///< pictures from pictures
std::span<const ShaderRow> DepthShaders();   ///< the same with the scene's depth, and glow
std::span<const ShaderRow> SkyShaders();     ///< what lies behind a scene

}  // namespace engine
