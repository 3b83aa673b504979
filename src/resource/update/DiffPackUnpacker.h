#pragma once

#include <string>
#include <vector>

#include "resource/packs/Unpacking.h"

/// Unpacks what updates bring, one pack after the other. For workers.
namespace resource::DiffPackUnpacker {

enum class PackKind { Difference, Extension };

/// False for a pack that is no good, which is logged. Then none of its files is left. `files` gets what it held.
bool UnZipFromStream(FileByteStream& pack, const std::string& folder, PackKind kind, const UnpackRules& rules,
                     std::vector<PackedFile>& files);

}  // namespace resource::DiffPackUnpacker
