#pragma once

#include <cstdint>
#include <memory>
#include <unordered_map>

#include "core/objects/OnDemand.h"
#include "engine/objects/Delegate.h"
#include "net/wire/NetMessage.h"

namespace net {

/// Called on the main thread.
using MessageHandler = engine::Delegate<void(NetMessage&)>;

/// Which messages become objects, and who gets them. The first registration of an id wins, for class and
/// handler each.
///
/// Filled on the main thread before the first connection; from then on every thread reads it.
class MessageRegistry {
public:
    static constexpr core::OnDemand<MessageRegistry> Instance{};

    template <class T>
    void Register(int id, MessageHandler handler) {
        RegisterType<T>(id);
        handlers_.try_emplace(id, std::move(handler));
    }
    template <class T>
    void RegisterType(int id) {
        types_.try_emplace(id, []() -> std::unique_ptr<NetMessage> { return std::make_unique<T>(); });
    }
    void Unregister(int id);

    bool IsRegistered(int id) const { return types_.contains(id); }
    /// None for an id without a class.
    std::unique_ptr<NetMessage> CreateMessage(int id) const;
    void Dispatch(int id, NetMessage& message) const;

private:
    std::unordered_map<int, std::unique_ptr<NetMessage> (*)()> types_;
    std::unordered_map<int, MessageHandler> handlers_;
};

}  // namespace net
