#pragma once

#include "engine/objects/Delegate.h"

namespace engine {

/// The parts of a frame, in their order. Hooks of components run first in their phase.
enum class Phase {
    Input,       ///< the host collects events; messages from other threads arrive
    Start,       ///< Component::Start
    Fixed,       ///< Component::FixedUpdate, as often as the fixed step fits
    Update,      ///< Component::Update
    Routines,    ///< routines that wait for a frame, seconds or an operation
    Animation,   ///< clips move nodes
    LateUpdate,  ///< Component::LateUpdate
    Cameras,     ///< pictures are drawn and shown
    EndOfFrame,  ///< routines that wait for it
    Count
};

/// Runs the frames. An exception in one hook, step, routine or listener is logged and the frame goes on.
namespace Frame {

/// Runs everything once. The host calls it again and again.
void Run();

/// A step of a floor or folder. Steps of one phase run by ascending order, then by age. One that is removed
/// isn't called again, not even in the phase that runs.
int AddStep(Phase phase, Delegate<void()> step, int order = 0);
void RemoveStep(int id);

/// Frames per second that the host aims for; 0 for as many as there can be.
void SetTargetFrameRate(int framesPerSecond);
int TargetFrameRate();

/// Application events: each reaches the hooks of all components on active nodes, then the listeners.
enum class Event { Focus, Pause, Quit, LowMemory };
void Send(Event event, bool value = true);
int AddListener(Delegate<void(Event, bool)> listener);
void RemoveListener(int id);

/// Ends every routine, node, component and asset. Steps and listeners stay. Between two frames only.
void Clear();

}  // namespace Frame
}  // namespace engine
