/*
 * Makes a camera draw into a colour and a depth texture of screen size, offers the depth to
 * shaders and copies the colours to the screen once the camera is done. OnEnable makes the pair
 * and keeps the earlier target; OnDisable puts that back and destroys the pair. Update runs both
 * in this order when the sizes differ, so listeners hear of the new colour texture.
 */
#include "render/depth/CustomDepthTexture.h"

#include "engine/graphics/Shader.h"
#include "engine/host/Screen.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Node.h"

namespace render {

using engine::RenderTexture;
using engine::RenderTextureFormat;

ENGINE_DEFINE(CustomDepthTexture, engine::Component, "Tessark.CommonSystem.Graph.PostEffect.CustomDepthTexture") {}

void CustomDepthTexture::OnEnable() {
    engine::Camera* camera = GetNode().GetComponent<engine::Camera>();
    if (!camera) return;
    const int width = engine::Screen::Width(), height = engine::Screen::Height();
    depth_ = engine::Create<RenderTexture>(width, height, 24, RenderTextureFormat::Depth);
    depth_->name = "MainDepthBuffer";
    color_ = engine::Create<RenderTexture>(width, height, 0, RenderTextureFormat::DefaultHdr);
    color_->name = "MainColorBuffer";
    before_ = camera->TargetTexture();
    camera->SetTargetBuffers(color_, depth_);
    onColorRTChanged.Tell("onColorRTChanged", color_.Get());
}

void CustomDepthTexture::OnDisable() {
    engine::Camera* camera = GetNode().GetComponent<engine::Camera>();
    // A target that other code has set in the meantime stays as it is.
    if (camera && camera->TargetTexture() == color_.Get()) camera->SetTargetTexture(before_);
    engine::DestroyImmediate(color_);
    engine::DestroyImmediate(depth_);
}

void CustomDepthTexture::Update() {
    // No colour texture counts as not fitting too.
    const bool fits =
        color_ && color_->Width() == engine::Screen::Width() && color_->Height() == engine::Screen::Height();
    if (!fits) {
        OnDisable();
        OnEnable();
    }
    engine::Shader::Globals().SetTexture("_LastDepthTexture", depth_);
}

void CustomDepthTexture::OnPostRender() {
    if (color_) engine::Graphics::Blit(color_.Get(), nullptr);
}

}  // namespace render
