/*
 * Stores an object's lightmap reference in a stream, and splits a matrix into the local parts of a
 * transform.
 */
#include "render/graph/LightmapInfo.h"

#include "core/math/MatrixUtil.h"
#include "core/stream/QelmarStream.h"
#include "engine/scene/Transform.h"

namespace render {

// Read takes the fields in this same order. Length() must match too: 4 bytes for the index and 16
// for the vector.
void LightmapInfo::Write(core::QelmarStream& stream) const {
    stream.WriteInt(lightmapIndex);
    stream.WriteVector4(scaleOffset);
}

void LightmapInfo::Read(core::QelmarStream& stream) {
    lightmapIndex = stream.ReadInt();
    scaleOffset = stream.ReadVector4();
}

void TransformMatrixHelper::ApplyMatrix(engine::Transform& transform, const engine::Matrix4x4& matrix) {
    transform.SetLocalPosition(core::MatrixUtil::GetTranslation(matrix));
    transform.SetLocalRotation(core::MatrixUtil::GetRotation(matrix));
    transform.SetLocalScale(core::MatrixUtil::GetScale(matrix));
}

}  // namespace render
