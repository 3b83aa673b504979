#pragma once

#include <filesystem>
#include <string>

namespace engine::File {

/// By its name: what another program has left of a file that it was writing when it was killed.
bool IsLeftover(const std::string& name);
/// Deletes those in that folder, but not below it.
void SweepLeftovers(const std::filesystem::path& folder);

}  // namespace engine::File
