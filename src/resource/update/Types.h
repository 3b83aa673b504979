#pragma once

namespace resource {

/// Lets the others know the installed version. The start calls it once.
void RegisterUpdateTypes();

}  // namespace resource
