#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/base/Singleton.h"
#include "engine/base/Delegate.h"
#include "engine/base/Log.h"
#include "engine/base/Value.h"
#include "engine/host/Application.h"
#include "engine/host/Device.h"

namespace client {

/// How the device reaches the network. Reports carry the names, the device's own code the numbers.
enum class NetType { NONE = 0, WIFI = 1, _2G = 2, _3G = 3, _4G = 4 };

/// What this floor asks of later ones. Each of them fills its part when it starts; until then the answers
/// are those of a client without it. Main thread only.
struct ClientHooks {
    // ---- The scripts ----

    /// Raises one of the scripts' own events: by its name alone, or with a bool, a whole number or a text.
    static inline engine::Delegate<void(const std::string& event, const engine::Value& value)> RaiseScriptEvent =
        +[](const std::string&, const engine::Value&) { engine::Log::Warning("CsCallLuaMgr is not inited"); };
    /// Runs the scripts' due timers. Seconds of the frame, with and without the game's time scale.
    static inline engine::Delegate<void(float deltaTime, float unscaledDeltaTime)> CallScriptTimers;
    /// One message of a stored conversation.
    static inline engine::Delegate<void(const std::string& json)> AddPrivateByJson;

    // ---- The device and the publisher's SDK ----

    static inline engine::Delegate<NetType()> GetCurNetType =
        +[] { return engine::Device::HasNetwork() ? NetType::WIFI : NetType::NONE; };
    static inline engine::Delegate<std::string()> GetSdkPid = +[] { return std::string("0"); };
    static inline engine::Delegate<std::string()> GetSdkGid = +[] { return std::string("0"); };
    static inline engine::Delegate<void(const std::string& category, const std::string& id, const std::string& key,
                                        const std::string& value)>
        ReportEvent;
    static inline engine::Delegate<void()> RestartApplication = +[] { engine::Application::Restart(); };

    // ---- Services and resources ----

    /// Has the engine bridge run a service. False for a second one of its kind.
    static inline engine::Delegate<bool(std::shared_ptr<core::Singleton>)> AddSingleton;
    static inline engine::Delegate<std::shared_ptr<core::Singleton>()> GetSocketManager;
    /// The name under which a file of the package is stored.
    static inline engine::Delegate<std::string(const std::string& name)> GetEncodeStr =
        +[](const std::string& name) { return name; };
};

}  // namespace client
