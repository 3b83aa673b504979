/*
 * Holds two GLSL programs as text, which the words of a ShaderLook cut down to one variant through
 * #ifdef. The vertex program takes a point from the mesh to the world and on to the screen, and
 * passes on tint, uv, second, facing and place. The fragment program builds a colour from textures
 * and tint, discards what is cut away, applies light and effects, and fogs the result. Both need
 * the same words: ownLight exists on either side only under OWNLIGHT or OWNLIGHTS, and what
 * `second` means depends on the words too.
 */
#include "engine/shaders/ShaderRow.h"

namespace engine {

// The extern declaration in ShaderRow.h lets other files link to this; a const array is otherwise
// local to its file. CROWD and FACING place copies before World applies, while GRASS, WARP and
// HULL shift points in the world after it. The first two both declare `copy`, so they exclude each
// other. Adding 0.5 before int() turns a copy number of 2.9999 into 3, and the clamp keeps it
// inside the array. With _Posit.z at 400, grass begins to fade at about 17.3 units and ends at 20;
// vertices beyond go to x = 2 with w = 1, outside the view.
const char kSurfaceVertex[] = R"(
uniform vec4 _MainTex_ST;
uniform vec4 _Texture2_ST;
uniform vec4 _Scroll_X_Y_2X_2Y;
uniform vec4 _LightMapOffset;
uniform vec4 _ArrColor[10];
uniform vec4 _Wind, _Wave, _Wavex, _Wavez, _Posit;
uniform float _OutLineWidth;
// Which of many copies in one mesh a vertex belongs to, the third texture coordinate says.
uniform vec4 _Transforms[100];
uniform mat4 _Rotation;
uniform vec4 _TransPos[40];
uniform mat4 _TransMatrix[40];
uniform vec4 _Params, _WorldPos;
#ifdef OWNLIGHTS
#define PARTS 50
uniform vec4 _lightingColorArr[PARTS], _shadowColorArr[PARTS], _rotXArr[PARTS];
uniform float _shadowColorIntensityArr[PARTS], _ambientColorIntensityArr[PARTS];
#endif
#ifdef OWNLIGHT
uniform vec4 _lightingColor, _shadowColor, _rotX;
uniform float _shadowColorIntensity, _ambientColorIntensity;
#endif
#if defined(OWNLIGHT) || defined(OWNLIGHTS)
uniform vec3 LightDirection;
uniform vec3 AmbientColor[3];
out vec3 ownLight;
// From the shadow's colour to the light's, by how much of the side that `from` names is turned there. Without a side
// that is where the scene's light comes from.
vec3 Own(vec3 n, vec4 lit, vec4 shadow, vec3 from, float shadowStrength, float ambient) {
    from = dot(from, from) > 0.0 ? normalize(from) : -LightDirection;
    return mix(shadow.rgb * shadowStrength, lit.rgb, max(dot(n, from), 0.0)) + AmbientColor[0] * ambient;
}
#endif
out vec4 tint;
out vec2 uv;
out vec2 second;
out vec3 facing;
out vec3 place;
void main() {
    vec4 p = vec4(position, 1.0);
#ifdef CROWD
    vec4 copy = _Transforms[clamp(int(uv2.x + 0.5), 0, 99)];
    p = vec4((_Rotation * p).xyz * copy.w + copy.xyz, 1.0);
#endif
#ifdef FACING
    int copy = clamp(int(uv2.x + 0.5), 0, 39);
    p = vec4((_TransMatrix[copy] * p).xyz + _TransPos[copy].xyz, 1.0);
#endif
    p = World * p;
    uv = uv0.xy * _MainTex_ST.xy + _MainTex_ST.zw;
    second = uv1.xy;
    tint = color;
#ifdef MERGED
    tint *= _ArrColor[clamp(int(uv2.x + 0.5), 0, 9)];
#endif
#ifdef FADED
    tint.a *= uv1.x;
#endif
#ifdef GRASS
    // Four waves run over the ground, and the tips follow them. _Wind: how strong, how fast, how far.
    vec4 wave = sin(6.2831853 * (p.x * _Wavex + p.z * _Wavez) + Seconds.x * _Wind.y * _Wave * 4.0);
    p.xz += max(uv2.x, 0.0) * _Wind.x * _Wind.z * vec2(dot(wave, vec4(0.12, 0.1, 0.06, 0.04)),
                                                        dot(wave, vec4(0.04, 0.08, -0.06, 0.05)));
    // _Posit: a point on the ground, and the square of the distance at which there is nothing more.
    vec2 way = p.xz - _Posit.xy;
    float far = _Posit.z > 0.0 ? dot(way, way) / _Posit.z : 0.0;
    tint.a *= clamp((1.0 - far) * 4.0, 0.0, 1.0);
#endif
#ifdef WARP
    // Leans away from where it stands.
    p.xy += _Params.xy * _Params.z * max(p.y - _WorldPos.y, 0.0);
#endif
#ifdef LIGHTMAP
    second = uv1.xy * _LightMapOffset.xy + _LightMapOffset.zw;
#endif
#ifdef GRASSMAP
    second = uv1.xy * _Texture2_ST.xy + _Texture2_ST.zw;
#endif
#ifdef HULL
    p.xyz += normalize(mat3(World) * normal) * _OutLineWidth * 0.01;
#endif
#ifdef SCROLL
    uv += fract(_Scroll_X_Y_2X_2Y.xy * Seconds.x);
    second = uv0.xy * _Texture2_ST.xy + _Texture2_ST.zw + fract(_Scroll_X_Y_2X_2Y.zw * Seconds.x);
#endif
#ifdef DISC
    uv = position.xy + 0.5;
#endif
    place = p.xyz;
    facing = mat3(World) * normal;
#ifdef OWNLIGHT
    ownLight = Own(normalize(facing), _lightingColor, _shadowColor, _rotX.xyz, _shadowColorIntensity,
                   _ambientColorIntensity);
#endif
#ifdef OWNLIGHTS
    // A mesh without a third texture coordinate has the number of its part in the second.
    int part = clamp(int((uv2.x < 0.0 ? uv1.x : uv2.x) + 0.5), 0, PARTS - 1);
    ownLight = Own(normalize(facing), _lightingColorArr[part], _shadowColorArr[part], _rotXArr[part].xyz,
                   _shadowColorIntensityArr[part], _ambientColorIntensityArr[part]);
#endif
    gl_Position = ViewProjection * p;
#ifdef GRASS
    if (far >= 1.0) gl_Position = vec4(2.0, 2.0, 2.0, 1.0);
#endif
#ifdef GLOW
    gl_Position.z -= 0.00002 * gl_Position.w;  // drawn again over itself
#endif
}
)";

// Order decides the result. CUTOUT tests alpha after texture, tint and _Color; SOLID sets it to 1
// near the end. SPARK adds before the lightmap multiplies, so baked shadow dims it, while LAMPS
// add afterwards and shine in the dark. FLASH and RIM follow the light and do not depend on it.
// DISSOLVE reads second.x as the part that is gone, so it does not go with LIGHTMAP, GRASSMAP or
// SCROLL, which overwrite it. With 0.4 gone and 0.45 in the dissolve texture, 0.05 is left: the
// point stays and gains half of _EdgeColor.
const char kSurfaceFragment[] = R"(
uniform sampler2D _MainTex;
uniform sampler2D _Texture2;
uniform sampler2D _Texture3;
uniform sampler2D _LightMap;
uniform sampler2D _MaskTex;
uniform sampler2D _DetailTex;
uniform sampler2D _DissolveTex;
uniform vec4 _Color;
uniform vec4 _TintColor;
uniform float _MMultiplier;
uniform float _FlashCol;
uniform float _Cutoff;
uniform float _DecodeConst;
uniform vec4 _RimColor;
uniform float _RimValue;
uniform vec4 _OutLineColor, _OutLineColor2;
uniform float _Thickness;
uniform vec4 _Param;
uniform vec4 _FlowLightColor, _Color1, _Color2;
uniform float _ChangeSpeed;
uniform vec4 _LightDir;
uniform vec4 _ClipRange0;
uniform float _CutX, _Rev;
uniform vec4 _EdgeColor, _GlowColor;
uniform vec4 _Alpha, _MaskTex_ST, _DetailTex_ST;
uniform float _AlphaCon, _ScrollX, _ScrollY, _Scroll2X, _Scroll2Y;
uniform vec4 _centerPos, _maskColor, _centerPos0, _maskColor0, _centerPos1, _maskColor1;
uniform vec4 _centerPos2, _maskColor2, _centerPos3, _maskColor3;
uniform vec3 CameraPosition;
#if defined(OWNLIGHT) || defined(OWNLIGHTS)
in vec3 ownLight;
#endif
in vec4 tint;
in vec2 uv;
in vec2 second;
in vec3 facing;
in vec3 place;
#ifdef DISSOLVE
float Crumb(vec2 at) { return fract(sin(dot(at, vec2(12.9898, 78.233))) * 43758.5453); }
// What falls apart where no texture says how: from 0, which goes first, to 1.
float Crumbs(vec2 at) {
    vec2 cell = floor(at), part = smoothstep(0.0, 1.0, at - cell);
    return mix(mix(Crumb(cell), Crumb(cell + vec2(1.0, 0.0)), part.x),
               mix(Crumb(cell + vec2(0.0, 1.0)), Crumb(cell + vec2(1.0, 1.0)), part.x), part.y);
}
#endif
vec3 Lamp(vec4 center, vec4 mask) {
    float away = distance(place, center.xyz) / max(center.w, 0.0001);
    return mask.rgb * mask.a * max(1.0 - away, 0.0);
}
void main() {
#ifdef BOUNDED
    // left, upper, right, lower
    if (place.x < _ClipRange0.x || place.y > _ClipRange0.y || place.x > _ClipRange0.z || place.y < _ClipRange0.w)
        discard;
#endif
#ifdef CUT
    if ((uv.x > _CutX) != (_Rev > 0.5)) discard;
#endif
#ifdef DETAIL
    vec2 detail = uv * _DetailTex_ST.xy + _DetailTex_ST.zw + fract(vec2(_Scroll2X, _Scroll2Y) * Seconds.x);
    vec4 c = texture(_MainTex, uv + fract(vec2(_ScrollX, _ScrollY) * Seconds.x)) * tint;
    c *= texture(_DetailTex, detail) * _MMultiplier;
#else
    vec4 c = texture(_MainTex, uv) * tint;
#endif
#ifdef MASK
    vec4 mask = texture(_MaskTex, uv * _MaskTex_ST.xy + _MaskTex_ST.zw);
    c *= mask * _Alpha * 2.0 * _AlphaCon;
#endif
#ifdef DOUBLE
    c *= _TintColor * _MMultiplier;
#endif
    c *= _Color;
#ifdef SCROLL
    c *= texture(_Texture2, second) * _MMultiplier;
#endif
#ifdef CUTOUT
    if (c.a < _Cutoff) discard;
#endif
#ifdef DISSOLVE
    // The second texture coordinate says how much is gone.
#ifdef MASKED
    float left = texture(_DissolveTex, uv).r - second.x;
#else
    float left = Crumbs(uv * 8.0) - second.x;
#endif
    if (left < 0.0 || second.x >= 1.0) discard;
    c.rgb += _EdgeColor.rgb * clamp(1.0 - left * 10.0, 0.0, 1.0) * step(0.001, second.x);
#endif
    vec3 light = vec3(1.0);
#ifdef LIT
    light = Lit(facing);
#endif
#if defined(OWNLIGHT) || defined(OWNLIGHTS)
    light = ownLight;
#endif
#ifdef SPARK
    light += max(dot(normalize(facing), _LightDir.xyz), 0.0);
#endif
#ifdef LIGHTMAP
    light *= texture(_LightMap, second).rgb * _DecodeConst;
#endif
#ifdef GRASSMAP
    light *= texture(_Texture2, second).rgb * _DecodeConst;
#endif
#ifdef LAMPS
    light += Lamp(_centerPos, _maskColor) + Lamp(_centerPos0, _maskColor0) + Lamp(_centerPos1, _maskColor1) +
             Lamp(_centerPos2, _maskColor2) + Lamp(_centerPos3, _maskColor3);
#endif
#ifdef FLOW
    c.rgb += Flow(_Texture2, uv, _FlowLightColor, _Color1, _Color2, _ChangeSpeed) * texture(_Texture3, uv).r;
#endif
    c.rgb *= light;
#ifdef FLASH
    c.rgb += _FlashCol;
#endif
#ifdef RIM
    float edge = 1.0 - abs(dot(normalize(facing), normalize(CameraPosition - place)));
    c.rgb += _RimColor.rgb * edge * edge * _RimValue;
#endif
#ifdef SILHOUETTE
    float rim = 1.0 - abs(dot(normalize(facing), normalize(CameraPosition - place)));
    c = vec4(_RimColor.rgb, _RimColor.a * (0.3 + 0.7 * rim));
#endif
#ifdef OUTLINE
    vec2 texel = _Thickness / vec2(textureSize(_MainTex, 0));
    float around = texture(_MainTex, uv + vec2(texel.x, 0.0)).a + texture(_MainTex, uv - vec2(texel.x, 0.0)).a +
                   texture(_MainTex, uv + vec2(0.0, texel.y)).a + texture(_MainTex, uv - vec2(0.0, texel.y)).a;
    c = mix(vec4(_OutLineColor.rgb, _OutLineColor.a * min(around, 1.0)), c, c.a);
#endif
#ifdef HULL
    c = _OutLineColor2;
#endif
#ifdef DISC
    // x: inner radius in edge widths of y, see z; the disc fades out over one edge width.
    float radius = length(uv - 0.5) * 2.0 * (_Param.x + 1.0 / max(_Param.y, 0.0001));
    c.a *= clamp(1.0 + _Param.z - radius * _Param.y, 0.0, 1.0);
#endif
#ifdef GLOW
    c *= _GlowColor;
#endif
#ifdef SOLID
    c.a = 1.0;
#endif
    result = Fogged(c);
}
)";

}  // namespace engine
