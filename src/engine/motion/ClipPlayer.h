#pragma once

#include <memory>
#include <vector>

#include "engine/motion/AnimationState.h"
#include "engine/motion/Pose.h"
#include "engine/scene/Component.h"

namespace engine {

/// What the two animation components share: states move on, blend, end, and call what their clips ask for.
class ClipPlayer : public Component {
public:
    using State = std::shared_ptr<AnimationState>;

    void OnEnable() override;

protected:
    /// Once a frame, while the component is active and enabled.
    virtual void Tick(float seconds) = 0;

    /// With `fade` seconds the state's weight rises from where it is.
    static void Begin(AnimationState& state, float fade);
    static void End(AnimationState& state, float fade = 0);
    static bool IsEnding(const AnimationState& state) { return state.fadeRate_ > 0 && state.fadeTo_ == 0; }
    static bool IsThrough(const AnimationState& state) { return state.through_; }

    /// `fallback` counts where neither state nor clip says how it ends.
    void Advance(AnimationState& state, float seconds, MotionWrap fallback);
    /// Shows the playing states.
    void Show(const std::vector<State>& states, MotionWrap fallback);
    /// Ends the states that came to their end, then calls what the clips passed since.
    void Finish(const std::vector<State>& states);
    void Rebind() { pose_.Rebind(); }

private:
    static void TickAll();

    Pose pose_;
    std::vector<AnimationClip::Event> passed_;
    bool listed_ = false;
};

}  // namespace engine
