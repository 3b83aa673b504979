#pragma once

#include <cstddef>
#include <string_view>

/// What the reader and the writer of bundles agree on; BundleWriter describes the whole.
namespace engine::bundle_format {

/// No byte of it is 0xFF, which would mark a scrambled file.
inline constexpr std::string_view kMark = "ASSETS1\n";
inline constexpr std::size_t kHeadSize = 16;
inline constexpr std::size_t kSmallestEntry = 12;

}  // namespace engine::bundle_format
