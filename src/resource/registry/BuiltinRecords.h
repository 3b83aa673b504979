#pragma once

#include <vector>

#include "resource/items/ResInfo.h"

namespace resource {

/// The resources with fixed ids. None outside development runs, unless `force` is set.
std::vector<ResInfoPtr> GetBuiltinResInfos(bool force);

}  // namespace resource
