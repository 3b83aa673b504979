#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/motion/AnimatorController.h"
#include "engine/motion/ClipPlayer.h"

namespace engine {

/// Holds its node in one named state for each layer of its controller.
///
/// A state whose clip doesn't loop stays at its end. Unknown names and layers are passed over.
class Animator : public ClipPlayer {
    ENGINE_TYPE(Animator);

public:
    float speed = 1;

    Handle<AnimatorController> Controller() const { return controller_; }
    /// Starts each layer in its first state.
    void SetController(Handle<AnimatorController> controller);
    int LayerCount() { return static_cast<int>(Ready().size()); }

    /// The first layer that has the state. An empty name means the state that the layer is in.
    static constexpr int kAnyLayer = -1;
    /// Goes on where it is when it is in that state already.
    void Play(std::string_view state, int layer = kAnyLayer);
    /// From a part of the clip, 0 to 1, also when it is in that state already.
    void Play(std::string_view state, int layer, float normalizedTime);

    bool IsInState(std::string_view state, int layer = 0) { return CurrentState(layer).name == state; }
    struct StateInfo {
        std::string name;
        float normalizedTime = 0;  ///< in lengths of the clip, loops counted
        float length = 0;
        bool loop = false;
    };
    StateInfo CurrentState(int layer = 0);
    /// The name of the clip that plays there; empty where none does.
    std::string CurrentClipName(int layer = 0);

    void SetInteger(std::string_view parameter, int value);
    int GetInteger(std::string_view parameter) const;

    /// Moves on by hand, also while disabled; backwards where negative. 0 only shows the pose.
    void Step(float seconds);
    /// Starts each layer anew and looks for the animated parts again.
    void Restart();

    /// Keeps what each following step shows. In playback a step shows the record at `playbackTime`.
    void StartRecording();
    void StopRecording() { recording_ = false; }
    float RecordedLength() const { return record_.empty() ? 0 : record_.back().time; }
    void StartPlayback() { playback_ = true; }
    void StopPlayback() { playback_ = false; }
    float playbackTime = 0;

protected:
    void Tick(float seconds) override { Step(seconds); }

private:
    using Layers = std::vector<AnimatorController::Layer>;
    struct Moment {
        float time;
        std::vector<AnimationState> states;
    };
    /// The controller's layers, each of them in a state. Empty without a controller.
    const Layers& Ready();
    void Enter(std::size_t layer, const AnimatorController::State& state, float fade, float normalizedTime);
    void FollowTransitions(const Layers& layers);
    void ShowRecord();
    AnimationState* Current(int layer);

    Handle<AnimatorController> controller_;
    std::unordered_map<std::string, int> integers_;
    std::vector<State> current_;  ///< of each layer
    std::vector<State> states_;   ///< those and the ones that fade out
    std::vector<Moment> record_;
    bool recording_ = false, playback_ = false;
};

}  // namespace engine
