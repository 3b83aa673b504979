#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/files/FileUtils.h"
#include "core/files/Md5Util.h"

/// Files and folders for the scripts, under paths that are taken as they are.
///
/// Failures reach the caller, which makes them script errors. Only GetFileMd5, CreateFile and AppendFile log
/// them. Main thread only.
namespace client::FileUtilBridge {

using core::FileUtils::AppendFile;
using core::FileUtils::CombinePath;
using core::FileUtils::CopyFileOrDirectory;
using core::FileUtils::DeleteFile;
using core::FileUtils::FindFile;
using core::FileUtils::GetTimeUrl;
using core::FileUtils::ReadFile;
using core::Md5Util::GetFileMd5;
/// Makes the folders that are missing, also those in `name`.
bool CreateFile(const std::string& folder, const std::string& name, std::span<const std::uint8_t> bytes);
std::string CommonPathSpliter(std::string_view path);

std::string ReadAllText(const std::string& path);
void WriteAllText(const std::string& path, const std::string& text);

/// 1 looks into subfolders too, 0 does not.
std::vector<std::string> FindFileLua(const std::string& folder, const std::string& pattern, int searchOption);

/// Makes the folder, or that of a file: a last name with a "." is one. Gives the folder.
std::string EnsureDir(const std::string& path);
/// Empties the folder.
void DeletePath(const std::string& folder);
void DeletePathAndCurr(const std::string& folder);
/// Empties the folder or makes it.
void CreateEmptyPath(const std::string& folder);

// ---- Scripts that are changed while the client runs, for developers ----

/// Where they lie; ends with "/". Empty means "/Scripts/sourcelua/" below the data folder.
inline std::string sourceFolder;
/// The name of each module, followed by its MD5 sum.
std::vector<std::string> GetAllLuaMD5();
/// The modules that were written since the last call, or since InitAllLuaMD5. Without either, all of them.
std::vector<std::string> GetChangedLuaFile();
void InitAllLuaMD5();

}  // namespace client::FileUtilBridge
