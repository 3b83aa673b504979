#pragma once

#include <cstdint>

#include "core/objects/Singleton.h"

namespace client {

/// Measures real time in whole milliseconds, once in each of its updates, and has the scripts run their timers with
/// the update's own numbers. Scripts may make further clocks, which do the same when they update them.
///
/// A low-rate service, so it skips frames. The services after it count with its getDistanceTime.
class SystemTimerBridge : public core::Singleton {
    ENGINE_TYPE(SystemTimerBridge);

public:
    /// The clock starts at once.
    SystemTimerBridge();

    /// As of the last update, and between the last two; 0 before the first one.
    double getTotalTime() const { return static_cast<double>(total_); }
    double getDistanceTime() const { return static_cast<double>(distance_); }
    /// Now.
    double getRunTime() const { return static_cast<double>(Now()); }

    void InitSingleton() override {}
    void UnInitSingleton() override {}
    void SingletonUpdate(float time, float deltaTime) override;

private:
    std::int64_t Now() const;

    double start_;  ///< seconds
    std::int64_t total_ = 0, distance_ = 0;
};

}  // namespace client
