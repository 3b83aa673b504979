#pragma once

namespace scene {

/// Makes the components of this folder known by name.
void RegisterGroundTypes();

}  // namespace scene
