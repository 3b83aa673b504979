#pragma once

namespace engine {

/// Makes the classes of graphics/ and render/ known by name.
void RegisterRenderTypes();

}  // namespace engine
