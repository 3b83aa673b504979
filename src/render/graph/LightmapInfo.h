#pragma once

#include "core/objects/TrackedObject.h"
#include "engine/maths/Geometry.h"

namespace core {
class QelmarStream;
}
namespace engine {
class Transform;
}

namespace render {

/// Which lightmap a displayed object takes its light from, and which part of it.
class LightmapInfo : public core::TrackedObject {
public:
    LightmapInfo() : TrackedObject("lightmapinfo") {}

    int lightmapIndex = -1;       ///< -1 for none
    engine::Vector4 scaleOffset;  ///< scale in x and y, offset in z and w

    static constexpr int Length() { return 20; }  ///< bytes that Write adds
    void Write(core::QelmarStream& stream) const;
    void Read(core::QelmarStream& stream);
};

namespace TransformMatrixHelper {
/// Gives the transform the matrix's place, turn and scale as its local ones.
void ApplyMatrix(engine::Transform& transform, const engine::Matrix4x4& matrix);
}  // namespace TransformMatrixHelper

}  // namespace render
