#pragma once

namespace script {

/// Makes the classes of this folder known by name. The start calls it once.
void RegisterCallsTypes();

}  // namespace script
