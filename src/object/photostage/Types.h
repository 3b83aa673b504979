#pragma once

namespace object {

/// Makes the classes of this folder known by name.
void RegisterPhotoStageTypes();

}  // namespace object
