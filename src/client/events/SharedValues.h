#pragma once

#include <string_view>

namespace client {

struct SharedValues {
    /// A line break as the scripts' texts carry it. Labels turn it into a real one.
    static constexpr std::string_view EscapedNewLine = "\\n";
};

}  // namespace client
