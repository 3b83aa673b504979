#include "engine/shaders/ShaderRow.h"

namespace engine {
namespace skies {

// A cube around the eye, and behind all that can be seen. Its view only turns.
constexpr char kVertex[] = R"(
uniform float _Rotation;
out vec3 way;
out vec2 uv;
void main() {
    float turn = radians(_Rotation);
    vec3 p = vec3(position.x * cos(turn) + position.z * sin(turn), position.y,
                  position.z * cos(turn) - position.x * sin(turn));
    way = p;
    uv = uv0.xy;
    gl_Position = (ViewProjection * vec4(p, 1.0)).xyww;
}
)";

constexpr char kSide[] = R"(
uniform sampler2D _MainTex;
uniform vec4 _Tint;
uniform float _Exposure;
in vec3 way;
in vec2 uv;
void main() { result = vec4(texture(_MainTex, uv).rgb * _Tint.rgb * 2.0 * _Exposure, 1.0); }
)";

// One picture, whose middle lies straight ahead. _MainTex_ST: how often it fits all around and from below to above, and
// by how much it is moved. Every other one is mirrored.
constexpr char kAllAround[] = R"(
uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST, _Tint;
uniform float _Exposure;
in vec3 way;
in vec2 uv;
void main() {
    vec3 to = normalize(way);
    vec2 at = vec2(atan(to.x, to.z) * 0.5, asin(to.y)) / 3.14159265 * _MainTex_ST.xy + _MainTex_ST.zw + 0.5;
    at = vec2(1.0 - abs(mod(at.x, 2.0) - 1.0), clamp(at.y, 0.002, 0.998));
    result = vec4(texture(_MainTex, at).rgb * _Tint.rgb * 2.0 * _Exposure, 1.0);
}
)";

// _SunSize: the radius of the disc in the direction of the light, and how far its glow reaches, in parts of the sky.
constexpr char kGradient[] = R"(
uniform vec4 _SkyColor, _HorizonColor, _GroundColor, _SunColor, _SunSize, _StarColor, _Tint;
uniform float _Height, _Exposure;
in vec3 way;
in vec2 uv;
float Noise(vec3 cell) { return fract(sin(dot(cell, vec3(12.9898, 78.233, 37.719))) * 43758.5453); }
void main() {
    vec3 to = normalize(way);
    float up = clamp(to.y / max(_Height, 0.001), 0.0, 1.0);
    vec3 c = mix(_HorizonColor.rgb, _SkyColor.rgb, 1.0 - (1.0 - up) * (1.0 - up));
    c = mix(c, _GroundColor.rgb, smoothstep(0.0, 0.15, -to.y) * _GroundColor.a);
    float off = distance(to, -LightDirection);
    float glow = max(1.0 - off / max(_SunSize.y, 0.001), 0.0);
    c += _SunColor.rgb * _SunColor.a * glow * glow * 0.5;
    if (_StarColor.a > 0.0) {
        vec3 at = to * 90.0, cell = floor(at);
        float bright = max(Noise(cell) - 0.985, 0.0) / 0.015;
        float near = max(1.0 - distance(fract(at), vec3(0.5)) * 3.5, 0.0);
        c += _StarColor.rgb * _StarColor.a * bright * near * up;
    }
    c = mix(c, _SunColor.rgb, smoothstep(_SunSize.x * 1.06 + 0.0005, _SunSize.x, off) * step(0.0001, _SunSize.x));
    result = vec4(c * _Tint.rgb * 2.0 * _Exposure, 1.0);
}
)";

constexpr ShaderLook Sky(const char* fragment) {
    return {kVertex, fragment, "", Blend::None, Queue::kBackdrop, Cull::None, false, true};
}
constexpr ShaderLook kSixSides = Sky(kSide), kPanorama = Sky(kAllAround), kColors = Sky(kGradient);

#define TINT " _Tint=0.5,0.5,0.5,0.5 _Exposure=1 _Rotation"

const ShaderRow kRows[] = {
    // Front is along z, right along x.
    {"tessark/sky/six_sided", kSixSides, "_FrontTex _BackTex _LeftTex _RightTex _UpTex _DownTex" TINT},
    {"tessark/sky/panorama", kPanorama, "_MainTex" TINT},
    // From the horizon to the full colour of the sky at _Height, the sine of an angle.
    {"tessark/sky/gradient", kColors,
     "_SkyColor=0.25,0.45,0.75,1 _HorizonColor=0.75,0.82,0.88,1 _GroundColor=0.37,0.35,0.34,1 _Height=0.6 "
     "_SunColor=1,0.95,0.85,1 _SunSize=0.04,0.5,0,0 _StarColor" TINT},
};

}  // namespace skies

std::span<const ShaderRow> SkyShaders() {
    return skies::kRows;
}

}  // namespace engine
