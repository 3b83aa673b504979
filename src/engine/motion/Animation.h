#pragma once

#include <string_view>
#include <vector>

#include "engine/motion/ClipPlayer.h"

namespace engine {

class Renderer;

/// Plays clips by name on its node and what lies below.
///
/// States may be held beyond the component; one that was removed no longer moves anything. Names that
/// mean no clip are passed over, and the call then returns false.
class Animation : public ClipPlayer {
    ENGINE_TYPE(Animation);

public:
    Handle<AnimationClip> clip;  ///< the default one
    bool playAutomatically = true;
    bool animatePhysics = false;  ///< kept for those who ask
    /// 0 always moves its nodes. 1 does so while a camera sees any of them; time and events go on meanwhile.
    int cullingType = 0;
    MotionWrap wrapMode = MotionWrap::Default;  ///< for states that have none

    /// Replaces the clip of that name. Without a name it takes the clip's own.
    State AddClip(AnimationClip& clip, std::string_view name = {});
    void RemoveClip(std::string_view name);
    /// Null where there is none.
    State GetState(std::string_view name) const;
    const std::vector<State>& States() const { return states_; }

    enum class PlayMode { StopSameLayer, StopAll };
    /// The default clip.
    bool Play();
    /// A clip that plays already goes on from where it is.
    bool Play(std::string_view name, PlayMode mode = PlayMode::StopSameLayer) { return CrossFade(name, 0, mode); }
    bool CrossFade(std::string_view name, float seconds = 0.3f, PlayMode mode = PlayMode::StopSameLayer);
    /// Starts when all that plays, and what was queued before, has come to its end. Any other start
    /// empties the queue.
    bool PlayQueued(std::string_view name, float fadeSeconds = 0);
    void Stop();
    void Stop(std::string_view name);
    bool IsPlaying() const;
    bool IsPlaying(std::string_view name) const;

    /// Shows the playing states as they are now, also while the component is disabled.
    void Sample() { Show(states_, wrapMode); }

    void OnEnable() override;

protected:
    void Tick(float seconds) override;

private:
    struct Queued {
        State state;
        float fade;
    };
    void PlayState(AnimationState& state, float fade, PlayMode mode);
    void StartQueued();
    bool IsWatched();

    std::vector<State> states_;
    std::vector<Handle<Renderer>> renderers_;  ///< below its node, when it began to play
    bool begins_ = false;                      ///< something new hasn't been shown yet
    std::vector<Queued> queue_;
};

}  // namespace engine
