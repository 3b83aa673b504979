#pragma once

namespace bridge {

/// Makes this folder's classes known by name. The program calls it once.
void RegisterInputTypes();

}  // namespace bridge
