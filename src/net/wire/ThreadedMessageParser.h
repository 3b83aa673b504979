#pragma once

#include "core/stream/Bytes.h"

/// Decodes whole files of messages, one after the other, each on a thread of its own. A batch waits in
/// NetShared::HttpData until it is taken and reset; then the next file has its turn. A file that isn't
/// sound is logged and dropped as a whole. Main thread only.
namespace net::ThreadedMessageParser {

/// Takes packed messages. The callback id travels with the batch.
void Enqueue(core::Bytes file, bool littleEndian, int callbackId);
/// Once a frame.
void SingletonUpdate();
/// Drops what waits and joins the thread. Later files start anew.
void Stop();

}  // namespace net::ThreadedMessageParser
