#pragma once

#include <string>

/// Switches the client to compiled code that was downloaded, through the device's library "bootstrap".
/// Main thread only.
namespace core::CodePatchBootstrap {

/// Where patches are unpacked; ends with "/".
std::string DataDir();

/// The device has the library, so this build can update its code.
bool IsThere();
/// The processor's architecture, as in the names of patches. This and use_data_dir throw
/// engine::PluginAbsentError on a device without the library.
std::string get_arch_abi();
/// Chooses the code of the next start: that of a folder, or the shipped one for an empty path. Gives the
/// text of an error, empty after a success.
std::string use_data_dir(const std::string& folder, const std::string& second);

/// The folder where the library leaves its mark, the file "user.db", while patched code is in use.
std::string GetFilesDir();
bool HasPatchedCode();

void RestartApp();

}  // namespace core::CodePatchBootstrap
