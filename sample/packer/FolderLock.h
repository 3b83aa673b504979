#pragma once

#include <string>

namespace sample {

/// Keeps other clients and packers out of the folder until the program ends, however it does: they would spoil each
/// other's files. Throws engine::Error where one is there already and doesn't end within some seconds.
void LockFolder(const std::string& folder);

}  // namespace sample
