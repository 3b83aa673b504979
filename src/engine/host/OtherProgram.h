#pragma once

#include <optional>
#include <string>
#include <vector>

namespace engine {

/// Another program that runs beside this one. It goes on when this object ends. For tools on a developer's machine.
class OtherProgram {
public:
    /// No shell reads the arguments. Throws engine::Error where it can't be started.
    OtherProgram(const std::string& file, const std::vector<std::string>& arguments);
    OtherProgram(const OtherProgram&) = delete;

    /// Waits for its end, but no longer than that. What it ended with, and none while it runs.
    std::optional<int> Wait(double seconds);

private:
    int id_ = 0;
    std::optional<int> result_;
};

}  // namespace engine
