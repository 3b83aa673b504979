#pragma once

#include "engine/graphics/RenderTexture.h"
#include "engine/objects/Listeners.h"
#include "engine/render/Camera.h"

namespace render {

/// Gives the camera on its node buffers of its own, as large as the screen.
///
/// All shaders find the latest depth in "_LastDepthTexture". The colours are shown on the screen, where the image
/// effects go on with them.
class CustomDepthTexture : public engine::Component, public engine::CameraListener {
    ENGINE_TYPE(CustomDepthTexture);

public:
    engine::RenderTexture* ColorRT() const { return color_.Get(); }
    engine::RenderTexture* DepthRT() const { return depth_.Get(); }
    /// Hears of each new texture for the colours.
    engine::Listeners<engine::RenderTexture*> onColorRTChanged;

    void OnEnable() override;
    void Update() override;
    void OnDisable() override;
    void OnPostRender() override;

private:
    engine::Handle<engine::RenderTexture> color_, depth_;
    engine::Handle<engine::RenderTexture> before_;  ///< the camera's earlier target
};

}  // namespace render
