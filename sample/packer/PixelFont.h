#pragma once

#include <string_view>

#include "core/stream/Bytes.h"

namespace sample {

/// Turns drawn characters into a TrueType font; all others come from the fonts of the player's device. A character
/// stands alone on its line, and its seven rows follow with "#" for ink and "." for none. Throws engine::DataError and
/// names the line that it can't read.
core::Bytes MakePixelFont(std::string_view text, std::string_view family);

}  // namespace sample
