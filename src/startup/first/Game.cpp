/*
 * Sets up paths and logging, then asks in each frame whether the publisher's SDK is ready, and
 * once it is, adds GameImpl and two helpers to the same node. A failed try reported by the phone
 * starts a routine that tries again after a pause. All of them go by sdkReadyHandled_, so the
 * components are added once and a late retry does nothing.
 */
#include "startup/first/Game.h"

#include "client/config/BuildConfig.h"
#include "client/events/ClickStreamMgr.h"
#include "client/events/LogCatch.h"
#include "client/global/CPUUseManager.h"
#include "client/log/CLog.h"
#include "client/log/LocalTime.h"
#include "engine/files/Leftovers.h"
#include "engine/log/Log.h"
#include "engine/scene/Node.h"
#include "platform/phone/PhoneHelper.h"
#include "startup/first/GameImpl.h"

namespace startup {

using client::CLog;
using client::LocalTime;

ENGINE_DEFINE(Game, engine::Component, "CCore.Main.Game") {
    type.Stored("UseLuaScript", &Game::UseLuaScript)
        .Stored("DevelopModel", &Game::DevelopModel)
        .Stored("CsvDataLoadByMainThread", &Game::CsvDataLoadByMainThread)
        .Stored("UseCenterData", &Game::UseCenterData)
        .Stored("CenterDataUrl", &Game::CenterDataUrl)
        .Method("OnReceiveSdkInitStatus", &Game::OnReceiveSdkInitStatus);
}

void Game::Awake() {
    engine::Log::Info("Game.Awake " + LocalTime("%H:%M:%S"));
    Instance = this;
    UseLuaScript = true;
    client::BuildConfig::StaticInit();
    engine::File::SweepLeftovers(client::BuildConfig::CachePersistentDataPath);
    client::CLogSettings::RootPath = client::BuildConfig::CachePersistentDataPath;
    startTime_ = LocalTime("%m-%d %H:%M:%S:", 3);
    // Both are static and outlive the component, so a new Game in the same process has to reset
    // them.
    sdkReadyHandled_ = EngineStart = false;
}

void Game::Update() {
    if (sdkReadyHandled_ || !platform::PhoneHelper::GetKQSDKInitStatus()) return;
    sdkReadyHandled_ = true;
    client::ClickStreamMgr::SendClickStream(200);
    CLog::Info("StartTime:" + startTime_ + " InitedSdkTime:" + LocalTime("%m-%d %H:%M:%S:", 3));
    GetNode().AddComponent<client::CPUUseManager>();
    GetNode().AddComponent<GameImpl>();
    GetNode().AddComponent<client::LogCatch>();
}

void Game::OnReceiveSdkInitStatus(const std::string& result) {
    // Any result but "1" counts as a failure. Builds for the inner net do not retry.
    if (!sdkReadyHandled_ && result != "1" && !client::BuildConfig::isInnerNet) StartRoutine(InitSdkSoon());
}

engine::Routine Game::InitSdkSoon() {
    engine::Seconds pause(1.5);
    co_await pause;
    // Asked again, because the SDK may have become ready during the 1.5 seconds.
    if (!sdkReadyHandled_) platform::PhoneHelper::InitSdk();
}

}  // namespace startup
