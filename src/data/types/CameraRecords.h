#pragma once

#include <string>
#include <string_view>

#include "engine/maths/Vector.h"

namespace data {

/// Where a camera moves to, and how fast.
struct CameraSetting {
    engine::Vector3 position;
    float distance = -1;
    float angle = 44;
    float speed = 5;  ///< units per second

    /// `t` runs from `start` to `end`. Like LerpTo it keeps `out.speed`.
    static void Lerp(const CameraSetting& from, const CameraSetting& to, CameraSetting& out, float start, float end,
                     float t);
    /// Outside 0 to 1, `part` gives exactly one of the two.
    static void LerpTo(const CameraSetting& from, const CameraSetting& to, CameraSetting& out, float part);

    /// The six numbers in order, with "_" between them.
    std::string ToString() const;
    /// Changes nothing when there are fewer than six. Throws DataError at a piece that is no number: those
    /// before it are then set.
    void FromString(std::string_view text);
};

struct CameraShakeParam {
    /// Along the world's axes; else the offset turns with what shakes.
    bool directOffset = false;
    float duration = 1;  ///< seconds
    float amplitudeX = 0.5f, amplitudeY = 0.5f, amplitudeZ = 0.5f;
    float decayX = 0, decayY = 0, decayZ = 0;  ///< of the amplitude, each second
};

}  // namespace data
