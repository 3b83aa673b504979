#pragma once

#include <initializer_list>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/stream/Bytes.h"

/// Files and folders for the client and its scripts.
///
/// Paths are UTF-8 with "/" between folders. A folder and a file name are put together as they are, so
/// the folder ends with "/". Operations with a bool result log a failure; all others pass it on, except
/// DeletePath. What replaces a file does so whole. Any thread.
namespace core::FileUtils {

/// Both give none where there is no such file.
std::optional<Bytes> ReadFile(const std::string& path);
std::optional<std::string> ReadFileToBase64(const std::string& path);
/// Makes missing folders as EnsureDirectory does.
bool CreateFile(const std::string& folder, const std::string& name, std::span<const std::uint8_t> bytes);
/// Makes the file and its folders where they are missing.
bool AppendFile(const std::string& folder, const std::string& name, std::span<const std::uint8_t> bytes);

/// Full paths of the files whose names match; "*" and "?" stand for any characters and for any one.
/// What lies in subfolders comes first.
std::vector<std::string> FindFile(const std::string& folder, std::string_view pattern, bool inSubfolders = true);

/// Makes the folders that the path names up to its last "/", but never the outermost one.
bool EnsureDirectory(const std::string& path);
bool CopyFile(const std::string& source, const std::string& destination, bool overwrite);
/// Copies a file, or all that a folder holds, into a folder, and replaces what has the same name there.
void CopyFileOrDirectory(const std::string& source, const std::string& folder);
/// Moves a file and replaces the one at the destination. Does nothing without a source.
void ReName(const std::string& source, const std::string& destination);

void DeleteFile(const std::string& path);
/// Empties the folder. What can't be deleted is logged and stays.
void DeletePath(const std::string& folder);
void DeletePathAndCurr(const std::string& folder);
/// Leaves the subfolders.
void DeletePathFiles(const std::string& folder);
/// Empties the folder or makes it.
void CreateEmptyPath(const std::string& folder);

/// Joins the pieces with one "/" at each seam. Backslashes count as "/".
std::string CombinePath(std::initializer_list<std::string_view> pieces);
inline std::string CombinePath(std::string_view first, std::string_view second) {
    return CombinePath({first, second});
}
std::string NormalizeSlashes(std::string_view path);

std::string BytesToBase64String(std::span<const std::uint8_t> bytes);
/// Throws engine::DataError where the text is something else.
Bytes Base64StringToBytes(std::string_view text);

/// The address with the time in milliseconds, so that no cache answers for the server.
std::string GetTimeUrl(std::string_view url);

/// Writes the client's folders to its log file.
void LogUnitPath();

}  // namespace core::FileUtils
