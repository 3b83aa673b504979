#pragma once

#include <map>
#include <set>
#include <span>
#include <string>
#include <string_view>

#include "core/stream/Bytes.h"
#include "engine/objects/Delegate.h"

/// ZIP archives.
///
/// Names in archives are UTF-8. All failures are thrown: engine::FileError where a file can't be read or
/// written, engine::DataError where an archive is broken. Any thread.
namespace core::ZipUtil {

/// Between folders in the names of entries.
inline constexpr std::string_view DirectorySeparatorChar = "/";
/// From 0, which only stores, to 9.
inline constexpr int kLevel = 5;

/// An archive of one file, without its folders.
void ZipFile(const std::string& file, const std::string& archive, int level = kLevel);
/// All that the folder holds, except files with these extensions, such as ".meta".
void ZipDirectory(const std::string& folder, const std::string& archive,
                  const engine::Delegate<void(const std::string& entry)>& onEntry = {},
                  const std::set<std::string>& excluded = {});
/// Contents by entry name.
void ZipEntries(const std::string& archive, const std::map<std::string, Bytes>& entries, int level = kLevel);

/// Writes the entries below the folder; an empty one means the working folder. Without `overwrite`, files
/// that exist stay as they are. Entries that would leave the folder are skipped. `onProgress` gets a part
/// of 1 after each entry, and 1 at the end.
void UnzipFile(const std::string& archive, const std::string& folder, bool overwrite,
               const engine::Delegate<void(float)>& onProgress = {});
void UnzipStream(std::span<const std::uint8_t> archive, const std::string& folder, bool overwrite,
                 const engine::Delegate<void(float)>& onProgress = {});

}  // namespace core::ZipUtil
