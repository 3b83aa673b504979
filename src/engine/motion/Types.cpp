/*
 * Asks TypeOf for the motion classes one by one, so that they are known by name before other code
 * looks them up.
 */
#include "engine/motion/Types.h"

#include "engine/motion/Animation.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Gradient.h"
#include "engine/motion/Timeline.h"

namespace engine {

void RegisterMotionTypes() {
    TypeOf<Curve>();
    TypeOf<Gradient>();
    TypeOf<AnimationClip>();
    TypeOf<AnimationState>();
    TypeOf<Animation>();
    TypeOf<AnimatorOverrideController>();
    TypeOf<Animator>();
    TypeOf<Timeline>();
}

}  // namespace engine
