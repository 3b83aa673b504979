/*
 * Gathers decoded values in one list for each kind and notes how much each message added.
 * AddString and AddLong choose their list by the switches, so these must not change while a batch
 * holds values. Append joins two batches so that offsets and later counts still hold.
 */
#include "net/wire/MessageData.h"

#include <iterator>

#include "core/math/LongValue.h"

namespace net {
namespace {

/// Takes the whole list over where there is nothing yet.
template <class List>
void Join(List& list, List& more) {
    // The swap leaves the empty list's storage with the other batch, which can fill it again.
    if (list.empty())
        list.swap(more);
    else
        list.insert(list.end(), std::make_move_iterator(more.begin()), std::make_move_iterator(more.end()));
}

}  // namespace

void MessageData::AddString(std::string_view bytes) {
    if (!UseProtoStringByteBuff) {
        StringValues.emplace_back(bytes);
        return;
    }
    // The offset is taken before the append: after "ab", the string "cde" adds 2 and 3.
    StringSpans.push_back(static_cast<std::int32_t>(StringBuffer.size()));
    StringSpans.push_back(static_cast<std::int32_t>(bytes.size()));
    StringBuffer.append(bytes);
}

void MessageData::AddLong(std::int64_t value) {
    if (UseLongByte) {
        LongValues.push_back(value);
        return;
    }
    auto words = core::LongValue::From(value);
    UIntValues.push_back(words.high);
    UIntValues.push_back(words.low);
}

void MessageData::EndMessage() {
    const std::int32_t counts[] = {IntCount(), FloatCount(), StringCount(), UIntCount()};
    for (int i = 0; i < 4; ++i) {
        // Only the growth is stored: 4 ints at the last end and 7 now give 3. A kind without new
        // values gives 0.
        TypeDataLengths.push_back(counts[i] - ended_[i]);
        ended_[i] = counts[i];
    }
}

void MessageData::Append(MessageData& other) {
    // Taken before the buffers are joined: with 10 bytes here, the other's string at 3 moves to
    // 13.
    auto offset = static_cast<std::int32_t>(StringBuffer.size());
    if (offset > 0)
        for (std::size_t i = 0; i < other.StringSpans.size(); i += 2) other.StringSpans[i] += offset;
    // Without this the next EndMessage would count the other batch's values a second time.
    for (int i = 0; i < 4; ++i) ended_[i] += other.ended_[i];
    Join(IntValues, other.IntValues);
    Join(FloatValues, other.FloatValues);
    Join(StringValues, other.StringValues);
    Join(StringBuffer, other.StringBuffer);
    Join(StringSpans, other.StringSpans);
    Join(UIntValues, other.UIntValues);
    Join(LongValues, other.LongValues);
    Join(TypeDataLengths, other.TypeDataLengths);
    other.Reset();
}

void MessageData::Reset() {
    IntValues.clear();
    FloatValues.clear();
    StringValues.clear();
    StringBuffer.clear();
    StringSpans.clear();
    UIntValues.clear();
    LongValues.clear();
    TypeDataLengths.clear();
    // Has to go with the lists, or the next lengths would come out too small.
    for (std::int32_t& count : ended_) count = 0;
}

void HttpMessageData::Reset() {
    values.Reset();
    messages.clear();
    callbackId = 0;
    // Comes last, since it gives the batch back to the parse thread.
    ready = false;
}

}  // namespace net
