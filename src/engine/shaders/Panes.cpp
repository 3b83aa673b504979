/*
 * Draws batches of rectangles whose places come from uniform arrays and not from the mesh. Each
 * vertex carries a number that picks its entry in the arrays; the shader then places it on the
 * screen or, for GROUND, in the world. The same two sources serve numbers and glyphs, single
 * pictures, backdrops, weather and blob shadows, told apart by defines. PaneShaders() returns the
 * rows that name them.
 */
#include "engine/shaders/ShaderRow.h"

namespace engine {
namespace panes {

// PANES quads in one mesh. Each vertex holds the number of its quad in z, on the GROUND in y, and with
// CORNERS its own number. Places are corner and size, on the screen from -1 to 1.
//
// FLOATING: numbers and texts over the world count y downwards, and their atlas has its first row on top.
constexpr char kVertex[] = R"(
uniform vec4 _MainTex_ST;
#ifdef CORNERS
uniform vec4 _PosUV[4 * PANES];
#else
uniform vec4 _PosOffset[PANES];
uniform vec4 _UVOffset[PANES];
#endif
#ifdef COLORS
uniform vec4 _Color[PANES];
#endif
uniform vec4 _posoffset;
out vec4 tint;
out vec2 uv;
void main() {
    int i = int((
#ifdef GROUND
        position.y
#else
        position.z
#endif
        ) + 0.5);
    tint = vec4(1.0);
#ifdef CORNERS
    vec4 corner = _PosUV[clamp(i, 0, 4 * PANES - 1)];
    i /= 4;
    gl_Position = vec4(corner.xy, 0.0, 1.0);
    uv = corner.zw;
#else
    i = clamp(i, 0, PANES - 1);
    vec4 pane = _PosOffset[i];
#ifdef OVERLAY
    pane = _posoffset;
#endif
#ifdef BACKDROP
    if (pane.z == 0.0) pane = _posoffset;  // a stage sets one of them
#endif
    uv = uv0.xy * _UVOffset[i].zw + _UVOffset[i].xy;
#if defined(FLOATING) || defined(BACKDROP)
    uv.y = 1.0 - uv.y;
#endif
    uv = uv * _MainTex_ST.xy + _MainTex_ST.zw;
#ifdef GROUND
    uv = uv0.xy;
    vec3 p = vec3(pane.x + position.x * pane.z, 0.03, pane.y + position.z * pane.w);
    gl_Position = ViewProjection * (World * vec4(p, 1.0));
#else
    gl_Position = vec4(pane.xy + position.xy * pane.zw, 0.0, 1.0);
#endif
#endif
#ifdef FLOATING
    gl_Position.y = -gl_Position.y;
#endif
#ifdef COLORS
    tint = _Color[clamp(i, 0, PANES - 1)];
#endif
}
)";
// With CORNERS the vertex number picks a corner and a quarter of it the colour: corner 9 belongs
// to quad 2. A BACKDROP whose _PosOffset has no width falls back to _posoffset, while OVERLAY uses
// _posoffset alone and fades by _alpha.
constexpr char kFragment[] = R"(
uniform sampler2D _MainTex;
uniform sampler2D _MainTex_Alpha;
uniform float _alpha;
in vec4 tint;
in vec2 uv;
void main() {
    vec4 c = texture(_MainTex, uv) * tint;
#ifdef SPLIT
    c.a *= texture(_MainTex_Alpha, uv).r;
#endif
#ifdef OVERLAY
    c.a *= _alpha;
#endif
    result = c;
}
)";

constexpr ShaderLook Pane(const char* defines, int queue = Queue::kClear) {
    return {kVertex, kFragment, defines, Blend::Alpha, queue, Cull::None, false, true};
}
// PANES sizes the arrays: 120 * 2, 80 * 3 and 48 * (4 + 1) all come to 240 vectors, so a new array
// means fewer panes. Numbers past the end are clamped and land on the last entry, so a batch must
// not exceed PANES. kBlobShadow is written out because its seventh field is true, where Pane()
// gives false.
constexpr ShaderLook kPanes = Pane("PANES=120 FLOATING"), kSplitPanes = Pane("PANES=120 FLOATING SPLIT"),
                     kTintedPanes = Pane("PANES=80 FLOATING COLORS"),
                     kSplitTintedPanes = Pane("PANES=80 FLOATING COLORS SPLIT"),
                     kGlyphs = Pane("PANES=48 FLOATING CORNERS COLORS"), kPane = Pane("PANES=1 COLORS"),
                     kBackdrop = Pane("PANES=1 BACKDROP", Queue::kBackdrop),
                     kWeather = Pane("PANES=1 OVERLAY", Queue::kOverlay),
                     kBlobShadow{kVertex, kFragment, "GROUND PANES=100", Blend::Alpha, Queue::kShadows, Cull::None,
                                 true,    true};

// The default -1,-1,2,2 of flat_object is corner and size: a mesh from 0 to 1 then spans -1 to 1,
// the whole screen.
const ShaderRow kRows[] = {
    {"tessark/other/bottom_shadow", kBlobShadow, "_MainTex _PosOffset"},
    {"tessark/screen/panes", kPanes, "_MainTex _PosOffset _UVOffset"},
    {"tessark/screen/panes_split_alpha", kSplitPanes, "_MainTex _MainTex_Alpha _PosOffset _UVOffset"},
    {"tessark/screen/tinted_panes", kTintedPanes, "_MainTex _PosOffset _UVOffset _Color"},
    {"tessark/screen/tinted_panes_split_alpha", kSplitTintedPanes,
     "_MainTex _MainTex_Alpha _PosOffset _UVOffset _Color"},
    {"tessark/screen/glyphs", kGlyphs, "_MainTex _PosUV _Color"},
    {"tessark/screen/pane", kPane, "_MainTex _PosOffset _UVOffset _Color"},
    {"tessark/screen/flat_object", kPane, "_MainTex _PosOffset=-1,-1,2,2"},
    {"tessark/2d/background", kPane, "_MainTex _PosOffset"},
    {"tessark/screen/backdrop", kBackdrop, "_MainTex _PosOffset _posoffset _UVOffset"},
    {"tessark/screen/weather", kWeather, "_MainTex _posoffset _alpha"},
};

}  // namespace panes

std::span<const ShaderRow> PaneShaders() {
    return panes::kRows;
}

}  // namespace engine
