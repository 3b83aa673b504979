#pragma once

#include <string>
#include <string_view>

#include "core/stream/Bytes.h"

namespace net {

/// "0A ff" and the like.
inline core::Bytes Hex(std::string_view text) {
    core::Bytes bytes;
    std::string digits;
    for (char c : text)
        if (c != ' ') digits += c;
    for (std::size_t i = 0; i < digits.size(); i += 2)
        bytes.push_back(static_cast<std::uint8_t>(std::stoi(digits.substr(i, 2), nullptr, 16)));
    return bytes;
}

}  // namespace net
