#include "platform/phone/PhoneHelperBridge.h"

#include "client/log/CLog.h"
#include "engine/host/Device.h"
#include "engine/log/Log.h"
#include "engine/strings/Convert.h"

namespace platform {

using client::CLog;

std::string PhoneHelperBridge::GetPhoneName() {
    return engine::Device::Name();
}

int PhoneHelperBridge::GetFreeDiskSpace() {
    return engine::Saturate<int>(PhoneHelper::GetFreeDiskSpace());
}

int PhoneHelperBridge::GetFreeDiskSpaceCommon() {
    const int megabytes = engine::Saturate<int>(PhoneHelper::GetFreeDiskSpaceCommon());
    engine::Log::Info("剩余空间freeSpace: " + std::to_string(megabytes));
    return megabytes;
}

int PhoneHelperBridge::GetToltalDiskSpace() {
    const int space = engine::Saturate<int>(PhoneHelper::GetToltalDiskSpace());
    engine::Log::Info("ios总空间Space: " + std::to_string(space));
    return space;
}

bool PhoneHelperBridge::RequestPermission(const std::string& permission) {
    using namespace engine::Application;
    if (!isAndroid()) return true;
    if (HasPermission(permission)) {
        CLog::Info("HasUserAuthorizedPermission yes   " + permission);
        return true;
    }
    CLog::Info("RequestUserPermission " + permission);
    engine::Application::RequestPermission(permission);
    const bool granted = HasPermission(permission);
    CLog::Info(std::string("HasUserAuthorizedPermission ") + (granted ? "True" : "False"));
    return granted;
}

void PhoneHelperBridge::RestartApplication() {
    CLog::Info("RestartApplication");
    PhoneHelper::RestartApplication();
}

}  // namespace platform
