#pragma once

#include <chrono>
#include <cstdint>
#include <string>
#include <vector>

namespace client {

/// Where the publisher's services are and which keys they want.
///
/// The addresses and keys belong to a deployment: the program sets them before the client starts, and the
/// keys are empty until then. Scripts see all of it, and may change the last four. Main thread only.
struct SplitPackageConst {
    static constexpr const char *PACKAGE_NAME = "vemra", *PACKAGE_KEY = "", *QuorelCode = "vemra";

    static inline std::string HTTPS_HOST = "api.vemra.example";
    static inline std::string QuorelURL = "https://api.vemra.example/v1/vemra/mainland/client";  ///< logins
    static inline std::string BSD_URL = "https://log.vemra.example/vemra-client";                ///< captured logs
    static inline std::string CLICK_URL = "https://click.vemra.example/click";
    static inline std::string IMEI_URL = "https://device.vemra.example";
    static inline std::string IMEI_KEY;  ///< 32 characters; signs the report of the device
    static constexpr const char* IMEI_GAME_TISHEN = "mainland";
    /// Speech recognition, with keys of 24 and 32 characters.
    static inline std::string VOICE_SERVER_URL = "http://voice.vemra.example/server_api", VOICE_KEY, VOICE_SECRET_KEY;
    static constexpr const char *UPLOAD_ERRO_URL = "", *KaoShiServerVersion = "";
    static constexpr bool IsMyMiniGame = false;

    /// Scrambles texts; 0 leaves them plain.
    static inline std::uint8_t STRKEY = 0;
    /// UTC. Until then the client is under review.
    static inline std::chrono::sys_seconds KaoShiEndTime =
        std::chrono::sys_days(std::chrono::year(1949) / std::chrono::October / 1);
    static inline bool IsMiniSplite = false;
    static inline std::vector<std::string> LOADING_STRING;
};

/// Words that keys of configurations are made of.
struct ConfigKeys {
    static constexpr const char *Download = "download", *Purchase = "purchase", *Payment = "payment",
                                *DownloadARes = "downloadARes", *VersionWord = "version", *VersionSuffix = "Version",
                                *LuaWord = "lua", *ResWord = "res";
};

}  // namespace client
