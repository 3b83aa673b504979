#pragma once

#include <string>
#include <utility>
#include <vector>

/// The client's and the scripts' own settings: texts by key, in one small file that survives a kill at any
/// moment.
///
/// Read at the first use. A change adds a line to the file, which is written anew after many of them. Keys
/// and values hold neither tabs nor line feeds; such ones are logged and not stored. Where the file can't be
/// written, engine::FileError reaches the caller and the value holds for this run. Main thread only.
namespace client::SettingBridge {

/// Empty where there is no such key.
std::string ReadValue(const std::string& key);
void SetValue(const std::string& key, const std::string& value);

/// All of them, in the order in which they first came.
const std::vector<std::pair<std::string, std::string>>& keyvalue();

/// Has the file read anew, as in the next run.
void Forget();

}  // namespace client::SettingBridge
