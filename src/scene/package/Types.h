#pragma once

namespace scene {

/// Makes the packages of maps known as a kind of resource.
void RegisterPackageTypes();

}  // namespace scene
