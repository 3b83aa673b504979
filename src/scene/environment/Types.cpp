#include "scene/environment/Types.h"

#include "resource/items/ResMgr.h"
#include "scene/environment/ArtistSettings.h"
#include "scene/environment/EnvironmentResource.h"
#include "scene/environment/SceneBehaviours.h"
#include "scene/environment/TerrainElementData.h"

namespace scene {

void RegisterEnvironmentTypes() {
    using resource::ResType;
    resource::RegisterKind<EnvironmentResource>(
        {.kind = ResType::eEnvironment, .unloadDelay = resource::ResMgr::kForGood, .manager = "environment"});
    resource::RegisterKind<NpcDataResource>({.kind = ResType::eTerrainElement, .manager = "npc"});
    RegisterSceneBehaviours();
    RegisterArtistSettings();
}

}  // namespace scene
