/*
 * Ties SceneCfgResource to the resource kind eSceneCfg, under the manager name scfg.
 */
#include "scene/blocks/Types.h"

#include "resource/items/ResMgr.h"
#include "scene/blocks/SceneCfgResource.h"

namespace scene {

void RegisterBlockTypes() {
    resource::RegisterKind<SceneCfgResource>({.kind = resource::ResType::eSceneCfg, .manager = "scfg"});
}

}  // namespace scene
