#pragma once

#include "render/posteffect/CameraPerRender.h"
#include "render/posteffect/PostEffectsBase.h"
#include "resource/items/ResourceRef.h"

/// The image effects that need nothing but the picture, or its depth.
namespace render {

/// Light around what is bright, by steps of half the size.
class BloomPlus : public PostEffectsBase {
    ENGINE_TYPE(BloomPlus);

public:
    float exposure = 0.74f, threshold = 0.33f, radius = 0.1f, intensity = 0.8f;
    int iteration = 4;  ///< how many steps, 2 at least

    bool PrepareResources() override { return Prepare({&prefilter_, &downsample_, &upsample_, &final_}); }
    void OnRenderImage(engine::RenderTexture* source, engine::RenderTexture* destination) override;

private:
    Paint prefilter_{"tessark/imageeffect/bloom_plus__prefilter"},
        downsample_{"tessark/imageeffect/bloom_plus_downsample"}, upsample_{"tessark/imageeffect/bloom_plus_upsample"},
        final_{"tessark/imageeffect/bloom_plus_upsample_final"};
};

/// Blurs outwards from the middle.
class MotionBlurPlus : public PostEffectsBase {
    ENGINE_TYPE(MotionBlurPlus);

public:
    float density = 1;  ///< how far it reaches
    float range = 2;    ///< how soon it grows towards the edges

    bool PrepareResources() override { return Prepare({&paint_}); }
    void OnRenderImage(engine::RenderTexture* source, engine::RenderTexture* destination) override;
    void OnDisable() override { Release(paint_); }

private:
    Paint paint_{"tessark/imageeffect/motion_blur"};
};

/// Sharp at one distance from the camera, and blurred before and behind it.
class DepthOfField : public PostEffectsBase {
    ENGINE_TYPE(DepthOfField);

public:
    float offset = 0.5f;  ///< how wide the blur is
    float depth = 0;      ///< the sharp distance, in the world's units

    /// A distance as a part of what the camera sees, 0 at its near plane and 1 at its far one.
    float DepthToPercent(float distance) const;
    bool PrepareResources() override { return Prepare({&downsample_, &lerp_}); }
    void OnRenderImage(engine::RenderTexture* source, engine::RenderTexture* destination) override;

private:
    Paint downsample_{"tessark/imageeffect/dof_gaussian"}, lerp_{"tessark/imageeffect/dof_lerp"};
};

class GaussianBlur : public PostEffectsBase {
    ENGINE_TYPE(GaussianBlur);

public:
    int Times = 1;

    bool PrepareResources() override { return Prepare({&paint_}); }
    void OnRenderImage(engine::RenderTexture* source, engine::RenderTexture* destination) override;

private:
    Paint paint_{"tessark/imageeffect/dof_gaussian"};
};

/// Shifts the picture where a map isn't half grey. Without a map nothing shifts.
///
/// The stack of effects gives it a map: what a camera of its own sees of the layer eCL_Posteffect.
class Distortion : public PostEffectsBase {
    ENGINE_TYPE(Distortion);

public:
    float Power = 0.0015f, Offset = -1;
    engine::Handle<engine::Texture> distortionMap;

    /// Null until the effect is in a stack.
    CameraPerRender* MapCamera() const { return mapCamera_.Get(); }

    bool PrepareResources() override { return Prepare({&paint_}); }
    void OnRenderImage(engine::RenderTexture* source, engine::RenderTexture* destination) override;
    void OnAdded() override;
    void Update() override { DrawMap(switchedOn); }
    void OnDisable() override;
    void OnDestroy() override;

protected:
    Paint paint_{"tessark/imageeffect/distortion"};

private:
    void OnPattern();
    /// What is off costs nothing.
    void DrawMap(bool on) const;

    engine::Handle<CameraPerRender> mapCamera_;
    resource::ResourceRef pattern_;
};

/// The same with a map that somebody sets, and that can be larger or smaller than the screen.
class SceneDistortion : public Distortion {
    ENGINE_TYPE(SceneDistortion);

public:
    float Scale = 1;  ///< 0.1 to 5; others change nothing

    void OnAdded() override {}
    bool PrepareResources() override;
    void OnRenderImage(engine::RenderTexture* source, engine::RenderTexture* destination) override;

private:
    float tiling_ = 1;
};

/// Plays a sheet of pictures over the screen.
class SpriteEffect : public PostEffectsBase {
    ENGINE_TYPE(SpriteEffect);

public:
    engine::Vector4 SpriteParameter{4, 4, 0, 5};  ///< columns, rows, first picture, pictures a second
    engine::Handle<engine::Texture2D> SpriteTex;

    bool PrepareResources() override { return Prepare({&paint_}); }
    void OnRenderImage(engine::RenderTexture* source, engine::RenderTexture* destination) override;
    void OnDisable() override { Release(paint_); }

private:
    Paint paint_{"tessark/imageeffect/screen_sprite"};
};

class Gray : public PostEffectsBase {
    ENGINE_TYPE(Gray);

public:
    engine::Vector4 ColorToIlluminance{0.299f, 0.587f, 0.114f, 0};

    bool PrepareResources() override { return Prepare({&paint_}); }
    void OnRenderImage(engine::RenderTexture* source, engine::RenderTexture* destination) override;
    void OnDisable() override { Release(paint_); }

private:
    Paint paint_{"tessark/imageeffect/screen_gray"};
};

}  // namespace render
