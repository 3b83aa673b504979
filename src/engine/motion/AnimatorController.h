#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/motion/AnimationClip.h"

namespace engine {

/// The states that an Animator can be in, with the clip of each.
class AnimatorController : public Object {
    ENGINE_TYPE(AnimatorController);

public:
    struct State {
        std::string name;
        Handle<AnimationClip> clip;
        float speed = 1;
    };
    /// Taken when an integer parameter has the value; without a parameter, when the clip came to its end.
    struct Transition {
        std::string from;  ///< empty for any state
        std::string to;
        std::string parameter;
        int value = 0;
        float fade = 0;  ///< seconds
    };
    struct Layer {
        std::string name;
        std::vector<State> states;  ///< the first one is where it starts
        std::vector<Transition> transitions;
    };
    std::vector<Layer> layers;  ///< later ones cover earlier ones

    virtual const std::vector<Layer>& Layers() const { return layers; }
    virtual Handle<AnimationClip> ClipOf(const State& state) const { return state.clip; }
    /// Of all states, each clip once.
    std::vector<AnimationClip*> Clips() const;
};

/// Another controller with other clips for some of its states.
class AnimatorOverrideController : public AnimatorController {
    ENGINE_TYPE(AnimatorOverrideController);

public:
    explicit AnimatorOverrideController(Handle<AnimatorController> base) : base_(base) {}

    Handle<AnimatorController> Base() const { return base_; }
    /// By the state's name. None gives the state its own clip back.
    void SetClip(std::string_view state, Handle<AnimationClip> clip) { clips_[std::string(state)] = clip; }

    const std::vector<Layer>& Layers() const override { return base_ ? base_->Layers() : layers; }
    Handle<AnimationClip> ClipOf(const State& state) const override;

private:
    Handle<AnimatorController> base_;
    std::unordered_map<std::string, Handle<AnimationClip>> clips_;
};

}  // namespace engine
