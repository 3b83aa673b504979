#include "startup/first/Game.h"

#include "client/config/BuildConfig.h"
#include "client/events/ClickStreamMgr.h"
#include "client/events/Types.h"
#include "client/files/Types.h"
#include "client/global/CPUUseManager.h"
#include "client/global/Types.h"
#include "client/log/CLog.h"
#include "client/log/LocalTime.h"
#include "client/log/LogCatch.h"
#include "client/log/Types.h"
#include "core/util/ProtocolDefinitionCache.h"
#include "core/util/Types.h"
#include "engine/base/Log.h"
#include "engine/scene/Node.h"
#include "net/link/NetSocketManager.h"
#include "platform/phone/PhoneHelper.h"
#include "platform/phone/Types.h"
#include "platform/publisher/Types.h"
#include "resource/base/ResourceHooks.h"
#include "resource/base/Types.h"
#include "resource/components/Types.h"
#include "resource/fetch/Types.h"
#include "resource/kinds/Types.h"
#include "resource/registry/Types.h"
#include "resource/template/Types.h"
#include "resource/update/Types.h"
#include "script/calls/CsCallLuaMgr.h"
#include "script/calls/Types.h"
#include "script/state/LuaCodeUnpacker.h"
#include "script/state/LuaFileUtils.h"
#include "startup/first/FirstAlert.h"
#include "startup/first/GameImpl.h"
#include "startup/first/Types.h"
#include "startup/update/ResJinHuaStep.h"

namespace startup {

using client::CLog;
using client::LocalTime;

ENGINE_DEFINE(Game, engine::Component, "CCore.Main.Game") {}

namespace {

/// What earlier floors want the player to be told or asked.
void ServeAlerts() {
    using script::CsCallLuaMgr;
    client::LogCatch::OpenUpLoadLogView = CsCallLuaMgr::OpenUpLoadLogView;
    resource::ResourceHooks::Alert = &CsCallLuaMgr::LuaGlobalAlertMessage;
    script::LuaCodeUnpacker::ShowAlert = &FirstAlert::Show;
    core::ProtocolDefinitionCache::ShowAlert = [](const std::string& title, const std::string& message,
                                                  const std::string& confirm, const std::string& cancel) {
        const AlertCallback onlyClose = +[] {};
        FirstAlert::Show(message, onlyClose, onlyClose, title, confirm, cancel);
    };
}

}  // namespace

void StartClient() {
    core::RegisterUtilTypes();
    client::RegisterGlobalTypes();
    client::RegisterLogTypes();
    client::RegisterEventTypes();
    client::RegisterFileTypes();
    script::RegisterCallsTypes();
    platform::RegisterPhoneTypes();
    platform::RegisterPublisherTypes();
    resource::RegisterBaseTypes();
    resource::RegisterComponentTypes();
    resource::RegisterFetchTypes();
    resource::RegisterKindTypes();
    resource::RegisterRegistryTypes();
    resource::RegisterTemplateTypes();
    resource::RegisterUpdateTypes();
    RegisterFirstTypes();

    CLog::Serve();
    script::LuaFileUtils::Serve();
    platform::PhoneHelper::Serve();
    net::NetSocketManager::Serve();
    ServeResourceUpdates();
    ServeAlerts();

    engine::Node* root = engine::Create<engine::Node>("Game");
    root->tag = "Game";
    root->AddComponent<Game>();
}

void Game::Awake() {
    engine::Log::Info("Game.Awake " + LocalTime("%H:%M:%S"));
    Instance = this;
    client::BuildConfig::StaticInit();
    client::CLogSettings::RootPath = client::BuildConfig::CachePersistentDataPath;
    startTime_ = LocalTime("%m-%d %H:%M:%S:", 3);
    SdkReadyHandled = EngineStart = false;
}

void Game::Update() {
    if (SdkReadyHandled || !platform::PhoneHelper::GetKQSDKInitStatus()) return;
    SdkReadyHandled = true;
    client::ClickStreamMgr::SendClickStream(200);
    CLog::Info("StartTime:" + startTime_ + " InitedSdkTime:" + LocalTime("%m-%d %H:%M:%S:", 3));
    GetNode().AddComponent<client::CPUUseManager>();
    GetNode().AddComponent<GameImpl>();
    GetNode().AddComponent<client::LogCatch>();
}

}  // namespace startup
