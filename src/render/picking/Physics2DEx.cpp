/*
 * Builds the error text; `what` brings the opening bracket that this closes.
 */
#include "render/picking/Physics2DEx.h"

#include <string>

#include "engine/log/Log.h"

void render::Physics2DEx::LogMissing(std::string_view what, std::string_view name) {
    engine::Log::Error("Physics2D - " + std::string(what) + std::string(name) + "]");
}
