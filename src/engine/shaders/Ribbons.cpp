#include "engine/shaders/ShaderRow.h"

namespace engine {
namespace ribbons {

// The normal is a point of the trail in the world, the tangent points to its side and holds half its width.
// SMOKE: the second texture coordinate is where each point drifts to, and its age.
constexpr char kTrailVertex[] = R"(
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
#ifdef SMOKE
    place += uv1.xyz * uv1.w * 0.2;
#endif
    tint = color;
    uv = vec2(uv0.x * stretch, uv0.y) * _MainTex_ST.xy + _MainTex_ST.zw;
    second = uv;
    facing = vec3(0.0, 1.0, 0.0);
    gl_Position = ViewProjection * vec4(place, 1.0);
}
)";

// Up to ten lines from the node to _Direction beyond it. A vertex holds its line, its joint and its side; the
// texture coordinates run across and along. Each line rises over the straight way, turned about it by its
// matrix, and highest at its centre (_LineInfo.w).
//
// BOLT: inner joints jump, each by a number of its own. _LineInfo: segments, speed, width, centre; _LineRandY:
// height, then from where and how far joints jump up, and a number that changes; _LineRandXZ: how far aside.
// Otherwise _LineInfo.z is the height, and _LineSize.x the width.
constexpr char kLinkVertex[] = R"(
uniform vec4 _MainTex_ST;
uniform vec4 _Direction, _UpDir;
uniform vec4 _LineInfo[10];
uniform mat4 _RotMatrix[10];
#ifdef BOLT
uniform vec4 _LineRandY[10], _LineRandXZ[10];
#else
uniform vec4 _LineSize[10];
#endif
out vec4 tint;
out vec2 uv;
out vec2 second;
out vec3 facing;
out vec3 place;

vec3 Point(int line, float along, vec3 side, vec3 up) {
    vec4 info = _LineInfo[line];
    float center = clamp(info.w, 0.05, 0.95);
    float rise = sin(1.5707963 * (along < center ? along / center : (1.0 - along) / (1.0 - center)));
#ifdef BOLT
    vec3 away = up * _LineRandY[line].x * rise;
    if (along > 0.001 && along < 0.999) {
        float seed = along * info.x + _LineRandY[line].w + float(line) * 7.0;
        away += up * (_LineRandY[line].y + _LineRandY[line].z * Random(seed));
        away += side * _LineRandXZ[line].x * (Random(seed + 3.7) * 2.0 - 1.0);
    }
#else
    vec3 away = up * info.z * rise;
#endif
    return _Direction.xyz * along + mat3(_RotMatrix[line]) * away;
}

void main() {
    int line = clamp(int(position.x + 0.5), 0, 9);
    vec4 info = _LineInfo[line];
    float segments = max(info.x, 1.0), along = position.y / segments;
    vec3 way = normalize(_Direction.xyz + vec3(0.0, 0.0, 0.00001));
    vec3 level = vec3(_UpDir.x, 0.0, _UpDir.z);
    vec3 side = dot(level, level) > 0.0001 ? normalize(level) : vec3(1.0, 0.0, 0.0);
    vec3 up = cross(side, way);
    if (up.y < 0.0) up = -up;
    vec3 origin = (World * vec4(0.0, 0.0, 0.0, 1.0)).xyz;
    vec3 p = origin + Point(line, along, side, up);
    // Bends follow the line, and the ribbon faces the camera.
    vec3 before = Point(line, max(along - 1.0 / segments, 0.0), side, up);
    vec3 after = Point(line, min(along + 1.0 / segments, 1.0), side, up);
    vec3 across = normalize(cross(after - before, CameraPosition - p) + vec3(0.0, 0.00001, 0.0));
#ifdef BOLT
    float width = info.z;
#else
    float width = _LineSize[line].x;
#endif
    place = p + across * width * position.z;
    tint = color;
    uv = vec2(uv0.y + fract(info.y * Seconds.x), uv0.x) * _MainTex_ST.xy + _MainTex_ST.zw;
    second = uv;
    facing = vec3(0.0, 1.0, 0.0);
    gl_Position = _Direction.w > 0.0 ? ViewProjection * vec4(place, 1.0) : vec4(2.0, 2.0, 2.0, 1.0);
}
)";

constexpr ShaderLook Ribbon(const char* vertex, const char* defines, Blend blend) {
    return {vertex, kSurfaceFragment, defines, blend, Queue::kClear, Cull::None, true, true};
}
constexpr ShaderLook kTrail = Ribbon(kTrailVertex, "", Blend::Add),
                     kClearTrail = Ribbon(kTrailVertex, "", Blend::Alpha),
                     kSmoke = Ribbon(kTrailVertex, "SMOKE", Blend::Alpha),
                     kBolt = Ribbon(kLinkVertex, "BOLT DOUBLE", Blend::Add),
                     kLink = Ribbon(kLinkVertex, "DOUBLE", Blend::Add),
                     kChain{kSurfaceVertex, kSurfaceFragment, "SCROLL", Blend::Alpha, Queue::kClear, Cull::None};

const ShaderRow kRows[] = {
    {"tessark/other/trail_add", kTrail, "_MainTex _Color _Params"},
    {"tessark/other/trail_alpha", kClearTrail, "_MainTex _Color _Params"},
    {"tessark/other/smoke_trail", kSmoke, "_MainTex _Color _Params"},
    {"tessark/other/lightning_bolt", kBolt,
     "_MainTex _TintColor _MMultiplier _Direction _UpDir _LineInfo _RotMatrix _LineRandY _LineRandXZ"},
    {"tessark/other/link_line", kLink,
     "_MainTex _TintColor _MMultiplier _Direction _UpDir _LineInfo _RotMatrix _LineSize"},
    {"tessark/other/chain_alpha_uvanim", kChain,
     "_MainTex _Texture2 _Color=0.5,0.5,0.5,0.5 _MMultiplier _Scroll_X_Y_2X_2Y"},
};

}  // namespace ribbons

std::span<const ShaderRow> RibbonShaders() {
    return ribbons::kRows;
}

}  // namespace engine
