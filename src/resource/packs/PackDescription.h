#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/stream/Bytes.h"

namespace core {
class QelmarStream;
}

namespace resource {

/// Which resources the package brings in packs, and which it doesn't bring at all.
struct PackDescription {
    struct Pack {
        std::string name;  ///< of its file, without ".zip"
        std::vector<int> resources;
    };
    std::vector<Pack> packs;
    // None where it doesn't say, as in the earlier form, which knows packs only.
    std::optional<std::vector<int>> missing;  ///< come with the extension pack
    std::optional<bool> hasExtensionPack;
    int extensionSize = 0;

    /// None for another kind of file, which is logged. Throws where it is cut off.
    static std::optional<PackDescription> Read(core::QelmarStream& stream);
    /// In the form of today.
    core::Bytes Write() const;

    /// Of the package's own one. Its file has the encoded name.
    static constexpr const char* PACK_DESC_NAME = "pack_desc.kq";
};

}  // namespace resource
