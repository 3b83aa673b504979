#pragma once

#include "scene/maps/SceneEngine.h"

namespace scene {

/// Opens the maps of a 3D game.
class SceneEngine3D : public SceneEngine {
    ENGINE_TYPE(SceneEngine3D);

protected:
    std::unique_ptr<LoadedScene> MakeScene() override;
};

}  // namespace scene
