/*
 * Takes the engine from construction to shutdown. The constructor fills the service container,
 * EndAddSingleton initialises it and sets the state to eListenAdded, and UpdateFrame then drives
 * UpdateInit, which loads the resource info and the start resources step by step until
 * OnEngineInited runs. The calls that reach the services first copy `services_` to a local
 * pointer: the copy keeps the container alive if the call itself ends the engine, and a null one
 * means that there is nothing to do. Shutdown empties `services_`, which turns later calls into
 * no-ops.
 */
#include "bridge/engine/EngineBridge.h"

#include <algorithm>
#include <utility>

#include "bridge/engine/EngineServices.h"
#include "bridge/engine/StartLoads.h"
#include "client/events/ClickStreamMgr.h"
#include "core/config/GameConfig.h"
#include "core/config/PlatformHolder.h"
#include "core/config/ScreenConfig.h"
#include "core/config/ServerConfig.h"
#include "core/log/FrameworkLog.h"
#include "core/service/QualityLevel.h"
#include "core/service/SingletonManager.h"
#include "core/text/RuntimeUtil.h"
#include "data/table/CsvTableRegistry.h"
#include "data/table/ShaderIndexTable.h"
#include "engine/host/Application.h"
#include "engine/host/Screen.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "engine/physics/Physics.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Frame.h"
#include "engine/strings/Convert.h"
#include "object/info/ObjectConfig.h"
#include "resource/items/ResourceItem.h"
#include "script/state/LuaEngineBridge.h"
#include "ui/templates/ReleasedPictures.h"

namespace bridge {

using client::ClickStreamMgr;
using core::FrameworkLog;
using core::GameConfig;
using core::ServerConfig;

namespace {

// UpdateInit uses the number of the state as the index, so the names must stand in the order of
// EngineState, and a new state needs its name at the same place.
constexpr const char* kStateNames[] = {"eUnInit",
                                       "eInitEngine",
                                       "eInitLogic",
                                       "eNetConnected",
                                       "eListenAdded",
                                       "eQuestDownLoadResinfo",
                                       "eQuestUpdateResVersion",
                                       "eQuestProLoadResource",
                                       "eInited"};

// Adds the real time to the text, so the length of a start step is the difference between two of
// these lines.
void LogTime(const std::string& text, int level = 1) {
    FrameworkLog::Log(text + " " + engine::ToText(core::RuntimeUtil::RealTimer()), level);
}

// EndAddSingleton hands this over as a plain function pointer, so it can't rely on a bridge and
// looks up the registry itself.
void RegisterTables() {
    if (auto* tables = data::CsvTableRegistry::Instance)
        tables->RegisterKind(static_cast<int>(core::CsvKind::eShaderIndex), "shaderindex",
                             &data::ShaderIndexTable::Create);
}

/// The first server of the list, or the current one where there is no list.
void SelectServer() {
    // A list counts as missing when either half of it is empty. Afterwards both halves have at
    // least one entry.
    auto &addresses = ServerConfig::s_cdnAddressList, &ports = ServerConfig::s_cdnPortList;
    if (addresses.empty() || ports.empty()) {
        addresses.push_back(ServerConfig::s_currentAddress);
        ports.push_back(ServerConfig::s_currentPort);
    } else {
        ServerConfig::s_currentAddress = addresses.front();
        ServerConfig::s_currentPort = ports.front();
    }
}

// Joins scheme, address, port and, where there is one, the catalog. A bare IP address gets plain
// http whatever `s_scheme` says, and an empty catalog adds no slash at the end. In the editor with
// development switched on, the local assets folder replaces all of it.
std::string ResourceRoot() {
    if (GameConfig::UseDevelop() && engine::Application::IsEditor()) return "Assets";
    const std::string& address = ServerConfig::s_currentAddress;
    const std::string scheme = ServerConfig::IsIPAddress(address) ? "http" : ServerConfig::s_scheme;
    const std::string& catalog = ServerConfig::s_cdnResCatalog;
    return scheme + "://" + address + ":" + ServerConfig::s_currentPort + (catalog.empty() ? "" : "/" + catalog);
}

}  // namespace

// Platform and folders are set before EngineServices::Make, so the services can read them while
// they are being made.
EngineBridge::EngineBridge(engine::Node& root, EngineInitCallback onInited, bool loadResources)
    : services_(std::make_shared<core::SingletonManager>()),
      loads_(std::make_unique<StartLoads>()),
      onInited_(std::move(onInited)),
      loadResources_(loadResources) {
    core::PlatformHolder::SetEngineRuntimePlatform(
        core::PlatformTypeUtil::FromRuntime(engine::Application::Platform()));
    // Both roots end in a slash, so a relative path can be appended as it is.
    resource::ResInfo::s_writableRoot = engine::Application::PersistentFolder() + "/";
    resource::ResInfo::s_packageRoot = engine::Application::PackageFolder() + "/";
    // Until the client reports another, the whole screen counts as the safe area.
    SetPhoneSafeArea(0, 0, static_cast<float>(engine::Screen::Width()), static_cast<float>(engine::Screen::Height()));
    // A service that is refused is logged and skipped; the others are still added.
    for (const std::shared_ptr<core::Singleton>& service : EngineServices::Make(root))
        if (!AddSingleton(service))
            engine::Log::Error(std::string(service->GetType().name) + " is left out: another service is of its kind");
    engine::Physics::SetGravity2D(Gravity2D);
    // Sharing the ownership keeps the scripts' bridge alive for CallEnd in Shutdown, even if the
    // global pointer changes before that.
    if (GameConfig::s_bUseLuaScript) scripts_ = script::LuaEngineBridge::Instance;
}

// The global pointer is cleared only while it still names the scripts this bridge took. One that
// was set later for another bridge stays.
EngineBridge::~EngineBridge() {
    Shutdown();
    if (script::LuaEngineBridge::Instance == scripts_) script::LuaEngineBridge::Instance.reset();
}

void EngineBridge::BeginAddSingleton() {
    FrameworkLog::Log("Engine AddSingleton...");
}

bool EngineBridge::AddSingleton(std::shared_ptr<core::Singleton> service) {
    return services_ && services_->AddSingleton(std::move(service));
}

void EngineBridge::RemoveSingleton(const core::Singleton* service) {
    if (auto services = services_) services->DestroySingleton(service);
}

void EngineBridge::EndAddSingleton() {
    const auto services = services_;
    if (!services) return;
    // Must come before ResourceRoot() below, which builds its result from the current address and
    // port.
    SelectServer();
    LogTime("begin start time");
    GameConfig::SetTargetFPS(GameConfig::TargetFPS());

    // Set before InitSingleton, so that services see it during their own initialisation. The
    // handler below takes it back on failure.
    GameConfig::s_bEngineInited = true;
    object::ObjectConfig::s_bUseEquipCombine = false;
    core::SingletonManager::RegisterTables = &RegisterTables;
    // Captures nothing, so it may outlive this bridge.
    GameConfig::OnFreeMemory = [] {
        engine::Graphics::FreeUnused();
        ui::ReleasedPictures::Sweep();
    };
    try {
        services->InitSingleton();
    } catch (const std::exception&) {
        GameConfig::s_bEngineInited = false;
        // Moving the container away makes `services_` null. UpdateFrame and the other calls then
        // pass over the half-initialised services, and so does Shutdown, while the objects stay
        // alive as long as the bridge. The caller still gets the exception.
        stalled_ = std::exchange(services_, nullptr);
        throw;
    }
    resource::ResourceItem::s_strResourceRoot = ResourceRoot();
    ClickStreamMgr::SendClickStream(180511);

    ClickStreamMgr::SendClickStream(180512);
    // UpdateInit begins its work from this state. Without resources to load, the next line goes
    // straight on to eInited, and the loading steps are never entered.
    state_ = EngineState::eListenAdded;
    if (!loadResources_) OnEngineInited();
    FrameworkLog::Warning(ServerConfig::s_currentAddress + " " + ServerConfig::s_currentPort);
}

// Called each frame and takes at most one step of the start. It returns at once when the engine
// has started or a resource was found broken.
void EngineBridge::UpdateInit() {
    if (GameConfig::s_bEngineStarted || isBroken_) return;
    // Logs a state once, in the first call that finds it changed, not in each frame spent waiting
    // in it.
    if (state_ != loggedState_) {
        LogTime(std::string("Engine Initing ") + kStateNames[static_cast<int>(state_)], 2);
        loggedState_ = state_;
    }
    if (state_ == EngineState::eListenAdded) {
        LogTime("begin InitLoadResinfo time");
        ClickStreamMgr::SendClickStream(180513);
        loads_->BeginResInfo();
        state_ = EngineState::eQuestDownLoadResinfo;
        return;
    }
    // Asked before the progress of the loads, so a broken resource stops the start before another
    // step is taken.
    if (const std::string broken = loads_->FindBroken(); !broken.empty()) {
        // Set before the handler is called, so the report comes once and later frames stop at the
        // first check.
        isBroken_ = true;
        engine::Log::Error("the engine can't start without the resource " + broken);
        return onBroken(broken);
    }
    // Update() is asked only in the two loading states. Because of the `else`, resources that
    // begin to load here are first asked about in the next frame.
    if (state_ == EngineState::eQuestDownLoadResinfo && loads_->Update()) {
        LogTime("begin InitPreLoadResource time");
        ClickStreamMgr::SendClickStream(180514);
        loads_->BeginResources();
        ClickStreamMgr::SendClickStream(180515);
        state_ = EngineState::eQuestProLoadResource;
    } else if (state_ == EngineState::eQuestProLoadResource && loads_->Update()) {
        LogTime("begin OnEngineInited time");
        OnEngineInited();
    }
}

// The flag and the state are set before the services are told, so whatever they call in return
// already finds a started engine.
void EngineBridge::OnEngineInited() {
    const auto services = services_;
    if (!services) return;
    ClickStreamMgr::SendClickStream(180516);
    GameConfig::s_bEngineStarted = true;
    state_ = EngineState::eInited;
    // The listener holds a bare `this`, so it must be removed before the bridge goes. Shutdown
    // does that with the number kept here.
    lowMemoryListener_ = engine::Frame::AddListener([this](engine::Frame::Event event, bool) {
        if (event == engine::Frame::Event::LowMemory) OnLowMemoryCallback();
    });
    services->OnEngineInitedAndProLoadResLoaded();
    services->OnReSize(static_cast<float>(engine::Screen::Width()), static_cast<float>(engine::Screen::Height()));
    FrameworkLog::Log("Engine Started!", 3);
    SetQualityLevel(GameConfig::s_nQualityLevel);
    engine::Guard("PrepareFonts", &StartLoads::PrepareFonts);
    // Taken out of the member before the call, so it runs at most once, and the local copy stays
    // valid while it runs.
    const EngineInitCallback onInited = std::exchange(onInited_, {});
    engine::Guard("EngineInitCallback", onInited);
}

void EngineBridge::SetPhoneSafeArea(float x, float y, float width, float height) {
    GameConfig::SetPhoneSafeArea({x, y, width, height});
}

void EngineBridge::LoadBaseData(engine::Delegate<void(int result)> onResult) {
    if (loads_) return loads_->LoadTables(std::move(onResult));
    onResult(0);
}

bool EngineBridge::LoadAllCsv() {
    return data::CsvTableRegistry::Instance && data::CsvTableRegistry::Instance->LoadCsvByNames();
}

bool EngineBridge::LoadCsvList(const std::vector<std::string>& names) {
    return data::CsvTableRegistry::Instance && data::CsvTableRegistry::Instance->LoadCsvByNames(names);
}

void EngineBridge::UpdateFrame() {
    ++FrameCount;
    const auto services = services_;
    if (!services) return;
    engine::Guard("EngineBridge.UpdateInit", [this] { UpdateInit(); });
    // Before the start ScreenSizeChanged isn't even asked. If the start ends in this very frame,
    // OnEngineInited has already told the services the size. The result is kept because the resize
    // is handled only after the services have had their update.
    const bool hasNewSize = GameConfig::s_bEngineStarted && core::ScreenConfig::ScreenSizeChanged();
    services->FrameUpdate();
    if (hasNewSize) engine::Guard("EngineBridge.OnScreenResize", &EngineBridge::OnScreenResize);
    engine::Guard("EngineBridge.UpdateElementPreload", [this] { UpdateElementPreload(); });
    // The level is read after the check, so the services hear of the one that is in force by then.
    if (GameConfig::s_bQualityAuto && core::QualityLevel::CheckAutoLower(GameConfig::DTime()))
        services->OnEngineQualityLevelChange(core::QualityLevel::QLevel());
}

void EngineBridge::LateUpdateFrame() {
    if (auto services = services_) services->LateFrameUpdate();
}

void EngineBridge::UpdateRestTime() {
    if (auto services = services_) services->RestTimeUpdate();
}

void EngineBridge::PauseSingleton(bool paused) {
    if (auto services = services_) services->PauseSingleton(paused);
}

void EngineBridge::OnFocus(bool focused) {
    if (auto services = services_) services->FocusSingleton(focused);
}

void EngineBridge::OnDeviceReCreate(core::RenderContext* context) {
    const auto services = services_;
    if (!services) return;
    const double start = core::RuntimeUtil::RealTimer();
    services->OnDeviceReCreate(context);
    FrameworkLog::Log("设备kq重置耗时：" + engine::ToText(core::RuntimeUtil::RealTimer() - start), 2);
}

// The services let go of their things first, so FreeMemory can give back what that released in the
// same pass.
void EngineBridge::OnLowMemoryCallback() {
    FrameworkLog::Warning("OnLowMemory callback");
    const auto services = services_;
    if (!services) return;
    services->OnLowMemoryCallback();
    GameConfig::FreeMemory();
}

void EngineBridge::SetQualityLevel(int level) {
    level = std::clamp<int>(level, core::QualityLevel::eLowQuality, core::QualityLevel::eHighQuality);
    core::QualityLevel::SetQLevel(level);
    // Never below 1, unlike the level itself. For -3 the level becomes 0, this becomes 1 and the
    // services are told 0; for 7 all three are 2.
    core::ScreenConfig::QualityLevel = std::max(level, 1);
    NotifyQualityLevelChange(level);
}

void EngineBridge::NotifyQualityLevelChange(int level) {
    if (auto services = services_) services->OnEngineQualityLevelChange(level);
}

// Emptying `services_` first makes this safe to re-enter: if a script or a service calls Shutdown
// while it ends, that call finds null and returns. The local pointer keeps the services until the
// end of the function.
void EngineBridge::Shutdown() {
    const auto services = std::exchange(services_, nullptr);
    if (!services) return;
    GameConfig::s_bEngineStarted = GameConfig::s_bEngineInited = false;
    // The scripts end while the services still exist, since their last code may use them.
    if (scripts_) scripts_->CallEnd();
    services->UnInitSingleton();
    engine::Frame::RemoveListener(lowMemoryListener_);
}

}  // namespace bridge
