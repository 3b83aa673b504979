#pragma once

namespace scene {

/// Makes the components that artists and editors put on nodes of a scene known by name.
void RegisterComponentTypes();

}  // namespace scene
