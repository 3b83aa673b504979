/*
 * Registers EnvironmentResource under the kind that EnvironmentManager asks for, with kForGood as
 * its unload delay.
 */
#include "scene/environment/Types.h"

#include "resource/items/ResMgr.h"
#include "scene/environment/EnvironmentResource.h"

namespace scene {

void RegisterEnvironmentTypes() {
    resource::RegisterKind<EnvironmentResource>(
        {.kind = resource::ResType::eEnvironment, .unloadDelay = resource::ResMgr::kForGood, .manager = "environment"});
}

}  // namespace scene
