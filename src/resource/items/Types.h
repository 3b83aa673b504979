#pragma once

namespace resource {

/// Makes the classes of this folder known by name. The start calls it once.
void RegisterItemTypes();

}  // namespace resource
