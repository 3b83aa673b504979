/*
 * Stores how the ground of a flat map is cut and how its camera looks, as plain fields in the
 * order of the file.
 */
#include "scene/blocks/FlatSettings.h"

#include "core/config/ScreenConfig.h"
#include "scene/blocks/StoredValues.h"

namespace scene {

SceneCutData::SceneCutData(data::DataBlockId id)
    : SceneDataBlock(std::move(id), {}), scale(core::ScreenConfig::PixelsPerUnit) {}

void SceneCutData::Transfer(QelmarStream& stream, int) {
    TransferAll(stream, cutSize, scale);
}

void CameraSetting2D::Transfer(QelmarStream& stream, int) {
    TransferAll(stream, orthographic, farClip, position, rotation, clearMode);
}

}  // namespace scene
