#pragma once

#include <set>
#include <string>
#include <string_view>

#include "engine/log/Error.h"

namespace engine {
class Type;
}

namespace sample {

/// ", only at, box, size": the end of a message about something that isn't among them. Empty for none.
std::string Only(const std::set<std::string>& names);

/// "; ...": the end of a message about a text with a character that only looks like one of the keyboard's, or like
/// nothing, as web pages and word processors have them. Empty for none. What stands in "" may have any. `onlyHidden`
/// passes over those that one sees, such as “ and –.
std::string Lookalike(std::string_view text, bool onlyHidden = false);

/// Throws engine::DataError for a name that others can't find, since it has more in it than one sees. Files may be
/// called so.
void CheckName(const std::string& name);

/// What a class keeps in files.
std::set<std::string> FieldsOf(const engine::Type& type);

/// `above` are the latest line and those that it belongs to, from the left, each with its indent. Only those stay that
/// the next line belongs to. Throws engine::DataError where it stands a single blank further right, unless all do.
template <class Above>
void StepBack(Above& above, std::size_t indent) {
    while (!above.empty() && above.back().first >= indent) above.pop_back();
    if (above.size() > 1 && indent == above.back().first + 1 && above[1].first > above[0].first + 1)
        throw engine::DataError("this line or the one above begins with a blank too many or too few");
}

/// Names the line in what goes wrong with the thing that stands there, and a lookalike in its text.
template <class Use>
auto InLine(int line, const std::string& text, Use use) {
    try {
        return use();
    } catch (const std::exception& error) {
        throw engine::DataError("line " + std::to_string(line) + ": " + error.what() + Lookalike(text));
    }
}
template <class Use>
auto InLine(int line, Use use) {
    return InLine(line, {}, use);
}

/// Names the source in what goes wrong with it, unless somebody has done so.
template <class Use>
auto InSource(const std::string& source, Use use) {
    try {
        return use();
    } catch (const std::exception& error) {
        const std::string what = error.what();
        throw engine::DataError(what.starts_with(source) ? what : source + ": " + what);
    }
}

/// Behind the name of a picture that can't be used.
constexpr const char* kNoPicture = " can't be read as a picture, only PNG and JPEG of up to 8192 x 4096 pixels in all";

}  // namespace sample
