#pragma once

#include "engine/graphics/Material.h"

namespace engine {

/// The scene's surroundings as maps and scripts set them. Only the ambient light is drawn, in what a
/// directional light lights.
struct RenderSettings {
    bool fog = false;
    Color fogColor{0.5f, 0.5f, 0.5f, 1};
    int fogMode = 3;
    float fogDensity = 0.01f, fogStartDistance = 0, fogEndDistance = 300;

    int ambientMode = 3;
    Color ambientLight{0.4f, 0.4f, 0.4f, 1}, ambientEquatorColor, ambientGroundColor;
    float ambientIntensity = 1;

    Handle<Material> skybox;
    Handle<Texture> customReflection;
    int lightmapsMode = 0;

    /// 0 is the lowest; kept for those who ask.
    int qualityLevel = 2;

    static RenderSettings& Get();
};

}  // namespace engine
