/*
 * Asks for the engine types of the three camera classes in one call, RegisterCameraTypes.
 */
#include "render/camera/Types.h"

#include "render/camera/LightSparkHelper.h"
#include "render/camera/LightingSettings.h"
#include "render/camera/RenderSystemManager.h"

void render::RegisterCameraTypes() {
    engine::TypeOf<LightSparkHelper>();
    engine::TypeOf<LightingSettings>();
    engine::TypeOf<RenderSystemManager>();
}
