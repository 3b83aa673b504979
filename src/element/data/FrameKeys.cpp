/*
 * Stores keyed values in channels and plays them back. Records transfer themselves from the set
 * down to the single key, while KeyWalk follows one channel's keys forward, remembering its index
 * and last value between calls. It holds a pointer to the keys and expects times that don't go
 * back.
 */
#include "element/data/FrameKeys.h"

#include <algorithm>

#include "core/math/MathEx.h"
#include "element/data/RecordStream.h"
#include "engine/strings/Convert.h"

namespace element {

void FrameKeyVector_3DValueData::SetValue(std::span<const std::string> texts) {
    if (!texts.empty()) Time = engine::ParseNumber<float>(texts.front()).value_or(0);
}

void FrameKeyVector_3DValueData::Transfer(RecordStream& stream) {
    stream.Marker(stream.IsText() ? "KeyItem" : "FrameKeyVector_3DValueData");
    stream(FIELDS(Time, Value));
}

void FrameKeyChannel::SortKeys() {
    // Without keys maxTime stays as it was.
    if (Keys.empty()) return;
    // Stable, so that keys with the same time keep their order, which decides the value after a
    // jump.
    std::ranges::stable_sort(Keys, {}, &Key::Time);
    maxTime = Keys.back().Time;
}

void FrameKeyChannel::Transfer(RecordStream& stream) {
    stream.Marker("FLAG_KEY_TYPE");
    stream(FIELDS(Kind, Name, Flag));
    stream.Unused(1);
    stream(FIELDS(Default));
    constexpr std::size_t kKeyBytes = 18;
    stream.List(Keys, kKeyBytes, [&](Key& key) { key.Transfer(stream); });
}

void TrackFrameKeys::Transfer(RecordStream& stream) {
    stream.Marker("FLAG_KEYS");
    // Writing stores whether there are keys; reading overwrites this with the stored answer. If it
    // is false, the channels aren't in the file and stay as they are.
    bool hasKeys = HasKeys();
    stream(FIELDS(hasKeys));
    if (hasKeys) stream(FIELDS(Rotation, Scale, Offset));
}

KeyWalk::KeyWalk(const FrameKeyChannel& channel) : keys_(&channel.Keys), isMoving_(channel.Keys.size() > 1) {
    if (HasKeys()) value_ = keys_->front().Value;
}

bool KeyWalk::MoveTo(float time) {
    if (!isMoving_) return false;
    const auto& keys = *keys_;
    while (index_ + 1 < keys.size() && time >= keys[index_].Time && time >= keys[index_ + 1].Time) ++index_;
    // At the last key both ends are that key and the span is 0, so its exact value is set and true
    // returned once more; the next call returns false.
    isMoving_ = index_ + 1 < keys.size();
    const FrameKeyChannel::Key &from = keys[index_], &to = keys[isMoving_ ? index_ + 1 : index_];
    const float span = to.Time - from.Time;
    // Between keys at 2 and 4 seconds, time 2.5 gives (2.5 - 2) / 2 = 0.25. The check of the span
    // avoids dividing by zero.
    value_ = core::MathEx::LerpVector3(from.Value, to.Value, span > 0 ? (time - from.Time) / span : 0);
    return true;
}

}  // namespace element
