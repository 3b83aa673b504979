/*
 * Looks clips up through the virtual Layers and ClipOf, so that Clips lists the replacements of an
 * override controller too.
 */
#include "engine/motion/AnimatorController.h"

#include <algorithm>

namespace engine {

ENGINE_DEFINE(AnimatorController, Object, "AnimatorController") {}
ENGINE_DEFINE(AnimatorOverrideController, AnimatorController, "AnimatorOverrideController") {}

std::vector<AnimationClip*> AnimatorController::Clips() const {
    std::vector<AnimationClip*> clips;
    for (const Layer& layer : Layers())
        for (const State& state : layer.states) {
            AnimationClip* clip = ClipOf(state).Get();
            if (clip && std::find(clips.begin(), clips.end(), clip) == clips.end()) clips.push_back(clip);
        }
    return clips;
}

Handle<AnimationClip> AnimatorOverrideController::ClipOf(const State& state) const {
    auto found = clips_.find(state.name);
    // A null entry counts as none and falls through to the base. The base may be an override
    // controller itself, and then its replacements apply.
    if (found != clips_.end() && found->second) return found->second;
    return base_ ? base_->ClipOf(state) : state.clip;
}

}  // namespace engine
