#pragma once

#include <optional>
#include <string>

/// Small texts that stay on the device: files in the folder of settings, and the engine's preferences. Main
/// thread only.
namespace client::LoginBridge {

/// Ends with "/". A file's name is taken as it is.
std::string SettingFolder();

/// The file operations throw engine::FileError, except DeleteFile.

/// None where there is no such file.
std::optional<std::string> LoadSavedInfo(const std::string& name);
/// Replaces the file whole or not at all.
void SaveInfo(const std::string& name, const std::string& text);
void AppendInfo(const std::string& name, const std::string& text);
/// By its full path. A failure is only logged.
void DeleteFile(const std::string& path);

/// Written at once.
void SetStringPlayerPrefs(const std::string& key, const std::string& value);
/// Empty where there is no such key.
std::string GetStringPlayerPrefs(const std::string& key);
void ClearAllPrefs();

/// The IPv4 address in the local network; empty without one.
std::string GetLocalIp();

}  // namespace client::LoginBridge
