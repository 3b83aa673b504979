/*
 * Draws two image effects, a bloom with optional light rays and a colour correction, and copies
 * the picture through when their shaders can't be used. The bloom shrinks the picture to a quarter
 * of its width and height, keeps the bright parts, blurs them in rounds and blends them with the
 * source. SpreadCamera draws nothing: its Update writes two values into the bloom's fields, which
 * the next picture reads.
 */
#include "render/posteffect/CameraEffects.h"

#include <algorithm>

#include "engine/objects/Kinds.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Node.h"
#include "render/posteffect/PostEffectsBase.h"

namespace render {

using engine::Handle;
using engine::Material;
using engine::RenderTexture;
using engine::Shader;
using engine::Graphics::Blit;

ENGINE_DEFINE(BloomAndLensFlares, engine::Component, "BloomAndLensFlares") {
    type.Stored("screenBlendMode", &BloomAndLensFlares::screenBlendMode)
        .Stored("bloomIntensity", &BloomAndLensFlares::bloomIntensity)
        .Stored("bloomThreshhold", &BloomAndLensFlares::bloomThreshhold)
        .Stored("bloomBlurIterations", &BloomAndLensFlares::bloomBlurIterations)
        .Stored("sepBlurSpread", &BloomAndLensFlares::sepBlurSpread)
        .Stored("useSpreadLight", &BloomAndLensFlares::useSpreadLight)
        .Stored("intensity", &BloomAndLensFlares::intensity)
        .Stored("radius", &BloomAndLensFlares::radius)
        .Stored("delta", &BloomAndLensFlares::delta);
}
ENGINE_DEFINE(SpreadCamera, engine::Component, "SpreadCamera") {
    type.Stored("V_R", &SpreadCamera::V_R).Stored("V_Delta", &SpreadCamera::V_Delta);
}
ENGINE_DEFINE(BrightnessContrastGamma, engine::Component, "BrightnessContrastGamma") {
    type.Stored("redCoeff", &BrightnessContrastGamma::redCoeff)
        .Stored("greenCoeff", &BrightnessContrastGamma::greenCoeff)
        .Stored("blueCoeff", &BrightnessContrastGamma::blueCoeff)
        .Stored("brightness", &BrightnessContrastGamma::brightness)
        .Stored("contrast", &BrightnessContrastGamma::contrast)
        .Stored("gamma", &BrightnessContrastGamma::gamma)
        .Stored("shader", &BrightnessContrastGamma::shader);
}

// Gives null when the shader is missing or unsupported, and turns the whole effect off. Nothing
// sets isSupported_ to true again, so one failure among the four still holds after the component
// is enabled anew.
Handle<Material> BloomAndLensFlares::MakeMaterial(const char* shaderName) {
    Shader* shader = Shader::Find(shaderName);
    if (shader && shader->IsSupported()) return engine::Create<Material>(shader);
    isSupported_ = false;
    SetEnabled(false);
    return nullptr;
}

void BloomAndLensFlares::Start() {
    blend_ = MakeMaterial("Custom/Other/Blend");
    blur_ = MakeMaterial("Custom/Other/SeparableBlurPlus");
    brightPass_ = MakeMaterial("Custom/Other/BrightPassFilter");
    spread_ = MakeMaterial("Custom/Other/SpreadLight");
}

void BloomAndLensFlares::OnDestroy() {
    // std::ref makes the loop reach the members themselves; a plain list would hold copies of the
    // handles.
    for (Handle<Material>& material : {std::ref(blend_), std::ref(blur_), std::ref(brightPass_), std::ref(spread_)})
        engine::DestroyImmediate(material);
}

void BloomAndLensFlares::OnRenderImage(RenderTexture* source, RenderTexture* destination) {
    // Covers a picture that comes before the materials exist. Start can itself clear isSupported_,
    // so that is tested afterwards.
    if (isSupported_ && !blend_) Start();
    if (!isSupported_) return Blit(source, destination);
    constexpr int kAdd = 1, kShrink = 2;  // passes of the blend
    const int width = source->Width(), height = source->Height();
    const Temporary light(width / 4, height / 4), bright(width / 4, height / 4), between(width / 4, height / 4);
    {
        // The block ends the half-size texture before the blur starts. A picture of 1920 by 1080
        // goes through 960 by 540 to 480 by 270.
        const Temporary half(width / 2, height / 2);
        Blit(source, half, blend_.Get(), kShrink);
        Blit(half, light, blend_.Get(), kShrink);
    }
    // Keeps the divisor below from reaching 0: a threshold of 0.5 gives a factor of 2, and one of
    // 1 or more gives about 1000.
    const float least = std::min(bloomThreshhold, 0.999f);
    brightPass_->SetVector("threshhold", {bloomThreshhold, 1 / (1 - least), 0, 0});
    brightPass_->SetFloat("useSrcAlphaAsMask", 0.5f);
    Blit(light, bright, brightPass_.Get());

    const float aspect = static_cast<float>(width) / static_cast<float>(height);
    // At least one round is needed, as the first one carries bright into light: 0 becomes 1, 2.7
    // becomes 2 and 25 becomes 10.
    const int count = static_cast<int>(std::clamp(bloomBlurIterations, 1.0f, 10.0f));
    for (int i = 0; i < count; ++i) {
        const float reach = (1 + 0.5f * static_cast<float>(i)) * sepBlurSpread / 512;
        blur_->SetVector("offsets", {0, reach, 0, 0});
        Blit(i == 0 ? bright : light, between, blur_.Get());
        // Turns a share of the height into the same length as a share of the width: 0.01 of 1080
        // rows and 0.005625 of 1920 columns are both 10.8 pixels.
        blur_->SetVector("offsets", {reach / aspect, 0, 0, 0});
        Blit(between, light, blur_.Get());
    }
    blend_->SetFloat("_Intensity", bloomIntensity);
    blend_->SetTexture("_ColorBuffer", source);
    // Without the clamp, a stored 2 would pick the shrinking pass.
    const int pass = std::clamp(static_cast<int>(screenBlendMode), 0, kAdd);
    if (!useSpreadLight) return Blit(light, destination, blend_.Get(), pass);
    const Temporary blended(width, height);
    Blit(light, blended, blend_.Get(), pass);
    spread_->SetVector("_Intensity", intensity);
    spread_->SetFloat("_Radius", radius);
    spread_->SetFloat("_Delta", delta);
    Blit(blended, destination, spread_.Get());
}

void SpreadCamera::Update() {
    // Searches only while no effect is held, so a change of the main camera isn't followed as long
    // as the held effect lives.
    const engine::Camera* camera = spread_ ? nullptr : engine::Camera::Main();
    if (camera) spread_ = camera->GetNode().GetComponent<BloomAndLensFlares>();
    if (!spread_) return;
    spread_->radius = V_R;
    spread_->delta = V_Delta;
}

Material* BrightnessContrastGamma::Mat() {
    if (!shader) shader = Shader::Find("Custom/Other/BrightnessContrastGamma");
    // Made once and kept: a shader assigned later isn't used while this material exists.
    if (!material_ && shader && shader->IsSupported()) material_ = engine::Create<Material>(shader.Get());
    return material_.Get();
}

void BrightnessContrastGamma::OnRenderImage(RenderTexture* source, RenderTexture* destination) {
    Material* material = Mat();
    if (!material) {
        // Turned off so that the failed search isn't repeated for each picture; this one is still
        // passed on.
        SetEnabled(false);
        return Blit(source, destination);
    }
    material->SetFloat("_rCoeff", redCoeff);
    material->SetFloat("_gCoeff", greenCoeff);
    material->SetFloat("_bCoeff", blueCoeff);
    material->SetFloat("_brightness", brightness);
    material->SetFloat("_contrast", contrast);
    material->SetFloat("_gamma", gamma);
    Blit(source, destination, material);
}

void BrightnessContrastGamma::OnDisable() {
    engine::DestroyImmediate(material_);
}

}  // namespace render
