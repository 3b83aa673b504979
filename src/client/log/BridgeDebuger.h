#pragma once

#include <string>

#include "engine/host/Application.h"
#include "engine/log/Log.h"

namespace client {

/// The scripts' way to the console. Scripts set the switches.
struct BridgeDebuger {
    static inline bool EnableLog = false;
    /// Only scripts read it.
    static inline bool LOG_MESSAGE = false;

    static void Log(const std::string& text, bool show) {
        if (show && EnableLog) engine::Log::Info(text);
    }
    static void LogWarning(const std::string& text) { Log("<color=red>WARNING:" + text + "</color>", true); }
    static void LogEditWarning(const std::string& text) {
        if (engine::Application::IsEditor()) engine::Log::Warning(text);
    }
    static void LogError(const std::string& text) { engine::Log::Error(text); }
    /// Of the whole console.
    static void SetEngineLoggerEnable(bool on) { engine::Log::SetEnabled(on); }
};

}  // namespace client
