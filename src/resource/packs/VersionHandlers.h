#pragma once

#include <string>
#include <string_view>

#include "engine/objects/Delegate.h"

namespace resource {

// What checks, updates and repairs of the resources tell their callers. Main thread; any of them may be none.

/// Sizes are in KB. The version is the one that the update leads to.
using CheckResUpdateHandler = engine::Delegate<void(bool needUpdate, int version, int sizeKB)>;
/// `downloadedKB` of it are on the device already.
using CheckExtraUpdateHandler = engine::Delegate<void(bool needUpdate, int version, int sizeKB, int downloadedKB)>;

/// So an error begins where the disk has refused, not the network.
inline constexpr std::string_view kDiskErrorStart = "文件写入失败";

using ResUpdateSuccessHandler = engine::Delegate<void()>;
using ResUpdateErrorHandler = engine::Delegate<void(const std::string& error)>;
/// `kind` is 0 while it downloads, 1 while it unpacks, 2 while it reads the new tables. Speed is in KB a second.
using ResUpdateProgressHandler = engine::Delegate<void(int kind, float progress, int totalKB, float speed)>;

using VersionTaskDoneHandler = engine::Delegate<void()>;
/// `step` is a number of the task's own. `current` and `total` count files, where the step has such.
using VersionTaskProgressHandler = engine::Delegate<void(int step, float progress, int current, int total)>;
using VersionTaskErrorHandler = engine::Delegate<void(const std::string& error)>;

using FeatureCheckHandler = engine::Delegate<void(bool supported, int value)>;

}  // namespace resource
