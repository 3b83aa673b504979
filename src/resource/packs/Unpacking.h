#pragma once

#include <optional>
#include <string>

#include "resource/packs/PackFile.h"

namespace resource {

struct UnpackRules {
    bool isPlain = false;  ///< names without versions
    bool checkSums = true;
    /// Where there is no sum, a file of the same length counts as the same one, and stays.
    bool trustLength = false;
    int restAfter = 0;  ///< so many files; 0 for never
};

/// A file whose bytes don't have the sum that the pack names.
struct WrongSum {
    std::string path, actual, expected;
};

/// Puts the files of a pack into a folder: all of them, or none after a failure. Throws where the disk refuses.
///
/// Files that are there already are not written again, so an unpacking that was cut off goes on where it was.
/// For workers.
std::optional<WrongSum> Unpack(core::QelmarStream& pack, const PackContent& content, const std::string& folder,
                               const UnpackRules& rules = {});
std::optional<WrongSum> Unpack(FileByteStream& pack, const PackContent& content, const std::string& folder,
                               const UnpackRules& rules = {});

}  // namespace resource
