#pragma once

#include <span>
#include <string>
#include <vector>

#include "element/data/ElementDataRecord.h"
#include "element/data/TrackKinds.h"
#include "engine/maths/Vector.h"

namespace element {

class FrameKeyVector_3DValueData : public ElementDataRecord {
public:
    FrameKeyVector_3DValueData() = default;
    FrameKeyVector_3DValueData(float time, engine::Vector3 value) : Time(time), Value(value) {}

    float Time = 0;  ///< seconds from the track's start; speeds of flights and volumes count from the element's
    engine::Vector3 Value;

    engine::Vector3 GetValue() const { return Value; }
    /// As a table of people has it: only the first text counts, and is the time.
    void SetValue(std::span<const std::string> texts);
    void Transfer(RecordStream& stream) override;
};

/// Values over time, played in the order in which they stand.
class FrameKeyChannel : public ElementDataRecord {
public:
    using Key = FrameKeyVector_3DValueData;
    FrameKeyChannel() = default;
    FrameKeyChannel(FrameKeyChannelKind kind, std::string name, engine::Vector3 value)
        : Kind(static_cast<int>(kind)), Name(std::move(name)), Default(0, value) {}

    int Kind = 0;  ///< a FrameKeyChannelKind, as stored
    std::string Name;
    bool Flag = false;
    Key Default;
    std::vector<Key> Keys;
    float maxTime = -1;  ///< of the last key, once they are sorted

    void SortKeys();
    void Transfer(RecordStream& stream) override;
};

/// What a track's own object does while the track plays, or how its effect changes. Angles are degrees.
class TrackFrameKeys : public ElementDataRecord {
public:
    FrameKeyChannel Rotation{FrameKeyChannelKind::eRotation, "Rotation", {}};
    FrameKeyChannel Scale{FrameKeyChannelKind::eScale, "Scale", {1, 1, 1}};
    FrameKeyChannel Offset{FrameKeyChannelKind::eOffset, "Offset", {}};

    bool HasKeys() const { return !(Rotation.Keys.empty() && Scale.Keys.empty() && Offset.Keys.empty()); }
    void Transfer(RecordStream& stream) override;
};

/// Follows the keys of one channel:
///
///     speed_ = KeyWalk(Keys().Offset);            // at the start: the first key's value
///     if (speed_.MoveTo(time)) Use(speed_.Value());
class KeyWalk {
public:
    KeyWalk() = default;
    /// The channel has to stay where it is.
    explicit KeyWalk(const FrameKeyChannel& channel);

    bool HasKeys() const { return keys_ && !keys_->empty(); }
    /// To the same time or a later one. False once the last key was reached, and where there are less than two: then
    /// the value stays, and others may change what it was used for.
    bool MoveTo(float time);
    /// Zero without keys.
    engine::Vector3 Value() const { return value_; }

private:
    const std::vector<FrameKeyChannel::Key>* keys_ = nullptr;
    std::size_t index_ = 0;
    bool isMoving_ = false;
    engine::Vector3 value_;
};

}  // namespace element
