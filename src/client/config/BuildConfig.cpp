/*
 * Tells which versions of the program's parts are installed and where its files lie, and rewrites
 * server URLs. Versions kept in the local settings are read anew on each call, with a static field
 * as the fallback; the functions that cache a new version write both. Two of the queries also
 * change state: csv lifts a stored version that is below the package's, and
 * IsInnerNetWindowsUseLocalLua remembers its first lookup.
 */
#include "client/config/BuildConfig.h"

#include <filesystem>

#include "client/config/SettingBridge.h"
#include "client/global/GameGlobal.h"
#include "client/global/PhoneProxy.h"
#include "client/log/CLog.h"
#include "core/files/FileHelper.h"
#include "data/table/ConvertUtil.h"
#include "engine/files/File.h"
#include "engine/host/Device.h"
#include "engine/log/Log.h"

namespace client {

namespace Application = engine::Application;
using data::ConvertUtil::Replace;

namespace {

constexpr const char *kCodeLibrary = "Game-Code.dll", *kNativeLibrary = "game_native.dll";

/// What the settings hold under the key, or the package's own version. A broken setting counts as none.
int InstalledVersion(const std::string& key, int packed) {
    // The two versions are not compared: with 10 in the package, a stored "12" gives 12 and a
    // stored "7" gives 7, while "abc" gives 10.
    return engine::ParseNumber<std::int32_t>(SettingBridge::ReadValue(key)).value_or(packed);
}

}  // namespace

std::optional<std::string> BuildConfig::GetArgsValue(const std::string& key) {
    auto found = BuildArgs.find(key);
    return found == BuildArgs.end() ? std::nullopt : std::optional(found->second);
}

int BuildConfig::codeVersion() {
    return InstalledVersion(codeVersionPrefsKey, packCodeVersion);
}
int BuildConfig::natcodeVersion() {
    return InstalledVersion(natcodeVersionPrefsKey, packNatcppVersion);
}
int BuildConfig::luaVersion() {
    return InstalledVersion(luacodeVersionPrefsKey, _luaVersion);
}
int BuildConfig::cacheResBVersion() {
    return InstalledVersion(cachResBKey, packResBVersion);
}
int BuildConfig::skinVersion() {
    return InstalledVersion(cachSkinVerKey, packSkinVersion);
}
int BuildConfig::csv() {
    const int version = InstalledVersion(csvVersionPrefsKey, _csv);
    // With 7 stored and 10 in the package, 10 is written to the setting and to _csv, so the next
    // call reads 10 and writes nothing.
    if (version >= packCsvVersion) return version;
    CacheNewCSVViersion(packCsvVersion);
    return packCsvVersion;
}
std::string BuildConfig::Is64Cache() {
    return SettingBridge::ReadValue("Is64Cache");
}

// Like its siblings below, it sets the static field too, so that the fallback of the matching
// getter agrees with the setting.
void BuildConfig::CacheNewCodeViersion(int version) {
    packCodeVersion = version;
    SettingBridge::SetValue(codeVersionPrefsKey, std::to_string(version));
}
void BuildConfig::CacheNewNatcodeViersion(int version) {
    packNatcppVersion = version;
    SettingBridge::SetValue(natcodeVersionPrefsKey, std::to_string(version));
}
void BuildConfig::CacheNewLuaCodeViersion(int version) {
    _luaVersion = version;
    CLog::InfoU("CacheNewLuaCodeViersion " + std::to_string(version));
    SettingBridge::SetValue(luacodeVersionPrefsKey, std::to_string(version));
}
void BuildConfig::CacheNewSkinViersion(int version) {
    packSkinVersion = version;
    CLog::InfoU("CacheNewSkinViersion " + std::to_string(version));
    SettingBridge::SetValue(cachSkinVerKey, std::to_string(version));
}
void BuildConfig::CacheCacheResBVersion(int version) {
    packResBVersion = version;
    SettingBridge::SetValue(cachResBKey, std::to_string(version));
}
void BuildConfig::CacheNewCSVViersion(int version) {
    _csv = version;
    SettingBridge::SetValue(csvVersionPrefsKey, std::to_string(version));
}

void BuildConfig::SetLuaCodeUnPackStatus(const std::string& status) {
    CLog::InfoU("SetLuaCodeUnPackStatus " + status);
    SettingBridge::SetValue(luacodeVersionUnpackPrefsKey, status);
}

bool BuildConfig::IsLuaCodeUnpack() {
    const std::string status = SettingBridge::ReadValue(luacodeVersionUnpackPrefsKey);
    CLog::InfoU("IsLuaCodeUnpack " + status);
    // Any other text counts as not unpacked.
    return status == "1";
}

void BuildConfig::CheckVakreLocalIntegrity() {
    // The unpacked files matter where scripts are loaded from a folder, which is what LowMemMode
    // tells; elsewhere their absence changes nothing.
    if (!IsLuaCodeUnpack() || !LowMemMode()) return;
    // One file stands for the whole pack. It is looked for in the folder of the current pointer
    // size, so files unpacked for the other size don't count.
    if (std::filesystem::exists(GetWritePath() + (Is64() ? "/64" : "/32") + "/Vakre/hostlib.lua")) return;
    SetLuaCodeUnPackStatus("0");
    CLog::InfoU("CheckVakreLocalIntegrity SetLuaCodeUnPackStatus 0");
}

std::array<int, 3> BuildConfig::ReadVersionConf() {
    const core::FileHelper::VersionConf versions = core::FileHelper::ReadVersionConf();
    // Reading the versions also refreshes DoneB, which the result repeats as 0 or 1.
    DoneB = versions.extraPackDownloaded;
    CLog::Info("resVersion cache = " + std::to_string(versions.resVersion) + "_" +
               std::to_string(versions.extraPackVersion) + "_" + std::to_string(DoneB));
    return {versions.resVersion, versions.extraPackVersion, DoneB};
}

void BuildConfig::UpdateVersionStr() {
    // Begun anew from the program's version, so repeated calls don't pile up. "1.2" with the
    // versions 3, 45 and 678 becomes "1.2_3_45_678".
    versionStr = appVersionStr;
    for (int version : {natcodeVersion(), luaVersion(), resVersion()}) versionStr += "_" + std::to_string(version);
}

void BuildConfig::StaticInit() {
    CachePersistentDataPath = Application::PersistentFolder();
    temporaryCachePath = Application::CacheFolder();
    LocalIP = engine::Device::HostAddress();
}

std::string BuildConfig::GetDllPath() {
    return GetWritePath() + "/" + kCodeLibrary;
}
std::string BuildConfig::GetDllPath2() {
    return "/data/data/" + Application::Identifier() + "/files/" + kCodeLibrary;
}
std::string BuildConfig::GetPCJittaDllPath() {
    return Application::DataFolder() + "/Managed/" + kCodeLibrary;
}
std::string BuildConfig::GetPCNatCodeDllPath() {
    const std::string& folder = Application::DataFolder();
    // Cuts off the last part of the data folder, as the library lies beside it:
    // "C:/Play/Game_Data" gives "C:/Play/game_native.dll".
    return folder.substr(0, folder.rfind('/')) + "/" + kNativeLibrary;
}

bool BuildConfig::IsInnerNetWindowsUseLocalLua() {
    // Tested before the remembered answer, so a call made while isInnerNet is still false doesn't
    // settle the lookup.
    if (!IsInnerNetWindows()) return false;
    if (pcUseLocalLua != -1) return pcUseLocalLua == 1;
    // -1 stands for not looked up yet. Setting 0 first makes each early return below leave a
    // remembered no, and the disk is not asked again.
    pcUseLocalLua = 0;
    CLog::Info("IsInnerNetWindowsUseLocalLua init");
    const std::string path = Replace(GetWritePath(), "/update", "") + "/PathToAssets.txt";
    if (!std::filesystem::exists(path)) return false;
    const std::string text = engine::File::ReadText(path);
    CLog::Info("IsInnerNetWindowsUseLocalLua PathToAssets:" + text);
    // Five characters or fewer count as no path. The text serves here for its length and the log;
    // the result is just yes or no.
    if (text.size() <= 5) return false;
    pcUseLocalLua = 1;
    CLog::Info("IsInnerNetWindowsUseLocalLua useLocalLua");
    return true;
}

bool BuildConfig::IsWifi() {
    return core::Ask<PhoneProxy>().GetCurNetType() == NetType::WIFI;
}
bool BuildConfig::IsAlertJinHua(int size) {
    const bool isKorean = hw_packageName.find("hanguo") != std::string::npos;
    // A size equal to the limit doesn't ask yet. Packages with "hanguo" in their name ask above it
    // even on Wi-Fi.
    return size > DOWNLOAD_NO_ALERT_SIZE && (isKorean || !IsWifi());
}
bool BuildConfig::IsRuveVuv() {
    return splitePackKey.empty() || splitePackKey == SplitPackageConst::PACKAGE_NAME;
}

namespace {

/// Wherever it stands whole: 10.0.0.1 is no part of 10.0.0.12.
std::string ReplaceHost(std::string url, const std::string& host, const std::string& next) {
    constexpr std::string_view kHostLetters = "0123456789.-abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";
    // For a match at the very start, at - 1 wraps round to the largest size_t, which fails the
    // bounds test, so the start of the URL counts as a boundary.
    auto goesOn = [&](std::size_t at) { return at < url.size() && kHostLetters.find(url[at]) != kHostLetters.npos; };
    for (std::size_t at = 0; (at = url.find(host, at)) != url.npos;) {
        const bool isWhole = !goesOn(at - 1) && !goesOn(at + host.size());
        if (isWhole) url.replace(at, host.size(), next);
        // Goes on behind the inserted text. With a single address in the list, next equals host,
        // and the loop would find it again without end. After a partial match one step is enough.
        at += isWhole ? next.size() : 1;
    }
    return url;
}

}  // namespace

std::string BuildConfig::ReplaceNextResUrl(const std::string& url) {
    for (std::size_t i = 0; i < cdnIpAddressList.size(); ++i) {
        // An empty text is found at every position, so such an entry can't serve as the host to
        // look for.
        if (cdnIpAddressList[i].empty()) continue;
        std::string replaced =
            ReplaceHost(url, cdnIpAddressList[i], cdnIpAddressList[(i + 1) % cdnIpAddressList.size()]);
        // Stops at the first change. In a list of A, B and C, a URL on A would otherwise move to B
        // and in the next round on to C. The modulo takes C back to A.
        if (replaced != url) return replaced;
    }
    return url;
}
std::string BuildConfig::ToUrlPath(const std::string& path) {
    return path.starts_with("http") || path.starts_with("file://") ? path : "file://" + path;
}
std::string BuildConfig::ToFilePath(const std::string& url) {
    return url.starts_with("file://") ? url.substr(7) : url;
}

}  // namespace client
