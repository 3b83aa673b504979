/*
 * Answers for a device without an SDK from what the engine knows.
 */
#include "client/global/PhoneProxy.h"

#include "engine/host/Application.h"
#include "engine/host/Device.h"

namespace client {

NetType NoPhone::GetCurNetType() {
    // The answer is only yes or no, so any network counts as WIFI.
    return engine::Device::HasNetwork() ? NetType::WIFI : NetType::NONE;
}

void NoPhone::RestartApplication() {
    engine::Application::Restart();
}

PhoneProxy& PhoneProxy::Nobody() {
    static NoPhone nobody;
    return nobody;
}

}  // namespace client
