#pragma once

namespace render {

/// Makes the classes of this folder known by name. The start calls it once.
void RegisterLodTypes();

}  // namespace render
