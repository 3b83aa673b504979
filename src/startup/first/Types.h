#pragma once

namespace startup {

/// Makes the classes of this folder known by name. The start calls it once.
void RegisterFirstTypes();

}  // namespace startup
