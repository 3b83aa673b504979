#pragma once

namespace platform {

/// Makes the classes of this folder known by name. The start calls it once.
void RegisterPhoneTypes();

}  // namespace platform
