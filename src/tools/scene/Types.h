#pragma once

namespace tools {

/// Makes the components known by name that templates and scripts may add to a scene to look at it.
void RegisterSceneToolTypes();

}  // namespace tools
