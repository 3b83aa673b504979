#include "client/global/GameGlobal.h"

#include "client/config/BuildConfig.h"
#include "client/events/GlobalEvent.h"
#include "client/events/TimerManager.h"
#include "client/global/ClientHooks.h"
#include "core/service/ServiceHooks.h"
#include "engine/scene/Time.h"

namespace client {

void GameGlobal::Init() {
    SystemTimer = std::make_shared<SystemTimerBridge>();
    ClientHooks::AddSingleton(SystemTimer);
    ClientHooks::AddSingleton(TimerManager::Inst());
    GlobalEventManager::Inst = std::make_shared<GlobalEventManager>();
    if (auto manager = ClientHooks::GetSocketManager()) ClientHooks::AddSingleton(manager);
    core::ServiceHooks::IsQuitting = +[] { return IsQuitting; };
    startTime_ = engine::Time::RealSeconds();
}

void GameGlobal::Exit() {
    startTime_.reset();
}

double GameGlobal::RunTime() {
    return startTime_ ? engine::Time::RealSeconds() - *startTime_ : 0;
}

bool GameGlobal::LowMemMode() {
    return BuildConfig::IsEditor() || BuildConfig::IsInnerNetWindowsUseLocalLua();
}

}  // namespace client
