/*
 * Lists the fields of three messages in wire order. Nothing on the wire names a field, so where a
 * message has both Write and Read, order and C++ types must agree.
 */
#include "net/wire/Messages.h"

#include "net/wire/ProtoStream.h"

namespace net {

void ChatMessage::Write(ProtoStream& stream) const {
    stream.Write(requestTag, durationSeconds, voiceUrl, voiceText, requestId, requestExtra);
}

void ChatMessage::Read(ProtoStream& stream) {
    stream.Read(requestTag, durationSeconds, voiceUrl, voiceText, requestId, requestExtra);
}

void MessageVersion::Read(ProtoStream& stream) {
    stream.Read(version);
    content = stream.ReadArray<std::uint8_t>();
}

void IdMessage::Write(ProtoStream& stream) const {
    stream.Write(id);
}
void IdMessage::Read(ProtoStream& stream) {
    stream.Read(id);
}

}  // namespace net
