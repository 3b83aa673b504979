#pragma once

#include "platform/phone/PhoneInterface.h"
#include "platform/phone/PhonePlugin.h"

namespace platform {

/// An Android phone, asked through the client's class on it. What fails there is logged and gives a neutral
/// answer, except for GetSubMemoryLine, GetCurUseMemorySize and GetFreeDiskSpace, which throw.
class AndroidPhoneInterface : public IPhoneInterface {
public:
    const std::string& CurCallError() const override { return lastCallError_; }
    std::string_view GetPlugin() const override { return PhonePlugin::ClassName; }

    void InitSdk() override { CallStatic("initKQSDK", {}); }
    bool GetKQSDKInitStatus() override { return CallStaticInt("GetKQSDKInitStatus") == 1; }
    /// Before the SDK is initialised it has that done first; PhoneMsgReceiver then logs in.
    void Login() override;
    void SDKLogout() override { CallStatic("SDKLogout", {}); }
    void GetUIInit() override { CallStatic("SDKGetUIInit", {}); }
    std::string GetUICid() override { return CallStaticString("SDKGetUICid"); }
    /// The SDK is asked for both ids once. "-1" stands for one that it hasn't told.
    std::string GetGid() override { return FetchSdkIds(), gid_; }
    std::string GetCachedGid() override { return gid_; }
    std::string GetPid() override { return FetchSdkIds(), pid_; }

    NetworkType GetCurNetType() override;
    std::string GetPhoneBrandVersion() override { return CallStaticString("GetPhoneMsg"); }
    std::string GetVersion() override { return CallStaticString("GetVersion"); }
    std::string GetIMEI() override { return CallStaticString("GetIMEI"); }
    std::string GetMSAInfo() override { return CallStaticString("GetMSAInfo"); }
    std::string GetAndroidID() override { return CallStaticString("GetAndroidID"); }
    int GetSDKVersion() override;
    int GetSignalStr() override { return CallStaticInt("GetSignalStr"); }
    std::int64_t GetSubMemoryLine() override { return PhonePlugin::Call<std::int64_t>("GetSubMemoryLine") / 1024; }
    std::int64_t GetCurUseMemorySize() override {
        return PhonePlugin::Call<std::int64_t>("GetCurUseMemorySize") / 1024;
    }
    std::int64_t GetFreeDiskSpace() override { return PhonePlugin::Call<std::int64_t>("GetFreeDiskSpace"); }
    std::int64_t GetToltalDiskSpace() override { return 512; }
    std::int64_t GetFreeDiskSpaceCommon() override;

    int GetScreenAdapationHeight() override { return CallStaticInt("GetScreenAdapationHeight"); }
    int GetScreenAdapationHeightFromSDK() override { return CallStaticInt("GetScreenAdapationHeightFromSDK"); }
    int GetSafeAreaBottom() override { return CallStaticInt("GetSafeAreaBottom"); }
    int GetScreenWidth() override { return CallStaticInt("GetScreenWidth"); }
    int GetScreenHeight() override { return CallStaticInt("GetScreenHeight"); }
    int getScreenBrightness() override { return CallStaticInt("getScreenBrightness"); }
    void setBrightness(int value) override { CallStatic("setBrightness", {value}); }
    void ResetBrightness() override { setBrightness(-2); }
    bool isAutoBrightness() override { return CallStaticBool("isAutoBrightness"); }

    bool IsHasSomePermission(const std::string& permission) override {
        return CallStaticBool("IsHasSomePermission", {permission});
    }
    int JudgeCanRequestRecord() override;
    bool HasCamera() override { return CallStaticInt("GetCameraNum") > 0; }
    bool IsCameraCanUse() override { return CallStaticBool("IsCameraCanUse"); }
    void RequestRecordPermission() override { CallStatic("RequestRecordPermission", {}); }

    void RestartApplication() override;
    void CopyTextToClipboard(const std::string& text) override { CallStatic("CopyTextToClipboard", {text}); }
    std::string GetTextFromClipboard() override { return CallStaticString("GetTextFromClipboard"); }
    void showKZWebDialog(const std::string& key) override { CallStatic("showKZWebDialog", {key}); }
    void ShowKZWebDialogByUrl(const std::string& url) override { showKZWebDialog(url); }
    /// Throws engine::Error: this phone can't.
    void OpenMovie(const std::string& path) override;
    void ShareImageByBitMap(const std::string& path, int width, int height) override;

    void CallStatic(const std::string& method, const engine::Value::List& arguments) override;
    std::optional<std::string> CallStaticWithReturn(const std::string& method,
                                                    const engine::Value::List& arguments) override;

private:
    int CallStaticInt(std::string_view method) { return PhonePlugin::TryCall<int>(lastCallError_, method, {}); }
    bool CallStaticBool(std::string_view method, const engine::Value::List& arguments = {}) {
        return PhonePlugin::TryCall<bool>(lastCallError_, method, arguments);
    }
    std::string CallStaticString(std::string_view method, const engine::Value::List& arguments = {}) {
        return PhonePlugin::TryCall<std::string>(lastCallError_, method, arguments);
    }
    void FetchSdkIds();

    std::string gid_ = "-1", pid_ = "-1", lastCallError_;
    int sdkVersion_ = -1;
};

}  // namespace platform
