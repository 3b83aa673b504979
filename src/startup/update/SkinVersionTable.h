#pragma once

#include <map>
#include <optional>
#include <string>

#include "core/stream/Bytes.h"

namespace startup {

struct SkinResEntry {
    std::string path;
    int version = 0;
};

/// Which skin belongs to which of the publisher's games, and which version each file of a skin has.
///
///     string, int32: nobody reads these two
///     int32 count of skins; for each: string key, a game's id or a text that ends with it; string folder
///     int32 count of files; for each: string key, "folder/relative path"; string path; int32 version
class SkinVersionTable {
public:
    /// Takes only what the key needs, or all for an empty one. Nothing where there is no such file; of a broken
    /// one, which is logged, what comes before the fault.
    void Parse(const std::string& path, const std::string& filterKey);
    /// The same, but throws.
    void Read(core::Bytes bytes, const std::string& filterKey);
    void clear() { *this = {}; }
    /// Such a file: folders by their keys, and files by theirs.
    static core::Bytes Write(const std::map<std::string, std::string>& folders,
                             const std::map<std::string, SkinResEntry>& files);

    const std::map<std::string, SkinResEntry>& Entries() const { return entries_; }
    /// What isn't in the table is logged.
    std::optional<std::string> GetSkinFolder(const std::optional<std::string>& key) const;
    /// The name under which that version of the file is stored.
    std::optional<std::string> GetVersionedPath(const std::optional<std::string>& key,
                                                const std::string& relativePath) const;
    /// 0 where there is no such file.
    int GetVersion(const std::optional<std::string>& key, const std::string& relativePath) const;

    /// "a/b.png" of version 7 is "a/b_7.png".
    static std::string VersionedPath(const std::string& resourceKey, int version);

private:
    std::map<std::string, std::string> folders_;
    std::map<std::string, SkinResEntry> entries_;
};

}  // namespace startup
