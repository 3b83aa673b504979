#pragma once

namespace bridge {

/// Makes this folder's classes known by name, and lets the start find the scene behind the login. The program calls it
/// once.
void RegisterOriginTypes();

}  // namespace bridge
