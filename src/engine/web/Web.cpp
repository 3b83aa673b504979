/*
 * Keeps the process-wide web settings behind one mutex. The setters change them in place, and each
 * new Transfer takes a copy through CurrentWebSettings, so no lock is held during an exchange.
 */
#include "engine/web/Web.h"

#include <mutex>

#include "engine/web/Transfer.h"
#include "engine/web/WebThread.h"

namespace engine {
namespace {

struct Guarded {
    std::mutex mutex;
    WebSettings settings;
};
Guarded& GetGuarded() {
    static Guarded& guarded = *new Guarded;  // other threads may ask while statics go
    return guarded;
}

}  // namespace

WebSettings CurrentWebSettings() {
    std::lock_guard lock(GetGuarded().mutex);
    return GetGuarded().settings;
}

namespace Web {

void SetAuthorityFile(std::filesystem::path path) {
    std::lock_guard lock(GetGuarded().mutex);
    GetGuarded().settings.authorityFile = path.string();
}

void MapAddress(std::string host, int port, int localPort) {
    std::string entry = host == "*" ? "" : std::move(host);
    entry += ":" + (port == 0 ? "" : std::to_string(port)) + ":127.0.0.1:" + std::to_string(localPort);
    std::lock_guard lock(GetGuarded().mutex);
    GetGuarded().settings.addresses.push_back(std::move(entry));
}

void ClearAddresses() {
    std::lock_guard lock(GetGuarded().mutex);
    GetGuarded().settings.addresses.clear();
}

void Stop() {
    WebThread::Stop();
}

}  // namespace Web
}  // namespace engine
