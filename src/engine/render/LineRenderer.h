#pragma once

#include "engine/render/Renderer.h"

namespace engine {

/// Both only carry a material for others to use.
class TrailRenderer : public Renderer {
    ENGINE_TYPE(TrailRenderer);
};
class LineRenderer : public Renderer {
    ENGINE_TYPE(LineRenderer);
};

}  // namespace engine
