#include <filesystem>
#include <variant>

#include "client/config/BuildConfig.h"
#include "client/config/ConfigLines.h"
#include "client/config/ResNameEncoder.h"
#include "client/config/SettingBridge.h"
#include "client/config/StartConfig.h"
#include "client/config/TextScrambler.h"
#include "client/global/PhoneProxy.h"
#include "client/log/CLog.h"
#include "core/config/ElementConfig.h"
#include "core/config/GameConfig.h"
#include "core/config/ServerConfig.h"
#include "core/device/CodePatchBootstrap.h"
#include "core/files/FileHelper.h"
#include "core/files/FileUtils.h"
#include "core/web/HttpUtils.h"
#include "data/table/ConvertUtil.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "engine/strings/Utf8.h"

namespace client {

namespace fs = std::filesystem;
using core::ServerConfig;
using data::ConvertUtil::ParseIntOrKeyword;
using data::ConvertUtil::Split;
using engine::Log::Error;
using std::to_string;

namespace {

const char* Text(bool flag) {
    return flag ? "True" : "False";
}
const char* CurrentWidth() {
    return BuildConfig::Is64() ? "64" : "32";
}

/// Of an installed version; none for a broken one.
std::optional<int> Installed(const std::string& key) {
    return engine::ParseNumber<std::int32_t>(SettingBridge::ReadValue(key));
}

void DeleteStale(const char* label, const std::string& path) {
    if (!fs::exists(path)) return;
    CLog::InfoU(label + path);
    engine::Guard("DeleteFile", [&] { core::FileUtils::DeleteFile(path); });
}

// ---- Versions of the package against those that are installed. A record changes last, so that a start which
// ---- is cut off in between does it again.

void TakeResVersion(const std::string& value) {
    BuildConfig::oriResVersion = value;
    const int app = ParseIntOrKeyword(value);
    const auto [a, b, isDone] = BuildConfig::ReadVersionConf();
    BuildConfig::CacheNewResVersion(a == -1 || b == -1 ? app : a);
    if (a == -1 || b == -1 || a >= app) return;

    CLog::Info("app > cache | " + to_string(app) + ">" + to_string(a));
    if (BuildConfig::fujiaResA) return CLog::Info("100m package, don't WriteVersionConf");
    CLog::Info("WriteVersionConf " + to_string(app) + "," + to_string(b) + " , " + Text(isDone));
    const int result = core::FileHelper::WriteVersionConf({app, b, isDone == 1});
    CLog::Info("writeResult " + to_string(result));
    if (result == -1) CLog::Error("WriteVersionConf 写入异常");
    if (result == 1) CLog::Info("WriteVersionConf 写入成功");
    if (result == 0) Error("WriteVersionConf 文件不存在");
    BuildConfig::CacheNewResVersion(app);
}

void TakeCodeVersion(const std::string& value) {
    const int packed = ParseIntOrKeyword(value);
    const std::optional<int> installed = Installed(BuildConfig::codeVersionPrefsKey);
    if (installed && *installed < packed) {
        CLog::Info("originCodeVersion>cacheCodeVersion" + value + " > " + to_string(*installed));
        DeleteStale("delete dllFile:", BuildConfig::GetDllPath());
        DeleteStale("delete dllFile2:", BuildConfig::GetDllPath2());
        BuildConfig::CacheNewCodeViersion(packed);
        core::Ask<PhoneProxy>().RestartApplication();
    } else if (installed && *installed > packed && !fs::exists(BuildConfig::GetDllPath())) {
        CLog::InfoU("the cache dll is can not found");
        DeleteStale("delete dllFile2:", BuildConfig::GetDllPath2());
        BuildConfig::CacheNewCodeViersion(packed);
    }
    BuildConfig::packCodeVersion = packed;
}

/// True when downloaded native code was stale and is gone, so that the client has to start anew.
bool TakeNatcodeVersion(const std::string& value) {
    const int packed = ParseIntOrKeyword(value);
    const std::string folder = core::CodePatchBootstrap::DataDir();
    const bool hasFolder = fs::exists(folder), isInUse = core::CodePatchBootstrap::HasPatchedCode();
    const int installed = Installed(BuildConfig::natcodeVersionPrefsKey).value_or(0);
    CLog::InfoU("cacheNatcodeVer:" + SettingBridge::ReadValue(BuildConfig::natcodeVersionPrefsKey) +
                " natcode_code_v:" + to_string(packed) + " " + Text(hasFolder) + " " + Text(isInUse) + " " +
                Text(BuildConfig::Is64Changed));
    BuildConfig::packNatcppVersion = packed;
    const bool isStale = installed == 0 ? hasFolder : !hasFolder || !isInUse || installed < packed;
    if (!isStale && !BuildConfig::Is64Changed) return false;

    CLog::Info("needClearNATcode");
    engine::Guard("needClearNATcode", [&] { core::FileUtils::DeletePathAndCurr(folder); });
    engine::Guard("needClearNATcode", [] { core::CodePatchBootstrap::use_data_dir("", ""); });
    SettingBridge::SetValue(BuildConfig::natcodeVersionPrefsKey, "");
    return !fs::exists(folder);  // while it is there, a restart would only come here again
}

void TakeLuaVersion(const std::string& value) {
    const int packed = ParseIntOrKeyword(value);
    const std::string text = SettingBridge::ReadValue(BuildConfig::luacodeVersionPrefsKey);
    const int installed = Installed(BuildConfig::luacodeVersionPrefsKey).value_or(0);
    CLog::InfoU("luacacheCodeVer = " + text + "  pack_luaversion = " + to_string(packed) +
                " Is64Changed=" + Text(BuildConfig::Is64Changed));
    BuildConfig::_luaVersion = packed;
    const bool isOlder = installed < packed && installed != -1 && !BuildConfig::fujiaResA;
    if (!BuildConfig::Is64Changed && !isOlder) return;
    BuildConfig::SetLuaCodeUnPackStatus("0");
    CLog::InfoU("originLuaVersion > cacheLuaversion" + to_string(packed) + " > " + text);
    DeleteStale("delete lua file:", BuildConfig::GetWritePath() + "/origin_lua.zip");
    DeleteStale("delete lua file:", BuildConfig::GetWritePath() + "/version_list_lua.txt");
    BuildConfig::CacheNewLuaCodeViersion(packed);
}

// ---- Keys

/// A bad number is logged and changes nothing.
void TakeNumber(const char* key, int& field, const std::string& value) {
    if (auto number = engine::ParseNumber<std::int32_t>(value))
        field = *number;
    else
        Error("buildconfig " + std::string(key) + " is no number: " + value);
}

void TakeSdkType(const std::string& value) {
    if (BuildConfig::IsEditor())
        BuildConfig::sdkType = 0;
    else
        TakeNumber("sdkType", BuildConfig::sdkType, value);
}
void TakeCsvVersion(const std::string& value) {
    TakeNumber("csv", BuildConfig::packCsvVersion, value);
    BuildConfig::_csv = BuildConfig::packCsvVersion;
}
void TakeNoAlertSize(const std::string& value) {
    TakeNumber("downlaodNoAlertSize", BuildConfig::DOWNLOAD_NO_ALERT_SIZE, value);
}
void TakeAddresses(const std::string& value) {
    BuildConfig::cdnIpAddressList = Split(value, '|');
}
void TakePorts(const std::string& value) {
    BuildConfig::cdnIpPortList = Split(value, '|');
}
void TakeSourceAddresses(const std::string& value) {
    if (!value.empty()) ServerConfig::s_sourceAddress = Split(value, '|');
}
void Ignore(const std::string&) {}

using BuildField = std::variant<bool*, std::string*, void (*)(const std::string&)>;
using B = BuildConfig;

const std::map<std::string_view, BuildField>& BuildFields() {
    static const std::map<std::string_view, BuildField> s_fields = {
        {"isNatcpp", &B::isNatcpp},
        {"isMicroend", &B::isMicroend},
        {"isInnerNet", &B::isInnerNet},
        {"isInnerServer", &B::isInnerServer},
        {"showLog", &B::showLog},
        {"hotload", &B::fuhua},
        {"jinhua", &B::fuhua},
        {"is_split_res", &B::is_split_res},
        {"is_gm", &B::is_gm},
        {"isShowCommunityIcon", &B::isShowCommunityIcon},
        {"ios_unpack", &B::ios_unpack},
        {"isCloud", &B::isCloud},
        {"Korea_IsAlpha", &B::Korea_IsAlpha},
        {"is3rdParty", &B::is3rdParty},

        {"uploadLogUrl", &B::uploadLogUrl},
        {"appVersion", &B::appVersion},
        {"app_str_v", &B::appVersionStr},
        {"resZLUrl", &B::resZLUrl},
        {"cdnIpResCatalog", &B::cdnIpResCatalog},
        {"importServerUrl", &B::importServerUrl},
        {"serversUrl", &B::serversUrl},
        {"loginCheckUrl", &B::loginCheckUrl},
        {"noticeUrl", &B::noticeUrl},
        {"rolesUrl", &B::rolesUrl},
        {"recommendServer", &B::recommendServer},
        {"zones", &B::zones},
        {"serverVersion", &B::serverVersion},
        {"internalImportServerUrl", &B::internalImportServerUrl},
        {"internalServersUrl", &B::internalServersUrl},
        {"internalLoginCheckUrl", &B::internalLoginCheckUrl},
        {"internalNoticeUrl", &B::internalNoticeUrl},
        {"internalRolesUrl", &B::internalRolesUrl},
        {"hw_packageName", &B::hw_packageName},
        {"hw_serviceCode", &B::hw_serviceCode},
        {"Korea_PayTidReq", &B::Korea_PayTidReq},
        {"Korea_PayOrder", &B::Korea_PayOrder},
        {"Korea_Push", &B::Korea_Push},

        {"resVersion", TakeResVersion},
        {"codeVersion", TakeCodeVersion},
        {"natcode_code_v", Ignore},  // taken after all others
        {"updateKey", Ignore},       // see SignedFiles
        {"luaVersion", TakeLuaVersion},
        {"cdnIpAddress", TakeAddresses},
        {"cdnIpPort", TakePorts},
        {"sourceAddress", TakeSourceAddresses},
        {"downlaodNoAlertSize", TakeNoAlertSize},
        {"sdkType", TakeSdkType},
        {"csv", TakeCsvVersion},
        {"lua_bundle_paths", Ignore},
        {"lua_bundle_names", Ignore},
        {"lua_bundle_versions", Ignore},
        {"lua_bundle_sizes", Ignore},
        {"splite_packKey", Ignore},
        {"splite_packreskey", Ignore},
    };
    return s_fields;
}

bool IsTrue(const std::string& value) {
    return engine::ToLower(value) == "true";
}

void Take(const std::string& key, const std::string& value) {
    auto found = BuildFields().find(key);
    if (found == BuildFields().end()) return Error("buildconfig配置中存在，但未处理到的字段：" + key);
    if (auto* flag = std::get_if<bool*>(&found->second))
        **flag = IsTrue(value);
    else if (auto* text = std::get_if<std::string*>(&found->second))
        **text = value;
    else
        std::get<void (*)(const std::string&)>(found->second)(value);
}

// ---- Servers

/// URLs have IPv6 numbers in brackets.
std::string InUrl(const std::string& address) {
    const bool isBare = address.find(':') != address.npos && address[0] != '[' && ServerConfig::IsIPAddress(address);
    return isBare ? "[" + address + "]" : address;
}
std::string BaseUrl(const std::string& address) {
    const std::string catalog = B::cdnIpResCatalog.empty() ? "" : "/" + B::cdnIpResCatalog;
    return (ServerConfig::IsIPAddress(address) ? "http://" + address + ":80" : "https://" + address + ":443") + catalog;
}
std::string Port(const std::string& address) {
    return ServerConfig::IsIPAddress(address) ? "80" : "443";
}

/// The lists as the file and the program gave them. What the client makes of them must not be worked on again
/// when the file is read once more.
struct GivenServers {
    std::vector<std::string> addresses, ports;
    std::optional<std::vector<std::string>> sources;
};
std::optional<GivenServers>& Given() {
    static std::optional<GivenServers> s_given;
    return s_given;
}

void RestoreServers() {
    if (!Given()) return;
    B::cdnIpAddressList = Given()->addresses;
    B::cdnIpPortList = Given()->ports;
    ServerConfig::s_sourceAddress = Given()->sources;
}

void SetUpServers() {
    Given() = {B::cdnIpAddressList, B::cdnIpPortList, ServerConfig::s_sourceAddress};
    if (!B::isInnerNet) {
        for (std::size_t i = 0; i < B::cdnIpPortList.size(); ++i)
            B::cdnIpPortList[i] = i < B::cdnIpAddressList.size() ? Port(B::cdnIpAddressList[i]) : "80";
        engine::Log::Info("port change to 443");
    }
    if (!B::resZLUrl.empty()) {  // a try at no host would be wasted
        B::cdnIpAddressList.push_back(B::resZLUrl);
        B::cdnIpPortList.push_back(Port(B::resZLUrl));
    }
    for (std::string& address : B::cdnIpAddressList) address = InUrl(address);
    B::CdnUrl = BaseUrl(B::cdnIpAddressList[0]);
    B::ZLUrl = BaseUrl(InUrl(B::resZLUrl));

    if (!ServerConfig::s_sourceAddress) {
        ServerConfig::s_sourceAddress = std::vector{B::ZLUrl};
    } else {
        for (std::string& address : *ServerConfig::s_sourceAddress) {
            if (!B::IsEditor()) address = BaseUrl(InUrl(address));
            engine::Log::Info("s_sourceAddress = " + address);
        }
    }

    core::GameConfig::s_bSplitABRes = B::is_split_res;
    engine::Log::Info(std::string("GlobalConfig.s_bSplitABRes = ") + Text(B::is_split_res));
    core::ElementConfig::s_bElementLogMissing = B::isInnerNet;
    ServerConfig::s_cdnAddressList = B::cdnIpAddressList;
    ServerConfig::s_cdnPortList = B::cdnIpPortList;
    ServerConfig::s_currentAddress = B::cdnIpAddressList[0];
    ServerConfig::s_currentPort = B::cdnIpPortList[0];
    ServerConfig::s_cdnResCatalog = B::cdnIpResCatalog;
}

// ---- The file

/// The one at `path`, or what the program has for a package without a readable one.
std::string ReadText(const std::string& path) {
    std::optional<core::Bytes> bytes;
    if (!path.empty()) engine::Guard("buildconfig", [&] { bytes = core::FileUtils::ReadFile(path); });
    if (bytes) {
        if (B::IsIos() && !B::IsRuveVuv()) TextScrambler::ScrambleBytes(*bytes);
        B::OnStep(120300);
    } else {
        bytes = core::FileUtils::ReadFile(engine::Application::DataFolder() + "/resources/buildconfig.txt");
    }
    return bytes ? std::string(bytes->begin(), bytes->end()) : "";
}

void ReadConfigText(const std::string& path, const engine::Delegate<void()>& onLoaded) {
    B::OnStep(120200);
    const std::string text = ReadText(path);
    CLog::InfoU("buildconfig:\n" + text);

    RestoreServers();
    B::BuildArgs.clear();
    std::vector<ConfigLine> lines = SplitConfig(text);
    for (const ConfigLine& line : lines) {
        if (!line.isWhole) {
            Error("buildconfig格式不正确 行：" + to_string(line.index));
            continue;
        }
        B::BuildArgs[line.key] = line.value;
        if (line.key == ConfigKeys::DownloadARes) B::fujiaResA = IsTrue(line.value);
    }
    // The client also starts where no setting can be written.
    for (const ConfigLine& line : lines)
        if (line.isWhole && line.key != ConfigKeys::DownloadARes)
            engine::Guard("buildconfig " + line.key, [&] { Take(line.key, line.value); });
    bool hasToRestart = false;
    engine::Guard("buildconfig", [&] {
        const std::optional<std::string> natcode = B::GetArgsValue("natcode_code_v");
        hasToRestart = B::IsAndroid() && natcode && TakeNatcodeVersion(*natcode);
        SettingBridge::SetValue("Is64Cache", CurrentWidth());
    });
    if (hasToRestart) return core::Ask<PhoneProxy>().RestartApplication();

    B::CheckVakreLocalIntegrity();
    SetUpServers();
    onLoaded();
}

/// Finds out whether the last run had another pointer size.
void CheckWidth() {
    const std::string current = CurrentWidth();
    std::string cached = B::Is64Cache();
    CLog::Info("CSVersion " + to_string(B::CSVersion));
    CLog::Info("steramAssetPath " + B::packConfigPath);
    CLog::Info("cachePath " + B::cacheConfigPath);
    CLog::Info("is64:" + current);
    CLog::Info("is64Cache:" + cached);
    if (B::IsAndroid()) {
        // Clients that stored no size were 32 bits wide.
        const bool isFirstRun = !fs::exists(B::cacheConfigPath);
        if (cached.empty() && (isFirstRun || !B::Is64())) {
            CLog::Info(isFirstRun ? "is64Cache change 1 " : "is64Cache change 2 ");
            cached = current;
        }
        B::Is64Changed = cached != current;
    }
    CLog::Info(std::string("Is64Changed:") + Text(B::Is64Changed));
}

}  // namespace

void BuildConfig::LoadConfig(engine::Delegate<void()> onLoaded) {
    StaticInit();
    const std::string name = ResNameEncoder::GetEncodeStr("buildconfig.txt");
    cacheConfigPath = GetWritePath() + "/" + name;
    packConfigPath = engine::Application::PackageFolder() + "/" + name;
    CheckWidth();

    InKaoShiTime = StartConfig::InKaoShiTime();
    if (InKaoShiTime) StartConfigKaoShi = true;
    CLog::Info(std::string("InKaoShi:") + Text(InKaoShiTime));
    CLog::Info("GetAndroidFilePath:" + core::CodePatchBootstrap::GetFilesDir());
    core::FileUtils::LogUnitPath();

    if (fs::exists(packConfigPath)) {
        engine::Log::Info("BuildConfig File.Copy");
        // Without room for the copy, the file itself will do.
        const bool isCopied = core::FileUtils::CopyFile(packConfigPath, cacheConfigPath, true);
        return ReadConfigText(isCopied ? cacheConfigPath : packConfigPath, onLoaded);
    }
    engine::Log::Info("BuildConfig DownloadFile");
    auto read = [onLoaded](core::HttpUtils::Request request) {
        ReadConfigText(request->ErrorText().empty() ? cacheConfigPath : "", onLoaded);
    };
    core::HttpUtils::Instance->DownloadFile(ToUrlPath(packConfigPath), cacheConfigPath, read, false);
}

}  // namespace client
