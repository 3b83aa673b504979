/*
 * Registers the login scene's types with the engine by asking for each one, then touches the scene
 * manager's instance, which offers itself as client::OriginScene once it exists.
 */
#include "bridge/origin/Types.h"

#include "bridge/origin/OriginSceneManager.h"
#include "bridge/origin/SceneData.h"
#include "bridge/origin/SceneParts.h"

namespace bridge {

void RegisterOriginTypes() {
    engine::TypeOf<OriginSceneActionVO>();
    engine::TypeOf<ActionController>();
    engine::TypeOf<OriginLoader>();
    engine::TypeOf<SceneData>();
    engine::TypeOf<CreateRoleAniEnvent>();
    engine::TypeOf<LoginSceneCtrl>();
    engine::TypeOf<LoginShadowCloser>();
    engine::TypeOf<OriginCameraAdapt>();
    engine::TypeOf<StandAct>();
    engine::TypeOf<CameraAttackAct>();
    *OriginSceneManager::Instance;  // it answers the start
}

}  // namespace bridge
