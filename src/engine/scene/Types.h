#pragma once

namespace engine {

/// Makes the classes of this folder known by name.
void RegisterSceneTypes();

}  // namespace engine
