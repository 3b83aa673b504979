#pragma once

namespace scene {

/// Makes the tables of this folder known.
void RegisterTableTypes();

}  // namespace scene
