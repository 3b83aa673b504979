#pragma once

#include <string>

#include "engine/motion/AnimationClip.h"

namespace engine {

/// How one clip plays on one component.
class AnimationState : public Record {
    ENGINE_TYPE(AnimationState);

public:
    std::string name;
    Handle<AnimationClip> clip;
    bool enabled = false;  ///< it plays
    float time = 0;        ///< seconds; goes on through all loops
    float speed = 1;
    float weight = 1;
    int layer = 0;  ///< higher ones cover lower ones
    MotionWrap wrapMode = MotionWrap::Default;
    int blendMode = 0;  ///< kept for those who ask; clips always blend

    float Length() const { return clip ? clip->Length() : 0; }
    /// In lengths of the clip.
    float NormalizedTime() const { return Length() > 0 ? time / Length() : 0; }
    void SetNormalizedTime(float part) { time = part * Length(); }
    void SetNormalizedSpeed(float lengthsPerSecond) { speed = lengthsPerSecond * Length(); }

private:
    friend class ClipPlayer;
    float fadeTo_ = 1, fadeRate_ = 0;  ///< weight per second
    bool fresh_ = true;                ///< what happens at the very first moment is still to come
    bool through_ = false;
};

}  // namespace engine
