#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

namespace startup {

/// What the servers tell of one pack.
struct VersionListEntry {
    int target = 0;  ///< the version that it leads to, in lists that the client keeps
    std::int64_t size = 0;
    std::string md5;  ///< small letters
};

/// The packs that lead to one version, by the version that they start from. 0 is the full pack.
///
///     version, target, size, MD5; with blanks between them, and a line for each pack
///
/// Servers may write anything for the target: what a list of theirs leads to stands in its name.
using VersionList = std::map<int, VersionListEntry>;
/// Lines that are broken are logged and left out.
VersionList ParseVersionList(std::string_view text);
std::string WriteVersionList(const VersionList& list);

/// One version of the scripts, or of the device's native code, as it lies on the content servers: a full pack,
/// difference packs for who has a version before, and lists that tell of them.
class PackRelease {
public:
    static PackRelease Scripts(int version, bool is64);
    static PackRelease NativeCode(int version, const std::string& abi);

    int Version() const { return version_; }
    const std::string& VersionListName() const { return versionListName_; }
    std::string PackName(int fromVersion) const;
    /// Of the list of the version's files, see PackDiff.
    std::string FileListName() const;

    /// Writes all of them into the server's folder. `olderPacks` are full packs by their versions.
    void Publish(const std::string& folder, const std::string& pack,
                 const std::map<int, std::string>& olderPacks) const;

private:
    PackRelease(int version, std::string versionListName, std::string start, std::string end)
        : version_(version),
          versionListName_(std::move(versionListName)),
          start_(std::move(start)),
          end_(std::move(end)) {}

    int version_;
    std::string versionListName_, start_, end_;  ///< of the packs' names, around the version that they start from
};

}  // namespace startup
