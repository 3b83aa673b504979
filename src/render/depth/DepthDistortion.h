#pragma once

#include "render/posteffect/PostEffectsBase.h"

namespace render {

/// Distorts what lies behind certain things: those of its list, and all in the layer eCL_PreCameraWorld, which shows
/// nowhere else.
///
/// Their red and green say how far the picture shifts; half of each is not at all. Where the scene hides them they do
/// nothing. A camera of this component's own draws them for each picture.
class DepthDistortionEffect : public PostEffectsBase {
    ENGINE_TYPE(DepthDistortionEffect);

public:
    float strength = 0.0015f, offset = 1;
    engine::Handle<engine::Texture> distortionMap;            ///< the table of effects can set it; nothing uses it
    std::vector<engine::Handle<engine::Node>> m_distortMask;  ///< moved to that layer before each picture

    bool PrepareResources() override { return Prepare({&paint_}); }
    void OnRenderImage(engine::RenderTexture* source, engine::RenderTexture* destination) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    Paint paint_{"tessark/imageeffect/depth_distortion"};
    engine::Handle<engine::Camera> preCamera_;
};

}  // namespace render
