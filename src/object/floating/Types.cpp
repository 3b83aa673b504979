/*
 * Makes the manager's type known and ties FlowEffectResource to eFloatString, with kForGood as its
 * unload delay.
 */
#include "object/floating/Types.h"

#include "object/floating/FloatStringManager.h"
#include "resource/items/ResMgr.h"

void object::RegisterFloatingTypes() {
    engine::TypeOf<FloatStringManager>();
    resource::RegisterKind<FlowEffectResource>(
        {.kind = resource::ResType::eFloatString, .unloadDelay = resource::ResMgr::kForGood});
}
