#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// Converts a text between encodings, given by their usual names such as "GBK" and "UTF-8".
///
/// `replacement`, in the new encoding, takes the place of each byte that can't be converted; without one
/// such a text gives none. Throws ArgumentError where there is no conversion between the two.
std::optional<std::string> ConvertEncoding(std::string_view text, const std::string& from, const std::string& to,
                                           std::optional<std::string_view> replacement = std::nullopt);

}  // namespace engine
