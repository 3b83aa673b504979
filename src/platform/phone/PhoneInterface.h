#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "client/global/PhoneProxy.h"
#include "engine/objects/Value.h"

namespace platform {

using NetworkType = client::NetType;

/// What the client asks of the phone that it runs on. The answers here are those of a machine that is none.
class IPhoneInterface {
public:
    virtual ~IPhoneInterface() = default;

    /// Of the last call of the phone's own code; empty when it went well.
    virtual const std::string& CurCallError() const { return noError_; }
    /// The phone's class that other SDKs are reached through; empty without one.
    virtual std::string_view GetPlugin() const { return {}; }

    // ---- The SDK of the phone's own code ----

    virtual void InitSdk() {}
    virtual bool GetKQSDKInitStatus() { return true; }
    virtual void Login() {}
    virtual void SDKLogout() {}
    virtual void GetUIInit() {}  ///< starts the push service
    virtual std::string GetUICid() { return ""; }
    virtual std::string GetGid() { return "0"; }
    virtual std::string GetCachedGid() { return "0"; }
    virtual std::string GetPid() { return "0"; }

    // ---- The device ----

    virtual NetworkType GetCurNetType() { return NetworkType::WIFI; }
    virtual std::string GetPhoneBrandVersion() { return ""; }
    virtual std::string GetVersion() { return ""; }
    virtual std::string GetIMEI() { return ""; }
    virtual std::string GetMSAInfo() { return ""; }
    virtual std::string GetAndroidID() { return ""; }
    virtual int GetSDKVersion() { return 0; }
    virtual int GetSignalStr() { return 3; }
    virtual std::int64_t GetSubMemoryLine() { return 2048; }
    virtual std::int64_t GetCurUseMemorySize() { return kPlenty; }
    virtual std::int64_t GetFreeDiskSpace() { return kPlenty; }
    virtual std::int64_t GetToltalDiskSpace() { return kPlenty; }
    virtual std::int64_t GetFreeDiskSpaceCommon() { return kPlenty; }  ///< megabytes

    // ---- The screen. Pixels ----

    virtual int GetScreenAdapationHeight() { return 0; }  ///< of the notch
    virtual int GetScreenAdapationHeightFromSDK() { return 0; }
    virtual int GetSafeAreaBottom() { return 0; }
    virtual int GetScreenWidth();
    virtual int GetScreenHeight();
    virtual int getScreenBrightness() { return 0; }
    virtual void setBrightness(int /*value*/) {}
    virtual void ResetBrightness() {}
    virtual bool isAutoBrightness() { return false; }

    // ---- Permissions and camera ----

    virtual bool IsHasSomePermission(const std::string& /*permission*/) { return false; }
    /// 0 where recording was allowed, 1 where the user has just allowed it, 2 where it isn't.
    virtual int JudgeCanRequestRecord() { return 0; }
    virtual bool HasCamera() { return false; }
    virtual bool IsCameraCanUse() { return false; }
    virtual void RequestCameraPermission() {}
    virtual void RequestRecordPermission() {}
    virtual void OpenPhoneCamrea() {}

    // ---- Everything else ----

    virtual void RestartApplication();
    virtual void CopyTextToClipboard(const std::string& text);
    virtual std::string GetTextFromClipboard();
    virtual void showKZWebDialog(const std::string& /*key*/) {}
    virtual void ShowKZWebDialogByUrl(const std::string& /*url*/) {}
    virtual void OpenMovie(const std::string& /*path*/) {}
    virtual void ShareImageByBitMap(const std::string& /*path*/, int /*width*/, int /*height*/) {}

    /// Any method of the phone's own code. "ThrowException" is a test: what it throws reaches the caller.
    virtual void CallStatic(const std::string& method, const engine::Value::List& arguments);
    virtual std::optional<std::string> CallStaticWithReturn(const std::string& /*method*/,
                                                            const engine::Value::List& /*arguments*/) {
        return {};
    }

private:
    static constexpr std::int64_t kPlenty = 2048000000;
    std::string noError_;
};

using DefaultPhoneInterface = IPhoneInterface;

}  // namespace platform
