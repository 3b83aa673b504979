/*
 * Stores the project's name; an empty one selects the main project.
 */
#include "core/config/ProjectConfig.h"

#include "engine/log/Log.h"

namespace core {

void ProjectConfig::SetProject(std::string_view name) {
    name_ = name;
    engine::Log::Info("project--" + name_);
}

}  // namespace core
