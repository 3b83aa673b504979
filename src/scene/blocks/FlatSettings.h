#pragma once

#include "engine/maths/Geometry.h"
#include "scene/blocks/SceneDataBlock.h"

namespace scene {

/// How the ground of a flat map is cut into sprites.
class SceneCutData : public SceneDataBlock {
public:
    explicit SceneCutData(data::DataBlockId id);

    int cutSize = 64;  ///< pixels
    float scale;       ///< pixels for a unit of the world, as core::ScreenConfig has them by default

private:
    void Transfer(core::QelmarStream& stream, int version) override;
};

/// How the main camera looks at a flat map.
class CameraSetting2D : public SceneDataBlock {
public:
    explicit CameraSetting2D(data::DataBlockId id) : SceneDataBlock(std::move(id), {}) {}

    bool orthographic = true;
    float farClip = 20;
    engine::Vector3 position{0, 0, -10};
    engine::Quaternion rotation;
    int clearMode = 2;  ///< what it draws first, as engine::ClearFlags

private:
    void Transfer(core::QelmarStream& stream, int version) override;
};

}  // namespace scene
