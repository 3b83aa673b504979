/*
 * Recognises IP addresses and steps through the download servers.
 */
#include "core/config/ServerConfig.h"

#include <arpa/inet.h>

namespace core {

bool ServerConfig::IsIPAddress(const std::string& text) {
    // Its 16 bytes also have room for an IPv4 address.
    in6_addr address;
    if (inet_pton(AF_INET, text.c_str(), &address) == 1) return true;
    // inet_pton takes no brackets: "[::1]" becomes "::1".
    const bool hasBrackets = text.starts_with('[') && text.ends_with(']');
    return inet_pton(AF_INET6, (hasBrackets ? text.substr(1, text.size() - 2) : text).c_str(), &address) == 1;
}

void ServerConfig::NextServerAddress() {
    // An empty list gives 0.
    if (++s_nCurUseHttpUrl >= static_cast<int>(s_cdnAddressList.size())) s_nCurUseHttpUrl = 0;
}

}  // namespace core
