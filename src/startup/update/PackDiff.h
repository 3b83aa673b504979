#pragma once

#include <set>
#include <string>
#include <string_view>

/// Difference packs: script packs with only the files that an older pack hasn't, or has otherwise.
///
/// A list of all files says which of the older ones are still wanted. Packs that are missing or broken throw
/// FileError or DataError.
namespace startup::PackDiff {

/// As in script::PackEntry::Key.
using FileKeys = std::set<std::string>;
/// A line for each file, without the first "/".
std::string WriteFileList(const std::string& pack);
FileKeys ParseFileList(std::string_view text);

void Make(const std::string& oldPack, const std::string& newPack, const std::string& difference);
/// Gives the new pack again, byte for byte.
void Apply(const std::string& oldPack, const std::string& difference, const FileKeys& files,
           const std::string& newPack);

}  // namespace startup::PackDiff
