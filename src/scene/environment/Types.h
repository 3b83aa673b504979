#pragma once

namespace scene {

/// Makes the resources and components of this folder known.
void RegisterEnvironmentTypes();

}  // namespace scene
