#pragma once

#include "core/animation/KeyFramePlayer.h"
#include "element/data/FrameKeys.h"

namespace object {
class ObjectWrapper;
}

namespace element {

/// Moves, turns and scales a track's own object along the track's frame keys. What the keys say is relative to how the
/// object stands when Init is called.
class FrameKeyLerpManager {
public:
    /// Once; a second call does nothing, and so does one without keys.
    void Init(const object::ObjectWrapper& object, const TrackFrameKeys& keys, engine::Vector3 position,
              engine::Vector3 scale);
    /// It has something to play.
    bool LerpEnable() const { return !tracks_.empty(); }
    /// The object's node is there: shows the first keys.
    void Apply(object::ObjectWrapper& object);
    void Update(float step) { player_.Update(step); }
    void Seek(float time) { player_.PlayFrom(time); }

private:
    std::vector<core::KeyData> tracks_;
    core::KeyFramePlayer player_;
};

}  // namespace element
