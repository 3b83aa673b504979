#pragma once

namespace engine {

/// Makes this folder's classes known by name.
void RegisterMotionTypes();

}  // namespace engine
