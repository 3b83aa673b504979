#include "platform/phone/AndroidPhoneInterface.h"

#include <algorithm>
#include <filesystem>
#include <vector>

#include "client/events/ClickStreamMgr.h"
#include "client/log/CLog.h"
#include "engine/host/Application.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/strings/Convert.h"
#include "engine/strings/Utf8.h"
#include "platform/phone/PhoneHelper.h"

namespace platform {

using engine::Log::Info;

void AndroidPhoneInterface::Login() {
    PhoneHelper::loginWaitsForInit = !GetKQSDKInitStatus();
    if (PhoneHelper::loginWaitsForInit) return InitSdk();
    client::ClickStreamMgr::SendClickStream(260050);
    CallStatic("SDKLogin", {});
}

void AndroidPhoneInterface::FetchSdkIds() {
    if (gid_ != "-1") return;
    const std::string ids = CallStaticString("getSdkId");
    Info("GetAndroidGid_Pid " + ids);
    std::vector<std::string> parts;
    for (std::size_t start = 0, end = 0; end != std::string::npos; start = end + 1) {
        end = ids.find('_', start);
        parts.push_back(ids.substr(start, end - start));
    }
    if (parts.size() == 1) {
        gid_ = ids;
        return;
    }
    gid_ = parts[1];
    if (parts.size() > 2) pid_ = parts[2];
    if (parts.size() < 4) engine::Log::Error("get gid__pid error!!!" + gid_ + "__" + pid_);
}

NetworkType AndroidPhoneInterface::GetCurNetType() {
    static constexpr std::string_view kNames[] = {"none", "wifi", "_2g", "_3g", "_4g"};
    const std::string answer = engine::ToLower(CallStaticString("GetCurrentNetType"));
    const auto found = std::ranges::find(kNames, answer);
    int type = static_cast<int>(found - std::begin(kNames));
    if (found == std::end(kNames)) type = engine::ParseNumber<std::int32_t>(answer).value_or(-1);
    // A newer kind of mobile network than those that have a name.
    return type >= 0 && type <= 4 ? static_cast<NetworkType>(type) : NetworkType::_4G;
}

int AndroidPhoneInterface::GetSDKVersion() {
    if (sdkVersion_ >= 0) return sdkVersion_;
    sdkVersion_ = CallStaticInt("getSdkVersion");
    client::CLog::Info("GetSDKVersion, sdkVersion:" + std::to_string(sdkVersion_));
    Info("GetSDKVersion " + std::to_string(sdkVersion_));
    return sdkVersion_;
}

std::int64_t AndroidPhoneInterface::GetFreeDiskSpaceCommon() {
    try {
        const auto free = std::filesystem::space(engine::Application::PersistentFolder()).available;
        const auto megabytes = static_cast<std::int64_t>(free / 1048576);
        Info("android剩余空间freeSpace: " + std::to_string(megabytes));
        return megabytes;
    } catch (const std::filesystem::filesystem_error& error) {
        Info(std::string("Error: ") + error.what());
        return 512;
    }
}

int AndroidPhoneInterface::JudgeCanRequestRecord() {
    if (IsHasSomePermission(PhoneHelper::RecordAudioPermission)) return 0;
    RequestRecordPermission();
    Info("JudgeCanRequestRecord RequestRecordPermission");
    const bool granted = IsHasSomePermission(PhoneHelper::RecordAudioPermission);
    Info(std::string("JudgeCanRequestRecord ret = ") + (granted ? "True" : "False"));
    return granted ? 1 : 2;
}

void AndroidPhoneInterface::RestartApplication() {
    CallStatic("RestartApplication", {});
    if (!lastCallError_.empty()) IPhoneInterface::RestartApplication();  // the start would stand still
}

void AndroidPhoneInterface::OpenMovie(const std::string& /*path*/) {
    throw engine::Error("The phone has no player of its own for movies.");
}

void AndroidPhoneInterface::ShareImageByBitMap(const std::string& path, int width, int height) {
    if (path.empty()) return;
    CallStatic("ShareImageByBitMap", {path + "*" + std::to_string(width) + "*" + std::to_string(height)});
}

void AndroidPhoneInterface::CallStatic(const std::string& method, const engine::Value::List& arguments) {
    if (method == "ThrowException")
        PhonePlugin::Call<void>(method);
    else
        PhonePlugin::TryCall<void>(lastCallError_, method, arguments);
}

std::optional<std::string> AndroidPhoneInterface::CallStaticWithReturn(const std::string& method,
                                                                       const engine::Value::List& arguments) {
    const bool isOnlyNone = arguments.size() == 1 && arguments[0].IsNone();
    std::string answer = CallStaticString(method, isOnlyNone ? engine::Value::List() : arguments);
    return lastCallError_.empty() ? std::optional(std::move(answer)) : std::nullopt;
}

}  // namespace platform
