#pragma once

#include <set>
#include <string>

namespace sample {

/// ", only at, box, size": the end of a message about something that isn't among them. Empty for none.
std::string Only(const std::set<std::string>& names);

}  // namespace sample
