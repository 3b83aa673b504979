/*
 * Asks engine::TypeOf once for each component of the three headers included below, and drops what
 * it returns. A component added to those headers needs a line of its own here to be registered
 * with the others.
 */
#include "scene/components/Types.h"

#include "scene/components/ArtistSettings.h"
#include "scene/components/SceneBehaviours.h"
#include "scene/components/TriggerAreaDrawer.h"

namespace scene {

void RegisterComponentTypes() {
    engine::TypeOf<CameraLock>();
    engine::TypeOf<ObstacleDisappear>();
    engine::TypeOf<SceneModelData>();
    engine::TypeOf<ShadowGizmo>();
    engine::TypeOf<LegionPoint>();
    engine::TypeOf<LegionPath>();
    engine::TypeOf<Scene3DObjSC>();
    engine::TypeOf<Scene3DPartSC>();
    engine::TypeOf<GrassData>();
    engine::TypeOf<InteractiveMessager>();
    engine::TypeOf<GizmoHandler>();
    engine::TypeOf<TriggerAreaDrawer>();
    engine::TypeOf<TriggerMessager>();
}

}  // namespace scene
