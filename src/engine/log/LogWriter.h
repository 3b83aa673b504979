#pragma once

#include <functional>
#include <string_view>

#include "engine/log/Log.h"

namespace engine::Log {

/// Takes the console's lines in place of the terminal, each on the thread that logs it, and one at a time. None
/// gives them back.
void SetWriter(std::function<void(LogType type, std::string_view line)> writer);

}  // namespace engine::Log
