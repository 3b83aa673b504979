#pragma once

#include <span>
#include <string>

#include "core/stream/Bytes.h"

/// Gzip data. ZIP archives are in core/archives/ZipUtil.h, and the client starts without their library.
namespace core::ZipUtil {

/// Throws engine::DataError where it is broken or endless. Any thread.
Bytes Gunzip(std::span<const std::uint8_t> bytes);
/// Empty for no bytes.
std::string GunzipToString(std::span<const std::uint8_t> bytes);

}  // namespace core::ZipUtil
