#pragma once

#include <set>
#include <string>
#include <string_view>

namespace sample {

/// ", only at, box, size": the end of a message about something that isn't among them. Empty for none.
std::string Only(const std::set<std::string>& names);

/// Those of all lines that begin with this word, as "element 3 flare" does.
std::set<int> ListNumbers(std::string_view text, std::string_view word);

/// Behind the name of a picture that can't be used.
constexpr const char* kNoPicture = " can't be read as a picture, only PNG and JPEG of up to 8192 x 4096 pixels in all";

}  // namespace sample
