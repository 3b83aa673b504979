/*
 * Stores channels whose keys hold one to four numbers and blends between those keys. A channel's
 * value type fixes which alternative its keys hold, and it must be known before a key is read. The
 * player is started with Init, moved by Advance and asked through Sample; it keeps only a pointer
 * to the channel, an index and the elapsed time.
 */
#include "element/data/FrameKeysEx.h"

#include <algorithm>

#include "core/math/MathEx.h"
#include "element/data/RecordStream.h"

namespace element {

void FrameKeyExValue::Transfer(RecordStream& stream) {
    stream(FIELDS(Time));
    // Takes as many numbers as the alternative now held has, so a reader must choose that
    // alternative beforehand.
    std::visit([&stream](auto& value) { stream(FIELDS(value)); }, Value);
}

FrameKeyExValue FrameKeyExChannel::NewValue() const {
    // A new variant holds its first alternative, a float of 0, so eFloat needs no line of its own.
    FrameKeyExValue key;
    if (ValueType == FrameKeyValueType::eVector2) key.Value = engine::Vector2();
    if (ValueType == FrameKeyValueType::eVector3) key.Value = engine::Vector3();
    if (ValueType == FrameKeyValueType::eVector4) key.Value = engine::Vector4();
    return key;
}

void FrameKeyExChannel::Transfer(RecordStream& stream) {
    stream.Marker("FLAG_KEY_TYPE");
    stream(FIELDS(Name, Flag));
    stream.Enum(FIELDS(Kind), &ToChannelKind);
    stream.Enum(FIELDS(ValueType), &ToValueType);
    const auto transfer = [&](FrameKeyExValue& key) {
        // The value type was read just above; without this reset a vector key would be read as a
        // single float.
        if (stream.IsRead()) key = NewValue();
        key.Transfer(stream);
    };
    transfer(Default);
    constexpr std::size_t kKeyBytes = 8;
    stream.List(Keys, kKeyBytes, transfer);
}

void FrameKeyExSet::Transfer(RecordStream& stream) {
    stream.Marker("FLAG_KEYS");
    constexpr std::size_t kChannelBytes = 25;
    stream.List(Channels, kChannelBytes, [&](FrameKeyExChannel& channel) { channel.Transfer(stream); });
}

bool FrameKeyExPlayer::Init(const FrameKeyExChannel& channel) {
    *this = {};
    channel_ = &channel;
    // With one key or none the player never becomes active, and Advance does nothing.
    return isActive_ = channel.Keys.size() > 1;
}

void FrameKeyExPlayer::Advance(float seconds) {
    if (!isActive_) return;
    // A long step may pass several keys: with keys at 0, 1 and 3, advancing by 1.5 from the start
    // leaves the index at 1.
    elapsed_ += seconds;
    const auto& keys = channel_->Keys;
    while (index_ + 1 < keys.size() && keys[index_ + 1].Time <= elapsed_) ++index_;
    isActive_ = index_ + 1 < keys.size();
}

// Init has to come first, since the channel is null until then. Without keys the channel's default
// is the answer.
FrameKeyExValue::Numbers FrameKeyExPlayer::Sample() const {
    const auto& keys = channel_->Keys;
    if (keys.empty()) return channel_->Default.Value;
    const FrameKeyExValue &from = keys[index_], &to = keys[std::min(index_ + 1, keys.size() - 1)];
    // For keys at 1 and 3 and 1.5 elapsed, the part is 0.5 / 2 = 0.25. At the last key both ends
    // are the same, so the part is 0 and its value stays.
    const float span = to.Time - from.Time, part = span > 0 ? (elapsed_ - from.Time) / span : 0;
    return std::visit(
        [&](const auto& start) -> FrameKeyExValue::Numbers {
            return core::MathEx::LerpClamped(start, std::get<std::decay_t<decltype(start)>>(to.Value), part);
        },
        from.Value);
}

}  // namespace element
