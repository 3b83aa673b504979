#pragma once

#include "engine/graphics/Material.h"
#include "engine/render/Camera.h"

/// Image effects that scenes place on cameras themselves; the stack of effects doesn't know them.
namespace render {

enum class BloomScreenBlendMode : int { Screen = 0, Add = 1 };

/// Light around what is bright, and rays towards the edges of the picture.
class BloomAndLensFlares : public engine::Component, public engine::ImageEffect {
    ENGINE_TYPE(BloomAndLensFlares);

public:
    BloomScreenBlendMode screenBlendMode = BloomScreenBlendMode::Add;
    float bloomIntensity = 1;
    float bloomThreshhold = 0.5f;  ///< what is darker gives no light
    float bloomBlurIterations = 2;
    float sepBlurSpread = 1.5f;
    bool useSpreadLight = false;  ///< the rays
    engine::Vector4 intensity{0.025f, 0.025f, 0.1f, 0};
    float radius = 1, delta = 0.7f;

    bool IsSupported() const { return isSupported_; }
    void Start() override;
    void OnRenderImage(engine::RenderTexture* source, engine::RenderTexture* destination) override;
    void OnDestroy() override;

private:
    engine::Handle<engine::Material> MakeMaterial(const char* shaderName);

    engine::Handle<engine::Material> blend_, blur_, brightPass_, spread_;
    bool isSupported_ = true;
};

/// Hands two settings on to the BloomAndLensFlares of the main camera, so that a clip can move them.
class SpreadCamera : public engine::Component {
    ENGINE_TYPE(SpreadCamera);

public:
    float V_R = 1, V_Delta = 1;

    void Update() override;

private:
    engine::Handle<BloomAndLensFlares> spread_;
};

/// Changes the picture's colours. These values change nothing.
class BrightnessContrastGamma : public engine::Component, public engine::ImageEffect {
    ENGINE_TYPE(BrightnessContrastGamma);

public:
    float redCoeff = 0.5f, greenCoeff = 0.5f, blueCoeff = 0.5f;
    float brightness = 0, contrast = 0, gamma = 1;
    engine::Handle<engine::Shader> shader;  ///< none is the client's own

    void OnRenderImage(engine::RenderTexture* source, engine::RenderTexture* destination) override;
    void OnDisable() override;

private:
    engine::Material* Mat();

    engine::Handle<engine::Material> material_;
};

}  // namespace render
