/*
 * Passes questions about cells and layers on to the flat map, which is looked up anew on each
 * call; without one the answers are false and null, and setting does nothing.
 */
#include "scene/flat/SceneEngine2D.h"

namespace scene {

// Both methods are registered under the quoted names, which don't follow when the C++ ones change.
ENGINE_DEFINE(SceneEngine2D, SceneEngine, "Tessark.SceneSystem.SceneSystem2D.SceneEngine2D") {
    type.Method("GetTransparency", &SceneEngine2D::GetTransparency)
        .Method("SetTransparency", &SceneEngine2D::SetTransparency);
}

bool SceneEngine2D::GetTransparency(float x, float y) const {
    return FlatScene() && FlatScene()->GetTransparency(x, y);
}
void SceneEngine2D::SetTransparency(float x, float y, bool isTransparent) {
    if (LoadedScene2D* scene = FlatScene()) scene->SetTransparency(x, y, isTransparent);
}
SceneLayerRoots* SceneEngine2D::Layer() const {
    return FlatScene() ? FlatScene()->Layer() : nullptr;
}

}  // namespace scene
