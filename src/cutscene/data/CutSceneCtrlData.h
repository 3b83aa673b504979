#pragma once

#include "engine/maths/Vector.h"

namespace core {
class QelmarStream;
}

namespace cutscene {

/// Places a whole cut-scene: its source point comes to lie on the destination, and all else turns around it.
class CutSceneCtrlData {
public:
    CutSceneCtrlData() = default;
    /// Degrees about the vertical axis.
    CutSceneCtrlData(engine::Vector3 source, engine::Vector3 destination, float angle);

    engine::Vector3 SrcPos, DstPos;
    float YRotAngle() const { return angle_; }
    void SetYRotAngle(float degrees);
    void SetYRotRadian(float radians) { SetYRotAngle(radians / engine::kDegToRad); }

    engine::Vector3 Transform(engine::Vector3 point) const;
    /// Points that are nearly the same count as equal.
    bool operator==(const CutSceneCtrlData& other) const;

    void Transfer(core::QelmarStream& stream);

private:
    float angle_ = 0, sine_ = 0, cosine_ = 1;
};

}  // namespace cutscene
