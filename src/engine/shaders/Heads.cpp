/*
 * Holds the GLSL that vertex and fragment shaders have in common: inputs, uniforms and helper
 * functions, without a main. The texts in the shader tables use these names without declaring
 * them, so a change of name or meaning here reaches them too. Macros such as PACKED, FOG or GLEAM
 * choose between branches, so they have to be defined before this text.
 */
#include "engine/shaders/ShaderRow.h"

namespace engine {

// The locations are fixed, so a mesh's vertex layout must use the same numbers. Inside turns the
// position first, then scales by range.zw and shifts by range.xy. In Fade an alpha of 0.8 in a
// panel of 0.4 gives 0.4; under PREMULTIPLIED the colour already holds the 0.8, so it is scaled by
// 0.4 / 0.8 = 0.5. The floor of 0.0001 keeps an alpha of 0 from dividing by zero.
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
uniform vec3 CameraPosition;
uniform vec4 Seconds;  // since start; its sine; its cosine
float Random(float seed) { return fract(sin(seed * 12.9898) * 43758.5453); }
// Where a vertex lies in a clipping panel, from -1 to 1: its range, and in zw the sine and cosine of its turn.
vec2 Inside(vec4 range, vec4 turn) {
    vec2 p = vec2(position.x * turn.w - position.y * turn.z, position.x * turn.z + position.y * turn.w);
    return p * range.zw + range.xy;
}
// A widget's colour in a panel of this alpha. Most vertices hold the panel's alpha already: the smaller one counts.
// PLAINTINT: the widget hasn't multiplied its colour by its alpha, though the picture has.
vec4 Fade(vec4 own, float panel) {
#ifdef PACKED
    return own;  // its channels say more than a colour
#else
    float alpha = min(own.a, panel);
#ifdef PLAINTINT
    own.rgb *= alpha;
#elif defined(PREMULTIPLIED)
    own.rgb *= alpha / max(own.a, 0.0001);
#endif
    return vec4(own.rgb, alpha);
#endif
}
)";

const char kFragmentHead[] = R"(
out vec4 result;
uniform vec4 Seconds;
uniform vec4 _CameraPlanes;
// How far from the camera what the depth texture holds lies.
float Away(float depth) {
    float near = _CameraPlanes.x, range = _CameraPlanes.y - near;
    return _CameraPlanes.z > 0.5 ? near + depth * range : near * _CameraPlanes.y / (_CameraPlanes.y - depth * range);
}
// The same as a part of what the camera sees, from 0 at the near plane to 1 at the far one.
float Share(float depth) {
    return clamp((Away(depth) - _CameraPlanes.x) / max(_CameraPlanes.y - _CameraPlanes.x, 0.0001), 0.0, 1.0);
}
#ifdef FOG
uniform vec4 Fog;
uniform vec3 FogColor;
#endif
// What is drawn there, as one sees it through the fog. What only adds light, a GLEAM, goes dark in it.
vec4 Fogged(vec4 c) {
#ifdef FOG
    float away = 1.0 / gl_FragCoord.w, thin = Fog.w * away;
    float clear = clamp(Fog.x * away + Fog.y, 0.0, 1.0) * exp(-Fog.z * away - thin * thin);
#ifdef GLEAM
    return vec4(c.rgb * clear, c.a);
#else
    return vec4(mix(FogColor, c.rgb, clear), c.a);
#endif
#else
    return c;
#endif
}
uniform vec3 LightDirection;
uniform vec3 LightColor;
uniform vec3 AmbientColor[3];  // from above, from the sides, from below
// The light on what faces there.
vec3 Lit(vec3 facing) {
    vec3 n = normalize(facing);
    vec3 around = mix(AmbientColor[1], n.y > 0.0 ? AmbientColor[0] : AmbientColor[2], abs(n.y));
    return around + LightColor * max(-dot(n, LightDirection), 0.0);
}
vec3 Grey(vec3 c) { return vec3(dot(c, vec3(0.299, 0.587, 0.114))); }
float Brightest(vec3 c) { return max(c.r, max(c.g, c.b)); }
// The mean of four points, so many texels away.
vec4 Around(sampler2D picture, vec2 uv, float reach) {
    vec2 next = reach / vec2(textureSize(picture, 0)), other = vec2(next.x, -next.y);
    return (texture(picture, uv + next) + texture(picture, uv - next) + texture(picture, uv + other) +
            texture(picture, uv - other)) * 0.25;
}
// How much of a panel's content shows there; in xy how sharp its edges are.
float Visible(vec2 at, vec4 sharpness) {
    vec2 inside = (1.0 - abs(at)) * sharpness.xy;
    return clamp(min(inside.x, inside.y), 0.0, 1.0);
}
// Four pictures in four channels: the one whose colour lies above a half is meant.
vec4 Unpacked(vec4 channels, vec4 tint, float panel) {
    vec4 chosen = step(0.5, tint);
    vec4 own = clamp((tint - chosen * 0.51) / 0.49, 0.0, 1.0);
    return vec4(own.rgb, min(own.a, panel) * dot(channels, chosen));
}
// Light that runs over equipment and swings between two colours.
vec3 Flow(sampler2D light, vec2 uv, vec4 strength, vec4 first, vec4 second, float speed) {
    float swing = abs(fract(Seconds.x * speed) * 2.0 - 1.0);
    return texture(light, uv + fract(Seconds.x * 0.1)).rgb * strength.rgb * mix(first.rgb, second.rgb, swing);
}
)";

}  // namespace engine
