#pragma once

#include <cstdint>
#include <memory>

#include "core/stream/Bytes.h"

namespace net {

class ProtoStream;

/// A message that the client itself sends or handles. The many others reach the scripts as plain values.
class NetMessage {
public:
    virtual ~NetMessage() = default;

    virtual std::int16_t GetMessageId() const = 0;
    /// Both go through the fields in the order of the wire.
    virtual void Write(ProtoStream& stream) const = 0;
    virtual void Read(ProtoStream& stream) = 0;

    /// On the main connection, if there is one. Main thread only; what stood in the shared write buffer is
    /// gone after it.
    void Send() const;
};

/// A message that was decoded into an object and waits for its handler.
struct ReceivedMessage {
    std::unique_ptr<NetMessage> message;
    core::Bytes body;  ///< what it was read from
};

}  // namespace net
