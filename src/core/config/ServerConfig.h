#pragma once

#include <optional>
#include <string>
#include <vector>

namespace core {

/// Where the resources come from. The build configuration fills it at the start. Main thread only.
class ServerConfig {
public:
    static inline std::string s_scheme = "https";
    /// The n-th port belongs to the n-th address.
    static inline std::vector<std::string> s_cdnAddressList, s_cdnPortList;
    /// Stands between the address and a resource's own path.
    static inline std::string s_cdnResCatalog;
    static inline std::string s_currentAddress = "127.0.0.1", s_currentPort = "80";
    /// Whole URLs, without "/" at the end. None where the build names no such list.
    static inline std::optional<std::vector<std::string>> s_sourceAddress;

    /// IPv4 or IPv6, which may stand in brackets. Such servers are asked without TLS.
    static bool IsIPAddress(const std::string& text);
    static constexpr int HttpPort() { return 80; }
    static constexpr int HttpsPort() { return 443; }

    /// The entry of the address list that downloads use now.
    static inline int s_nCurUseHttpUrl = 0;
    /// Back to the first one after the last.
    static void NextServerAddress();
};

}  // namespace core
