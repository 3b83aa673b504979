#pragma once

#include "engine/graphics/Material.h"
#include "engine/render/Camera.h"

namespace render {

/// Lets light run outwards over the picture of its camera, and grades its colours. Without a shader it is off.
class Spread : public engine::Component, public engine::ImageEffect {
    ENGINE_TYPE(Spread);

public:
    engine::Handle<engine::Shader> shader;  ///< such as "tessark/imageeffect/spread"
    engine::Vector4 m_intensity{0.02f, 0.02f, 0.4f, 0};
    float V_R = 1, V_Delta = 0.7f;
    float redCoeff = 0.5f, greenCoeff = 0.5f, blueCoeff = 0.5f;
    float brightness = 0, contrast = 0;  ///< percent more or less
    float gamma = 1;

    void Start() override;
    void OnDisable() override;
    void OnRenderImage(engine::RenderTexture* source, engine::RenderTexture* destination) override;

private:
    engine::Handle<engine::Material> material_;
};

}  // namespace render
