/*
 * Draws chosen things into an offset map with a second camera, then shifts the scene's picture by
 * that map. OnEnable makes the camera on a node of its own, and OnDisable destroys that node.
 * OnRenderImage needs the material, the scene's camera and this second one; if one is missing, it
 * passes the picture on unchanged.
 */
#include "render/depth/DepthDistortion.h"

#include "core/enums/WorldTypes.h"
#include "engine/objects/Kinds.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Node.h"

namespace render {

ENGINE_DEFINE(DepthDistortionEffect, PostEffectsBase, "Tessark.CommonSystem.Graph.PostEffect.DepthDistortionEffect") {
    type.Stored("strength", &DepthDistortionEffect::strength)
        .Stored("offset", &DepthDistortionEffect::offset)
        .Stored("distortionMap", &DepthDistortionEffect::distortionMap)
        .Stored("m_distortMask", &DepthDistortionEffect::m_distortMask);
}

void DepthDistortionEffect::OnEnable() {
    PostEffectsBase::OnEnable();
    preCamera_ = engine::Create<engine::Node>("ePreCameraWorld")->AddComponent<engine::Camera>();
    preCamera_->SetEnabled(false);  // it draws when it is asked to
}

void DepthDistortionEffect::OnDisable() {
    Release(paint_);
    if (preCamera_) engine::DestroyImmediate(&preCamera_->GetNode());
}

void DepthDistortionEffect::OnRenderImage(engine::RenderTexture* source, engine::RenderTexture* destination) {
    const engine::Camera* scene = FindCamera();
    if (!PrepareResources() || !scene || !preCamera_) return Copy(source, destination);
    // Done for each picture, so things added to the list later are moved too.
    for (const auto& node : m_distortMask)
        if (node) node->layer = static_cast<int>(core::LayerId::eCL_PreCameraWorld);
    const Temporary map(*source);
    engine::Graphics::Fill(map.Get(), {0.5f, 0.5f, 0.5f, 0});
    // CopyFrom has to come first, as the lines below replace some of what it takes over.
    preCamera_->CopyFrom(*scene);
    preCamera_->rect = {0, 0, 1, 1};
    preCamera_->cullingMask = static_cast<int>(core::LayerMask::ePreCameraWorld);
    // Clearing would wipe the neutral fill and the scene's depth, which is shared through source.
    preCamera_->clearFlags = engine::ClearFlags::Nothing;
    preCamera_->SetTargetBuffers(map.Get(), source);  // hidden by what the scene has in front
    preCamera_->Render();
    preCamera_->SetTargetTexture(nullptr);

    paint_->SetTexture("_DistortionMap", map.Get());
    paint_->SetFloat("_DistortStrength", strength);
    paint_->SetFloat("_DistortOffset", offset);
    engine::Graphics::Blit(source, destination, paint_.Get());
}

}  // namespace render
