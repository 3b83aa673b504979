#pragma once

namespace object {

/// Makes animation events known, and who shows models.
void RegisterMotionTypes();

}  // namespace object
