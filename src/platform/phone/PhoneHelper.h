#pragma once

#include <memory>

#include "engine/host/Application.h"
#include "platform/phone/PhoneInterface.h"

namespace platform {

/// The phone, for the whole client: what it is, how it stands, and what it is asked to do.
///
/// A failure of the phone's own code gives 0, false or an empty text, and CurCallError tells of it. Main
/// thread only.
class PhoneHelper {
public:
    static constexpr const char *RecordAudioPermission = "android.permission.RECORD_AUDIO",
                                *CameraPermission = "android.permission.CAMERA";

    /// Has the floors before this one ask here too. The program calls it once, after Application::SetUp and
    /// before it starts threads.
    static void Serve();

    /// Made for the platform at its first use.
    static IPhoneInterface& phoneInterface();
    /// Another phone, for tests. None has it made anew.
    static void SetPhoneInterface(std::unique_ptr<IPhoneInterface> phone);
    static std::string_view GetPlugin() { return phoneInterface().GetPlugin(); }

    static engine::RuntimePlatform platform() { return engine::Application::Platform(); }
    static bool isEditor() { return engine::Application::IsEditor(); }
    static bool isAndroid() { return platform() == engine::RuntimePlatform::Android; }
    static bool isIos() { return platform() == engine::RuntimePlatform::IPhonePlayer; }
    static bool isWindows() { return platform() == engine::RuntimePlatform::WindowsPlayer; }

    // ---- The SDK of the phone's own code ----

    /// The client starts once this is true.
    static bool GetKQSDKInitStatus() { return phoneInterface().GetKQSDKInitStatus(); }
    static void InitSdk() { phoneInterface().InitSdk(); }
    static void Login() { phoneInterface().Login(); }
    /// A login was asked for before the SDK was initialised. PhoneMsgReceiver sends it afterwards.
    static inline bool loginWaitsForInit = false;
    static void SDKLogout() { phoneInterface().SDKLogout(); }
    static std::string GetGid() { return phoneInterface().GetGid(); }
    static std::string GetCachedGid() { return phoneInterface().GetCachedGid(); }
    static std::string GetPid() { return phoneInterface().GetPid(); }
    /// Starts the push service; GetUICid then gives its id for this client.
    static void GetUIInit() { phoneInterface().GetUIInit(); }
    static std::string GetUICid();
    static std::string GetUICurCid() { return isEditor() ? "editor" : ""; }
    /// The first failure ends the reports of this run.
    static void ReportEvent(const std::string& category, const std::string& id, const std::string& key,
                            const std::string& value);
    static std::string GetSDKAttributeStrValue(const std::string& /*key*/) { return ""; }
    static std::string CallWinSDKInfoValue(const std::string&, const std::string&, bool, const std::string&) {
        return "Fail";
    }

    // ---- Device and package ----

    /// Percent; -100 without a battery.
    static int GetBattery();
    static std::string GetDeviceId();
    static std::string GetDeviceName();
    static std::string GetPackageName();
    static std::string GetPackageVersion();
    /// Stays the same: a device that tells none gets one that is stored.
    static std::string GetIMEI();
    static NetworkType GetCurNetType();
    static std::string GetPhoneBrandVersion() { return phoneInterface().GetPhoneBrandVersion(); }
    static std::string GetVersion() { return phoneInterface().GetVersion(); }
    static std::string GetMSAInfo() { return phoneInterface().GetMSAInfo(); }
    static std::string GetAndroidID() { return phoneInterface().GetAndroidID(); }
    static int GetSignalStr() { return phoneInterface().GetSignalStr(); }
    static int GetAndroidSdkVersion() { return phoneInterface().GetSDKVersion(); }
    static std::int64_t GetSubMemoryLine() { return phoneInterface().GetSubMemoryLine(); }
    static std::int64_t GetCurUseMemorySize() { return phoneInterface().GetCurUseMemorySize(); }
    static std::int64_t GetFreeDiskSpace() { return phoneInterface().GetFreeDiskSpace(); }
    static std::int64_t GetToltalDiskSpace() { return phoneInterface().GetToltalDiskSpace(); }
    static std::int64_t GetFreeDiskSpaceCommon() { return phoneInterface().GetFreeDiskSpaceCommon(); }

    // ---- Screen. Pixels ----

    static int GetScreenWidth() { return phoneInterface().GetScreenWidth(); }
    static int GetScreenHeight() { return phoneInterface().GetScreenHeight(); }
    static int GetScreenAdapationHeight() { return phoneInterface().GetScreenAdapationHeight(); }
    static int GetScreenAdapationHeightFromSDK() { return phoneInterface().GetScreenAdapationHeightFromSDK(); }
    static int GetSafeAreaBottom() { return phoneInterface().GetSafeAreaBottom(); }
    static int getScreenBrightness() { return phoneInterface().getScreenBrightness(); }
    static void setBrightness(int value) { phoneInterface().setBrightness(value); }
    static void ResetBrightness() { phoneInterface().ResetBrightness(); }
    static bool isAutoBrightness() { return phoneInterface().isAutoBrightness(); }
    static void stopAutoBrightness() { phoneInterface().CallStatic("stopAutoBrightness", {}); }
    static void startAutoBrightness() { phoneInterface().CallStatic("startAutoBrightness", {}); }
    /// The phone saves the brightness that it has.
    static void saveBrightness(int /*value*/) { phoneInterface().CallStatic("saveBrightness", {}); }

    // ---- Permissions and camera ----

    static bool IsHasSomePermission(const std::string& permission) {
        return phoneInterface().IsHasSomePermission(permission);
    }
    static bool IsHasRecordPermission() { return IsHasSomePermission(RecordAudioPermission); }
    static bool IsHasWriteSettingsPermission() { return isAndroid(); }
    static void RequestCameraPermission() { phoneInterface().RequestCameraPermission(); }
    static void RequestRecordPermission() { phoneInterface().RequestRecordPermission(); }
    /// 0 where recording was allowed, 1 where the user has just allowed it, 2 where it isn't.
    static int JudgeCanRequestRecord() { return phoneInterface().JudgeCanRequestRecord(); }
    static bool HasCamera() { return phoneInterface().HasCamera(); }
    static bool IsCameraCanUse() { return phoneInterface().IsCameraCanUse(); }
    static void OpenPhoneCamrea() { phoneInterface().OpenPhoneCamrea(); }
    static void OpenCamera() {}
    static void SavePictureFile(const std::string& /*path*/) {}

    // ---- Everything else ----

    static void CopyTextToClipboard(const std::string& text) { phoneInterface().CopyTextToClipboard(text); }
    static std::string GetTextFromClipboard() { return phoneInterface().GetTextFromClipboard(); }
    /// The maker's pages, by the name of one or by its address.
    static void showKZWebDialog(const std::string& key) { phoneInterface().showKZWebDialog(key); }
    static void ShowKZWebDialogByUrl(const std::string& url) { phoneInterface().ShowKZWebDialogByUrl(url); }
    static void OpenUrl(const std::string& url) { engine::Application::OpenUrl(url); }
    static void OpenMovie(const std::string& path) { phoneInterface().OpenMovie(path); }
    static void ShareImageByBitMap(const std::string& path, int width, int height) {
        phoneInterface().ShareImageByBitMap(path, width, height);
    }
    static void InstallApk(const std::string& path) { phoneInterface().CallStatic("InstallApk", {path}); }
    static void RestartApplication() { phoneInterface().RestartApplication(); }
    static void Exit() { engine::Application::Quit(); }

    static std::string CurCallError() { return phoneInterface().CurCallError(); }
    /// Any method of the phone's own code. "ThrowException" is a test: what it throws reaches the caller.
    static void CallStatic(const std::string& method, const engine::Value::List& arguments);
    static void CallStaticParm(const std::string& method, const engine::Value& value) { CallStatic(method, {value}); }
    /// None after a failure. Without a value the method is called without arguments.
    static std::optional<std::string> CallStaticParmReturn(const std::string& method, const engine::Value& value);
    /// How the log shows arguments: each followed by a blank.
    static std::string JoinArgs(const engine::Value& arguments);

private:
    static inline bool reportEventEnabled_ = true;
};

}  // namespace platform
