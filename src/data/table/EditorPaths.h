#pragma once

#include <string>
#include <string_view>

namespace data {

/// Where the files of the editors lie. Unknown names give an empty text.

/// "element", "ElementSceneConfig" and "ElementSceneConfig2D".
namespace ElementEditorPath {
std::string GetFolder(std::string_view name);
/// Within the data folder, or relative to it.
std::string GetFilePath(std::string_view name, bool relative);
}  // namespace ElementEditorPath

/// Binary data by the names of its files, such as "csv" for the pack of tables.
namespace EditorBytesPath {
std::string GetFolder(std::string_view name);
std::string GetFilePath(std::string_view name, bool relative);
}  // namespace EditorBytesPath

}  // namespace data
