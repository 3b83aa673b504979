#pragma once

#include <atomic>
#include <string>
#include <string_view>

namespace core {

/// The framework's one logging entry. Any thread may log.
///
/// Logs and warnings pass only while their level, cut to 0 or 1, is above LogPassLevel: by default
/// level 0 is dropped. Errors always pass: they go to engine::Log::Error.
class FrameworkLog {
public:
    static void Log(std::string_view text, int level = 0);
    static void Warning(std::string_view text, int level = 2);

    /// For what nobody wants to read any more.
    static void Trace(std::string_view) {}

    static inline std::atomic<int> LogPassLevel = 0;
};

}  // namespace core
