#pragma once

#include <array>
#include <atomic>
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "client/config/SplitPackageConst.h"
#include "client/global/GameGlobal.h"
#include "engine/host/Application.h"
#include "engine/objects/Delegate.h"

namespace client {

/// How this package was built, where its servers and files are, and which versions of its parts are installed.
///
/// LoadConfig fills it once at the start from "buildconfig.txt"; scripts and other floors change some fields
/// later. The installed versions live in the local settings and survive updates of the package. Main thread
/// only, except the fields and functions that say otherwise.
class BuildConfig {
public:
    /// Reads the file anew, removes downloads that are older than the package, and calls `onLoaded` in this
    /// call or in a later frame. It is not called where stale compiled code ends in a restart.
    static void LoadConfig(engine::Delegate<void()> onLoaded);
    /// What a line of the last file said, whether the client knows its key or not.
    static std::optional<std::string> GetArgsValue(const std::string& key);
    static inline std::map<std::string, std::string> BuildArgs;
    /// Hears how far the reading of the file has come, by the codes of the click stream.
    static inline engine::Delegate<void(int code)> OnStep;

    // ---- Installed versions ----

    /// Downloaded ones win over those of the package.
    static int codeVersion();
    static int natcodeVersion();
    static int luaVersion();
    static int cacheResBVersion();
    static int skinVersion();
    /// Never below the package's.
    static int csv();
    static int resVersion() { return cachedResVersion; }

    static void CacheNewCodeViersion(int version);
    static void CacheNewNatcodeViersion(int version);
    static void CacheNewLuaCodeViersion(int version);
    static void CacheNewSkinViersion(int version);
    static void CacheCacheResBVersion(int version);
    static void CacheNewCSVViersion(int version);
    /// For this run only.
    static void CacheNewResVersion(int version) { cachedResVersion = version; }

    /// "1" once the script pack is unpacked.
    static void SetLuaCodeUnPackStatus(const std::string& status);
    static bool IsLuaCodeUnpack();
    /// Has the script pack unpacked again where its files are gone.
    static void CheckVakreLocalIntegrity();

    /// The versions of the A and B resources, -1 for none, and 1 when B is complete.
    static std::array<int, 3> ReadVersionConf();
    static void UpdateVersionStr();
    /// What players are shown: the versions of program, native code, scripts and resources.
    static inline std::string versionStr;

    static inline int packCodeVersion = 0, packNatcppVersion = 0, _luaVersion = 0, packResBVersion = 0,
                      packSkinVersion = 0;
    static inline int _csv = 0, packCsvVersion = 0;
    static inline int cachedResVersion = 0;
    static inline std::string oriResVersion = "0";
    static inline std::string appVersion = "1", appVersionStr = "1";
    static inline int CSVersion = 33;

    /// The last run had another pointer size, so its compiled downloads don't fit. Android only.
    static inline bool Is64Changed = false;
    static std::string Is64Cache();

    // ---- Folders and files ----

    /// What the client writes lies below it. Without "/" at the end.
    static const std::string& GetWritePath() {
        return CachePersistentDataPath.empty() ? engine::Application::PersistentFolder() : CachePersistentDataPath;
    }
    /// Puts the folders back to the engine's own; LoadConfig begins with it. They are empty before.
    static void StaticInit();
    static inline std::string CachePersistentDataPath, temporaryCachePath;
    /// The copy of the file that is read, and the package's own one.
    static inline std::string cacheConfigPath, packConfigPath;

    /// Where downloaded code of the game lies, on the device and on a desktop.
    static std::string GetDllPath();
    static std::string GetDllPath2();
    static std::string GetPCJittaDllPath();
    static std::string GetPCNatCodeDllPath();

    static inline std::string MESSAGE_VER = "messagever.txt", MESSAGE_DATA = "messageLua.json";
    static std::string GetMSGFileName() { return "messageLua.json"; }

    // ---- The platform ----

    static int platform() { return static_cast<int>(engine::Application::Platform()); }
    static bool IsAndroid() { return engine::Application::Platform() == engine::RuntimePlatform::Android; }
    static bool IsIos() { return engine::Application::Platform() == engine::RuntimePlatform::IPhonePlayer; }
    static bool IsWindows() { return engine::Application::Platform() == engine::RuntimePlatform::WindowsPlayer; }
    static bool IsHuvoGame() { return IsWindows(); }
    static bool IsEditor() { return engine::Application::IsEditor(); }
    static constexpr bool Is64() { return sizeof(void*) == 8; }
    static constexpr bool UseSysdk() { return false; }
    static bool IsInnerNetWindows() { return IsWindows() && isInnerNet; }
    /// Developers may name a folder of loose scripts. Looked up once.
    static bool IsInnerNetWindowsUseLocalLua();
    /// Scripts are unpacked into a folder and loaded from there, not kept in memory. For developers.
    static bool LowMemMode() { return IsEditor() || IsInnerNetWindowsUseLocalLua(); }
    static inline int pcUseLocalLua = -1;

    static bool IsWifi();
    /// Whether the player is asked before so many bytes are loaded.
    static bool IsAlertJinHua(int size);
    static inline int DOWNLOAD_NO_ALERT_SIZE = 20 * 1024 * 1024;

    // ---- Servers ----

    /// The n-th port belongs to the n-th address; the main resource server is the last one.
    static inline std::vector<std::string> cdnIpAddressList = {"192.168.0.1"}, cdnIpPortList = {"8039"};
    static inline std::string cdnIpResCatalog, resZLUrl;
    /// The roots of the first content server and of the main resource server.
    static inline std::string CdnUrl, ZLUrl;
    /// The same file on the next content server.
    static std::string ReplaceNextResUrl(const std::string& url);
    static std::string ToUrlPath(const std::string& path);
    static std::string ToFilePath(const std::string& url);

    static inline std::string uploadLogUrl, importServerUrl, serversUrl, rolesUrl, loginCheckUrl, noticeUrl,
        recommendServer, zones, serverVersion;
    static inline std::string internalImportServerUrl, internalServersUrl, internalRolesUrl, internalLoginCheckUrl,
        internalNoticeUrl;

    // ---- The package ----

    /// The word and the resource key under which the package's names are scrambled.
    static std::string GetCurPackKey() { return splitePackKey; }
    static std::string GetCurPackResKey() { return splite_packreskey; }
    static inline std::string splitePackKey = SplitPackageConst::PACKAGE_NAME, splite_packreskey;
    /// The main package, not one that was split off.
    static bool IsRuveVuv();
    static std::string GetSplitPackageUrlAdd() { return IsRuveVuv() ? "" : "vemra_"; }

    static inline bool isMicroend = false, isInnerNet = false, isInnerServer = false, isCloud = false, is_gm = false,
                       showLog = false, is3rdParty = false, ios_unpack = false, isNatcpp = true;
    /// Resources come in two packs. The second, B, may still be loading.
    static inline bool is_split_res = false, DoneB = false;
    /// The package loads its A resources after the installation.
    static inline bool fujiaResA = false;
    static inline std::string fujiaResAKey = "downloadaressuccess";
    /// Updates are looked for at the start.
    static inline bool fuhua = false;

    static inline int sdkType = 1, clickStreamType = 0;
    /// The publisher's ids of product and game.
    static inline std::string Pid, Gid;
    static inline std::string hw_packageName, hw_serviceCode, Korea_PayTidReq, Korea_PayOrder, Korea_Push;
    static inline bool Korea_IsAlpha = false, isShowCommunityIcon = false, isShowCommunityQuestionnaire = true;

    // ---- Review ----

    static constexpr std::atomic<bool>& InKaoShiTime = GameGlobal::InKaoShiTime;
    /// Which start configuration is asked for.
    static inline bool StartConfigKaoShi = false, StartConfigCeshi = false;
    static inline bool IOSKaoShi17 = false;

    // ---- Set and read by others ----

    static inline std::string messageVersion, verConfigContent, LocalIP;
    static inline bool UseLongByte = false, UseProtoStringByteBuff = false, UseLuaCSArr = false;
    static inline bool ClearLuaChacheCase = true, IosUseCopyAbFile = true, IsMyMiniGame = false;

    /// Names of the local settings that hold the installed versions.
    static inline std::string csvVersionPrefsKey = "_csvVersion_", codeVersionPrefsKey = "_codeVersion_",
                              natcodeVersionPrefsKey = "_natcodeVersion_", luacodeVersionPrefsKey = "_luacodeVersion_",
                              luacodeVersionUnpackPrefsKey = "_luacodeVersion_unpack_", cachResBKey = "_cachResBKey_",
                              cachSkinVerKey = "_skinVersion_";
};

}  // namespace client
