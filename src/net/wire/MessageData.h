#pragma once

#include <atomic>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "net/wire/NetMessage.h"

namespace net {

/// The values of decoded messages by kind, in the order in which they were read. Whoever knows the
/// messages' fields reads them back by walking the same road.
///
/// Storage stays when it is emptied, so a steady stream of batches allocates next to nothing.
class MessageData {
public:
    /// 64-bit values lie whole in LongValues, not as two words in UIntValues.
    bool UseLongByte = false;
    /// Strings lie one behind the other in StringBuffer, not on their own in StringValues.
    bool UseProtoStringByteBuff = false;

    /// Message ids, bools, bytes, shorts, ints; counts, markers and type codes of collections.
    std::vector<std::int32_t> IntValues;
    std::vector<float> FloatValues;
    /// Bytes as they came, mostly UTF-8.
    std::vector<std::string> StringValues;
    std::string StringBuffer;
    /// Offset and length in StringBuffer for each string.
    std::vector<std::int32_t> StringSpans;
    /// High word first.
    std::vector<std::uint32_t> UIntValues;
    std::vector<std::int64_t> LongValues;
    /// For each message its number of ints, floats, strings and words, or longs.
    std::vector<std::int32_t> TypeDataLengths;

    int IntCount() const { return static_cast<int>(IntValues.size()); }
    int FloatCount() const { return static_cast<int>(FloatValues.size()); }
    int StringCount() const {
        return static_cast<int>(UseProtoStringByteBuff ? StringSpans.size() / 2 : StringValues.size());
    }
    /// Words, or longs.
    int UIntCount() const { return static_cast<int>(UseLongByte ? LongValues.size() : UIntValues.size()); }
    bool IsEmpty() const { return IntCount() + FloatCount() + StringCount() + UIntCount() == 0; }

    void AddInt(std::int32_t value) { IntValues.push_back(value); }
    void AddFloat(float value) { FloatValues.push_back(value); }
    void AddString(std::string_view bytes);
    void AddLong(std::int64_t value);
    /// Counts what came since the last message.
    void EndMessage();

    /// Appends all of `other`, which has the same switches.
    void Append(MessageData& other);
    void Reset();

private:
    std::int32_t ended_[4] = {};  ///< the counts at the end of the last message
};

/// A batch of messages from a downloaded file. `ready` hands it over: while it is false only the parse
/// thread touches the batch, while it is true only the main thread.
struct HttpMessageData {
    MessageData values;
    std::vector<ReceivedMessage> messages;
    int callbackId = 0;
    std::atomic<bool> ready = false;

    void Reset();
};

}  // namespace net
