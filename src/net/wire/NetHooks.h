#pragma once

#include <string>

#include "engine/base/Delegate.h"

namespace net {

class MessageData;

/// What the line to the game server asks of others. Each fills its part before the first connection. All
/// are called on the main thread.
struct NetHooks {
    /// Gives decoded values to the scripts: fills their tables, resets the data, then calls them. What
    /// throws before the reset gets the same values again in the next frame. The data's own switches tell
    /// what lies where: those of BuildConfig may have changed since.
    static inline engine::Delegate<void(MessageData&)> ReceiveSocketMessage;
    /// Queues a script callback with one text.
    static inline engine::Delegate<void(int callbackId, const std::string& text)> AddEventCallback;

    /// Sends what the shared write buffer holds on the main connection.
    static inline engine::Delegate<bool(int messageId)> Send;
};

}  // namespace net
