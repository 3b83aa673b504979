/*
 * Blurs the picture in two draws. The first writes a velocity for each place into a temporary
 * texture, from UvCenter and UvDir; the second reads it together with the picture and BaseTexture
 * and fills the destination. Without its two materials the effect only copies.
 */
#include "render/posteffect/MotionBlur.h"

#include "engine/objects/Kinds.h"
#include "engine/render/Graphics.h"

namespace render {

ENGINE_DEFINE(MotionBlur, PostEffectsBase, "Tessark.CommonSystem.Graph.PostEffect.MotionBlur") {
    type.Stored("UvCenter", &MotionBlur::UvCenter)
        .Stored("UvDir", &MotionBlur::UvDir)
        .Stored("SampleNum", &MotionBlur::SampleNum)
        .Stored("VelocityScale", &MotionBlur::VelocityScale)
        .Stored("BaseTexture", &MotionBlur::BaseTexture);
}

void MotionBlur::OnRenderImage(engine::RenderTexture* source, engine::RenderTexture* destination) {
    if (!PrepareResources()) return Copy(source, destination);
    const Temporary velocity(*source);
    cameraVelocity_->SetVector("_UvCenter", UvCenter);
    cameraVelocity_->SetVector("_UvDir", UvDir);
    engine::Graphics::Blit(source, velocity, cameraVelocity_.Get());
    blurVelocity_->SetVector("_SampleNum", SampleNum);
    blurVelocity_->SetVector("_VelocityScale", VelocityScale);
    // Blit takes the velocity as its input, so the picture itself has to be bound by name.
    blurVelocity_->SetTexture("_Texture1", source);
    blurVelocity_->SetTexture("_Texture2", BaseTexture);
    engine::Graphics::Blit(velocity, destination, blurVelocity_.Get());
}

void MotionBlur::OnDisable() {
    Release(cameraVelocity_);
    Release(blurVelocity_);
}

}  // namespace render
