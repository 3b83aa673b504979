/*
 * Makes the objects that the whole client shares and keeps the start time from which RunTime
 * counts; Exit empties it.
 */
#include "client/global/GameGlobal.h"

#include "client/global/GlobalEvent.h"
#include "core/service/SingletonManager.h"
#include "engine/scene/Time.h"

namespace client {

void GameGlobal::Init() {
    SystemTimer = std::make_shared<SystemTimerBridge>();
    GlobalEventManager::Instance = std::make_shared<GlobalEventManager>();
    // Read at each call, so a later change of the flag counts.
    core::SingletonManager::IsQuitting = [] { return IsQuitting; };
    startTime_ = engine::Time::RealSeconds();
}

void GameGlobal::Exit() {
    startTime_.reset();
}

double GameGlobal::RunTime() {
    return startTime_ ? engine::Time::RealSeconds() - *startTime_ : 0;
}

}  // namespace client
