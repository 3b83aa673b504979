#pragma once

#include "engine/maths/Vector.h"

namespace core {
class QelmarStream;
}

namespace scene {

/// A piece of ground with four corners.
class TerrainQuad {
public:
    void SetCorners(engine::Vector2 a, engine::Vector2 b, engine::Vector2 c, engine::Vector2 d);
    void SetBounds(float minX, float maxX, float minY, float maxY) { min_ = {minX, minY}, max_ = {maxX, maxY}; }

    bool InBounds(float x, float y) const;
    /// Looks at x and z alone. Both halves count as large as the triangle a, c, d.
    bool Contains(float x, float y, float z) const;

    static float TwiceTriangleArea(engine::Vector2 p, engine::Vector2 q, engine::Vector2 r);

    void Read(core::QelmarStream& stream) { Transfer(stream); }
    void Write(core::QelmarStream& stream) { Transfer(stream); }

private:
    bool InTriangles(engine::Vector2 p, engine::Vector2 q, engine::Vector2 r, engine::Vector2 s) const;
    void Transfer(core::QelmarStream& stream);

    engine::Vector2 a_, b_, c_, d_;
    float area_ = 0;  ///< twice that of the triangle a, c, d
    engine::Vector2 min_, max_;
};

}  // namespace scene
