/*
 * Holds two components that change what is seen for a while. One draws up to two cameras into a
 * temporary texture, blurs it at a quarter of the size and shows a lasting copy on a UITexture.
 * The other borrows the material of a monster, writes the rim glow into it at each update and puts
 * the former values back when it is destroyed.
 */
#include "ui/effects/CameraEffects.h"

#include <cmath>

#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Node.h"
#include "ui/sprite/UITexture.h"
#include "ui/tween/Tweens.h"
#include "ui/widget/UIView.h"

namespace ui {

// ---- Blurred pictures ----

ENGINE_DEFINE(TextureBlurEffect, engine::Component, "TextureBlurEffect") {
    type.Stored("iterations", &TextureBlurEffect::iterations)
        .Stored("blurSpread", &TextureBlurEffect::blurSpread)
        .Method("RenderBlurredSnapshot", &TextureBlurEffect::RenderBlurredSnapshot);
}

// One material serves all components. Where the shader isn't found the result is null, and the
// next call looks for it again.
engine::Material* TextureBlurEffect::BlurMaterial() {
    static engine::Handle<engine::Material> material;
    if (!material)
        if (engine::Shader* shader = engine::Shader::Find("Hidden/BlurEffectConeTap"))
            material = engine::Create<engine::Material>(shader);
    return material.Get();
}

bool TextureBlurEffect::CheckBlurSupport() {
    const bool isSupported = BlurMaterial() != nullptr;
    if (!isSupported) SetEnabled(false);
    return isSupported;
}

namespace {

using engine::RenderTexture;

// A null node, or one without a camera, leaves the picture as it is.
void Draw(const engine::Node* node, RenderTexture& into) {
    engine::Camera* camera = node ? node->GetComponent<engine::Camera>() : nullptr;
    if (camera) camera->RenderTo(into);
}

/// Four taps, each so many texels away. The source goes back to the pool.
RenderTexture* Blur(RenderTexture* source, int width, int height, engine::Material& material, float reach) {
    // The source is released here, so the caller must go on with the returned texture, and release
    // that one in the end.
    RenderTexture* blurred = RenderTexture::GetTemporary(width, height);
    material.SetVector("_Offsets", {reach, reach, 0, 0});
    engine::Graphics::Blit(source, blurred, &material);
    RenderTexture::ReleaseTemporary(source);
    return blurred;
}

}  // namespace

void TextureBlurEffect::RenderBlurredSnapshot(float scale, engine::Node* first, engine::Node* second, bool firstOnly) {
    if (!CheckBlurSupport()) return;
    constexpr float kWidth = 1280;
    constexpr int kMargin = 10;
    const engine::Vector2 screen = UITools::GetScreenSize();
    // Written as negations so that NaN is refused as well, before the division by the width.
    if (!(screen.x > 0) || !(scale > 0)) return;
    // The height follows the shape of the screen: 1920 x 1080 gives 720. With scale 0.5 the
    // cameras draw 640 x 360, the blur works at 160 x 90, and the widget measures 1290 x 730.
    const float height = screen.y * kWidth / screen.x;
    const int drawnWidth = static_cast<int>(std::ceil(scale * kWidth));
    const int drawnHeight = static_cast<int>(std::ceil(scale * height));

    RenderTexture* picture = RenderTexture::GetTemporary(drawnWidth, drawnHeight, 24);
    Draw(first, *picture);
    if (!firstOnly) Draw(second, *picture);

    // At least one texel each way, since a very small scale would otherwise round down to an empty
    // texture.
    const int width = std::max(drawnWidth / 4, 1), quarter = std::max(drawnHeight / 4, 1);
    engine::Material& material = *BlurMaterial();
    // This first pass also shrinks the picture, so it is blurred a little even with no iterations.
    // With blurSpread 0.5 the later passes reach 0.5, 1 and 1.5 texels.
    picture = Blur(picture, width, quarter, material, 1);
    for (int i = 0; i < iterations; ++i)
        picture = Blur(picture, width, quarter, material, blurSpread * static_cast<float>(i) + 0.5f);

    if (!resultTexture)
        resultTexture = engine::Create<RenderTexture>(drawnWidth, drawnHeight);
    else if (resultTexture->Width() != drawnWidth || resultTexture->Height() != drawnHeight)
        resultTexture->Resize(drawnWidth, drawnHeight, 0);
    // Stretches the small picture to the full size of the lasting texture, which is reused from
    // one snapshot to the next.
    engine::Graphics::Blit(picture, resultTexture.Get());
    RenderTexture::ReleaseTemporary(picture);

    auto* shown = GetNode().GetOrAddComponent<UITexture>();
    shown->SetMainTexture(resultTexture.Get());
    shown->SetDimensions(static_cast<int>(kWidth) + kMargin, static_cast<int>(height) + kMargin);
}

void TextureBlurEffect::OnDestroy() {
    engine::Destroy(resultTexture);
}

// ---- Monsters ----

ENGINE_DEFINE(MonsterWarnEffect, engine::Component, "ZR.Effect.MonsterWarnEffect") {
    type.Stored("m_tc", &MonsterWarnEffect::m_tc).Stored("m_tp", &MonsterWarnEffect::m_tp);
}

// Looks for the body below the parent, as the effect hangs beside it. Without a parent or a body
// material_ stays null, and the other methods do nothing. The former values must be read before
// Update first overwrites them.
void MonsterWarnEffect::Start() {
    const engine::Transform* above = GetTransform().Parent();
    auto* body = above ? above->GetNode().GetComponentInChildren<engine::SkinnedMeshRenderer>() : nullptr;
    material_ = body ? body->GetMaterial() : nullptr;
    if (!material_) return;
    colorBefore_ = material_->GetColor("_RimColor");
    rimBefore_ = material_->GetFloat("_RimValue");
}

void MonsterWarnEffect::Update() {
    if (!material_) return;
    constexpr float kGlow = 2;
    // Read anew each time, so the pulse changes its speed while the position tween moves.
    if (m_tc && m_tp) m_tc->duration = m_tp->value().x;
    if (m_tc && material_->HasProperty("_RimColor")) material_->SetColor("_RimColor", m_tc->value());
    if (material_->HasProperty("_RimValue")) material_->SetFloat("_RimValue", kGlow);
}

void MonsterWarnEffect::OnDestroy() {
    if (!material_) return;
    // The material belongs to the monster, which outlives the warning, so its own look is
    // restored.
    if (material_->HasProperty("_RimColor")) material_->SetColor("_RimColor", colorBefore_);
    if (material_->HasProperty("_RimValue")) material_->SetFloat("_RimValue", rimBefore_);
}

}  // namespace ui
