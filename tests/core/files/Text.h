/*
 * Turns text into Bytes, one byte for each char.
 */
#pragma once

#include <string_view>

#include "core/files/FileUtils.h"

namespace core {

inline Bytes ToBytes(std::string_view text) {
    return {text.begin(), text.end()};
}

}  // namespace core
