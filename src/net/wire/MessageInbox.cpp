/*
 * Holds one batch of values and one queue of message objects behind a single mutex, each with its
 * own limit. A refused Add leaves its argument as it was, so the caller can offer it again. The
 * wanted switches are kept apart from the waiting batch, which keeps the form it was decoded in.
 */
#include "net/wire/MessageInbox.h"

#include <utility>

namespace net {
namespace {

constexpr int kMostValues = 3000;
constexpr int kMostStrings = 1000;
constexpr std::size_t kMostMessages = 100;

bool HaveSameSwitches(const MessageData& a, const MessageData& b) {
    return a.UseLongByte == b.UseLongByte && a.UseProtoStringByteBuff == b.UseProtoStringByteBuff;
}

bool IsTooMuch(const MessageData& values) {
    return values.IntCount() > kMostValues || values.FloatCount() > kMostValues || values.UIntCount() > kMostValues ||
           values.StringCount() > kMostStrings;
}

}  // namespace

bool MessageInbox::Add(MessageData& values) {
    std::lock_guard lock(mutex_);
    if (values_.IsEmpty()) {
        // The switches are swapped too, so `values` leaves with those of the old batch and needs
        // CopySwitches before it is filled again.
        std::swap(values_, values);
        values.Reset();
        return true;
    }
    // The limit looks at what waits, not at what comes: with 3000 ints here another 500 still go
    // in, and the batch after that is refused.
    if (IsTooMuch(values_) || !HaveSameSwitches(values_, values)) return false;
    values_.Append(values);
    return true;
}

bool MessageInbox::Add(ReceivedMessage& message) {
    std::lock_guard lock(mutex_);
    if (messages_.size() >= kMostMessages) return false;
    messages_.push_back(std::move(message));
    return true;
}

bool MessageInbox::IsFull() const {
    std::lock_guard lock(mutex_);
    return IsTooMuch(values_);
}

void MessageInbox::Take(MessageData& values) {
    std::lock_guard lock(mutex_);
    // The caller's empty batch becomes the next one to fill, with its storage.
    if (!values_.IsEmpty()) std::swap(values_, values);
}

std::vector<ReceivedMessage> MessageInbox::TakeMessages() {
    std::lock_guard lock(mutex_);
    return std::exchange(messages_, {});
}

void MessageInbox::SetSwitches(bool useLongByte, bool useProtoStringByteBuff) {
    std::lock_guard lock(mutex_);
    switches_.UseLongByte = useLongByte;
    switches_.UseProtoStringByteBuff = useProtoStringByteBuff;
}

void MessageInbox::CopySwitches(MessageData& empty) const {
    std::lock_guard lock(mutex_);
    empty.UseLongByte = switches_.UseLongByte;
    empty.UseProtoStringByteBuff = switches_.UseProtoStringByteBuff;
}

}  // namespace net
