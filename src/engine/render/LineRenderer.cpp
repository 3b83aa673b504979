/*
 * Defines two renderer types that list no stored fields here.
 */
#include "engine/render/LineRenderer.h"

namespace engine {

ENGINE_DEFINE(TrailRenderer, Renderer, "TrailRenderer") {}
ENGINE_DEFINE(LineRenderer, Renderer, "LineRenderer") {}

}  // namespace engine
