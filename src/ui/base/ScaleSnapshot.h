#pragma once

#include "engine/maths/Vector.h"

namespace engine {
class Transform;
}

namespace ui {

/// By what the size of something on the screen is decided, so that it is worked out anew only when that changes.
struct ScaleSnapshot {
    int size = 0;  ///< a label's font size
    engine::Vector2 local;
    engine::Vector2 above{1, 1};  ///< the scale of all that is above it
    float cameraSize = 0;         ///< of the main camera

    static ScaleSnapshot Capture(const engine::Transform& transform, int fontSize = 0);
    /// Whether what lies outside of the thing itself is the same.
    friend bool operator==(const ScaleSnapshot& a, const ScaleSnapshot& b) {
        return a.above == b.above && a.cameraSize == b.cameraSize;
    }
};

}  // namespace ui
