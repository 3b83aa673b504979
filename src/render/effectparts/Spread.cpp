/*
 * Draws the picture of a camera through a material made from the given shader. The material is
 * made with the first picture, gets all settings anew for each one, and is destroyed when the
 * component is disabled.
 */
#include "render/effectparts/Spread.h"

#include "engine/render/Graphics.h"

namespace render {

ENGINE_DEFINE(Spread, engine::Component, "ZR.Effect.Spread") {
    type.Stored("shader", &Spread::shader)
        .Stored("m_intensity", &Spread::m_intensity)
        .Stored("V_R", &Spread::V_R)
        .Stored("V_Delta", &Spread::V_Delta)
        .Stored("redCoeff", &Spread::redCoeff)
        .Stored("greenCoeff", &Spread::greenCoeff)
        .Stored("blueCoeff", &Spread::blueCoeff)
        .Stored("brightness", &Spread::brightness)
        .Stored("contrast", &Spread::contrast)
        .Stored("gamma", &Spread::gamma);
}

// Switches itself off where the shader is missing or the machine can't run it.
void Spread::Start() {
    if (!shader || !shader->IsSupported()) SetEnabled(false);
}

void Spread::OnDisable() {
    // The material was created here, so it has to be destroyed here.
    engine::DestroyImmediate(material_);
}

void Spread::OnRenderImage(engine::RenderTexture* source, engine::RenderTexture* destination) {
    // The picture still has to reach the destination, so it is copied unchanged.
    if (!shader) return engine::Graphics::Blit(source, destination);
    if (!material_) material_ = engine::Create<engine::Material>(shader.Get());
    material_->SetVector("_Intensity", m_intensity);
    material_->SetTexture("_GrabTexture", source);
    // Percent become factors around 1: a brightness of 20 gives 1.2, 0 gives 1 and -100 gives 0.
    const std::pair<const char*, float> numbers[] = {
        {"_R", V_R},
        {"_Delta", V_Delta},
        {"_rCoeff", redCoeff},
        {"_gCoeff", greenCoeff},
        {"_bCoeff", blueCoeff},
        {"_brightness", (brightness + 100) * 0.01f},
        {"_contrast", (contrast + 100) * 0.01f},
        {"_gamma", gamma},
    };
    for (const auto& [name, value] : numbers) material_->SetFloat(name, value);
    engine::Graphics::Blit(source, destination, material_.Get());
}

}  // namespace render
