/*
 * Offers shaders that rework the finished picture by depth or by a helper map, and two that draw
 * things of the scene in another way, as a distortion pattern or as glow alone. A look joins a
 * GLSL text with its vertex half, defines and drawing state; a row gives the look its name and
 * properties, and DepthShaders hands out the rows. The texts lean on Away, Share and Grey from
 * kFragmentHead, so they don't compile alone.
 */
#include "engine/shaders/ShaderRow.h"

namespace engine {
namespace depth {

// Sharp at the focal distance, and as blurred as _BlurTex at twice that, or right before the camera.
constexpr char kField[] = R"(
uniform sampler2D _MainTex, _BlurTex, _CameraDepthTexture;
uniform float _FocalDistance;
in vec2 uv;
void main() {
    float off = abs(Share(texture(_CameraDepthTexture, uv).r) - _FocalDistance) / max(_FocalDistance, 0.01);
    result = mix(texture(_MainTex, uv), texture(_BlurTex, uv), smoothstep(0.1, 1.0, off));
}
)";

// The map is clear where nothing distorts.
constexpr char kDepthDistortion[] = R"(
uniform sampler2D _MainTex, _DistortionMap;
uniform float _DistortStrength, _DistortOffset;
in vec2 uv;
void main() {
    vec4 map = texture(_DistortionMap, uv);
    vec2 shift = (map.rg * 2.0 - _DistortOffset) * step(0.001, map.a);
    result = texture(_MainTex, uv + shift * _DistortStrength * 30.0);
}
)";

// What distorts is drawn into the map with its pattern instead of its own picture.
constexpr char kPattern[] = R"(
uniform sampler2D _Texture2;
in vec4 tint;
in vec2 uv;
void main() { result = texture(_Texture2, uv) * vec4(1.0, 1.0, 1.0, tint.a); }
)";

// Fog, drifting clouds and a pattern on the ground over the parts of a map that _Mask has in red; those that
// vanish right now are in green.
constexpr char kMapMask[] = R"(
uniform sampler2D _MainTex, _CameraDepthTexture;
uniform sampler2D _Mask, _NoiseTex, _CloudTex, _GroudTex;
uniform mat4 _FrustumCornersRay;
uniform vec4 mapInfo;  // one by width and depth of the map; the height of its origin
uniform vec4 _FogColor, _CloudColor, _GroudColor;
uniform vec4 _Coe, _VanishCoe;  // clouds, ground, how much the scene fades, fog
uniform float _FogStart, _FogEnd, _FogNoiseCoe, _FogHeightCoe, _EdgeCoe;
uniform vec4 _FogNoiseSpeed, _FogNoiseScale, _FogVanishUVPos, _DistortionWeight, _DistortionSpeed;
uniform vec4 _Cloud1, _Groud;  // drift and scale
uniform vec3 CameraPosition;
in vec2 uv;

vec3 Corner(int row) {
    return vec3(_FrustumCornersRay[0][row], _FrustumCornersRay[1][row], _FrustumCornersRay[2][row]);
}
vec3 Cover(vec3 scene, vec2 at, float height, vec4 part, vec2 drift1, vec2 drift2) {
    vec2 bend = texture(_NoiseTex, at * 4.0 + _DistortionSpeed.xy * Seconds.x).rg - 0.5;
    float first = texture(_NoiseTex, at * _FogNoiseScale.xy + drift1 + bend * _DistortionWeight.x).r;
    bend = texture(_NoiseTex, at * 4.0 + _DistortionSpeed.zw * Seconds.x).gr - 0.5;
    float second = texture(_NoiseTex, at * _FogNoiseScale.zw + drift2 + bend * _DistortionWeight.y).r;
    float noise = mix(first, second, _FogNoiseCoe);
    // Thinner on hills.
    float rise = clamp((_FogEnd - height * 0.1 / max(_FogHeightCoe, 0.01)) / max(_FogEnd - _FogStart, 0.01), 0.0, 1.0);
    vec4 ground = texture(_GroudTex, at * _Groud.zw + _Groud.xy * Seconds.x);
    vec4 cloud = texture(_CloudTex, at * _Cloud1.zw + _Cloud1.xy * Seconds.x);
    vec3 c = mix(scene, Grey(scene) * 0.5, clamp(part.z, 0.0, 1.0));
    c = mix(c, ground.rgb * _GroudColor.rgb, clamp(ground.a * part.y, 0.0, 1.0));
    c = mix(c, _FogColor.rgb, clamp(part.w * (0.8 + noise) * rise, 0.0, 1.0));
    return mix(c, _CloudColor.rgb * (0.5 + cloud.rgb), clamp(cloud.a * cloud.r * part.x * 2.0, 0.0, 1.0));
}
void main() {
    float depth = texture(_CameraDepthTexture, uv).r;
    vec4 c = texture(_MainTex, uv);
    float away = Away(depth);
#ifdef TestDepthOnly
    result = vec4(vec3(away / _CameraPlanes.y), 1.0);
    return;
#endif
    vec3 ray = mix(mix(Corner(0), Corner(1), uv.x), mix(Corner(2), Corner(3), uv.x), uv.y);
#ifdef TransparentTerrain
    // The ground isn't in the depth.
    if (ray.y < 0.0) away = min(away, (mapInfo.z - CameraPosition.y) / ray.y);
#else
    if (depth >= 1.0) {
        result = c;
        return;
    }
#endif
    vec3 place = CameraPosition + ray * away;
    vec2 at = place.xz * mapInfo.xy;
    float height = place.y - mapInfo.z;
    vec2 mask = texture(_Mask, at).rg;
    float ragged = texture(_NoiseTex, at * 16.0).r - 0.5;
    float covered = smoothstep(0.3, 0.7, mask.r * _EdgeCoe + ragged * 0.4 * step(0.01, mask.r));
    vec3 fogged = Cover(c.rgb, at, height, _Coe, _FogNoiseSpeed.xy * Seconds.x, _FogNoiseSpeed.zw * Seconds.x);
    vec3 shown = mix(c.rgb, fogged, covered);
#ifdef Vanish_Effect
    vec3 leaving = Cover(c.rgb, at, height, _VanishCoe, _FogVanishUVPos.xy, _FogVanishUVPos.zw);
    shown = mix(shown, leaving, mask.g * (1.0 - covered));
#endif
    result = vec4(shown, c.a);
}
)";

// For drawing over a whole target: nothing blends, so the fragment's alpha is written as it is.
// The look keeps the pointer, so the text must outlive it, as the static arrays above do.
constexpr ShaderLook Image(const char* fragment) {
    return {kImageVertex, fragment, "", Blend::None, Queue::kSolid, Cull::None, false};
}
// kField keeps a band around the focal distance sharp: at _FocalDistance 0.2 a share of 0.21 gives
// off 0.05, below the 0.1 where smoothstep begins, while 0.4 gives 1 and takes all of _BlurTex.
// kDepthDistortion reads half grey as no shift when _DistortOffset is 1; red 0.6 with
// _DistortStrength 0.01 moves the lookup by 0.2 * 0.01 * 30 = 0.06 of the picture's width. Its
// step on alpha is needed because a clear black texel would otherwise decode to a shift of -1.
constexpr ShaderLook kFieldLook = Image(kField), kDepthDistortionLook = Image(kDepthDistortion),
                     kMapMaskLook = Image(kMapMask),
                     kPatternLook{kSurfaceVertex, kPattern, "", Blend::Alpha, Queue::kClear, Cull::None},
                     kGlowLook{kSurfaceVertex, kSurfaceFragment, "GLOW SOLID", Blend::Premultiplied};

// map_mask finds the place behind a pixel as camera plus ray times depth, so the rows of
// _FrustumCornersRay must be rays of depth one, ordered lower left, lower right, upper left, upper
// right. Noise frays the edge just where the mask has red: at _EdgeCoe 1, red 0.5 becomes 0.3 to
// 0.7, anything from bare to covered, while red 0 stays bare. With TransparentTerrain a falling
// ray stops at the map's plane: from 20 above it with ray.y -0.5, at 40. The keywords must match
// the #ifdef names in the text.
const ShaderRow kRows[] = {
    {"tessark/imageeffect/dof_lerp", kFieldLook, "_MainTex _BlurTex _FocalDistance"},
    {"tessark/imageeffect/depth_distortion", kDepthDistortionLook,
     "_MainTex _DistortionMap _DistortStrength _DistortOffset=1"},
    {"hidden/textured_distortion_map", kPatternLook, "_MainTex _Texture2"},
    {"tessark/imageeffect/map_mask",
     kMapMaskLook,
     "_MainTex _Mask _NoiseTex _CloudTex _GroudTex _FrustumCornersRay mapInfo _FogColor _CloudColor _GroudColor _Coe "
     "_VanishCoe _FogStart _FogEnd=1 _FogNoiseCoe _FogHeightCoe=1 _EdgeCoe=1 _FogNoiseSpeed _FogNoiseScale=1,1,1,1 "
     "_FogVanishUVPos _DistortionWeight _DistortionSpeed _Cloud1=0,0,1,1 _Groud=0,0,1,1",
     {.keywords = "TransparentTerrain Vanish_Effect TestDepthOnly"}},
    // Draws what glows once more, and nothing else.
    {"Hidden/tessark/3d/normal/glow_sample", kGlowLook, "_MainTex _Color _GlowColor=1,1,1,1", {.replaces = "Glow"}},
};

}  // namespace depth

// The span points into kRows, which is static, so it stays valid after the call.
std::span<const ShaderRow> DepthShaders() {
    return depth::kRows;
}

}  // namespace engine
