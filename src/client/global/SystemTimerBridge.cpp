/*
 * Turns the engine's real time into whole milliseconds since construction and has the scripts'
 * timers run once per update.
 */
#include "client/global/SystemTimerBridge.h"

#include "client/global/ScriptProxy.h"
#include "engine/scene/Time.h"

namespace client {

ENGINE_DEFINE(SystemTimerBridge, core::Singleton, "luaBridge.EngineBridge.SystemTimerBridge") {}

SystemTimerBridge::SystemTimerBridge() : Singleton(true, 63, 63), start_(engine::Time::RealSeconds()) {}

std::int64_t SystemTimerBridge::Now() const {
    // The cast cuts off: 1.2345 s gives 1234 ms.
    return static_cast<std::int64_t>((engine::Time::RealSeconds() - start_) * 1000);
}

void SystemTimerBridge::SingletonUpdate(float time, float deltaTime) {
    const std::int64_t now = Now();
    distance_ = now - total_;
    total_ = now;
    // Comes last, so timers already read this update's total and distance.
    core::Ask<ScriptProxy>().CallTimers(time, deltaTime);
}

}  // namespace client
