/*
 * Keeps the GLSL of the vertex and fragment programs as raw strings: two heads, and bodies that
 * use what a head declares, such as World, ViewProjection or result. One body can serve many
 * shaders, because a pass's defines switch its blocks on and off. A vertex body hands its out
 * variables to a fragment body, so their names and types must agree on both sides, also inside the
 * #if blocks. Uniforms bear the names of material properties, so renaming one here separates it
 * from the rows and defaults that name it.
 */
#include "engine/graphics/ShaderSources.h"

namespace engine::sources {

// The vertex bodies need this text in front of them, for none declares attributes or matrices
// itself. The locations are a contract with whatever feeds the meshes. Inside turns the position
// first, then scales and shifts it: with sine 0, cosine 1 and a range of -0.5, 0, 0.01, 0.02, the
// point 150, 20 lands at 1, 0.4, exactly on the right edge. The turn sits in the zw of the same
// _ClipArgs whose xy the fragment bodies pass to Visible as sharpness.
const char kVertexHead[] = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec4 tangent;
layout(location = 3) in vec4 color;
layout(location = 4) in vec4 uv0;
layout(location = 5) in vec4 uv1;
layout(location = 6) in vec4 uv2;
layout(location = 7) in vec4 uv3;
uniform mat4 World;
uniform mat4 ViewProjection;
uniform vec4 Seconds;  // since start; its sine; its cosine
// Where the vertex lies in a clipping panel, from -1 to 1: its range, and in zw the sine and cosine of its turn.
vec2 Inside(vec4 range, vec4 turn) {
    vec2 p = vec2(position.x * turn.w - position.y * turn.z, position.x * turn.z + position.y * turn.w);
    return p * range.zw + range.xy;
}
)";

// The fragment bodies write to result, which is declared only here. Visible takes the way to the
// nearer edge on each axis, scales it by the sharpness and keeps the smaller one. At a sharpness
// of 1000 a point at 0.9995 gets 0.0005 * 1000 = 0.5 and is half visible, the middle is clamped to
// 1, and anything beyond 1 or -1 turns negative and is clamped to 0. The weights in Grey add up to
// 1, so white stays white.
const char kFragmentHead[] = R"(
out vec4 result;
vec3 Grey(vec3 c) { return vec3(dot(c, vec3(0.299, 0.587, 0.114))); }
// How much of a panel's content shows there; in xy how sharp its edges are.
float Visible(vec2 at, vec4 sharpness) {
    vec2 inside = (1.0 - abs(at)) * sharpness.xy;
    return clamp(min(inside.x, inside.y), 0.0, 1.0);
}
)";

// MERGED takes a colour for each of ten objects by the third texture coordinate. SWAY moves what the same
// coordinate weighs. DOUBLE is the brightness of effects.
const char kSurfaceVertex[] = R"(
uniform vec4 _MainTex_ST;
uniform vec4 _Texture2_ST;
uniform vec4 _Scroll_X_Y_2X_2Y;
uniform vec4 _LightMapOffset;
uniform vec4 _ArrColor[10];
uniform vec4 _Wind;
uniform float _OutLineWidth;
out vec4 tint;
out vec2 uv;
out vec2 second;
out vec3 facing;
out vec3 place;
void main() {
    vec4 p = World * vec4(position, 1.0);
    uv = uv0.xy * _MainTex_ST.xy + _MainTex_ST.zw;
    second = uv1.xy;
    tint = color;
#ifdef MERGED
    tint *= _ArrColor[int(uv2.x)];
#endif
#ifdef FADED
    tint.a *= uv1.x;
#endif
#ifdef SWAY
    p.xz += uv2.x * 0.1 * _Wind.x * sin(Seconds.x * (1.0 + _Wind.y) + p.xz);
#endif
#ifdef LIGHTMAP
    second = uv1.xy * _LightMapOffset.xy + _LightMapOffset.zw;
#endif
#ifdef HULL
    p.xyz += normalize(mat3(World) * normal) * _OutLineWidth * 0.01;
#endif
#ifdef SCROLL
    uv += fract(_Scroll_X_Y_2X_2Y.xy * Seconds.x);
    second = uv0.xy * _Texture2_ST.xy + _Texture2_ST.zw + fract(_Scroll_X_Y_2X_2Y.zw * Seconds.x);
#endif
    place = p.xyz;
    facing = mat3(World) * normal;
    gl_Position = ViewProjection * p;
}
)";

// The order of the blocks matters. CUTOUT tests alpha before any light is added; LAMPS come after
// the lightmap, which therefore doesn't dim them; FLASH and RIM are added after lighting and show
// in the dark. XRAY and HULL replace the colour altogether, and SOLID comes last to overrule every
// alpha. With the usual values DOUBLE changes nothing, as 0.5 * 2 is 1. For DISC take _Param 4, 2,
// 8: at the rim radius is 4.5 and alpha 1 + 8 - 9 = 0, while at radius 4 it is still 1.
const char kSurfaceFragment[] = R"(
uniform sampler2D _MainTex;
uniform sampler2D _Texture2;
uniform sampler2D _LightMap;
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
uniform vec4 _centerPos, _maskColor, _centerPos0, _maskColor0, _centerPos1, _maskColor1;
uniform vec4 _centerPos2, _maskColor2, _centerPos3, _maskColor3;
uniform vec3 CameraPosition;
uniform vec3 LightDirection;
uniform vec3 LightColor;
uniform vec3 AmbientColor;
in vec4 tint;
in vec2 uv;
in vec2 second;
in vec3 facing;
in vec3 place;
vec3 Lamp(vec4 center, vec4 mask) {
    float away = distance(place, center.xyz) / max(center.w, 0.0001);
    return mask.rgb * mask.a * max(1.0 - away, 0.0);
}
void main() {
    vec4 c = texture(_MainTex, uv) * tint;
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
    vec3 light = vec3(1.0);
#ifdef LIT
    light = AmbientColor + LightColor * max(-dot(normalize(facing), LightDirection), 0.0);
#endif
#ifdef LIGHTMAP
    light *= texture(_LightMap, second).rgb * _DecodeConst;
#endif
#ifdef LAMPS
    light += Lamp(_centerPos, _maskColor) + Lamp(_centerPos0, _maskColor0) + Lamp(_centerPos1, _maskColor1) +
             Lamp(_centerPos2, _maskColor2) + Lamp(_centerPos3, _maskColor3);
#endif
    c.rgb *= light;
#ifdef FLASH
    c.rgb += _FlashCol;
#endif
#ifdef RIM
    float edge = 1.0 - abs(dot(normalize(facing), normalize(CameraPosition - place)));
    c.rgb += _RimColor.rgb * edge * edge * _RimValue;
#endif
#ifdef XRAY
    float rim = 1.0 - abs(dot(normalize(facing), normalize(CameraPosition - place)));
    c = vec4(_RimColor.rgb, _RimColor.a * rim);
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
#ifdef SOLID
    c.a = 1.0;
#endif
    result = c;
}
)";

// _SDirection: where the light goes, and in w how long shadows are drawn.
const char kShadowVertex[] = R"(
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

// kShadowVertex presses the model flat to just above Ground, so its triangles overlap there. Under
// ordinary alpha blending one layer leaves 60 percent of the ground's brightness, but two would
// leave 36 and show as darker patches. That is why AddModel marks the shadow pass Where::Once.
// When _SDirection has no direction, the vertices all go to one point outside the view and this
// program draws nothing.
const char kShadowFragment[] = R"(
void main() { result = vec4(0.0, 0.0, 0.0, 0.4); }
)";

// The third texture coordinate names the part, whose picture lies in its own region of the atlas.
const char kCharacterVertex[] = R"(
out vec2 uv;
out vec3 facing;
out vec3 place;
flat out int part;
void main() {
    vec4 p = World * vec4(position, 1.0);
    uv = uv0.xy;
    facing = mat3(World) * normal;
    place = p.xyz;
    part = clamp(int(uv2.x + 0.5), 0, 4);
    gl_Position = ViewProjection * p;
}
)";

// Region cuts the atlas into five rectangles that fill it without gaps. With the usual _UVPos
// values part 0 takes 0.390625 of each side from the lower left corner, and part 1 starts at
// 0.390625, 0 with a size of 0.609375 by 0.296875. The fract repeats a picture within its own
// region. The ATLAS block of kImageFragment writes the same layout, so change both together. swing
// runs from 1 to 0 and back: _Color2 comes first, _Color1 half a period later, and a speed of 0
// stays at _Color2. The vertex side clamps part to 0 to 4, the bounds of the arrays.
const char kCharacterFragment[] = R"(
uniform sampler2D _MainTex;
uniform sampler2D _Texture2;
uniform sampler2D _Texture3;
uniform vec4 _UVPos1, _UVPos2;
uniform vec4 _Color;
uniform float _FlashCol[5];
uniform vec4 _FlowLightColor[5];
uniform vec4 _Color1[5], _Color2[5];
uniform float _ChangeSpeed[5];
uniform vec4 Seconds;
uniform vec3 LightDirection;
uniform vec3 LightColor;
uniform vec3 AmbientColor;
in vec2 uv;
in vec3 facing;
in vec3 place;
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
    vec4 mask = texture(_Texture3, at);
    float swing = abs(fract(Seconds.x * _ChangeSpeed[part]) * 2.0 - 1.0);
    vec3 flow = texture(_Texture2, uv + fract(Seconds.x * 0.1)).rgb * _FlowLightColor[part].rgb;
    c.rgb += flow * mix(_Color1[part].rgb, _Color2[part].rgb, swing) * mask.r;
    c.rgb *= AmbientColor + LightColor * max(-dot(normalize(facing), LightDirection), 0.0);
    result = vec4(c.rgb + _FlashCol[part], 1.0);
}
)";

// A panel marks grey vertices by a large v; _PanelAlphaMix: its alpha, and the v from which they start.
const char kUiVertex[] = R"(
uniform vec4 _PanelAlphaMix;
out vec4 tint;
out vec2 uv;
out float grey;
#if CLIPS > 0 || defined(TEXTURECLIP)
uniform vec4 _ClipRange0, _ClipArgs0;
out vec2 clip0;
#endif
#if CLIPS > 1
uniform vec4 _ClipRange1, _ClipArgs1;
out vec2 clip1;
#endif
#if CLIPS > 2
uniform vec4 _ClipRange2, _ClipArgs2;
out vec2 clip2;
#endif
void main() {
    gl_Position = ViewProjection * (World * vec4(position, 1.0));
    tint = color;
    tint.a *= _PanelAlphaMix.x;
#ifdef PREMULTIPLIED
    tint.rgb *= _PanelAlphaMix.x;
#endif
    uv = uv0.xy;
    grey = uv.y > _PanelAlphaMix.y ? 1.0 : 0.0;
    uv.y -= grey * 20.0;
#ifdef TEXTURECLIP
    clip0 = position.xy * _ClipRange0.zw + _ClipRange0.xy;
#elif CLIPS > 0
    clip0 = Inside(_ClipRange0, _ClipArgs0);
#endif
#if CLIPS > 1
    clip1 = Inside(_ClipRange1, _ClipArgs1);
#endif
#if CLIPS > 2
    clip2 = Inside(_ClipRange2, _ClipArgs2);
#endif
}
)";

// With PACKED, each component of tint carries a colour in its lower half and a mark in its upper
// one: 0.755 is marked and means (0.755 - 0.51) / 0.49 = 0.5, while 0.245 means 0.5 without a
// mark. The marked channels of the texture then give the alpha. The clip levels multiply, so a
// pixel must lie inside all of them. PREMULTIPLIED scales the colour along with alpha, since
// blending adds such a colour as it is. The #if lines compare CLIPS as a number, so AddPanel
// defines it even as 0.
const char kUiFragment[] = R"(
uniform sampler2D _MainTex;
uniform sampler2D _MainTex_Alpha;
uniform sampler2D _ClipTex;
uniform vec4 _ClipArgs0, _ClipArgs1, _ClipArgs2;
in vec4 tint;
in vec2 uv;
in float grey;
#if CLIPS > 0 || defined(TEXTURECLIP)
in vec2 clip0;
#endif
#if CLIPS > 1
in vec2 clip1;
#endif
#if CLIPS > 2
in vec2 clip2;
#endif
void main() {
    vec4 c = texture(_MainTex, uv);
#ifdef PACKED
    // Four pictures in four channels: the one whose colour lies above a half is meant.
    vec4 chosen = step(0.5, tint);
    vec4 whole = clamp((tint - chosen * 0.51) / 0.49, 0.0, 1.0);
    c = vec4(whole.rgb, whole.a * dot(c, chosen));
#else
    c.a *= texture(_MainTex_Alpha, uv).r;
    c *= tint;
#endif
    c.rgb = mix(c.rgb, Grey(c.rgb), grey);
    float seen = 1.0;
#ifdef TEXTURECLIP
    seen = texture(_ClipTex, clip0 * 0.5 + 0.5).a * Visible(clip0, vec4(1000.0));
#elif CLIPS > 0
    seen = Visible(clip0, _ClipArgs0);
#endif
#if CLIPS > 1
    seen *= Visible(clip1, _ClipArgs1);
#endif
#if CLIPS > 2
    seen *= Visible(clip2, _ClipArgs2);
#endif
    c.a *= seen;
#ifdef PREMULTIPLIED
    c.rgb *= seen;
#endif
    result = c;
}
)";

// u holds twice the number of the texture; v from 2 on marks glyphs, which need no other treatment.
const char kMergedUiVertex[] = R"(
uniform vec4 _PanelAlphaMix;
uniform vec4 _ClipRange0, _ClipArgs0, _ClipRange1, _ClipArgs1, _ClipRange2, _ClipArgs2;
out vec4 tint;
out vec2 uv;
out float grey;
out vec2 clip0, clip1, clip2;
flat out int slot;
void main() {
    gl_Position = ViewProjection * (World * vec4(position, 1.0));
    tint = color;
    tint.a *= _PanelAlphaMix.x;
    uv = uv0.xy;
    grey = uv.y > _PanelAlphaMix.y ? 1.0 : 0.0;
    uv.y -= grey * 20.0;
    if (uv.y >= 1.5) uv.y -= 2.0;
    // A right edge may lie at exactly 1 and must stay in its own picture.
    slot = clamp(int(floor((uv.x + 0.25) * 0.5)), 0, 7);
    uv.x -= float(slot) * 2.0;
    clip0 = Inside(_ClipRange0, _ClipArgs0);
    clip1 = Inside(_ClipRange1, _ClipArgs1);
    clip2 = Inside(_ClipRange2, _ClipArgs2);
}
)";

// GLSL leaves derivatives undefined inside branches that differ between neighbouring pixels, so dx
// and dy are taken before the choice and handed to textureGrad. The chain of ifs stands in for an
// array of samplers, which not every GLSL version lets a varying index. A u of 4.5 gives slot 2
// and 0.5 within _Texture3. Eight pictures with their alphas use 16 samplers, the number that
// OpenGL ES 3.0 guarantees a fragment program. All three clip levels are multiplied in, so one
// lets everything through only while its range keeps all points well within -1 to 1.
const char kMergedUiFragment[] = R"(
uniform sampler2D _MainTex, _Texture2, _Texture3, _Texture4, _Texture5, _Texture6, _Texture7, _Texture8;
uniform sampler2D _MainTex_Alpha, _TextureAlpha2, _TextureAlpha3, _TextureAlpha4;
uniform sampler2D _TextureAlpha5, _TextureAlpha6, _TextureAlpha7, _TextureAlpha8;
uniform vec4 _ClipArgs0, _ClipArgs1, _ClipArgs2;
in vec4 tint;
in vec2 uv;
in float grey;
in vec2 clip0, clip1, clip2;
flat in int slot;
vec4 Read(sampler2D picture, sampler2D alpha, vec2 dx, vec2 dy) {
    vec4 c = textureGrad(picture, uv, dx, dy);
    c.a *= textureGrad(alpha, uv, dx, dy).r;
    return c;
}
void main() {
    vec2 dx = dFdx(uv), dy = dFdy(uv);
    vec4 c;
    if (slot == 0) c = Read(_MainTex, _MainTex_Alpha, dx, dy);
    else if (slot == 1) c = Read(_Texture2, _TextureAlpha2, dx, dy);
    else if (slot == 2) c = Read(_Texture3, _TextureAlpha3, dx, dy);
    else if (slot == 3) c = Read(_Texture4, _TextureAlpha4, dx, dy);
    else if (slot == 4) c = Read(_Texture5, _TextureAlpha5, dx, dy);
    else if (slot == 5) c = Read(_Texture6, _TextureAlpha6, dx, dy);
    else if (slot == 6) c = Read(_Texture7, _TextureAlpha7, dx, dy);
    else c = Read(_Texture8, _TextureAlpha8, dx, dy);
    c *= tint;
    c.rgb = mix(c.rgb, Grey(c.rgb), grey);
    float seen = Visible(clip0, _ClipArgs0) * Visible(clip1, _ClipArgs1) * Visible(clip2, _ClipArgs2);
    c.a *= seen;
#ifdef PREMULTIPLIED
    c.rgb *= seen;
#endif
    result = c;
}
)";

// PANES quads in one mesh. Each vertex holds the number of its quad in z, on the GROUND in y, and with
// CORNERS its own number. Places are corner and size, on the screen from -1 to 1.
const char kPanesVertex[] = R"(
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
#ifdef OVERLAY
uniform vec4 _posoffset;
#endif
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
    uv = uv0.xy * _UVOffset[i].zw + _UVOffset[i].xy;
    uv = uv * _MainTex_ST.xy + _MainTex_ST.zw;
#ifdef GROUND
    uv = uv0.xy;
    vec3 p = vec3(pane.x + position.x * pane.z, 0.0, pane.y + position.z * pane.w);
    gl_Position = ViewProjection * (World * vec4(p, 1.0));
#else
    gl_Position = vec4(pane.xy + position.xy * pane.zw, 0.0, 1.0);
#endif
#endif
#ifdef COLORS
    tint = _Color[clamp(i, 0, PANES - 1)];
#endif
}
)";

// tint is white unless COLORS gives each quad its own. With SPLIT the opacity comes from the red
// channel of a second picture, multiplied with the alpha of the first. OVERLAY fades everything by
// _alpha, which the usual values set to 1; at 0 nothing would be seen under alpha blending. The
// vertex side then places all quads by _posoffset, whose usual -1, -1, 2, 2 stretches a mesh from
// 0 to 1 over the whole screen.
const char kPanesFragment[] = R"(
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

// The normal is a point of the trail in the world, the tangent points to its side and holds half its width.
const char kTrailVertex[] = R"(
uniform vec4 _MainTex_ST;
uniform vec4 _Params;
out vec4 tint;
out vec2 uv;
out vec2 second;
out vec3 facing;
out vec3 place;
void main() {
    float stretch = _Params.y > 0.0 ? _Params.x : position.z;
    place = normal + tangent.xyz * tangent.w * position.y;
    tint = color;
    uv = vec2(uv0.x * stretch, uv0.y) * _MainTex_ST.xy + _MainTex_ST.zw;
    second = uv;
    facing = vec3(0.0, 1.0, 0.0);
    gl_Position = ViewProjection * vec4(place, 1.0);
}
)";

// The third texture coordinate names the effect of many that one mesh holds.
const char kMergedEffectVertex[] = R"(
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

// Passes uv on without _MainTex_ST, so tiling and offset of a material have no effect here. The
// ATLAS block of kImageFragment relies on plain coordinates from 0 to 1, because it compares them
// with the borders of the regions; scaled ones would put the pictures in the wrong places.
const char kImageVertex[] = R"(
out vec2 uv;
void main() {
    uv = uv0.xy;
    gl_Position = ViewProjection * (World * vec4(position, 1.0));
}
)";

// BLUR works along one direction, given by _Offsets in texels, so a full blur takes two draws. Its
// weights add up to 1 (0.227 + 2 * 0.316 + 2 * 0.070), which keeps the brightness. The odd
// distances fall between two texels, so that with linear filtering five reads cover nine texels;
// the point filter would spoil this. ATLAS ignores _MainTex and puts _Texture1 to _Texture5 where
// parts 0 to 4 are looked up. Part stretches a region to 0 to 1: with the usual values 0.6953125,
// 0.1484375 reads the middle of _Texture2.
const char kImageFragment[] = R"(
uniform sampler2D _MainTex;
uniform sampler2D _Texture1, _Texture2, _Texture3, _Texture4, _Texture5;
uniform vec4 _Offsets;
uniform vec4 _hide_ColorToIlluminance;
uniform vec4 _UVPos1, _UVPos2;
in vec2 uv;
#ifdef ATLAS
// Five pictures into the regions where merged characters look for them.
vec4 Part(sampler2D picture, vec2 low, vec2 high) { return texture(picture, (uv - low) / (high - low)); }
#endif
void main() {
    vec4 c = texture(_MainTex, uv);
#ifdef GREYED
    c.rgb = vec3(dot(c, _hide_ColorToIlluminance));
#endif
#ifdef BLUR
    vec2 texel = _Offsets.xy / vec2(textureSize(_MainTex, 0));
    c *= 0.2270270;
    c += (texture(_MainTex, uv + texel * 1.3846154) + texture(_MainTex, uv - texel * 1.3846154)) * 0.3162162;
    c += (texture(_MainTex, uv + texel * 3.2307692) + texture(_MainTex, uv - texel * 3.2307692)) * 0.0702703;
#endif
#ifdef ATLAS
    vec4 a = _UVPos1;
    vec4 b = _UVPos2;
    if (uv.y >= a.w) c = uv.x < b.x ? Part(_Texture4, vec2(0.0, a.w), vec2(b.x, 1.0))
                                    : Part(_Texture5, vec2(b.x, a.w), vec2(1.0));
    else if (uv.x < a.x) c = Part(_Texture1, vec2(0.0), a.xy);
    else c = uv.y < b.y ? Part(_Texture2, vec2(a.z, 0.0), vec2(1.0, b.y))
                        : Part(_Texture3, vec2(a.z, b.y), vec2(1.0, a.w));
#endif
    result = c;
}
)";

}  // namespace engine::sources
