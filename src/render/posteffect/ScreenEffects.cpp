/*
 * Draws the concrete image effects, each as a chain of blits from the source picture to the
 * destination. They share one pattern: PrepareResources decides whether drawing is possible, the
 * stored parameters go into the material, and the last blit fills the destination; otherwise the
 * source is copied there. Intermediate pictures are pool textures that go back when the method
 * ends. Distortion also keeps a second camera that draws its map, and SceneDistortion builds on it
 * with a shader and tiling of its own.
 */
#include "render/posteffect/ScreenEffects.h"

#include <algorithm>
#include <array>
#include <memory>

#include "core/enums/WorldTypes.h"
#include "core/log/FrameworkLog.h"
#include "core/service/Provided.h"
#include "engine/objects/Kinds.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Node.h"
#include "resource/questions/ShaderRegistry.h"

namespace render {

using engine::RenderTexture;
using engine::Graphics::Blit;

// The strings are the names by which parameters are set from outside, so changing one, even its
// case, cuts off the data that uses it. The C++ fields can be named differently.
ENGINE_DEFINE(BloomPlus, PostEffectsBase, "Tessark.CommonSystem.Graph.PostEffect.BloomPlus") {
    type.Stored("exposure", &BloomPlus::exposure)
        .Stored("threshold", &BloomPlus::threshold)
        .Stored("radius", &BloomPlus::radius)
        .Stored("intensity", &BloomPlus::intensity)
        .Stored("iteration", &BloomPlus::iteration);
}
ENGINE_DEFINE(MotionBlurPlus, PostEffectsBase, "Tessark.CommonSystem.Graph.PostEffect.MotionBlurPlus") {
    type.Stored("density", &MotionBlurPlus::density).Stored("range", &MotionBlurPlus::range);
}
ENGINE_DEFINE(DepthOfField, PostEffectsBase, "Tessark.CommonSystem.Graph.PostEffect.DepthOfField") {
    type.Stored("offset", &DepthOfField::offset).Stored("depth", &DepthOfField::depth);
}
ENGINE_DEFINE(GaussianBlur, PostEffectsBase, "Tessark.CommonSystem.Graph.PostEffect.GaussianBlur") {
    type.Stored("Times", &GaussianBlur::Times);
}
ENGINE_DEFINE(Distortion, PostEffectsBase, "Tessark.CommonSystem.Graph.PostEffect.Distortion") {
    type.Stored("Power", &Distortion::Power)
        .Stored("Offset", &Distortion::Offset)
        .Stored("distortionMap", &Distortion::distortionMap);
}
ENGINE_DEFINE(SceneDistortion, Distortion, "Tessark.CommonSystem.Graph.PostEffect.SceneDistortion") {
    type.Stored("Scale", &SceneDistortion::Scale);
}
ENGINE_DEFINE(SpriteEffect, PostEffectsBase, "Tessark.CommonSystem.Graph.PostEffect.SpriteEffect") {
    type.Stored("SpriteParameter", &SpriteEffect::SpriteParameter).Stored("SpriteTex", &SpriteEffect::SpriteTex);
}
ENGINE_DEFINE(Gray, PostEffectsBase, "Tessark.CommonSystem.Graph.PostEffect.Gray") {
    type.Stored("ColorToIlluminance", &Gray::ColorToIlluminance);
}

void BloomPlus::OnRenderImage(RenderTexture* source, RenderTexture* destination) {
    if (!PrepareResources()) return Copy(source, destination);
    // Each level is half as large as the one before.
    constexpr int kMost = 10;
    // At least 2, because up[1], which the final blit reads, exists only if steps is above 1. At
    // most kMost, because the arrays have kMost + 1 places and down[steps] is used.
    const int steps = std::clamp(iteration, 2, kMost);
    std::array<std::unique_ptr<Temporary>, kMost + 1> down, up;
    for (int i = 0; i <= steps; ++i) {
        // For a source of 1920 by 1080, down[0] has the full size and down[3] is 240 by 135. The
        // up chain needs neither level 0 nor the smallest one, where the way up starts from down
        // itself.
        down[i] = std::make_unique<Temporary>(source->Width() >> i, source->Height() >> i);
        if (i > 0 && i < steps) up[i] = std::make_unique<Temporary>(source->Width() >> i, source->Height() >> i);
    }
    prefilter_->SetFloat("_Threshold", threshold);
    prefilter_->SetFloat("_Exposure", exposure);
    prefilter_->SetFloat("_Hide_MaxValue", 0.98f);
    for (const Paint* paint : {&prefilter_, &downsample_, &upsample_}) (*paint)->SetFloat("_Radius", radius);
    final_->SetFloat("_Intensity", intensity);

    Blit(source, *down[0], prefilter_.Get());
    for (int i = 0; i < steps; ++i) Blit(*down[i], *down[i + 1], downsample_.Get());
    // With 3 steps, down[3] is combined with down[2] into up[2], then up[2] with down[1] into
    // up[1]. No blit reads the texture it writes, which is why there are two chains.
    for (int i = steps; i > 1; --i) {
        upsample_->SetTexture("_Texture2", down[i - 1]->Get());
        Blit(i == steps ? *down[i] : *up[i], *up[i - 1], upsample_.Get());
    }
    // The untouched source joins only here, as second texture beside the finished glow in up[1].
    final_->SetTexture("_Texture2", source);
    Blit(*up[1], destination, final_.Get());
}

void MotionBlurPlus::OnRenderImage(RenderTexture* source, RenderTexture* destination) {
    if (!PrepareResources()) return Copy(source, destination);
    // The field names differ from the shader's: density sets the sample distance, range the
    // strength.
    paint_->SetFloat("_fSampleDist", density);
    paint_->SetFloat("_fSampleStrength", range);
    Blit(source, destination, paint_.Get());
}

// Turns a distance from the camera into its share of the way from the near to the far plane. With
// planes at 1 and 101, a distance of 11 gives 0.1; anything nearer than 1 gives 0, anything beyond
// 101 gives 1. Without a camera it is 0.
float DepthOfField::DepthToPercent(float distance) const {
    const engine::Camera* camera = FindCamera();
    if (!camera) return 0;
    // The lower limit keeps the division below from dividing by zero when both planes coincide.
    const float range = std::max(camera->farClipPlane - camera->nearClipPlane, 0.0001f);
    return std::clamp(distance - camera->nearClipPlane, 0.0f, range) / range;
}

void DepthOfField::OnRenderImage(RenderTexture* source, RenderTexture* destination) {
    if (!PrepareResources()) return Copy(source, destination);
    // The blurred copy has half the width and height; the second blit gets it together with the
    // sharp source and the focal distance.
    const Temporary blurred(source->Width() / 2, source->Height() / 2);
    downsample_->SetVector("_Offsets", {offset, offset, 0, 0});
    Blit(source, blurred, downsample_.Get());
    lerp_->SetFloat("_FocalDistance", DepthToPercent(depth));
    lerp_->SetTexture("_BlurTex", blurred.Get());
    Blit(source, destination, lerp_.Get());
}

void GaussianBlur::OnRenderImage(RenderTexture* source, RenderTexture* destination) {
    if (!PrepareResources()) return Copy(source, destination);
    const Temporary half(source->Width() / 2, source->Height() / 2), whole(*source);
    // At least one round must run, since only the last round writes the destination.
    const int times = std::clamp(Times, 1, 20);
    // Each round goes through `half` with an offset along x and comes back with one along y. With
    // Times 2 the path is source, half, whole, half, destination. One material serves both
    // directions, so _Offsets has to be set again before each blit.
    for (int i = 0; i < times; ++i) {
        paint_->SetVector("_Offsets", {1, 0, 0, 0});
        Blit(i == 0 ? source : whole.Get(), half, paint_.Get());
        paint_->SetVector("_Offsets", {0, 1, 0, 0});
        Blit(half, i + 1 == times ? destination : whole.Get(), paint_.Get());
    }
}

void Distortion::OnRenderImage(RenderTexture* source, RenderTexture* destination) {
    // A map set as a parameter takes precedence; the camera's target is used only while there is
    // none. Until the pattern has loaded, the picture is copied unchanged, and each new picture
    // tries again.
    if (!distortionMap && mapCamera_ && pattern_.IsThere()) distortionMap = mapCamera_->Target();
    if (!PrepareResources() || !distortionMap) {
        source->filterMode = engine::FilterMode::Bilinear;
        return Copy(source, destination);
    }
    paint_->SetFloat("_Power", Power / 3);
    paint_->SetFloat("_Offset", Offset);
    paint_->SetTexture("_Texture1", source);
    paint_->SetTexture("_Texture2", distortionMap);
    Blit(source, destination, paint_.Get());
}

// Builds a child node with a camera that sees only the post effect layer, and starts loading the
// pattern for it. mapCamera_ is set before Load, because OnPattern needs it.
void Distortion::OnAdded() {
    constexpr int kPattern = 12;  // a resource
    engine::Node* node = engine::Create<engine::Node>("PostEffectCamera");
    node->GetTransform().SetParent(&GetTransform(), false);
    auto* camera = node->AddComponent<engine::Camera>();
    camera->clearFlags = engine::ClearFlags::SolidColor;
    camera->background = {0.5f, 0.5f, 0.5f, 1};
    camera->cullingMask = static_cast<int>(core::LayerMask::ePostEffect);
    camera->orthographic = true;
    // One below the depth of the effect's own camera, to put the map's camera ahead of it in the
    // order.
    if (const engine::Camera* own = FindCamera()) camera->depth = own->depth - 1;
    mapCamera_ = node->AddComponent<CameraPerRender>();
    pattern_.Load({.id = kPattern}, {this, &Distortion::OnPattern});
}

void Distortion::OnPattern() {
    if (!pattern_.IsThere()) return core::FrameworkLog::Warning("没有找到kq此纹理资源");
    // The load ends later, and the map's camera may be gone by then.
    if (!mapCamera_) return;
    mapCamera_->Init(static_cast<int>(core::LayerId::eCL_Posteffect),
                     engine::Handle<engine::Texture>::Cast(pattern_->CreateInstance().AsObject()));
}

void Distortion::DrawMap(bool on) const {
    if (mapCamera_) mapCamera_->GetNode().GetComponent<engine::Camera>()->SetEnabled(on);
}

void Distortion::OnDisable() {
    // The material ends here, so the next successful PrepareResources has to make a new one, while
    // the map's camera is only switched off and keeps its node.
    Release(paint_);
    DrawMap(false);
}

void Distortion::OnDestroy() {
    // The node is a child of the camera's node, so it would stay behind if only this component
    // were removed. The base call is still needed for the materials.
    if (mapCamera_) engine::DestroyImmediate(&mapCamera_->GetNode());
    PostEffectsBase::OnDestroy();
}

bool SceneDistortion::PrepareResources() {
    constexpr int kShader = 12012;
    // Set before the base class prepares, because Prepare looks up a shader by name only where
    // none is set yet.
    if (!paint_.shader) paint_.shader = core::Ask<resource::ShaderRegistry>().GetShader(kShader);
    return Distortion::PrepareResources();
}

void SceneDistortion::OnRenderImage(RenderTexture* source, RenderTexture* destination) {
    // A Scale outside 0.1 to 5 is ignored and the last valid tiling stays, which also rules out a
    // division by zero.
    if (Scale >= 0.1f && Scale <= 5) tiling_ = 1 / Scale;
    if (PrepareResources()) {  // the map's middle stays in the middle
        paint_->SetTextureScale("_Texture2", {tiling_, tiling_});
        // Scale 2 gives a tiling of 0.5 and an offset of 0.25: the picture then shows the map from
        // 0.25 to 0.75, twice as large.
        paint_->SetTextureOffset("_Texture2", {(1 - tiling_) / 2, (1 - tiling_) / 2});
    }
    // This prepares a second time, but the same material comes back as long as its shader is
    // unchanged, so the tiling set above still applies.
    Distortion::OnRenderImage(source, destination);
}

void SpriteEffect::OnRenderImage(RenderTexture* source, RenderTexture* destination) {
    if (!PrepareResources() || !SpriteTex) return Copy(source, destination);
    paint_->SetVector("_SpriteParameter", SpriteParameter);
    // The slots are the other way round than in Distortion: here the sprite is _Texture1 and the
    // picture _Texture2.
    paint_->SetTexture("_Texture1", SpriteTex);
    paint_->SetTexture("_Texture2", source);
    Blit(source, destination, paint_.Get());
}

void Gray::OnRenderImage(RenderTexture* source, RenderTexture* destination) {
    if (!PrepareResources()) return Copy(source, destination);
    // Set anew for every picture, so a changed ColorToIlluminance shows in the next one, even
    // after the material was replaced.
    paint_->SetVector("_hide_ColorToIlluminance", ColorToIlluminance);
    Blit(source, destination, paint_.Get());
}

}  // namespace render
