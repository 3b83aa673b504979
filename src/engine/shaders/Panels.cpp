/*
 * Draws the flat pictures and texts of panels, either from one texture or from eight merged into
 * one draw. The vertex shaders decode flags hidden in the texture coordinates (grey, glyph, number
 * of the texture) and pass on clip positions; the fragment shaders sample, tint, grey out and then
 * fade by the clips. Defines choose the variant, and Panel() and Merged() wrap them with the
 * drawing state they share. The rows at the end give these looks their shader names, many names to
 * one look, and PanelShaders() returns them.
 */
#include "engine/shaders/ShaderRow.h"

namespace engine {
namespace panels {

// A panel marks grey vertices by a large v; _PanelAlphaMix: its alpha, and the v from which they start.
//
// FLOW: three stripes of light run over a picture. The second texture coordinate holds the number of the corner,
// then a colour for each stripe as red * 65536 + green * 256 + blue.
constexpr char kVertex[] = R"(
uniform vec4 _PanelAlphaMix;
#ifdef FLOW
out vec2 corner;
out vec3 stripe0, stripe1, stripe2;
vec3 Unpack(float number) {
    return vec3(floor(number / 65536.0), floor(mod(number, 65536.0) / 256.0), mod(number, 256.0)) / 255.0;
}
#endif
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
    tint = Fade(color, _PanelAlphaMix.x);
#ifdef FLOW
    corner = vec2(floor(uv1.x * 0.5), mod(uv1.x, 2.0));
    stripe0 = Unpack(uv1.y);
    stripe1 = Unpack(uv1.z);
    stripe2 = Unpack(uv1.w);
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
// Stripe() peaks at 1 in the middle of a cycle and is 0 from 0.125 away on, so each stripe fills a
// quarter of it, and the shifts by a third keep the three apart. Corners 0 to 3 become (0,0),
// (0,1), (1,0) and (1,1), which makes the light run diagonally. A packed colour of 16744448 is 255
// * 65536 + 128 * 256, orange; 24 bits are as many as a float holds exactly. Premultiplied colour
// must be scaled by alpha when light is added and again by the clip, or hidden parts would still
// shine.
constexpr char kFragment[] = R"(
uniform sampler2D _MainTex;
uniform sampler2D _MainTex_Alpha;
uniform sampler2D _ClipTex;
uniform vec4 _ClipArgs0, _ClipArgs1, _ClipArgs2;
uniform vec4 _PanelAlphaMix;
#ifdef FLOW
in vec2 corner;
in vec3 stripe0, stripe1, stripe2;
float Stripe(float at) { return max(1.0 - abs(fract(at) - 0.5) * 8.0, 0.0); }
#endif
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
    c = Unpacked(c, tint, _PanelAlphaMix.x);
#else
#ifdef MASKED
    c.a *= texture(_MainTex_Alpha, uv).r;
#endif
    c *= tint;
#endif
#ifdef FLOW
    float at = (corner.x + corner.y) * 0.5 - Seconds.x * 0.5;
    c.rgb += (stripe0 * Stripe(at) + stripe1 * Stripe(at + 0.333) + stripe2 * Stripe(at + 0.667)) *
#ifdef PREMULTIPLIED
             c.a *
#endif
             0.7;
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

// Eight textures at once. u holds twice the number of the texture; v from 2 on marks glyphs.
constexpr char kMergedVertex[] = R"(
uniform vec4 _PanelAlphaMix;
uniform vec4 _ClipRange0, _ClipArgs0, _ClipRange1, _ClipArgs1, _ClipRange2, _ClipArgs2;
out vec4 tint;
out vec2 uv;
out float grey;
out vec2 clip0, clip1, clip2;
flat out int slot;
flat out float glyph;
void main() {
    gl_Position = ViewProjection * (World * vec4(position, 1.0));
    tint = Fade(color, _PanelAlphaMix.x);
    uv = uv0.xy;
    grey = uv.y > _PanelAlphaMix.y ? 1.0 : 0.0;
    uv.y -= grey * 20.0;
    glyph = uv.y >= 1.5 ? 1.0 : 0.0;
    uv.y -= glyph * 2.0;
    // A right edge may lie at exactly 1 and must stay in its own picture.
    slot = clamp(int(floor((uv.x + 0.25) * 0.5)), 0, 7);
    uv.x -= float(slot) * 2.0;
    clip0 = Inside(_ClipRange0, _ClipArgs0);
    clip1 = Inside(_ClipRange1, _ClipArgs1);
    clip2 = Inside(_ClipRange2, _ClipArgs2);
}
)";
// The vertex shader takes the flags off v in order: 22.4 with a grey threshold of 10 becomes 2.4,
// then 0.4 with glyph set. For u = 5 the slot is floor(5.25 * 0.5) = 2, leaving u = 1, the right
// edge of the third picture. The corners of a triangle must agree on slot and flags, since each
// corner shifts its own uv. The gradients are taken before the branches, because implicit ones are
// undefined where neighbouring pixels may take different branches. With PACKED, glyphs skip
// Unpacked() and are tinted directly.
constexpr char kMergedFragment[] = R"(
uniform sampler2D _MainTex, _Texture2, _Texture3, _Texture4, _Texture5, _Texture6, _Texture7, _Texture8;
uniform sampler2D _MainTex_Alpha, _TextureAlpha2, _TextureAlpha3, _TextureAlpha4;
uniform sampler2D _TextureAlpha5, _TextureAlpha6, _TextureAlpha7, _TextureAlpha8;
uniform vec4 _ClipArgs0, _ClipArgs1, _ClipArgs2;
uniform vec4 _PanelAlphaMix;
in vec4 tint;
in vec2 uv;
in float grey;
in vec2 clip0, clip1, clip2;
flat in int slot;
flat in float glyph;
vec4 Read(sampler2D picture, sampler2D alpha, vec2 dx, vec2 dy) {
    vec4 c = textureGrad(picture, uv, dx, dy);
#ifdef MASKED
    c.a *= textureGrad(alpha, uv, dx, dy).r;
#endif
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
#ifdef PACKED
    if (glyph == 0.0) c = Unpacked(c, tint, _PanelAlphaMix.x);
    else c *= vec4(tint.rgb, min(tint.a, _PanelAlphaMix.x));
#else
    c *= tint;
#endif
    c.rgb = mix(c.rgb, Grey(c.rgb), grey);
    float seen = Visible(clip0, _ClipArgs0) * Visible(clip1, _ClipArgs1) * Visible(clip2, _ClipArgs2);
    c.a *= seen;
#ifdef PREMULTIPLIED
    c.rgb *= seen;
#endif
    result = c;
}
)";

// The alpha textures in slot order, which the MASKED branch of Read() samples. A macro, because it
// serves both as a field of the look and as a piece of the MERGED literal.
#define MERGED_MASKS                                                                                            \
    "_MainTex_Alpha _TextureAlpha2 _TextureAlpha3 _TextureAlpha4 _TextureAlpha5 _TextureAlpha6 _TextureAlpha7 " \
    "_TextureAlpha8"

// Nothing is culled, so a quad mirrored by a negative scale still shows.
constexpr ShaderLook Panel(const char* defines, Blend blend) {
    return {kVertex, kFragment, defines, blend, Queue::kClear, Cull::None, false, false, "_MainTex_Alpha"};
}
constexpr ShaderLook Merged(const char* defines, Blend blend) {
    return {kMergedVertex, kMergedFragment, defines, blend, Queue::kClear, Cull::None, false, false, MERGED_MASKS};
}
// The PREMULTIPLIED define and Blend::Premultiplied must go together, for the shader then scales
// the colour by the clip itself. Colour 0.8 with alpha 1, half clipped, leaves as 0.4 and 0.5;
// blending that by alpha once more would darken the edge. FLOW exists only for single textures, as
// the merged vertex shader reads no second texture coordinate.
constexpr ShaderLook kPlain = Panel("", Blend::Alpha), kGlow = Panel("", Blend::Add),
                     kPremultiplied = Panel("PREMULTIPLIED", Blend::Premultiplied),
                     kPhoto = Panel("PREMULTIPLIED PLAINTINT", Blend::Premultiplied),
                     kPacked = Panel("PACKED", Blend::Alpha), kFlowing = Panel("FLOW", Blend::Alpha),
                     kFlowingPremultiplied = Panel("PREMULTIPLIED FLOW", Blend::Premultiplied),
                     kMerged = Merged("", Blend::Alpha), kMergedGlow = Merged("", Blend::Add),
                     kMergedPremultiplied = Merged("PREMULTIPLIED", Blend::Premultiplied),
                     kMergedPacked = Merged("PACKED", Blend::Alpha);

#define PANEL "_MainTex _MainTex_Alpha _PanelAlphaMix"
// The merged shaders have no CLIPS branches and multiply by all three clips every time, so the
// ranges and arguments carry default values here for materials that set fewer.
#define MERGED                                                                                        \
    "_MainTex _Texture2 _Texture3 _Texture4 _Texture5 _Texture6 _Texture7 _Texture8 " MERGED_MASKS    \
    " _PanelAlphaMix _ClipRange0=0,0,0,0 _ClipRange1=0,0,0,0 _ClipRange2=0,0,0,0 _ClipArgs0=1,1,0,0 " \
    "_ClipArgs1=1,1,0,0 _ClipArgs2=1,1,0,0"

// The T2 names share the look of their plain counterparts, so a change to a look reaches both. The
// merged rows leave twins at its default.
const ShaderRow kRows[] = {
    {"Unlit/Transparent Colored", kPlain, PANEL, {.twins = Twins::Panel}},
    {"Unlit/Transparent Colored Add", kGlow, PANEL, {.twins = Twins::Panel}},
    {"Unlit/Premultiplied Colored", kPremultiplied, PANEL, {.twins = Twins::Panel}},
    {"Unlit/Transparent Packed", kPacked, PANEL, {.twins = Twins::Panel}},
    {"Unlit/Transparent Colored UV EX", kFlowing, PANEL, {.twins = Twins::Panel}},
    {"Unlit/Premultiplied Colored UV EX", kFlowingPremultiplied, PANEL, {.twins = Twins::Panel}},
    {"Unlit/Text", kPlain, PANEL, {.twins = Twins::Panel}},
    {"GUI/Text Shader", kPlain, PANEL, {.twins = Twins::Panel}},
    {"Unlit/Photo", kPhoto, PANEL, {.twins = Twins::Panel}},
    {"Unlit/T2/Transparent Colored_T2", kPlain, PANEL, {.twins = Twins::Panel}},
    {"Unlit/T2/Transparent Colored Add_T2", kGlow, PANEL, {.twins = Twins::Panel}},
    {"Unlit/T2/Premultiplied Colored_T2", kPremultiplied, PANEL, {.twins = Twins::Panel}},
    {"Unlit/T2/Transparent Packed_T2", kPacked, PANEL, {.twins = Twins::Panel}},
    {"Unlit/T2/Transparent Colored_T2 UV EX", kFlowing, PANEL, {.twins = Twins::Panel}},

    {"Hidden/Merger/Transparent Colored", kMerged, MERGED},
    {"Hidden/Merger/Transparent ColoredT2", kMerged, MERGED},
    {"Hidden/Merger/Premultiplied Colored", kMergedPremultiplied, MERGED},
    {"Hidden/Merger/Premultiplied ColoredT2", kMergedPremultiplied, MERGED},
    {"Hidden/Merger/Transparent Packed", kMergedPacked, MERGED},
    {"Hidden/Merger/Transparent PackedT2", kMergedPacked, MERGED},
    {"Hidden/Merger/Transparent Colored Add", kMergedGlow, MERGED},
    {"Hidden/Merger/Transparent Colored AddT2", kMergedGlow, MERGED},
};

}  // namespace panels

std::span<const ShaderRow> PanelShaders() {
    return panels::kRows;
}

}  // namespace engine
