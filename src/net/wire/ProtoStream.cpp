/*
 * Holds the parts of ProtoStream that need no template, and the sending of a message. A nested
 * message goes out as its id and its body; on the way back MessageRegistry makes an object for the
 * id, which then reads its own fields from the same stream.
 */
#include "net/wire/ProtoStream.h"

#include "core/service/Provided.h"
#include "engine/log/Error.h"
#include "net/wire/MessageRegistry.h"
#include "net/wire/MessageSender.h"

namespace net {

// The check comes before the increment, so a refused level leaves the count as it was: 64 levels
// pass, the 65th throws.
Nesting::Nesting(int& depth) : depth_(depth) {
    if (depth_ == 64) throw engine::DataError("messages lie in each other too deeply");
    ++depth_;
}

std::int32_t ProtoStream::ReadCollectionCount() {
    return ReadField<std::int16_t>() == CollectionTypeCode::Null ? 0 : ReadField<std::int32_t>();
}

CollectionHeader ProtoStream::ReadCollectionHeader() {
    CollectionHeader header;
    auto flags = ReadField<std::uint8_t>();
    // A set bit means one shared code. WriteMap sends 3, so both codes are read here and none in
    // front of the entries.
    header.perEntryKeyType = !(flags & 1);
    header.perEntryValueType = !(flags & 2);
    if (!header.perEntryKeyType) Read(header.keyType);
    if (!header.perEntryValueType) Read(header.valueType);
    return header;
}

void ProtoStream::CheckLength(std::int32_t count, const CollectionHeader& header) {
    if (count <= 100'000) return;
    throw engine::DataError("长度超过限制，两端协议有可能不匹配，消息" + std::to_string(header.valueType) + "被忽略");
}

void ProtoStream::WriteMessage(const NetMessage* message) {
    if (!message) return WriteCode(CollectionTypeCode::Null);
    WriteCode(message->GetMessageId());
    message->Write(*this);
}

std::string ProtoStream::ReadText() {
    std::optional<std::string> text = body_.ReadBigString();
    if (!text) throw engine::DataError("a text is longer than its message");
    return std::move(*text);
}

std::shared_ptr<NetMessage> ProtoStream::ReadMessage(std::int16_t id) {
    if (id == CollectionTypeCode::Null) return nullptr;
    std::shared_ptr<NetMessage> message = MessageRegistry::Instance->CreateMessage(id);
    if (!message) throw engine::DataError("Message" + std::to_string(id) + "没有注册，导致无法读取");
    // Counts only while this body is read, so messages side by side don't add up.
    Nesting nesting(depth_);
    message->Read(*this);
    return message;
}

void NetMessage::Send() const {
    NetShared::WriteBuffer.Reset();
    ProtoStream stream;
    Write(stream);
    core::Ask<MessageSender>().Send(GetMessageId());
}

MessageSender& MessageSender::Nobody() {
    class NotConnected : public MessageSender {
        bool Send(int) override { return false; }
    };
    static NotConnected nobody;
    return nobody;
}

}  // namespace net
