#pragma once

namespace tools {

/// Makes the behaviours for tests known by name.
void RegisterTestTypes();

}  // namespace tools
