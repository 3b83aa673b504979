#pragma once

#include <algorithm>
#include <set>
#include <string>
#include <string_view>

#include "engine/log/Error.h"

namespace sample {

/// ", only at, box, size": the end of a message about something that isn't among them. Empty for none.
std::string Only(const std::set<std::string>& names);

/// Those of all lines that begin with this word, as "element 3 flare" does.
std::set<int> ListNumbers(std::string_view text, std::string_view word);

/// `above` are those that a line would belong to, from the left, each with its indent. Throws engine::DataError where
/// the line stands a single blank further right, unless all do.
template <class Above>
void CheckIndent(const Above& above, std::size_t indent) {
    if (above.size() > 1 && indent == above.back().first + 1 && above[1].first > above[0].first + 1)
        throw engine::DataError("this line or the one above begins with a blank too many or too few");
}

/// Names the first line that has this word in what goes wrong with the thing that it stands for.
template <class Use>
auto InLineOf(const std::string& word, std::string_view text, Use use) {
    try {
        return use();
    } catch (const std::exception& error) {
        const auto line = 1 + std::ranges::count(text.substr(0, text.find(word)), '\n');
        throw engine::DataError("line " + std::to_string(line) + ": " + error.what());
    }
}

/// Behind the name of a picture that can't be used.
constexpr const char* kNoPicture = " can't be read as a picture, only PNG and JPEG of up to 8192 x 4096 pixels in all";

}  // namespace sample
