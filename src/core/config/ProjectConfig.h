#pragma once

#include <string>
#include <string_view>

namespace core {

/// The folder of a project beside the main one, which tables and editor files may lie in.
class ProjectConfig {
public:
    /// "/project/" and the name; empty for the main project.
    static std::string Project() { return name_.empty() ? "" : "/project/" + name_; }
    static void SetProject(std::string_view name);
    static bool IsTrunk() { return name_.empty(); }

private:
    static inline std::string name_;
};

}  // namespace core
