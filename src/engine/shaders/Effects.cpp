/*
 * Describes the blended shaders of particles, other effects and overdraw views, by giving a few
 * looks many names. Single effects use the common surface shaders with defines for their features;
 * merged ones use kMergedVertex, where one mesh holds up to 20 effects and a vertex picks its
 * effect's transform, tint and frame from uniform arrays. A look with BOUNDED goes with a row that
 * lists _ClipRange0, and the two have to change together.
 */
#include "engine/shaders/ShaderRow.h"

namespace engine {
namespace effects {

// The third texture coordinate names the effect of many that one mesh holds.
constexpr char kMergedVertex[] = R"(
uniform vec4 _TransRow0[20], _TransRow1[20], _TransRow2[20];
uniform vec4 _TintColorArr[20];
uniform vec4 _UVFrame1[20], _UVTransform1[20];
uniform float _MMultiplierArr[20];
#ifdef LAYERS
uniform vec4 _ScrollArr[20];
uniform vec4 _UVFrame2[20], _UVTransform2[20];
#endif
out vec4 tint;
out vec2 uv;
out vec2 second;
out vec3 facing;
out vec3 place;
void main() {
    int i = clamp(int(uv2.x + 0.5), 0, 19);
    vec4 p = vec4(position, 1.0);
    p = World * vec4(dot(_TransRow0[i], p), dot(_TransRow1[i], p), dot(_TransRow2[i], p), 1.0);
    place = p.xyz;
    facing = vec3(0.0, 1.0, 0.0);
    tint = color * _TintColorArr[i] * _MMultiplierArr[i];
    uv = (uv0.xy * _UVTransform1[i].xy + _UVTransform1[i].zw) * _UVFrame1[i].xy + _UVFrame1[i].zw;
    second = uv;
#ifdef LAYERS
    uv += fract(_ScrollArr[i].xy * Seconds.x);
    second = (uv0.xy * _UVTransform2[i].xy + _UVTransform2[i].zw) * _UVFrame2[i].xy + _UVFrame2[i].zw;
    second += fract(_ScrollArr[i].zw * Seconds.x);
#endif
    gl_Position = ViewProjection * p;
}
)";

// The defines are macro names set apart by spaces, which switch parts of the shader text on.
constexpr ShaderLook Single(const char* defines, Blend blend) {
    return {kSurfaceVertex, kSurfaceFragment, defines, blend, Queue::kClear, Cull::None};
}
constexpr ShaderLook Dissolving(Blend blend) {
    ShaderLook look = Single("DOUBLE BOUNDED DISSOLVE", blend);
    // Set on a local copy, so the other looks made by Single keep the default masks.
    look.masks = "_DissolveTex";
    return look;
}
// In kMergedVertex the effect's number is rounded, so 2.98 still picks 3, and clamped to 0 to 19,
// which must follow the size of the arrays. The _TransRow vectors are the upper three rows of the
// effect's matrix, applied before World. A texture coordinate goes through its transform, then
// into its frame: 0.5 with frame scale 0.25 and offset 0.5 lands at 0.625. Under LAYERS fract
// keeps the scroll small, so 0.3 a second stands at 0.5 after 5 seconds; a repeating texture looks
// the same.
constexpr ShaderLook Merged(const char* defines, Blend blend) {
    return {kMergedVertex, kSurfaceFragment, defines, blend, Queue::kClear, Cull::None, true, true};
}

constexpr ShaderLook
    kGlow = Single("DOUBLE BOUNDED", Blend::Add),
    kSmoke = Single("DOUBLE BOUNDED", Blend::Alpha), kMovingGlow = Single("SCROLL BOUNDED", Blend::Add),
    kMovingSmoke = Single("SCROLL BOUNDED", Blend::Alpha), kMergedGlow = Merged("", Blend::Add),
    kMergedSmoke = Merged("", Blend::Alpha), kMergedMovingGlow = Merged("LAYERS", Blend::Add),
    kMergedMovingSmoke = Merged("LAYERS", Blend::Alpha), kDissolving = Dissolving(Blend::Alpha),
    kDissolvingGlow = Dissolving(Blend::Add), kCut = Single("DOUBLE BOUNDED CUT", Blend::Alpha),
    kMasked = Single("BOUNDED MASK", Blend::Add), kMaskFlow = Single("BOUNDED DETAIL", Blend::Add),
    kPlain = Single("", Blend::Alpha),
    kLine{kSurfaceVertex, kSurfaceFragment, "", Blend::Alpha, Queue::kLines, Cull::None, false},
    kBillboards{kSurfaceVertex, kSurfaceFragment, "DOUBLE FACING", Blend::Alpha, Queue::kClear, Cull::None, true, true};
/// How often a pixel is drawn.
constexpr ShaderLook kCounted{kSurfaceVertex, R"(
void main() { result = vec4(0.1, 0.04, 0.02, 1.0); }
)", "", Blend::Add, Queue::kClear, Cull::None, false};

/// Left, upper, right and lower side of what shows in the world: everything.
#define BOUNDS " _ClipRange0=-1e9,1e9,1e9,-1e9"
// Adjacent literals join without a gap, so BOUNDS brings its own leading space; without it
// _MMultiplier would run into _ClipRange0. Lists added in the rows below need the same.
#define EFFECT "_MainTex _TintColor _MMultiplier" BOUNDS
#define MOVING "_MainTex _Texture2 _Color=0.5,0.5,0.5,0.5 _MMultiplier _Scroll_X_Y_2X_2Y" BOUNDS
#define EFFECTS \
    "_MainTex _TintColorArr _UVFrame1 _UVTransform1 _TransRow0 _TransRow1 _TransRow2 _MMultiplierArr _TexSampleMode"
// Has to name what kMergedVertex declares under LAYERS, on top of the arrays in EFFECTS.
#define MOVING_EFFECTS EFFECTS " _Texture2 _ScrollArr _UVFrame2 _UVTransform2"

// kMergedVertex multiplies by the vertex colour in any case, so the vertex-coloured merged names
// can share the looks of the others. The overdraw rows add 0.1 red, 0.04 green and 0.02 blue per
// layer: red is full after 10 layers, green after 25 and blue after 50, so the hue shows how high
// the layers pile up. Their replaces lists split that count between solid and transparent things.
const ShaderRow kRows[] = {
    {"tessark/particle/particle_add_color", kGlow, EFFECT},
    {"tessark/particle/particle_add_color_vertex_colored", kGlow, EFFECT},
    {"tessark/particle/particle_alpha_color", kSmoke, EFFECT},
    {"tessark/particle/particle_alpha_color_vertex_colored", kSmoke, EFFECT},
    {"tessark/particle/particle_uv_add", kMovingGlow, MOVING},
    {"tessark/particle/particle_uv_add_vertex_colored", kMovingGlow, MOVING},
    {"tessark/particle/particle_uv_alpha", kMovingSmoke, MOVING},
    {"tessark/particle/particle_uv_alpha_vertex_colored", kMovingSmoke, MOVING},
    {"Hidden/merge/particle/particle_add_color", kMergedGlow, EFFECTS},
    {"Hidden/merge/particle/particle_add_vertex_colored", kMergedGlow, EFFECTS},
    {"Hidden/merge/particle/merge_static_add_color_billboard", kMergedGlow, EFFECTS},
    {"Hidden/merge/particle/merge_static_add_vertex_billboard", kMergedGlow, EFFECTS},
    {"Hidden/merge/particle/particle_alpha_color", kMergedSmoke, EFFECTS},
    {"Hidden/merge/particle/particle_alpha_vertex_colored", kMergedSmoke, EFFECTS},
    {"Hidden/merge/particle/particle_uv_add", kMergedMovingGlow, MOVING_EFFECTS},
    {"Hidden/merge/particle/particle_uv_add_vectex_colored", kMergedMovingGlow, MOVING_EFFECTS},
    {"Hidden/merge/particle/particle_uv_alpha", kMergedMovingSmoke, MOVING_EFFECTS},
    {"Hidden/merge/particle/particle_uv_alpha_vectex_colored", kMergedMovingSmoke, MOVING_EFFECTS},

    // A particle's custom value, or the second texture coordinate of a mesh, says how much of it is gone.
    {"tessark/particle/particle_dissolve", kDissolving, EFFECT " _DissolveTex _EdgeColor=1,0.6,0.2,1"},
    {"tessark/particle/particle_dissolve_add", kDissolvingGlow, EFFECT " _DissolveTex _EdgeColor=1,0.6,0.2,1"},
    {"tessark/effect/cut", kCut, EFFECT " _CutX=1 _Rev"},
    {"tessark/effect/color_mask_add", kMasked, "_MainTex _MaskTex _Color _Alpha=0.5,0.5,0.5,0.5 _AlphaCon=1" BOUNDS},
    {"tessark/effect/color_mask_flow", kMaskFlow,
     "_MainTex _DetailTex _Color _ScrollX _ScrollY _Scroll2X _Scroll2Y _MMultiplier" BOUNDS},
    // Many in one mesh; the third texture coordinate is the number of each.
    {"tessark/effect/billboards", kBillboards, "_MainTex _TintColor _MMultiplier _TransPos _TransMatrix"},

    {"tessark/other/after_image", kPlain, "_MainTex _Color"},
    {"tessark/other/color", kPlain, "_Color"},
    {"tessark/other/line", kLine, ""},
    {"Hidden/tessark/other/overdraw", kCounted, ""},
    {"Hidden/tessark/other/overdraw_opaque_only", kCounted, "", {.replaces = "Opaque TransparentCutout Glow"}},
    {"Hidden/tessark/other/overdraw_transparent_only", kCounted, "", {.replaces = "Transparent"}},
};

}  // namespace effects

std::span<const ShaderRow> EffectShaders() {
    return effects::kRows;
}

}  // namespace engine
