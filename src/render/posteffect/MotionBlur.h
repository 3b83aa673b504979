#pragma once

#include "render/posteffect/PostEffectsBase.h"

namespace render {

/// Blurs along a velocity that each place of the picture has: away from a centre, plus a direction.
class MotionBlur : public PostEffectsBase {
    ENGINE_TYPE(MotionBlur);

public:
    engine::Vector4 UvCenter{0.5f, 0.5f, 1, 1};     ///< the centre, and how strongly things leave it
    engine::Vector4 UvDir{0.5f, 0.5f, 0, 0};        ///< from 0 to 1; a half stands still
    engine::Vector4 SampleNum{7, 8, 0, 0};          ///< x: how many pictures lie over each other
    engine::Vector4 VelocityScale{50, 50, 50, 50};  ///< in pixels
    engine::Handle<engine::Texture> BaseTexture;    ///< blurs less where it is dark

    bool PrepareResources() override { return Prepare({&cameraVelocity_, &blurVelocity_}); }
    void OnRenderImage(engine::RenderTexture* source, engine::RenderTexture* destination) override;
    void OnDisable() override;

private:
    Paint cameraVelocity_{"tessark/imageeffect/camera_velocity"},
        blurVelocity_{"tessark/imageeffect/motion_blur_by_velocity"};
};

}  // namespace render
