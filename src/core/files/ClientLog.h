#pragma once

#include <string>

#include "engine/log/Log.h"
#include "engine/objects/Delegate.h"

namespace core {

/// The client's log file, for the floors before the one that writes it. Any thread.
///
/// Whoever writes the file takes the lines over when it starts; before that they go to the console.
struct ClientLog {
    static inline engine::Delegate<void(const std::string&)> OnInfo =
        +[](const std::string& text) { engine::Log::Info(text); };
    static inline engine::Delegate<void(const std::string&)> OnWarning =
        +[](const std::string& text) { engine::Log::Warning(text); };

    static void Info(const std::string& text) { OnInfo(text); }
    static void Warn(const std::string& text) { OnWarning(text); }
};

}  // namespace core
