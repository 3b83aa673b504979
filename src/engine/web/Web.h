#pragma once

#include <filesystem>
#include <string>

/// What both web clients share. Settings hold for every exchange that begins after them. Any thread
/// may call these, except Stop.
namespace engine::Web {

/// Trusts the authorities in this PEM file besides the machine's own. An empty path ends that.
void SetAuthorityFile(std::filesystem::path path);

/// Sends what is meant for `host` to a port of this machine; certificates still have to be the
/// host's. "*" means every host, port 0 every port; the oldest entry that fits counts. While there
/// are entries, nothing goes through a proxy.
void MapAddress(std::string host, int port, int localPort);
void ClearAddresses();

/// Fails every WebRequest that still runs and joins their thread. The program's end needs it; a later
/// request starts the thread again. Main thread only.
void Stop();

}  // namespace engine::Web
