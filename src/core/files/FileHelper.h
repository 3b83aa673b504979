#pragma once

#include <map>
#include <optional>
#include <string>

#include "core/stream/Bytes.h"

/// The record of the installed resource versions, the packed archive of script files, and the sweeping of
/// folders.
///
/// The record lies in the persistent folder as "res_version.kq". Failures are logged; only SaveVersion
/// throws.
namespace core::FileHelper {

struct VersionConf {
    int resVersion = -1, extraPackVersion = -1;
    bool extraPackDownloaded = false;

    friend bool operator==(const VersionConf&, const VersionConf&) = default;
};
/// As constructed where there is no good record.
VersionConf ReadVersionConf();
/// Keeps the versions of single resources. 1 when written, 0 without an earlier record, -1 after a failure.
int WriteVersionConf(const VersionConf& versions);

/// Moves a record into GameConfig and gives the resources' version. Without a good one that is 1.
int LoadResVersion(const std::string& path);
/// Writes GameConfig's values. `singleResVersions` are the versions of single resources by id.
void SaveVersion(const std::string& path, const std::optional<std::map<int, int>>& singleResVersions);

/// Unpack the files of an archive into a folder. After a failure the files before it are there.
bool UnpackLuaFile(const std::string& archive, const std::string& folder);
bool UnpackLuaStream(Bytes archive, const std::string& folder);

/// Makes the folders in which a file is to lie. A failure is logged.
void CreateParentDirectories(const std::string& path);
/// Deletes the files, not in subfolders, whose names start and end so. Does nothing where one is empty.
void DeleteFiles(const std::string& folder, const std::string& prefix, const std::string& suffix);
/// Empties a folder.
void ClearDirectory(const std::string& folder);

}  // namespace core::FileHelper
