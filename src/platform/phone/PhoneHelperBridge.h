#pragma once

#include "client/events/LogCatch.h"
#include "platform/phone/PhoneHelper.h"

namespace platform {

/// The phone as scripts know it: PhoneHelper with plain numbers and texts, and a few things of its own.
class PhoneHelperBridge : public PhoneHelper {
public:
    /// Whoever hears of the application's focus sets it. Errors are reported only while it is true.
    static inline bool& isFocus = client::LogCatch::isFocus;

    static bool IsEditor() { return isEditor(); }
    static int GetCurNetType() { return static_cast<int>(PhoneHelper::GetCurNetType()); }
    static std::string GetGetUICid() { return GetUICid(); }
    static std::string GetGetUICurCid() { return GetUICurCid(); }
    static std::string GetPhoneName();
    static std::string GetSubMemoryLine() { return std::to_string(PhoneHelper::GetSubMemoryLine()); }
    static std::string GetCurUseMemorySize() { return std::to_string(PhoneHelper::GetCurUseMemorySize()); }

    // Clamped to what scripts can take.
    static int GetFreeDiskSpace();
    static int GetFreeDiskSpaceCommon();
    static int GetToltalDiskSpace();

    // Scripts call these four on an object.
    int GetScreenWidth() const { return PhoneHelper::GetScreenWidth(); }
    int GetScreenHeight() const { return PhoneHelper::GetScreenHeight(); }
    int GetScreenAdapationHeight() const { return PhoneHelper::GetScreenAdapationHeight(); }
    int GetScreenAdapationHeightFromSDK() const { return PhoneHelper::GetScreenAdapationHeightFromSDK(); }

    /// Asks the user where he hasn't allowed it. True on anything but an Android phone.
    static bool RequestPermission(const std::string& permission);
    static void RestartApplication();
    static void CallStatic(const std::string& method) { PhoneHelper::CallStatic(method, {}); }
    static void SDKKe(const std::string&, const std::string&, float, const std::string&, const std::string&,
                      const std::string&, const std::string&) {}
};

}  // namespace platform
