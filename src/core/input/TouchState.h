#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/maths/Vector.h"
#include "engine/objects/Delegate.h"

namespace core {

/// What a finger can do. A double click is never reported.
enum TouchCase : int {
    eTC_Began = 1,
    eTC_Ended = 2,
    eTC_Click = 3,
    eTC_Moved = 4,       ///< in each frame of a drag
    eTC_Stationary = 5,  ///< once, when the finger has rested for long
    eTC_DoubleClick = 6,
};

/// A wish to hear of one thing that a finger does. Registered with the TouchManager.
struct TouchState {
    using Callback = engine::Delegate<void(TouchState& state, engine::Vector3 lastPosition, engine::Vector3 position,
                                           float time, float deltaTime)>;

    TouchCase touchCase = eTC_Click;
    int fingerFilter = -1;  ///< one finger, or -1 for any
    Callback callback;

    /// Given by the manager.
    std::uint32_t id = 0;
    std::string name;
    int fingerId = 0;  ///< whose doing was last reported
};

/// What one finger does, from its press on. Positions are pixels and count from the lower left.
struct FingerState {
    int id = -1;
    bool pressed = false;
    bool longPressed = false;
    bool dragging = false;
    double downTime = 0;  ///< real seconds
    float heldTime = 0;   ///< seconds, as of the last long press or click
    engine::Vector2 startPosition, lastPosition, position;
    engine::Vector2 delta, totalDelta;
    /// A point for every few pixels; the last one is where the finger was lifted.
    std::vector<engine::Vector2> path;
};

}  // namespace core
