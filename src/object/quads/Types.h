#pragma once

namespace object {

/// Makes the manager of combined objects known.
void RegisterQuadTypes();

}  // namespace object
