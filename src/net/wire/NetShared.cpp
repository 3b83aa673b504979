/*
 * Defines the buffers, the inbox and the decoded batches that net code shares.
 */
#include "net/wire/NetShared.h"

namespace net {

ByteBuffer NetShared::WriteBuffer(10240, false, true);
ByteBuffer NetShared::ReadBuffer(false, true);
MessageInbox NetShared::Inbox;
MessageData NetShared::SocketData;
HttpMessageData NetShared::HttpData;

}  // namespace net
