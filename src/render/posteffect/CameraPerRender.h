#pragma once

#include <vector>

#include "core/objects/QelmarBehaviour.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/RenderTexture.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"

namespace render {

/// A camera that draws the map of a Distortion: half grey, and the pattern wherever something distorts.
///
/// It goes onto the node of the camera, whose picture it takes into a texture of its own.
class CameraPerRender : public core::QelmarBehaviour, public engine::CameraListener {
    ENGINE_TYPE(CameraPerRender);

public:
    /// The layer that this camera shows, and the pattern.
    void Init(int layer, engine::Handle<engine::Texture> pattern);
    engine::RenderTexture* Target() const { return target_.Get(); }

    /// Nodes whose parts are drawn with the pattern. The parts are in layer 0 afterwards.
    std::vector<engine::Handle<engine::Node>> distortionObjs;

    void OnEnable() override;
    void OnDisable() override;
    void OnPreCull() override;
    void OnPostRender() override;

private:
    int layer_ = 18;
    engine::Handle<engine::Texture> pattern_;
    engine::Handle<engine::Material> material_;
    engine::Handle<engine::RenderTexture> target_;
    struct Replaced {
        engine::Handle<engine::Renderer> renderer;
        engine::Handle<engine::Material> material;
    };
    std::vector<Replaced> replaced_;
};

}  // namespace render
