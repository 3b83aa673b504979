#pragma once

#include <span>

#include "engine/maths/Geometry.h"

namespace render {

/// The box around something that moves: it remembers a box in the thing's own space, and is the box around that one
/// after the thing was moved.
struct BoundsEx : engine::Bounds {
    BoundsEx() = default;
    BoundsEx(engine::Vector3 center, engine::Vector3 size) { Reset(center, size); }

    /// Sets the remembered box, and this one to the same.
    void Reset(engine::Vector3 center, engine::Vector3 size);
    /// Moves the remembered box, not what this one has become.
    void ApplyMatrix(const engine::Matrix4x4& matrix);

    void SetMinMax(engine::Vector3 min, engine::Vector3 max);
    /// Makes the box larger by so much in all.
    void Expand(engine::Vector3 size) { extents += size * 0.5f; }
    void Expand(float size) { Expand(engine::kOne * size); }

    engine::Vector3 ClosestPoint(engine::Vector3 point) const;
    float SqrDistance(engine::Vector3 point) const { return (ClosestPoint(point) - point).SqrMagnitude(); }
    /// A ray that starts inside doesn't hit. `distance` is 0 for a miss.
    bool IntersectRay(const engine::Ray& ray, float& distance) const;

    /// The box around the points after they were moved. Without points it stays as it is.
    void SetFromPoints(std::span<const engine::Vector3> points, const engine::Matrix4x4& matrix = {});

private:
    engine::Bounds local_;
};

}  // namespace render
