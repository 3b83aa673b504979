/*
 * Holds effects on a whole picture: copying, grading, blurs, blooms, distortion and sprite
 * overlays. Image turns a GLSL text into one or more looks, with a define for a variant or PASS
 * numbers for the steps of one shader, and the rows give the looks their names and properties.
 * Blooms and two-way blurs take several draws, each reading what an earlier one wrote; nothing
 * here enforces that order, so it rests with whoever draws.
 */
#include "engine/shaders/ShaderRow.h"

namespace engine {

// Puts the quad through World and ViewProjection like a mesh, so both must be set to suit before a
// picture is drawn. It stands outside the images namespace because Depth.cpp uses it too, through
// ShaderRow.h; a const array is private to its file unless declared extern first.
const char kImageVertex[] = R"(
out vec2 uv;
void main() {
    uv = uv0.xy;
    gl_Position = ViewProjection * (World * vec4(position, 1.0));
}
)";

namespace images {

constexpr char kPlain[] = R"(
uniform sampler2D _MainTex;
uniform vec4 _hide_ColorToIlluminance;
uniform float _rCoeff, _gCoeff, _bCoeff, _brightness, _contrast, _gamma;
in vec2 uv;
void main() {
    vec4 c = texture(_MainTex, uv);
#ifdef GREYED
    c.rgb = vec3(dot(c, _hide_ColorToIlluminance));
#endif
#ifdef GRADED
    c.rgb = c.rgb * 2.0 * vec3(_rCoeff, _gCoeff, _bCoeff) + _brightness;
    c.rgb = (c.rgb - 0.5) * (1.0 + _contrast) + 0.5;
    c.rgb = pow(max(c.rgb, 0.0), vec3(1.0 / max(_gamma, 0.01)));
#endif
    result = c;
}
)";

// The weights of both line blurs add up to 1, so brightness is kept: 0.4 + 2 * (0.15 + 0.1 + 0.05)
// for SEPARABLE, 0.227 + 2 * (0.316 + 0.070) for the last branch. They blur along one direction,
// so an even blur takes two draws, say across and then down. The last branch samples between
// texels, where linear filtering blends two at once, and five lookups cover nine texels; with
// nearest filtering that is lost. Its _Offsets counts texels, while offsets is in texture
// coordinates.
constexpr char kBlur[] = R"(
uniform sampler2D _MainTex;
uniform vec4 _Offsets;
uniform vec4 offsets;
in vec2 uv;
void main() {
#ifdef CONE
    result = Around(_MainTex, uv, _Offsets.x);
#elif defined(SEPARABLE)
    vec2 next = offsets.xy;
    vec4 c = texture(_MainTex, uv) * 0.4;
    c += (texture(_MainTex, uv + next) + texture(_MainTex, uv - next)) * 0.15;
    c += (texture(_MainTex, uv + next * 2.0) + texture(_MainTex, uv - next * 2.0)) * 0.1;
    c += (texture(_MainTex, uv + next * 3.0) + texture(_MainTex, uv - next * 3.0)) * 0.05;
    result = c;
#else
    vec2 texel = _Offsets.xy / vec2(textureSize(_MainTex, 0));
    vec4 c = texture(_MainTex, uv) * 0.2270270;
    c += (texture(_MainTex, uv + texel * 1.3846154) + texture(_MainTex, uv - texel * 1.3846154)) * 0.3162162;
    c += (texture(_MainTex, uv + texel * 3.2307692) + texture(_MainTex, uv - texel * 3.2307692)) * 0.0702703;
    result = c;
#endif
}
)";

// Five pictures into the regions where merged characters look for them.
constexpr char kAtlas[] = R"(
uniform sampler2D _Texture1, _Texture2, _Texture3, _Texture4, _Texture5;
uniform vec4 _UVPos1, _UVPos2;
in vec2 uv;
vec4 Part(sampler2D picture, vec2 low, vec2 high) { return texture(picture, (uv - low) / (high - low)); }
void main() {
    vec4 a = _UVPos1;
    vec4 b = _UVPos2;
    if (uv.y >= a.w) result = uv.x < b.x ? Part(_Texture4, vec2(0.0, a.w), vec2(b.x, 1.0))
                                         : Part(_Texture5, vec2(b.x, a.w), vec2(1.0));
    else if (uv.x < a.x) result = Part(_Texture1, vec2(0.0), a.xy);
    else result = uv.y < b.y ? Part(_Texture2, vec2(a.z, 0.0), vec2(1.0, b.y))
                             : Part(_Texture3, vec2(a.z, b.y), vec2(1.0, a.w));
}
)";

// Picks what is bright, makes it smaller step by step, adds the steps up again and lays them over the picture.
constexpr char kBloom[] = R"(
uniform sampler2D _MainTex;
uniform sampler2D _BaseTex;
uniform float _Threshold, _Cutoff, _SampleScale, _Intensity;
in vec2 uv;
void main() {
#if PASS == 0
    vec4 c = Around(_MainTex, uv, 0.5);
    c.rgb *= sqrt(clamp((Brightest(c.rgb) - _Threshold) / max(_Cutoff - _Threshold, 0.0001), 0.0, 1.0));
    result = c;
#elif PASS < 3
    result = Around(_MainTex, uv, 1.0);
#elif PASS == 3
    result = texture(_BaseTex, uv) + Around(_MainTex, uv, _SampleScale);
#else
    vec4 base = texture(_BaseTex, uv);
    result = vec4(base.rgb + Around(_MainTex, uv, _SampleScale).rgb * _Intensity, base.a);
#endif
}
)";

constexpr char kBloomPlus[] = R"(
uniform sampler2D _MainTex;
uniform sampler2D _Texture2;
uniform float _Threshold, _Exposure, _Hide_MaxValue, _Radius, _Intensity;
in vec2 uv;
void main() {
#ifdef PREFILTER
    vec4 c = min(Around(_MainTex, uv, 1.0 + _Radius), vec4(_Hide_MaxValue));
    float bright = max(Brightest(c.rgb) - _Threshold, 0.0) / max(1.0 - _Threshold, 0.01);
    result = c * _Exposure * bright * bright;
#elif defined(DOWN)
    result = Around(_MainTex, uv, 1.0 + _Radius);
#elif defined(UP)
    result = mix(texture(_Texture2, uv), Around(_MainTex, uv, 1.0 + _Radius), 0.6);
#else
    vec4 base = texture(_Texture2, uv);
    result = vec4(base.rgb + texture(_MainTex, uv).rgb * _Intensity, base.a);
#endif
}
)";

// threshhold.x is the limit and y the gain, which brings the remainder up to 1: with 0.75 and 4 a
// brightest channel of 1 keeps its colour, and 0.875 gives 0.5, squared 0.25. The alpha counts as
// far as useSrcAlphaAsMask says, from not at all at 0 to fully at 1.
constexpr char kBrightPass[] = R"(
uniform sampler2D _MainTex;
uniform vec4 threshhold;
uniform float useSrcAlphaAsMask;
in vec2 uv;
void main() {
    vec4 c = texture(_MainTex, uv);
    float bright = max(Brightest(c.rgb) - threshhold.x, 0.0) * threshhold.y;
    c.rgb *= bright * bright * mix(1.0, c.a, useSrcAlphaAsMask);
    result = c;
}
)";

// PASS 0 blends as a screen, so 0.5 and 0.5 make 0.75 and the sum can't pass 1; the light is
// clamped first, or its inverse would turn negative. PASS 1 adds plainly and may pass 1. PASS 2
// doesn't read _ColorBuffer and just averages four points.
constexpr char kBlend[] = R"(
uniform sampler2D _MainTex;
uniform sampler2D _ColorBuffer;
uniform float _Intensity;
in vec2 uv;
void main() {
#if PASS == 2
    result = Around(_MainTex, uv, 0.5);
#else
    vec4 base = texture(_ColorBuffer, uv);
    vec3 light = texture(_MainTex, uv).rgb * _Intensity;
#if PASS == 0
    result = vec4(1.0 - (1.0 - base.rgb) * (1.0 - clamp(light, 0.0, 1.0)), base.a);
#else
    result = vec4(base.rgb + light, base.a);
#endif
#endif
}
)";

// Light runs outwards near the edges of the picture: _Intensity.xy how far, z how strong.
constexpr char kSpread[] = R"(
uniform sampler2D _MainTex;
uniform vec4 _Intensity;
uniform float _Radius, _R, _Delta;
uniform float _rCoeff, _gCoeff, _bCoeff, _brightness, _contrast, _gamma;
in vec2 uv;
void main() {
#ifdef GRADED
    float radius = _R;
#else
    float radius = _Radius;
#endif
    vec2 away = uv - 0.5;
    float edge = smoothstep(1.0 - clamp(_Delta, 0.01, 1.0), 1.0, length(away) * 1.4142 / max(radius, 0.01));
    vec4 c = texture(_MainTex, uv);
    vec3 light = vec3(0.0);
    for (int i = 1; i <= 8; ++i) light += texture(_MainTex, uv - away * _Intensity.xy * float(i) * edge).rgb * 0.125;
    c.rgb = mix(c.rgb, light, edge) + light * light * _Intensity.z * edge;
#ifdef GRADED
    c.rgb *= 2.0 * vec3(_rCoeff, _gCoeff, _bCoeff) * _brightness;
    c.rgb = (c.rgb - 0.5) * _contrast + 0.5;
    c.rgb = pow(max(c.rgb, 0.0), vec3(1.0 / max(_gamma, 0.01)));
#endif
    result = c;
}
)";

// Runs away from the middle, and the more the farther out.
constexpr char kMotionBlur[] = R"(
uniform sampler2D _MainTex;
uniform float _fSampleDist, _fSampleStrength;
in vec2 uv;
void main() {
    vec2 way = 0.5 - uv;
    float away = length(way);
    vec4 c = texture(_MainTex, uv), blurred = c;
    for (int i = 1; i <= 5; ++i) {
        vec2 next = way / max(away, 0.0001) * _fSampleDist * 0.012 * float(i);
        blurred += texture(_MainTex, uv + next) + texture(_MainTex, uv - next);
    }
    result = mix(c, blurred / 11.0, clamp(away * _fSampleStrength, 0.0, 1.0));
}
)";

// A velocity for each pixel, half grey where nothing moves: away from the centre, plus a direction.
constexpr char kVelocity[] = R"(
uniform vec4 _UvCenter, _UvDir;
in vec2 uv;
void main() {
    vec2 velocity = (uv - _UvCenter.xy) * _UvCenter.zw + _UvDir.xy - 0.5 + _UvDir.zw;
    result = vec4(clamp(velocity * 0.5 + 0.5, 0.0, 1.0), 0.0, 1.0);
}
)";
// Reads the map that kVelocity writes. Half grey has no exact value in eight bits, so the velocity
// is rounded to steps of 1 / 127: 128 of 255 decodes to 0.0039, which becomes 0, and still parts
// stay sharp. _VelocityScale counts texels of _Texture1, and red in _Texture2 says how much a
// pixel takes part. The samples lie evenly about the pixel: with 7 they run from -0.43 to 0.43 of
// the way, the fourth at 0. The lower limit of 1 keeps the division valid.
constexpr char kVelocityBlur[] = R"(
uniform sampler2D _MainTex, _Texture1, _Texture2;
uniform vec4 _SampleNum, _VelocityScale;
in vec2 uv;
void main() {
    vec2 velocity = floor((texture(_MainTex, uv).rg * 2.0 - 1.0) * 127.0 + 0.5) / 127.0;
    vec2 way = velocity * _VelocityScale.xy / vec2(textureSize(_Texture1, 0)) * texture(_Texture2, uv).r;
    int count = int(clamp(_SampleNum.x, 1.0, 32.0));
    vec4 c = vec4(0.0);
    for (int i = 0; i < count; ++i) c += texture(_Texture1, uv + way * ((float(i) + 0.5) / float(count) - 0.5));
    result = c / float(count);
}
)";

// The map shifts the picture where it isn't half grey.
constexpr char kDistortion[] = R"(
uniform sampler2D _Texture1, _Texture2;
uniform vec4 _Texture2_ST;
uniform float _Power, _Offset;
in vec2 uv;
void main() {
    vec2 shift = texture(_Texture2, uv * _Texture2_ST.xy + _Texture2_ST.zw).rg * 2.0 + _Offset;
    shift *= step(0.005, abs(shift));  // half grey isn't quite a half
    result = texture(_Texture1, uv + shift * _Power * 100.0);
}
)";

// _SpriteParameter: columns and rows of the sheet, its first picture, pictures a second.
constexpr char kSprite[] = R"(
uniform sampler2D _Texture1, _Texture2;
uniform vec4 _SpriteParameter;
in vec2 uv;
void main() {
    vec2 count = max(floor(_SpriteParameter.xy), 1.0);
    float number = mod(_SpriteParameter.z + floor(Seconds.x * _SpriteParameter.w), count.x * count.y);
    vec2 cell = vec2(mod(number, count.x), count.y - 1.0 - floor(number / count.x));
    vec4 sprite = texture(_Texture1, (cell + uv) / count), c = texture(_Texture2, uv);
    result = vec4(mix(c.rgb, sprite.rgb, sprite.a), c.a);
}
)";

// With no defines a text takes its #else branches, so those have to be a complete variant.
constexpr ShaderLook Image(const char* fragment, const char* defines = "") {
    return {kImageVertex, fragment, defines, Blend::None, Queue::kSolid, Cull::None, false};
}
// kSpriteLook counts cells from the upper left: in a sheet of 4 by 2, number 5 is column 1 and row
// 2 - 1 - 1 = 0 from below. kMotionLook averages the pixel and five pairs around it, hence its 11.
// kDistortionLook drops shifts under 0.005, as half grey in eight bits leaves 0.004, which the
// factor of 100 would make visible.
constexpr ShaderLook kCopyLook = Image(kPlain), kGreyLook = Image(kPlain, "GREYED"),
                     kGradedLook = Image(kPlain, "GRADED"), kBlurLook = Image(kBlur), kConeLook = Image(kBlur, "CONE"),
                     kSeparableLook = Image(kBlur, "SEPARABLE"), kAtlasLook = Image(kAtlas), kBloomLook = Image(kBloom),
                     kPrefilterLook = Image(kBloomPlus, "PREFILTER"), kDownLook = Image(kBloomPlus, "DOWN"),
                     kUpLook = Image(kBloomPlus, "UP"), kFinalLook = Image(kBloomPlus),
                     kBrightLook = Image(kBrightPass), kBlendLook = Image(kBlend), kSpreadLook = Image(kSpread),
                     kGradedSpreadLook = Image(kSpread, "GRADED"), kMotionLook = Image(kMotionBlur),
                     kVelocityLook = Image(kVelocity), kVelocityBlurLook = Image(kVelocityBlur),
                     kDistortionLook = Image(kDistortion), kSpriteLook = Image(kSprite);

// Brightness and contrast stay out because their neutral values differ: kPlain adds the brightness
// and adds 1 to the contrast, so both are neutral at 0, while kSpread multiplies by both and needs
// 1. The literal before GRADES must end in a space.
#define GRADES "_rCoeff=0.5 _gCoeff=0.5 _bCoeff=0.5 _gamma=1 "

// The number of passes must cover the PASS values that a text tests: 0 to 4 for kBloom, where 3
// adds up the steps and 4 finishes, and 0 to 2 for kBlend. Defaults are mostly neutral: those of
// camera_velocity cancel out to a velocity of 0, written as half grey, and an _Offset of -1 makes
// half grey mean no shift.
const ShaderRow kRows[] = {
    {"tessark/imageeffect/copy", kCopyLook, "_MainTex"},
    {"tessark/imageeffect/screen_gray", kGreyLook, "_MainTex _hide_ColorToIlluminance"},
    {"tessark/imageeffect/dof_gaussian", kBlurLook, "_MainTex _Offsets"},
    {"tessark/imageeffect/blur", kBlurLook, "_MainTex _Offsets"},
    {"tessark/imageeffect/equipment_atlas", kAtlasLook,
     "_Texture1 _Texture2 _Texture3 _Texture4 _Texture5 _UVPos1 _UVPos2 _UVPos3"},
    {"tessark/imageeffect/bloom_plus__prefilter", kPrefilterLook,
     "_MainTex _Threshold _Exposure _Hide_MaxValue=1 _Radius"},
    {"tessark/imageeffect/bloom_plus_downsample", kDownLook, "_MainTex _Radius"},
    {"tessark/imageeffect/bloom_plus_upsample", kUpLook, "_MainTex _Texture2 _Radius"},
    {"tessark/imageeffect/bloom_plus_upsample_final", kFinalLook, "_MainTex _Texture2 _Intensity"},
    {"Hidden/Image Effects/Cinematic/Bloom",
     kBloomLook,
     "_MainTex _BaseTex _Threshold _Cutoff=1 _PrefilterOffs _SampleScale=1 _Intensity",
     {.passes = 5}},
    {"tessark/imageeffect/motion_blur", kMotionLook, "_MainTex _fSampleDist _fSampleStrength"},
    {"tessark/imageeffect/camera_velocity", kVelocityLook, "_MainTex _UvCenter=0.5,0.5,0,0 _UvDir=0.5,0.5,0,0"},
    {"tessark/imageeffect/motion_blur_by_velocity", kVelocityBlurLook,
     "_MainTex _Texture1 _Texture2 _SampleNum=7,8,0,0 _VelocityScale"},
    {"tessark/imageeffect/distortion", kDistortionLook, "_MainTex _Texture1 _Texture2 _Power _Offset=-1"},
    {"tessark/imageeffect/scene_distortion", kDistortionLook, "_MainTex _Texture1 _Texture2 _Power _Offset=-1"},
    {"tessark/imageeffect/screen_sprite", kSpriteLook, "_MainTex _Texture1 _Texture2 _SpriteParameter=1,1,0,0"},
    {"tessark/imageeffect/spread", kGradedSpreadLook,
     "_MainTex _GrabTexture _Intensity _R=1 _Delta=0.7 _brightness=1 _contrast=1 " GRADES},
    {"Custom/Other/Blend", kBlendLook, "_MainTex _ColorBuffer _Intensity=1", {.passes = 3}},
    {"Custom/Other/SeparableBlurPlus", kSeparableLook, "_MainTex offsets"},
    {"Custom/Other/BrightPassFilter", kBrightLook, "_MainTex threshhold=0,1,0,0 useSrcAlphaAsMask"},
    {"Custom/Other/SpreadLight", kSpreadLook, "_MainTex _Intensity _Radius=1 _Delta=0.7"},
    {"Custom/Other/BrightnessContrastGamma", kGradedLook, "_MainTex _brightness _contrast " GRADES},
    {"Hidden/BlurEffectConeTap", kConeLook, "_MainTex _Offsets"},  // x: how many texels the four taps lie away
};

}  // namespace images

std::span<const ShaderRow> ImageShaders() {
    return images::kRows;
}

}  // namespace engine
