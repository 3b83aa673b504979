#pragma once

#include "net/wire/ByteBuffer.h"
#include "net/wire/MessageData.h"
#include "net/wire/MessageInbox.h"

namespace net {

/// What the connections, the parsers and the scripts' bridges share. Main thread only, except `Inbox` and
/// what HttpMessageData says of itself.
struct NetShared {
    /// The body of the message that is being built: reset it, write the fields, send.
    static ByteBuffer WriteBuffer;
    /// The body of the last message that the client itself handled, from its start.
    static ByteBuffer ReadBuffer;

    static MessageInbox Inbox;
    /// Taken from the inbox and not given to the scripts yet.
    static MessageData SocketData;
    static HttpMessageData HttpData;
};

}  // namespace net
