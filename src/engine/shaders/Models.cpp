/*
 * Gives models their table of shaders, and three more looks for a model's shadow, hull and
 * silhouette. A look joins vertex and fragment source with defines, blending, queue and culling; a
 * row ties a look to a shader name and a list of properties. Apart from the merged character and
 * the flat shadow, the looks share one surface source and differ by their defines and drawing
 * state. ModelShaders() hands out the rows, while the three extra looks stand outside the table.
 */
#include "engine/shaders/ShaderRow.h"

namespace engine {
namespace models {

// _SDirection: where the light goes, and in w how long shadows are drawn.
constexpr char kShadowVertex[] = R"(
uniform vec4 _SDirection;
uniform float Ground;
void main() {
    vec3 p = (World * vec4(position, 1.0)).xyz;
    float height = max(p.y - Ground, 0.0);
    float fall = max(abs(_SDirection.y), 0.1);
    p.xz += _SDirection.xz / fall * height * (_SDirection.w > 0.0 ? _SDirection.w : 1.0);
    p.y = Ground + 0.02;
    gl_Position = _SDirection.xyz == vec3(0.0) ? vec4(2.0, 2.0, 2.0, 1.0) : ViewProjection * vec4(p, 1.0);
}
)";
constexpr char kShadowFragment[] = R"(
void main() { result = Fogged(vec4(0.0, 0.0, 0.0, 0.4)); }
)";

// Five merged parts. The third texture coordinate names the part, whose picture lies in its own region of the atlas.
constexpr char kCharacterVertex[] = R"(
out vec2 uv;
out vec3 facing;
flat out int part;
void main() {
    vec4 p = World * vec4(position, 1.0);
    uv = uv0.xy;
    facing = mat3(World) * normal;
    part = clamp(int(uv2.x + 0.5), 0, 4);
    gl_Position = ViewProjection * p;
}
)";
// Region() cuts the atlas by _UVPos1 and _UVPos2, and fract() lets a picture repeat inside its own
// region. With a = (0.5, 0.5, 0.5, 0.75) and b.y = 0.25, part 2 has corner (0.5, 0.25) and size
// (0.5, 0.5), so uv (1.5, 0.5) reads (0.75, 0.5). Flow is added before the light and is shaded
// with it; the flash comes after and is not.
constexpr char kCharacterFragment[] = R"(
uniform sampler2D _MainTex;
uniform sampler2D _Texture2;
uniform sampler2D _Texture3;
uniform vec4 _UVPos1, _UVPos2;
uniform vec4 _Color;
uniform float _FlashCol[5];
uniform vec4 _FlowLightColor[5];
uniform vec4 _Color1[5], _Color2[5];
uniform float _ChangeSpeed[5];
in vec2 uv;
in vec3 facing;
flat in int part;
vec4 Region(int i) {  // corner and size
    vec4 a = _UVPos1;
    vec4 b = _UVPos2;
    if (i == 0) return vec4(0.0, 0.0, a.x, a.y);
    if (i == 1) return vec4(a.z, 0.0, 1.0 - a.z, b.y);
    if (i == 2) return vec4(a.z, b.y, 1.0 - a.z, a.w - b.y);
    if (i == 3) return vec4(0.0, a.w, b.x, 1.0 - a.w);
    return vec4(b.x, a.w, 1.0 - b.x, 1.0 - a.w);
}
void main() {
    vec4 region = Region(part);
    vec2 at = region.xy + fract(uv) * region.zw;
    vec4 c = texture(_MainTex, at) * _Color;
    c.rgb += Flow(_Texture2, uv, _FlowLightColor[part], _Color1[part], _Color2[part], _ChangeSpeed[part]) *
             texture(_Texture3, at).r;
    c.rgb *= Lit(facing);
    result = Fogged(vec4(c.rgb + _FlashCol[part], 1.0));
}
)";

constexpr ShaderLook kModel{kSurfaceVertex, kSurfaceFragment, "SOLID LIT FLASH"},
    kPart{kSurfaceVertex, kSurfaceFragment, "SOLID LIT FLASH FLOW"},
    kClearModel{kSurfaceVertex, kSurfaceFragment, "LIT FLASH", Blend::Alpha, Queue::kClear},
    kRimModel{kSurfaceVertex, kSurfaceFragment, "SOLID LIT FLASH CUTOUT RIM", Blend::None, Queue::kCutout},
    kCharacter{kCharacterVertex, kCharacterFragment};

// A macro and not a constant, so that a row can append names to the literal. What is appended must
// begin with a space, or two names run together.
#define EQUIPMENT                                                                                          \
    "_MainTex _Texture2 _Texture3 _Color _Color1 _Color2 _ChangeSpeed _Playing _FlashCol _FlowLightColor " \
    "_ColorReinforce _FlowLightColor2 _FlowLightColor3 _FlowLight1 _FlowLight2 _FlowLight3 _Tiling "       \
    "_ReflectFlowLight _Reflection"

const ShaderRow kRows[] = {
    {"tessark/specific/zr/player_flow_light_phone", kPart, EQUIPMENT, {.twins = Twins::Model}},
    {"tessark/specific/zr/player_merge", kCharacter, EQUIPMENT " _UVPos1 _UVPos2 _UVPos3", {.twins = Twins::Model}},
    {"tessark/3d/normal/opaque/texture", kModel, "_MainTex _Color _FlashCol", {.twins = Twins::Model}},
    {"tessark/3d/normal/transparent/texture", kClearModel, "_MainTex _Color _FlashCol", {.twins = Twins::Model}},
    {"Custom/ModelBase/NormalViewFlashAlphaTest_Specular",
     kRimModel,
     "_MainTex _Color _FlashCol _Cutoff _Parameter _RimColor _RimValue",
     {.twins = Twins::Model}},
    {"tessark/3d/normal/glow", kModel, "_MainTex _Color _FlashCol _GlowColor=1,1,1,1", {.renderType = "Glow"}},
};

}  // namespace models

// The vertex shader slides each point along the light by its height over Ground: at height 2 with
// _SDirection (1, -2, 0, 0) it moves 2 / 2 * 1 = 1 along x. The floor of 0.1 under the divisor
// bounds the length for a nearly level light. A zero direction puts every vertex outside the clip
// volume, so nothing is drawn.
const ShaderLook kModelShadow{models::kShadowVertex, models::kShadowFragment, "",
                              Blend::Alpha,          Queue::kShadows,         Cull::None};
// Culling front faces leaves just the far side of the hull.
const ShaderLook kModelHull{kSurfaceVertex, kSurfaceFragment, "SOLID HULL", Blend::None, Queue::kSolid, Cull::Front};
const ShaderLook kModelSilhouette{kSurfaceVertex, kSurfaceFragment, "SILHOUETTE", Blend::Alpha, Queue::kSilhouettes};

std::span<const ShaderRow> ModelShaders() {
    return models::kRows;
}

}  // namespace engine
