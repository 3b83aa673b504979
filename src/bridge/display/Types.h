#pragma once

namespace bridge {

/// Makes this folder's classes known by name, and lets films play in windows. The program calls it once.
void RegisterDisplayTypes();

}  // namespace bridge
