#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

/// Keeps texts and files of a package from being read at a glance. Main thread only.
namespace client::TextScrambler {

/// With SplitPackageConst::STRKEY, as Base64. Throws engine::DataError for what isn't.
std::string Decode(const std::string& text);
std::string Encode(const std::string& text);

/// The scrambled texts of a deployment, decoded when they are first asked for. None outside the list.
inline std::vector<std::string> texts;
std::optional<std::string> DecodeAt(int index);

/// What files are scrambled with. Without it they are left as they are.
inline std::string fileKey;
/// The same call scrambles and restores.
void ScrambleBytes(std::span<std::uint8_t> bytes);
void ScrambleFile(const std::string& path);

}  // namespace client::TextScrambler
