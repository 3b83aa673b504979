#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace client {

/// A line "key=value" of a configuration. What follows a second "=" is lost.
struct ConfigLine {
    int index;  ///< among all lines, from 0
    std::string key, value;
    bool isWhole;  ///< it has a "="
};
/// All lines but the empty ones. Both kinds of line ends will do.
std::vector<ConfigLine> SplitConfig(std::string_view text);

/// Whether the file's last line has no end, as after a write that was cut off. The next one then needs it.
bool EndsInsideLine(const std::string& path);

}  // namespace client
