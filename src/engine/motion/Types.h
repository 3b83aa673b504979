#pragma once

namespace engine {

/// Makes the classes of this folder known by name.
void RegisterMotionTypes();

}  // namespace engine
