/*
 * Hands an event to the client's handlers first and to the scripts second, on both paths.
 */
#include "client/global/GlobalEvent.h"

#include "client/global/ScriptProxy.h"

namespace client {

ENGINE_DEFINE(GlobalEventManager, core::EventNotifier, "CCore.GlobalEvent.Manager.GlobalEventManager") {}

void GlobalEventManager::DispatchEvent(const std::string& name, const engine::Value& argument) {
    EventNotifier::DispatchEvent(name, argument);
    core::Ask<ScriptProxy>().RaiseEvent(name, {});
}

void GlobalEventManager::Raise(const std::string& name, const engine::Value& value) {
    // Names the base outright: the override above would tell the scripts too, and they would hear
    // the event twice.
    EventNotifier::DispatchEvent(name, value);
    core::Ask<ScriptProxy>().RaiseEvent(name, value);
}

}  // namespace client
