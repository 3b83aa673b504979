#pragma once

#include <string>

namespace net {

class MessageData;

/// What the lines to servers ask of the scripts. Main thread only.
class MessageReceiver {
public:
    virtual ~MessageReceiver() = default;

    /// Gives decoded values to the scripts: fills their tables, resets the data, then calls them. What throws
    /// before the reset gets the same values again in the next frame. The data's own switches tell what lies
    /// where: those of BuildConfig may have changed since.
    virtual void ReceiveSocketMessage(MessageData& data) = 0;
    /// The server has told its messages: the login may follow.
    virtual void SendLogin() = 0;
    /// Queues a script callback with one text.
    virtual void AddEventCallback(int callbackId, const std::string& text) = 0;

    static MessageReceiver& Nobody();
};

}  // namespace net
