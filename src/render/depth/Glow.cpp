/*
 * Spreads light over a picture by shrinking it step by step and adding the steps up again. Bloom
 * takes the light from the picture itself, while Glow first draws glowing things into a black
 * texture with its own camera. Both hand over to Spread, which needs the material and so runs only
 * after PrepareResources has succeeded.
 */
#include "render/depth/Glow.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <memory>

#include "engine/objects/Kinds.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Node.h"

namespace render {

using engine::RenderTexture;
using engine::Graphics::Blit;

ENGINE_DEFINE(Bloom, PostEffectsBase, "Tessark.CommonSystem.Graph.PostEffect.Bloom") {
    type.Stored("threshold", &Bloom::threshold)
        .Stored("exposure", &Bloom::exposure)
        .Stored("intensity", &Bloom::intensity);
}
ENGINE_DEFINE(Glow, Bloom, "Tessark.CommonSystem.Graph.PostEffect.Glow") {}

void Bloom::Spread(RenderTexture* light, RenderTexture* base, RenderTexture* into, int wider) {
    // These are the pass numbers handed to Blit, so their order has to match the shader's passes.
    enum Pass { kPrefilter, kFirstDown, kDown, kUp, kFinal };
    const int width = base->Width() / 2, height = base->Height() / 2;
    // For a picture 1080 high, height is 540 and its log2 about 9.08. With wider at 1 that gives
    // levels 4.08 and count 4; with 2 it gives count 5.
    const float levels = std::log2(static_cast<float>(std::max(height, 1))) + static_cast<float>(wider) - 6;
    constexpr int kMost = 12;
    // At least 2, since the last Blit reads up[1], which exists only if count is above 1.
    const int count = std::clamp(static_cast<int>(levels), 2, kMost);

    bloom_->SetFloat("_Threshold", threshold);
    // The share stays above 0 to keep the logarithm finite. Exposure 0 gives 0.01 and a cutoff 20
    // above the threshold; 0.3 gives about 0.307 and 5.1 above; 1 lands almost on the threshold.
    const float share = std::lerp(0.01f, 0.99999f, std::clamp(exposure, 0.0f, 1.0f));
    bloom_->SetFloat("_Cutoff", threshold - 10 * std::log10(share));
    // The fraction that count drops goes in here, 0.58 for levels 4.08, so the spread also changes
    // between whole steps.
    bloom_->SetFloat("_SampleScale", 0.5f + levels - std::trunc(levels));
    bloom_->SetFloat("_Intensity", intensity);

    // Level 0 is half the picture; each step halves it again.
    std::array<std::unique_ptr<Temporary>, kMost + 1> down, up;
    for (int i = 0; i <= count; ++i) {
        down[i] = std::make_unique<Temporary>(width >> i, height >> i);
        // The smallest level gets no texture for the way up, because that way starts from
        // down[count].
        if (i > 0 && i < count) up[i] = std::make_unique<Temporary>(width >> i, height >> i);
    }
    Blit(light, *down[0], bloom_.Get(), kPrefilter);
    for (int i = 0; i < count; ++i) Blit(*down[i], *down[i + 1], bloom_.Get(), i == 0 ? kFirstDown : kDown);
    // With count 4: down[4] and down[3] make up[3], that and down[2] make up[2], and that and
    // down[1] make up[1].
    for (int i = count; i > 1; --i) {
        bloom_->SetTexture("_BaseTex", down[i - 1]->Get());
        Blit(i == count ? *down[i] : *up[i], *up[i - 1], bloom_.Get(), kUp);
    }
    bloom_->SetTexture("_BaseTex", base);
    Blit(*up[1], into, bloom_.Get(), kFinal);
}

void Bloom::OnRenderImage(RenderTexture* source, RenderTexture* destination) {
    if (!PrepareResources()) return Copy(source, destination);
    Spread(source, source, destination, 1);
}

void Glow::OnEnable() {
    Bloom::OnEnable();
    effectCamera_ = engine::Create<engine::Node>("GlowEffectCamera")->AddComponent<engine::Camera>();
    effectCamera_->SetEnabled(false);  // it draws when it is asked to
}

void Glow::OnDisable() {
    Bloom::OnDisable();
    if (effectCamera_) engine::DestroyImmediate(&effectCamera_->GetNode());
}

void Glow::OnRenderImage(RenderTexture* source, RenderTexture* destination) {
    const engine::Camera* scene = FindCamera();
    if (!PrepareResources() || !scene || !effectCamera_) return Copy(source, destination);
    const Temporary glow(*source);
    engine::Graphics::Fill(glow, engine::kBlack);
    effectCamera_->CopyFrom(*scene);
    effectCamera_->rect = {0, 0, 1, 1};
    // Keeps the black fill and the scene's depth.
    effectCamera_->clearFlags = engine::ClearFlags::Nothing;
    effectCamera_->SetReplacementShader(engine::Shader::Find("Hidden/tessark/3d/normal/glow_sample"), "RenderType");
    effectCamera_->SetTargetBuffers(glow.Get(), source);  // hidden by what the scene has in front
    effectCamera_->Render();
    effectCamera_->SetTargetTexture(nullptr);
    Spread(glow, source, destination, 2);
}

}  // namespace render
