/*
 * Sends an event to the native listeners first and then to the scripts; DispatchEvent gives the
 * scripts only the name, while Raise passes them the value too.
 */
#include "client/events/GlobalEvent.h"

#include "client/global/ClientHooks.h"

namespace client {

ENGINE_DEFINE(GlobalEventManager, core::EventNotifier, "CCore.GlobalEvent.Manager.GlobalEventManager") {}

void GlobalEventManager::DispatchEvent(const std::string& name, const engine::Value& argument) {
    EventNotifier::DispatchEvent(name, argument);
    ClientHooks::RaiseScriptEvent(name, {});
}

void GlobalEventManager::Raise(const std::string& name, const engine::Value& value) {
    EventNotifier::DispatchEvent(name, value);
    ClientHooks::RaiseScriptEvent(name, value);
}

}  // namespace client
