/*
 * Stores the lights of a map. Each method names its fields once for reading and writing alike, so
 * their order is the order in the file.
 */
#include "scene/blocks/LightBlocks.h"

#include "scene/blocks/StoredValues.h"

namespace scene {

void LightData::Transfer(QelmarStream& stream) {
    TransferPacked(stream, color);
    // Nothing keeps these three: they are written as 1 and dropped when read, but what follows
    // would be misplaced without them.
    int unused[3] = {1, 1, 1};
    TransferAll(stream, intensity, cullingMask, unused[0], unused[1], unused[2]);
}

void DirectionalLightData::Transfer(QelmarStream& stream, int version) {
    TransferAll(stream, light, direction);
    if (version == kTwoDirections) TransferAll(stream, direction);
    if (stream.IsRead()) light.cullingMask = 0;
}

void PointLightData::Transfer(QelmarStream& stream) {
    TransferAll(stream, light, range, position);
}

void PointLightSet::Transfer(QelmarStream& stream, int) {
    // A light takes 40 bytes: 24 for its LightData, 4 for the range and 12 for the position.
    TransferRecords(stream, lights, 40);
}

void SceneLight::Transfer(QelmarStream& stream, int version) {
    TransferAll(stream, enabled);
    TransferPacked(stream, color);
    TransferAll(stream, range, intensity, offset);
    if (version >= 2) TransferAll(stream, extraFlag);
}

}  // namespace scene
