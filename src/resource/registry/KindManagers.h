#pragma once

#include <vector>

#include "resource/items/ResMgr.h"

namespace resource {

/// The managers of the kinds that the resources themselves know. Other floors register theirs.
std::vector<std::unique_ptr<ResMgr>> MakeKindManagers();

/// The resources with fixed ids. None outside development runs, unless `force` is set.
std::vector<ResInfoPtr> GetBuiltinResInfos(bool force);

}  // namespace resource
