#pragma once

#include "render/posteffect/PostEffectsBase.h"

namespace render {

/// Light around what is bright.
class Bloom : public PostEffectsBase {
    ENGINE_TYPE(Bloom);

public:
    float threshold = 0.5f;  ///< what is darker gives no light
    float exposure = 0.3f;   ///< how soon light above it counts in full: 1 at once
    float intensity = 1;

    bool PrepareResources() override { return Prepare({&bloom_}); }
    void OnRenderImage(engine::RenderTexture* source, engine::RenderTexture* destination) override;
    void OnDisable() override { Release(bloom_); }

protected:
    /// Adds the light of one picture to another. `wider` grows by a step each.
    void Spread(engine::RenderTexture* light, engine::RenderTexture* base, engine::RenderTexture* into, int wider);

private:
    Paint bloom_{"Hidden/Image Effects/Cinematic/Bloom"};
};

/// Light around what glows, whatever else is bright, and only where nothing stands before it.
///
/// Things glow whose shader has the type "Glow", such as "tessark/3d/normal/glow" with its "_GlowColor". A camera of
/// this component's own draws them once more for each picture.
class Glow : public Bloom {
    ENGINE_TYPE(Glow);

public:
    void OnRenderImage(engine::RenderTexture* source, engine::RenderTexture* destination) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    engine::Handle<engine::Camera> effectCamera_;
};

}  // namespace render
