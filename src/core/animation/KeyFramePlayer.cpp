/*
 * Moves a node along keyed tracks of position, scale or rotation. InitData makes an Item of each
 * usable track, and Update then hands the time step to every Item, which waits out its delay,
 * finds the key it is heading for, blends towards it and writes the result to the node. All given
 * tracks stay in data_, even those without an Item, so that Find can return them. The items work
 * on their own copies.
 */
#include "core/animation/KeyFramePlayer.h"

#include <algorithm>
#include <cmath>

#include "core/math/QuaternionUtil.h"
#include "engine/log/Log.h"
#include "engine/scene/Transform.h"
#include "engine/strings/Convert.h"

namespace core {

using engine::Quaternion;
using engine::Transform;
using engine::Vector4;

void KeyData::Simplify() {
    std::vector<Key> kept;
    for (std::size_t i = 0; i < keys.size(); ++i) {
        // Compares with the neighbours in the full list, not with those kept. Values 5, 5, 5, 7
        // keep the first, third and fourth key, so the rest at 5 lasts as long as before.
        const bool likeLast = i > 0 && keys[i].value == keys[i - 1].value;
        const bool likeNext = i + 1 < keys.size() && keys[i].value == keys[i + 1].value;
        if (!likeLast || !likeNext) kept.push_back(keys[i]);
    }
    // Keys that are all alike have left their two ends by now; one is enough.
    if (kept.size() == 2 && kept[0].value == kept[1].value) kept.pop_back();
    keys = std::move(kept);
}

void KeyFramePlayer::InitData(engine::Handle<Transform> target, std::vector<KeyData> data) {
    target_ = target;
    items_.clear();
    data_ = std::move(data);
    for (const KeyData& track : data_) {
        if (track.keys.empty()) continue;
        if (track.kind != KeyFrameType::ePos && track.kind != KeyFrameType::eScale &&
            track.kind != KeyFrameType::eRotate) {
            engine::Log::Error("未知K帧动画类型");
            continue;
        }
        Item& item = items_.emplace_back(track);
        item.Apply(*target, item.data.keys[0].value);
    }
}

void KeyFramePlayer::Update(float step) {
    if (Transform* target = target_.Get())
        for (Item& item : items_) item.Update(*target, step);
}

void KeyFramePlayer::PlayFrom(float offset) {
    if (Transform* target = target_.Get())
        for (Item& item : items_) item.PlayFrom(*target, offset);
}

void KeyFramePlayer::Destroy() {
    items_.clear();
    data_.clear();
    target_ = nullptr;
}

const KeyData* KeyFramePlayer::Find(KeyFrameType kind) const {
    const auto found = std::ranges::find(data_, kind, &KeyData::kind);
    return found == data_.end() ? nullptr : &*found;
}

void KeyFramePlayer::SetPlaying(bool playing) {
    for (Item& item : items_) item.playing = playing;
}

// Needs at least one key, which InitData sees to. The cycle is read from the member, not from the
// parameter, which has been moved from by then.
KeyFramePlayer::Item::Item(KeyData track) : data(std::move(track)), cycle_(data.keys.back().time) {
    Rewind();
}

void KeyFramePlayer::Item::Rewind() {
    time_ = 0;
    // A first key at time 0 is already reached, so the way leads to the second. With a single key
    // that index would be past the end, which is why PlayFrom and Update turn back below two keys.
    next_ = data.keys[0].time > 0 ? 0 : 1;
    value_ = data.keys[0].value;
}

void KeyFramePlayer::Item::PlayFrom(Transform& target, float offset) {
    if (data.keys.size() < 2) return;
    playing = true;
    finished_ = false;
    // One less than the cycles that have passed, because Advance counts one more. With no delay,
    // an offset of 30 in a cycle of 10 gives 2 here and 3 after Advance.
    loopsDone_ = offset > cycle_ && cycle_ > 0 ? engine::Saturate<int>(offset / cycle_ - 1) : 0;
    waited_ = 0;
    Rewind();
    Update(target, offset);
}

void KeyFramePlayer::Item::Update(Transform& target, float step) {
    if (data.keys.size() < 2 || finished_ || !playing) return;
    // Only the time beyond the delay moves the keys. With a delay of 2, 1.5 waited and a step of
    // 1, 0.5 is passed on.
    if (const auto delay = static_cast<float>(data.delay); waited_ < delay) {
        if (waited_ == 0) Apply(target, value_);
        waited_ += step;
        if (waited_ <= delay) return;
        step = waited_ - delay;
    }
    Advance(target, step);
}

void KeyFramePlayer::Item::Advance(Transform& target, float step) {
    const std::vector<KeyData::Key>& keys = data.keys;
    float from = time_;  // where value_ stands
    time_ += step;
    if (time_ >= cycle_) {
        // A loopCount of 0 plays once, and 2 plays three times. A cycle without length ends at
        // once, as fmod by zero has no usable result.
        if (++loopsDone_ > data.loopCount || cycle_ <= 0) {
            finished_ = true;
            return Apply(target, keys.back().value);
        }
        const float rest = std::fmod(time_, cycle_);
        Rewind();
        time_ = rest;
        from = 0;
    }
    // Can't run past the end: time_ is below cycle_ here, and that is the time of the last key.
    for (; keys[next_].time <= time_; ++next_) {
        value_ = keys[next_].value;
        from = keys[next_].time;
    }
    // The part is of the way still left, since value_ moves along with each call. From 4 at time 2
    // to 8 at time 10, time 4 gives 2/8 and the value 5; time 6 then gives 2/6 and 6, still on the
    // straight line.
    MoveTo(keys[next_].value, (time_ - from) / (keys[next_].time - from));
    Apply(target, value_);
}

void KeyFramePlayer::Item::MoveTo(Vector4 value, float part) {
    if (data.kind != KeyFrameType::eRotate) {
        value_ = Lerp(value_, value, part);
        return;
    }
    // A quaternion and its negative are the same rotation, so the nearer of the two is taken.
    if (Dot(value_, value) < 0) value = value * -1;  // the shorter way round
    value = Lerp(value_, value, engine::Clamp01(part));
    const float length = std::sqrt(Dot(value, value));
    // Blending shortens a quaternion, so it is brought back to length 1. At length 0 the old value
    // stays, which avoids a division by zero.
    if (length > 0) value_ = value * (1 / length);
}

void KeyFramePlayer::Item::Apply(Transform& target, Vector4 value) {
    if (data.kind == KeyFrameType::ePos)
        target.SetLocalPosition({value.x, value.y, value.z});
    else if (data.kind == KeyFrameType::eScale)
        target.SetLocalScale({value.x, value.y, value.z});
    else
        target.SetLocalEulerAngles(QuaternionUtil::ToHeadingAttitudeBank({value.x, value.y, value.z, value.w}) *
                                   engine::kRadToDeg);
}

}  // namespace core
