#include "client/config/LoginBridge.h"

#include <filesystem>

#include "client/config/BuildConfig.h"
#include "core/files/FileUtils.h"
#include "engine/files/File.h"
#include "engine/host/Device.h"
#include "engine/host/Preferences.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"

namespace client {

namespace Preferences = engine::Preferences;

std::string LoginBridge::SettingFolder() {
    if (!BuildConfig::IsEditor()) return BuildConfig::GetWritePath() + "/";
    const std::string folder = engine::Application::DataFolder() + "/../pack/setting/";
    std::filesystem::create_directories(folder);
    return folder;
}

std::optional<std::string> LoginBridge::LoadSavedInfo(const std::string& name) {
    const std::string path = SettingFolder() + name;
    if (!std::filesystem::is_regular_file(path)) return std::nullopt;
    std::string text = engine::File::ReadText(path);
    if (text.starts_with("\xEF\xBB\xBF")) text.erase(0, 3);
    return text;
}

void LoginBridge::SaveInfo(const std::string& name, const std::string& text) {
    engine::File::Write(SettingFolder() + name, text);
}

void LoginBridge::AppendInfo(const std::string& name, const std::string& text) {
    const auto* bytes = reinterpret_cast<const std::uint8_t*>(text.data());
    if (!core::FileUtils::AppendFile(SettingFolder(), name, {bytes, text.size()}))
        throw engine::FileError("can't append to " + name);
}

void LoginBridge::DeleteFile(const std::string& path) {
    std::error_code error;
    if (!std::filesystem::is_directory(path, error)) std::filesystem::remove(path, error);
    if (error) engine::Log::Error("删除文件失败:" + error.message());
}

void LoginBridge::SetStringPlayerPrefs(const std::string& key, const std::string& value) {
    Preferences::SetText(key, value);
    Preferences::Save();
}
std::string LoginBridge::GetStringPlayerPrefs(const std::string& key) {
    return Preferences::GetText(key);
}
void LoginBridge::ClearAllPrefs() {
    Preferences::DeleteAll();
    Preferences::Save();
}

std::string LoginBridge::GetLocalIp() {
    return engine::Device::HostAddress();
}

}  // namespace client
