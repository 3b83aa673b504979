/*
 * Gives the engine LoadedScene3D as its kind of scene, so that maps open in 3D.
 */
#include "scene/land/SceneEngine3D.h"

#include "scene/land/LoadedScene3D.h"

namespace scene {

ENGINE_DEFINE(SceneEngine3D, SceneEngine, "Tessark.SceneSystem.SceneSystem3D.SceneEngine3D") {}

std::unique_ptr<LoadedScene> SceneEngine3D::MakeScene() {
    return std::make_unique<LoadedScene3D>();
}

}  // namespace scene
