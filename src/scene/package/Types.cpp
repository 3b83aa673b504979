/*
 * Registers SceneCfgResource with the resource system as type eSceneCfg, under the manager name
 * "scfg".
 */
#include "scene/package/Types.h"

#include "resource/items/ResMgr.h"
#include "scene/package/SceneCfgResource.h"

namespace scene {

void RegisterPackageTypes() {
    resource::RegisterKind<SceneCfgResource>({.kind = resource::ResType::eSceneCfg, .manager = "scfg"});
}

}  // namespace scene
