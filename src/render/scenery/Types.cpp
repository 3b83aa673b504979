/*
 * Asks for the type of each scenery class once, which makes it known, and sets what happens to new
 * template copies.
 */
#include "render/scenery/Types.h"

#include "render/lod/EffectLODCollectExt.h"
#include "render/option/GameObjectOption.h"
#include "render/scenery/IgnoreRotation.h"
#include "render/scenery/PlayerEffectControl.h"
#include "render/scenery/SceneLights.h"
#include "resource/template/TemplateInstance.h"

void render::RegisterSceneryTypes() {
    engine::TypeOf<IgnoreRotation>();
    engine::TypeOf<PlayerEffectControl>();
    engine::TypeOf<SceneCombinedObjectColorSet>();
    engine::TypeOf<SceneLightChecker>();
    engine::TypeOf<SceneLightInfo>();

    // Assigning replaces whatever OnMade held before, so both steps share this one function.
    resource::TemplateInstance::OnMade = +[](const resource::TemplateInstance& instance) {
        GameObjectOption::Attach(instance);
        EffectLODCollectExt::AttachLodCollectors(*instance.root);
    };
}
