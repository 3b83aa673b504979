#include "platform/phone/PhoneMsgReceiver.h"

#include "client/config/BuildConfig.h"
#include "client/events/ClickStreamMgr.h"
#include "client/global/GameGlobal.h"
#include "client/log/CLog.h"
#include "core/log/Secrets.h"
#include "engine/host/Screen.h"
#include "engine/log/Log.h"
#include "engine/strings/Convert.h"
#include "platform/phone/InterfaceAnchors.h"
#include "platform/phone/PhoneHelper.h"
#include "platform/phone/ScreenAdapter.h"
#include "script/calls/CsCallLuaMgr.h"
#include "script/calls/LuaCallbackQueue.h"

namespace platform {

using client::CLog;
using client::GameGlobal;
using engine::Log::Info;
using script::CsCallLuaMgr;

ENGINE_DEFINE(PhoneMsgReceiver, engine::Component, "CCore.PhoneHelper.PhoneMsgReceiver") {
    type.Method("OnReceiveGeTuiCid", &PhoneMsgReceiver::OnReceiveGeTuiCid)
        .Method("OnInputString", &PhoneMsgReceiver::OnInputString)
        .Method("OnReceiveLoginData", &PhoneMsgReceiver::OnReceiveLoginData)
        .Method("OnReceiveNetChange", &PhoneMsgReceiver::OnReceiveNetChange)
        .Method("OnReceiveCameraResult", &PhoneMsgReceiver::OnReceiveCameraResult)
        .Method("OnReceiveCommonCallBack", &PhoneMsgReceiver::OnReceiveCommonCallBack)
        .Method("OnKeResult", &PhoneMsgReceiver::OnPayResult)
        .Method("OnPayResult", &PhoneMsgReceiver::OnPayResult)
        .Method("OnReceiveChangeAccount", &PhoneMsgReceiver::OnReceiveChangeAccount)
        .Method("OnReceiveCancelLogin", &PhoneMsgReceiver::OnReceiveCancelLogin)
        .Method("OnReceiveNetState", &PhoneMsgReceiver::OnReceiveNetState)
        .Method("OnReciveWinSDKEntrustEvent", &PhoneMsgReceiver::OnReciveWinSDKEntrustEvent)
        .Method("OnWebUrl", &PhoneMsgReceiver::OnWebUrl)
        .Method("OnReceiveAudioPermission", &PhoneMsgReceiver::OnReceiveAudioPermission)
        .Method("OnReceiveCameraPermission", &PhoneMsgReceiver::OnReceiveCameraPermission)
        .Method("OnReceiveBrightnessPermission", &PhoneMsgReceiver::OnReceiveBrightnessPermission)
        .Method("OnReceiveShareToPymCallBack", &PhoneMsgReceiver::OnReceiveShareToPymCallBack)
        .Method("OnMovieClose", &PhoneMsgReceiver::OnMovieClose)
        .Method("OnReceiveSdkInitStatus", &PhoneMsgReceiver::OnReceiveSdkInitStatus)
        .Method("OnConfigurationChanged", &PhoneMsgReceiver::OnConfigurationChanged);
    for (const char* name :
         {"OnNetChange", "CloseAlertView", "OnReceiveOrientChange", "OnReceivePlayRadioSuccess",
          "OnReceivePlayRadioFail", "OnReceiveStopRadioSuccess", "OnReceiveStopRadioFail", "OnReceiveScanResult"})
        type.Method(name, &PhoneMsgReceiver::Ignore);
}

void PhoneMsgReceiver::DoCallBack(int id, const std::string& text) {
    if (id != 0) script::LuaCallbackQueue::AddEventCallback(id, text);
}

void PhoneMsgReceiver::DoCommonCallBack(const std::string& name, const std::string& text) {
    DoCallBack(cbReceiveCommonId, name + " " + text);
}

void PhoneMsgReceiver::OnReceiveCameraResult(const std::string& text) {
    using enum engine::ScreenOrientation;
    // The camera may have turned the screen.
    engine::Screen::SetOrientation(AutoRotation);
    for (auto side : {Portrait, PortraitUpsideDown}) engine::Screen::SetAutoRotation(side, false);
    for (auto side : {LandscapeLeft, LandscapeRight}) engine::Screen::SetAutoRotation(side, true);
    DoCommonCallBack("OnReceiveCameraResult", text);
}

void PhoneMsgReceiver::OnReceiveCommonCallBack(const std::string& text) {
    CLog::Info("OnReceiveCommonCallBack：" + core::WithoutSecrets(text));
    const std::size_t blank = text.find(' ');
    DoCommonCallBack(text.substr(0, blank), blank == std::string::npos ? "" : text.substr(blank + 1));
}

void PhoneMsgReceiver::OnPayResult(const std::string& text) {
    CsCallLuaMgr::OnKeResult(text);
}

void PhoneMsgReceiver::OnReceiveChangeAccount(const std::string& text) {
    CsCallLuaMgr::OnReceiveChangeAccount(text);
}

void PhoneMsgReceiver::OnReceiveCancelLogin() {
    Info("OnReceiveCancelLogin");
    CsCallLuaMgr::OnBackToGameLogin();
}

void PhoneMsgReceiver::OnReceiveNetState(const std::string& state) {
    const auto number = engine::ParseNumber<std::int32_t>(state);
    if (number && GameGlobal::HasEnterMap) CsCallLuaMgr::OnReceiveNetState(*number);
}

void PhoneMsgReceiver::OnReciveWinSDKEntrustEvent(const std::string& first, const std::string& second) {
    if (GameGlobal::HasEnterMap) CsCallLuaMgr::OnReciveWinSDKEntrustEvent(first, second);
}

void PhoneMsgReceiver::OnWebUrl(const std::string& url) {
    CLog::Info("OnWebUrl：" + core::WithoutSecrets(url));
    CsCallLuaMgr::OnWebUrl(url);
}

void PhoneMsgReceiver::OnReceiveAudioPermission(const std::string& answer) {
    CLog::Info("动态获取录音权限返回：" + answer);
    CsCallLuaMgr::OnReceiveAudioState(answer);
}

void PhoneMsgReceiver::OnReceiveCameraPermission(const std::string& answer) {
    CLog::Info("动态获取相机权限返回：" + answer);
}

void PhoneMsgReceiver::OnReceiveBrightnessPermission(const std::string& answer) {
    CLog::Info("动态获取调整亮度权限返回：" + answer);
    if (engine::ParseNumber<std::int32_t>(answer) == 1) GameGlobal::LowBrightnessWhenSaveEnergy = true;
}

void PhoneMsgReceiver::OnReceiveShareToPymCallBack(const std::string& text) {
    engine::Log::Error("ShareToPymCallBack:" + text);
}

void PhoneMsgReceiver::OnMovieClose(const std::string& /*text*/) {
    Info("OnMovieClose");
}

void PhoneMsgReceiver::OnReceiveSdkInitStatus(const std::string& result) {
    Info("OnReceiveSdkInitStatus result = " + result);
    const bool succeeded = result == "1";
    client::ClickStreamMgr::SendClickStream(succeeded ? 200 : 403);
    if (succeeded) {
        if (PhoneHelper::loginWaitsForInit) StartRoutine(DelayDoSdkLogin());
    } else if (!client::BuildConfig::isInnerNet) {
        StartRoutine(DelayInitSdk());
    }
}

engine::Routine PhoneMsgReceiver::DelayInitSdk() {
    Info("do DelayInitSdk");
    engine::Seconds pause(1.5);
    co_await pause;
    PhoneHelper::InitSdk();
}

engine::Routine PhoneMsgReceiver::DelayDoSdkLogin() {
    engine::Seconds pause(1.5);
    co_await pause;
    if (PhoneHelper::loginWaitsForInit) PhoneHelper::Login();  // the phone may have told of its start twice
}

void PhoneMsgReceiver::OnConfigurationChanged(const std::string&) {
    CLog::Info("OnConfigurationChanged");
    ScreenAdapter::originSizeInited = false;
    ScreenAdapter::hasGetDeviceScreen = true;
    if (!client::BuildConfig::IsAndroid()) return;
    ScreenAdapter::UpdateScreenSizes();
    StartRoutine(DelayCallMoveAnchor(0.2));
}

engine::Routine PhoneMsgReceiver::DelayCallMoveAnchor(double seconds) {
    engine::Seconds pause(seconds);
    co_await pause;
    CLog::Info("DelayCallMoveAnchor Do");
    ScreenAdapter::InitScreenInfoAfterResolutionChanged();
    core::Ask<InterfaceAnchors>().ResetScreenInitInfo();
    core::Ask<InterfaceAnchors>().MoveAnchors();
}

}  // namespace platform
