#include "render/scenery/Types.h"

#include "render/option/GameObjectOption.h"
#include "render/scenery/EffectLODCollectExt.h"
#include "render/scenery/LinkBehaviourBase.h"
#include "render/scenery/PlayerEffectControl.h"
#include "render/scenery/SceneLights.h"
#include "resource/template/TemplateInstance.h"

void render::RegisterSceneryTypes() {
    engine::TypeOf<EffectLODCollectExt>();
    engine::TypeOf<IgnoreRotation>();
    engine::TypeOf<LinkBehaviourBase>();
    engine::TypeOf<PlayerEffectControl>();
    engine::TypeOf<SceneCombinedObjectColorSet>();
    engine::TypeOf<SceneLightChecker>();
    engine::TypeOf<SceneLightInfo>();

    resource::TemplateInstance::OnMade = +[](const resource::TemplateInstance& instance) {
        GameObjectOption::Attach(instance);
        EffectLODCollectExt::AttachLodCollectors(*instance.root);
    };
}
