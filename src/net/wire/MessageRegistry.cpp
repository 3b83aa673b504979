#include "net/wire/MessageRegistry.h"

namespace net {

MessageRegistry MessageRegistry::Instance;

void MessageRegistry::Unregister(int id) {
    types.erase(id);
    handlers.erase(id);
}

std::unique_ptr<NetMessage> MessageRegistry::CreateMessage(int id) const {
    auto found = types.find(id);
    return found == types.end() ? nullptr : found->second();
}

void MessageRegistry::Dispatch(int id, NetMessage& message) const {
    auto found = handlers.find(id);
    if (found != handlers.end()) found->second(message);
}

}  // namespace net
