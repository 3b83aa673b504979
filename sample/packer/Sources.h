#pragma once

#include <string>
#include <vector>

#include "core/stream/Bytes.h"

namespace sample {

/// The plain files that the game is made of.
///
/// An older release is the same folder, with some files as they were then in a folder of its own.
class Sources {
public:
    explicit Sources(std::string folder, std::string olderFolder = {})
        : folder_(std::move(folder)), olderFolder_(std::move(olderFolder)) {}

    /// Names have "/" and begin below the game's folder. Where the older release has the file, it's that one.
    std::string Path(const std::string& name) const;
    /// These throw engine::DataError for an empty file, and for a text that isn't UTF-8 or UTF-16.
    core::Bytes Read(const std::string& name) const;
    /// Its lines end in "\n", whatever has written them, and each tab at their beginning counts as two blanks.
    std::string ReadText(const std::string& name) const;
    std::string ReadScript(const std::string& name) const;
    /// A table without the blank rows at its end, which the client refuses.
    std::string ReadTable(const std::string& name) const;
    /// All files below a folder, sorted.
    std::vector<std::string> List(const std::string& folder) const;
    /// Changes with any name or byte.
    std::string Sum() const;
    /// Of the older files alone. Editors and version control may write the ends of their lines in their own ways.
    std::string OlderSum() const;
    /// What older packers take for it: with each byte, Thumbs.db, and the oldest with what lies in hidden folders.
    std::string OlderByteSum(bool hasHiddenFolders) const;

private:
    std::string folder_, olderFolder_;
};

}  // namespace sample
