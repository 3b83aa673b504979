#pragma once

#include "engine/graphics/Material.h"

namespace engine {

/// The scene's surroundings as maps and scripts set them.
struct RenderSettings {
    /// Things fade into it with their distance, where a camera sees fog.
    bool fog = false;
    Color fogColor{0.5f, 0.5f, 0.5f, 1};
    /// 1 grows evenly from start to end; 2 and 3 grow by the density, 3 with a clear space before the camera.
    int fogMode = 3;
    float fogDensity = 0.01f, fogStartDistance = 0, fogEndDistance = 300;

    /// Lights from all sides what a directional light lights. Mode 1 has a colour from above, one from the sides and
    /// one from the ground; all others the first alone.
    int ambientMode = 3;
    Color ambientLight{0.4f, 0.4f, 0.4f, 1}, ambientEquatorColor, ambientGroundColor;
    float ambientIntensity = 1;

    /// Behind everything, for cameras that clear with it. Its shader is one of "tessark/sky/…". Without one there is
    /// the camera's background colour.
    Handle<Material> skybox;
    // Kept for those who ask; they change nothing that is drawn.
    Handle<Texture> customReflection;
    int lightmapsMode = 0;

    int qualityLevel = 2;  ///< 0 is the lowest

    static RenderSettings& Get();
};

}  // namespace engine
