#pragma once

#include <string>

#include "core/math/LongValue.h"
#include "core/stream/Bytes.h"
#include "net/wire/NetMessage.h"

namespace net {

/// A voice message in a chat.
class ChatMessage : public NetMessage {
public:
    static constexpr std::int16_t kId = -2113;
    std::int16_t GetMessageId() const override { return kId; }
    void Write(ProtoStream& stream) const override;
    void Read(ProtoStream& stream) override;

    std::int32_t requestTag = 0;
    std::int32_t durationSeconds = 0;
    std::string voiceUrl;
    std::string voiceText;  ///< what was recognised
    core::LongValue requestId;
    std::int32_t requestExtra = 0;
};

/// The server's first word: the version of its protocol and the table for PoolFirstTypeCC. Only received.
class MessageVersion : public NetMessage {
public:
    static constexpr std::int16_t kId = -1135;
    std::int16_t GetMessageId() const override { return kId; }
    void Write(ProtoStream&) const override {}
    void Read(ProtoStream& stream) override;

    std::string version;
    core::Bytes content;  ///< gzip-compressed text
};

class IdMessage : public NetMessage {
public:
    static constexpr std::int16_t kId = -1141;
    std::int16_t GetMessageId() const override { return kId; }
    void Write(ProtoStream& stream) const override;
    void Read(ProtoStream& stream) override;

    std::int32_t id = 0;
};

}  // namespace net
