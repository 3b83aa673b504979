#pragma once

namespace scene {

/// Makes the weather known as a kind of resource.
void RegisterEnvironmentTypes();

}  // namespace scene
