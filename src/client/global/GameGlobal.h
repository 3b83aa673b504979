#pragma once

#include <atomic>
#include <memory>
#include <optional>
#include <string>

#include "client/global/SystemTimerBridge.h"
#include "engine/maths/Vector.h"

namespace bridge {
class EngineBridge;
}

namespace client {

/// What the whole client knows of its own run. Main thread only, unless said otherwise.
class GameGlobal {
public:
    /// None until the start has made it.
    static inline std::shared_ptr<bridge::EngineBridge> Engine;
    /// None before Init.
    static inline std::shared_ptr<SystemTimerBridge> SystemTimer;

    /// Makes the clock and the global events, once and before the first script. The start has the engine bridge run
    /// the clock, with the other services that live beside the scripts.
    static void Init();
    static void Exit();
    /// Seconds since Init; 0 before it and after Exit.
    static double RunTime();

    /// The package is being reviewed: what the client does stays out of the console.
    static inline std::atomic<bool> InKaoShiTime = false;

    /// The player has come as far as choosing a server. Any thread.
    static bool HasEnterSelectServer() { return hasEnterSelectServer_; }
    static void SetHasEnterSelectServer(bool on) { hasEnterSelectServer_ = on; }
    /// All that was logged until then. CLog writes it under its lock, and gives it out.
    static inline std::string EarlyLogText;

    static inline bool IsQuitting = false;
    static inline bool HasEnterMap = false;
    static inline bool LowBrightnessWhenSaveEnergy = false;
    /// The device's long and short side in pixels, as they were at the start.
    static inline engine::Vector2 ScreenSize;

private:
    static inline std::atomic<bool> hasEnterSelectServer_ = false;
    static inline std::optional<double> startTime_;
};

}  // namespace client
