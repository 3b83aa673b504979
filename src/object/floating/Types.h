#pragma once

namespace object {

/// Makes known what floats over the world, and the files with its clips.
void RegisterFloatingTypes();

}  // namespace object
