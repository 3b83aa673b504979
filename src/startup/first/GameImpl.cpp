/*
 * Carries the client from its start to its shutdown. Awake fills in what the start needs and sets
 * off the chain of FirstMeet; from then on Update and LateUpdate drive GameGlobal::Engine whenever
 * there is one. Focus and pause are passed on to the engine and the event manager, and focus to
 * the scripts too once the login screen is open. Changes of screen and focus also set flags, which
 * FollowScreen acts on as soon as the anchors can be moved.
 */
#include "startup/first/GameImpl.h"

#include "bridge/engine/EngineBridge.h"
#include "client/config/BuildConfig.h"
#include "client/config/SplitPackageConst.h"
#include "client/events/ClickStreamMgr.h"
#include "client/global/GameGlobal.h"
#include "client/global/GlobalEvent.h"
#include "client/log/CLog.h"
#include "client/log/LocalTime.h"
#include "core/config/GameConfig.h"
#include "core/text/RuntimeUtil.h"
#include "engine/host/Application.h"
#include "engine/host/Input.h"
#include "engine/log/Log.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Time.h"
#include "platform/phone/InterfaceAnchors.h"
#include "platform/phone/PhoneHelperBridge.h"
#include "platform/phone/ScreenAdapter.h"
#include "script/calls/CsCallLuaMgr.h"
#include "startup/chain/ResDebugger.h"
#include "startup/first/FirstMeet.h"
#include "startup/first/Game.h"

namespace startup {

using client::BuildConfig;
using client::CLog;
using client::GameGlobal;
using client::GlobalEventManager;
using client::GlobalEventName;
using client::LocalTime;
using platform::InterfaceAnchors;
using platform::PhoneHelperBridge;
using platform::ScreenAdapter;
using script::CsCallLuaMgr;

ENGINE_DEFINE(GameImpl, core::QelmarBehaviour, "CCore.Main.GameImpl") {}

namespace {

std::string Constants() {
    using namespace engine::Application;
    using Const = client::SplitPackageConst;
    return "Const:\ndataPath:" + DataFolder() + "\npersistentDataPath:" + PersistentFolder() +
           "\nstreamingAssetsPath:" + PackageFolder() + "\ntemporaryCachePath:" + CacheFolder() +
           "\nPACKAGE_NAME    :" + Const::PACKAGE_NAME + "\nPACKAGE_KEY     :" + Const::PACKAGE_KEY +
           "\nHTTPS_HOST      :" + Const::HTTPS_HOST + "\nQuorelCode      :" + Const::QuorelCode;
}

std::string Text(bool value) {
    return value ? "True" : "False";
}

/// False after a failure, which is only logged.
template <class Work>
bool Try(Work work) {
    // Catches only what derives from std::exception; anything else passes through to the caller.
    try {
        work();
        return true;
    } catch (const std::exception& error) {
        engine::Log::Info("----catch----");
        engine::Log::Exception(error);
        return false;
    }
}

}  // namespace

void GameImpl::Awake() {
    CLog::Info("Start Time " + std::to_string(core::RuntimeUtil::RealtimeSinceStartup()) + " " +
               LocalTime("%H:%M:%S.", 3));
    CLog::Info(Constants());
    // A value that the build configuration already has wins; the phone is asked only where it is
    // empty.
    if (BuildConfig::Pid.empty()) BuildConfig::Pid = PhoneHelperBridge::GetPid();
    if (BuildConfig::Gid.empty()) BuildConfig::Gid = PhoneHelperBridge::GetGid();
    CLog::InfoU("GameImpl.Awake=" + LocalTime("%Y%m%d_%H%M%S"));
    // The callback can outlive this component, so it holds a handle and tests it instead of
    // keeping a bare pointer.
    ScreenAdapter::OnNotchChange = [self = engine::Handle<GameImpl>(this)] {
        if (self) self->NeedMoveAnchor = true;
    };

    FirstMeet::Instance->ShowLoading("充满未知的世界正在等候富有冒险精神的您探索...", 0, 1);
    GameGlobal::ScreenSize = {static_cast<float>(engine::Screen::Width()),
                              static_cast<float>(engine::Screen::Height())};
    // HurryStart measures from here, so the time is taken before the first Update can run.
    startTime_ = engine::Time::RealSeconds();
    isStarting_ = true;
    FirstMeet::Instance->StartChain();
}

void GameImpl::Update() {
    // The frame in which HurryStart clears the flag is also its last call, and that call sets the
    // normal rates.
    if (isStarting_) HurryStart();
    if (GameGlobal::Engine) GameGlobal::Engine->UpdateFrame();
    if (engine::Input::KeyUp(engine::Key::Escape)) CsCallLuaMgr::ShowExit();
    FollowScreen();
}

void GameImpl::HurryStart() {
    constexpr double kLongest = 2;  // seconds: a long download needs no short frames
    constexpr int kRate = 1000, kPictures = 30;
    // Ends when the login screen opens or after 2 seconds, whichever comes first. At 1.9 seconds
    // without a login screen the rates are 1000 and 30; at 2.0 they become TargetFPS() and 0.
    isStarting_ = !Game::EngineStart && engine::Time::RealSeconds() - startTime_ < kLongest;
    engine::Frame::SetTargetFrameRate(isStarting_ ? kRate : core::GameConfig::TargetFPS());
    engine::Frame::SetPictureRate(isStarting_ ? kPictures : 0);
}

void GameImpl::FollowScreen() {
    // The stored value begins as Unknown, so the first real orientation already asks for a move of
    // the anchors.
    if (const auto orientation = engine::Screen::Orientation(); orientation != lastOrientation_) {
        lastOrientation_ = orientation;
        NeedMoveAnchor = true;
    }
    const engine::Vector2 size{static_cast<float>(ScreenAdapter::GetCurrentWidth()),
                               static_cast<float>(ScreenAdapter::GetCurrentHeight())};
    if (size != lastScreenSize_) {
        lastScreenSize_ = size;
        NeedMoveAnchor = true;
        ScreenAdapter::UpdateScreenSizes();
    }
    InterfaceAnchors& anchors = core::Ask<InterfaceAnchors>();
    // While the anchors cannot be moved, both flags stay set, so a request waits for a later frame
    // and is not lost.
    if (!(NeedMoveAnchor || focusRegained_) || !anchors.CanOpAnchors()) return;
    // The flag is cleared before the call, so a request made during the move survives it.
    if (std::exchange(NeedMoveAnchor, false)) anchors.MoveAnchors();
    if (std::exchange(focusRegained_, false)) {
        anchors.UpdateAnchorsWhenFocus();
        CsCallLuaMgr::UpdateAnchors();
    }
}

void GameImpl::LateUpdate() {
    if (GameGlobal::Engine) GameGlobal::Engine->LateUpdateFrame();
}

void GameImpl::OnApplicationFocus(bool hasFocus) {
    PhoneHelperBridge::isFocus = hasFocus;
    CLog::Info("OnApplicationFocus " + Text(hasFocus));
    // Or-ed in, so losing focus again does not wipe a return that FollowScreen has yet to handle.
    focusRegained_ |= hasFocus;
    if (GameGlobal::Engine) GameGlobal::Engine->OnFocus(hasFocus);
    // The engine has heard of the change by now. The event and the script calls below also need
    // the login screen to have been opened.
    if (!GlobalEventManager::Instance || !Game::EngineStart) return;
    GlobalEventManager::Instance->RaiseEventBool(GlobalEventName::ApplicationFocus, hasFocus);
    CsCallLuaMgr::LuaOffLineReconnectSetFocus(hasFocus);
    if (hasFocus)
        CsCallLuaMgr::JudgeTimePaddingVal();
    else
        CsCallLuaMgr::SetPreFocusTimeVal();
}

void GameImpl::OnApplicationPause(bool paused) {
    CLog::Info("OnApplicationPause " + Text(paused));
    if (GameGlobal::Engine) GameGlobal::Engine->PauseSingleton(paused);
    // Unlike focus, a pause is announced even before the login screen opens.
    if (GlobalEventManager::Instance)
        GlobalEventManager::Instance->RaiseEventBool(GlobalEventName::ApplicationPause, paused);
}

void GameImpl::OnApplicationQuit() {
    GameGlobal::IsQuitting = true;
    client::ClickStreamMgr::FlushBatchToBSD();
}

void GameImpl::OnDestroy() {
    // The node may go while the start still limits the pictures, and then HurryStart would never
    // lift that limit.
    engine::Frame::SetPictureRate(0);
    Try([] {
        ResDebugger::Instance->Dispose();
        CLog::Dispose();
        // Has its own Try, so a socket that fails to close does not keep the engine from shutting
        // down. A failure in one of the other steps skips those after it.
        Try([] { CsCallLuaMgr::InstF_CloseSocketCon(); });
        // The global is emptied first, so code that runs during Shutdown finds no engine to call.
        if (const auto engine = std::exchange(GameGlobal::Engine, nullptr)) engine->Shutdown();
        GameGlobal::Exit();
    });
}

}  // namespace startup
