#pragma once

namespace core {

/// Makes the classes of this folder known by name. The start calls it once.
void RegisterWebTypes();

}  // namespace core
