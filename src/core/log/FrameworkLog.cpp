/*
 * Filters logs and warnings by level on their way to engine::Log.
 */
#include "core/log/FrameworkLog.h"

#include <algorithm>

#include "engine/log/Log.h"

namespace core {
namespace {
bool Passes(int level) {
    // Warning's default level 2 is cut to 1, so a LogPassLevel of 1 drops warnings too.
    return FrameworkLog::LogPassLevel < std::clamp(level, 0, 1);
}
}  // namespace

void FrameworkLog::Log(std::string_view text, int level) {
    if (Passes(level)) engine::Log::Info(text);
}

void FrameworkLog::Warning(std::string_view text, int level) {
    if (Passes(level)) engine::Log::Warning(text);
}

}  // namespace core
