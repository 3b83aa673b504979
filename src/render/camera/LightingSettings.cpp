/*
 * Defines the engine type of LightingSettings, with no stored fields or methods.
 */
#include "render/camera/LightingSettings.h"

namespace render {

ENGINE_DEFINE(LightingSettings, core::Singleton, "Tessark.RenderSystem.LightingSettings") {}

}  // namespace render
