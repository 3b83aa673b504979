#pragma once

#include <span>

#include "core/stream/Bytes.h"
#include "resource/items/ResourceItem.h"

/// What packages with a key of their own do to their packed files. Bundles are scrambled otherwise: see
/// ABFileStream.
namespace resource::Scrambling {

/// The current package's key, empty where it has none. Main thread only.
core::Bytes PackKey();
/// The key for the bytes of this resource, empty where they are never scrambled. Main thread only.
core::Bytes KeyOf(ResourceItem& resource);

/// Undoes it in place. Bytes without the mark stay as they are. Two zeros follow in the mark's place.
void DescrambleStream(std::span<std::uint8_t> bytes, std::span<const std::uint8_t> key);

}  // namespace resource::Scrambling
