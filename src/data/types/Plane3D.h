#pragma once

#include <string>

#include "engine/maths/Geometry.h"

namespace data {

/// All points p with Dot(normal, p) == d, unlike the engine's plane.
class Plane3D {
public:
    /// The axis along which the normal points, where it is one.
    enum Alignment { AlignNone = 0, AlignZ = 1, AlignX = 2, AlignY = 3 };

    Plane3D() = default;
    Plane3D(engine::Vector3 normal, engine::Vector3 point) { SetFromNormalAndPoint(normal, point); }

    void SetFromPoints(engine::Vector3 a, engine::Vector3 b, engine::Vector3 c);
    /// Keeps the normal's length.
    void SetFromNormalAndPoint(engine::Vector3 newNormal, engine::Vector3 point);
    /// Brings the normal to length 1, unless it is zero, and gives the same plane in the engine's form.
    engine::Plane Normalize();
    /// In lengths of the normal.
    float GetDistance(engine::Vector3 point) const;
    /// True also for a plane whose d is no number.
    bool IsInFront(engine::Vector3 point) const;
    std::string ToString() const;

    engine::Vector3 normal;
    float d = 0;
    Alignment alignment = AlignNone;
};

}  // namespace data
