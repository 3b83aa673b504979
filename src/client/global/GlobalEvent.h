#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "core/objects/EventNotifier.h"

namespace client {

/// The events that the framework itself raises through GlobalEventManager.
struct GlobalEventName {
    static constexpr const char *SocketConnect = "SocketConnect", *SocketError = "SocketError",
                                *SocketLost = "SocketLost", *ApplicationFocus = "ApplicationFocus",
                                *PreventStart = "PreventStart", *CrossServerConnect = "CrossServerConnect",
                                *CrossServerConnectError = "CrossServerConnectError",
                                *UITweenStateChanged = "UITweenStateChanged", *ApplicationPause = "ApplicationPause";
};

/// Events of the whole client: each reaches the handlers of its name, then the scripts. Main thread only.
class GlobalEventManager : public core::EventNotifier {
    ENGINE_TYPE(GlobalEventManager);

public:
    GlobalEventManager() : EventNotifier(false, 6) {}
    /// None until GameGlobal::Init.
    static inline std::shared_ptr<GlobalEventManager> Instance;

    /// The scripts get the name alone.
    void DispatchEvent(const std::string& name, const engine::Value& argument) override;

    void RaiseEventBool(const std::string& name, bool value) { Raise(name, value); }
    void RaiseEventInt(const std::string& name, std::int32_t value) { Raise(name, value); }
    void RaiseEventString(const std::string& name, const std::string& value) { Raise(name, value); }

private:
    void Raise(const std::string& name, const engine::Value& value);
};

}  // namespace client
