#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

/// Files that decide which scripts, code, resources and skins are installed.
///
/// A package whose buildconfig.txt has an "updateKey", the publisher's public key, takes them only with a signature:
/// a file beside each on the content servers. Without a key they count as they are. Main thread only.
namespace client::SignedFiles {

inline constexpr const char* kEnding = ".sig";

bool NeedSignatures();
/// A wrong signature is logged. The name is the one under which servers have the file.
bool IsGood(const std::string& name, std::span<const std::uint8_t> bytes, std::string_view signature);

}  // namespace client::SignedFiles
