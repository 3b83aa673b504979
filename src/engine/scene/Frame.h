#pragma once

#include <array>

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

/// What a frame took. Times are milliseconds.
struct FrameCosts {
    std::array<float, static_cast<std::size_t>(Phase::Count)> phases{};  ///< in the order of Phase
    float work = 0;                                                      ///< all phases together
    float interval = 0;  ///< from the start of the frame before to its own; 0 for the first
    int drawCalls = 0, triangles = 0;

    float operator[](Phase phase) const { return phases[static_cast<std::size_t>(phase)]; }
};

/// Runs the frames. An exception in one hook, step, routine or listener is logged and the frame goes on.
namespace Frame {

/// Runs everything once. The host calls it again and again.
void Run();

/// Of the last whole frame.
const FrameCosts& Costs();
/// Adds to the frame that runs; the drawing code tells it.
void CountDrawn(int drawCalls, int triangles);

/// A step of a floor or folder. Steps of one phase run by ascending order, then by age. One that is removed
/// isn't called again, not even in the phase that runs.
int AddStep(Phase phase, Delegate<void()> step, int order = 0);
void RemoveStep(int id);

/// Frames per second that the host aims for; 0 for as many as there can be.
void SetTargetFrameRate(int framesPerSecond);
int TargetFrameRate();

/// Pictures per second at most, for frames that come faster than anybody can see; 0, as at the start, shows each.
/// Frames in between leave out Phase::Cameras.
void SetPictureRate(int picturesPerSecond);
/// Nobody sees the window, so no frame is shown.
void SetHidden(bool hidden);
/// Whether the frame that runs is shown.
bool IsShown();
/// It is shown after all: somebody wants its picture.
void NeedPicture();

/// Application events: each reaches the hooks of all components on active nodes, then the listeners.
enum class Event { Focus, Pause, Quit, LowMemory };
void Send(Event event, bool value = true);
int AddListener(Delegate<void(Event, bool)> listener);
void RemoveListener(int id);

/// Ends every routine, node, component and asset. Steps and listeners stay. Between two frames only.
void Clear();

}  // namespace Frame
}  // namespace engine
