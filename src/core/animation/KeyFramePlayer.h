#pragma once

#include <vector>

#include "core/enums/ObjectTypes.h"
#include "engine/maths/Geometry.h"
#include "engine/objects/Handle.h"

namespace engine {
class Transform;
}

namespace core {

using KeyFrameType = AnimPropertyType;

/// Keys that move, scale or turn a node. The unit of time is the caller's.
struct KeyData {
    struct Key {
        float time = 0;
        engine::Vector4 value;  ///< a position or scale in x, y and z; a rotation as a quaternion
    };

    KeyFrameType kind = KeyFrameType::eUnKnow;
    int delay = 0;
    int loopCount = 0;      ///< how often it starts over
    std::vector<Key> keys;  ///< by ascending time

    /// Takes out the keys that change nothing: those between two of the same value, and all but the first
    /// where all are alike.
    void Simplify();
};

/// A key for place, rotation and scale at once. Players of eTransform keys are the caller's.
struct TransformKey {
    float time = 0;
    engine::Vector3 position;
    engine::Quaternion rotation{0, 0, 0, 0};
    engine::Vector3 scale{1, 1, 1};

    /// Whatever the time.
    bool IsSameValue(const TransformKey& other) const {
        return position == other.position && rotation == other.rotation && scale == other.scale;
    }
};

/// How a node stood at one moment.
struct TransformSnapshot {
    float time = 0, _alpha = 1;
    bool visible = true;
    engine::Vector3 position, angles, scale{1, 1, 1};
};

/// Moves the local values of one node along its keys. It stands still until its owner calls Update.
/// Main thread only.
class KeyFramePlayer {
public:
    /// Shows the first keys. Data of other kinds than ePos, eScale and eRotate is logged and left out.
    void InitData(engine::Handle<engine::Transform> target, std::vector<KeyData> data);
    void Update(float step);
    /// Starts all over, from that time on.
    void PlayFrom(float offset);
    void Stop() { SetPlaying(false); }
    void Start() { SetPlaying(true); }
    void Destroy();

    const std::vector<KeyData>& Data() const { return data_; }
    /// The first of its kind, or null.
    const KeyData* TransfromKeyData() const { return Find(KeyFrameType::eTransform); }
    const KeyData* GetRotateKeyData() const { return Find(KeyFrameType::eRotate); }

private:
    /// Plays one KeyData. One with a single key shows it, and never moves.
    class Item {
    public:
        explicit Item(KeyData data);
        void Update(engine::Transform& target, float step);
        void PlayFrom(engine::Transform& target, float offset);
        void Apply(engine::Transform& target, engine::Vector4 value);

        KeyData data;
        bool playing = true;

    private:
        void Rewind();
        void Advance(engine::Transform& target, float step);
        void MoveTo(engine::Vector4 value, float part);

        float time_ = 0;
        float cycle_;
        std::size_t next_ = 0;   ///< the key that it moves to
        engine::Vector4 value_;  ///< present
        float waited_ = 0;
        int loopsDone_ = 0;
        bool finished_ = false;
    };
    void SetPlaying(bool playing);
    const KeyData* Find(KeyFrameType kind) const;

    std::vector<KeyData> data_;
    engine::Handle<engine::Transform> target_;
    std::vector<Item> items_;
};

}  // namespace core
