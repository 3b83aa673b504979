#pragma once

namespace resource {

/// Makes the classes of this folder known, by name and as those of their kinds. The start calls it once.
void RegisterRegistryTypes();

}  // namespace resource
