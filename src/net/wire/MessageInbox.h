#pragma once

#include <mutex>
#include <vector>

#include "net/wire/MessageData.h"

namespace net {

/// Where the connections' threads leave decoded messages until the main thread takes them, once a frame.
///
/// It is full with a few thousand values. Who is refused keeps his message, reads no further and comes
/// again after the next frame.
class MessageInbox {
public:
    /// Moves the values in, or leaves them and gives false.
    bool Add(MessageData& values);
    bool Add(ReceivedMessage& message);
    /// Refuses values until they are taken.
    bool IsFull() const;

    /// Swaps what there is with `values`, which must be empty.
    void Take(MessageData& values);
    std::vector<ReceivedMessage> TakeMessages();

    /// The switches of all that is decoded from now on. One batch never mixes them.
    void SetSwitches(bool useLongByte, bool useProtoStringByteBuff);
    void CopySwitches(MessageData& empty) const;

private:
    mutable std::mutex mutex_;
    MessageData switches_;  ///< stays empty
    MessageData values_;
    std::vector<ReceivedMessage> messages_;
};

}  // namespace net
