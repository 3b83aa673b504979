#include "render/picking/Physics2DEx.h"

#include <string>

#include "core/log/FrameworkLog.h"

void render::Physics2DEx::LogMissing(std::string_view what, std::string_view name) {
    core::FrameworkLog::Error("Physics2D - " + std::string(what) + std::string(name) + "]");
}
