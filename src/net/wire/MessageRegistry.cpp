/*
 * Looks up classes and handlers by id in two separate maps, so an id may have one without the
 * other; dispatching without a handler does nothing.
 */
#include "net/wire/MessageRegistry.h"

namespace net {

void MessageRegistry::Unregister(int id) {
    types_.erase(id);
    handlers_.erase(id);
}

std::unique_ptr<NetMessage> MessageRegistry::CreateMessage(int id) const {
    auto found = types_.find(id);
    return found == types_.end() ? nullptr : found->second();
}

void MessageRegistry::Dispatch(int id, NetMessage& message) const {
    auto found = handlers_.find(id);
    if (found != handlers_.end()) found->second(message);
}

}  // namespace net
