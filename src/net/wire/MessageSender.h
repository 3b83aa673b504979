#pragma once

namespace net {

/// The main connection, as messages ask for it.
class MessageSender {
public:
    virtual ~MessageSender() = default;

    /// Sends what the shared write buffer holds. False without a connection. Main thread only.
    virtual bool Send(int messageId) = 0;

    static MessageSender& Nobody();
};

}  // namespace net
